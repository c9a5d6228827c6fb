namespace LocalServer.Game;

using System.Text.Json.Nodes;

/// <summary>The players whom the server runs, one for each row of the table "Resident", and accounts that begin as one of them would.</summary>
internal static class Residents
{
    /// <summary>Far above the accounts' ids.</summary>
    private const int FirstId = 900_000;

    public static bool IsResident(string id) => int.TryParse(id, out var number) && number >= FirstId;

    public static void MoveIn(World world)
    {
        foreach (var row in world.Tables["Resident"])
        {
            world.DrawFor("Zeal");
            Make(world.Replace(row.Text("ID"), []), row.Text("Nickname"), row.Int("Level"), row.Int("VipLevel"), world.Dice.NextDouble());
        }
    }

    /// <summary>Makes a new account a middling player of a level, with a stocked bag and nothing left to be rewarded for the way there.</summary>
    public static void BeginAt(Player me, int level)
    {
        const double Middling = 0.5;
        const int Grades = 6;
        var tables = me.World.Tables;
        level = Math.Clamp(level, 1, tables["Player"].Length);
        Make(me, "少侠" + me.Id, level, vip: level / 20, Middling);
        me.World.DrawFor("Stock");
        var receipt = new Receipt(me);
        foreach (var row in tables["Stock"].Where(row => row.Int("Level") <= level))
            foreach (var item in tables.Where("Item", "ItemType", row.Int("ItemType")).Take(row.Int("Kinds")))
                receipt.Give(item.Id, row.Int("Amount"));
        foreach (var (index, kind) in me.World.Dice.Some(tables["Equip"], 2 * Grades).Index())
            me.AddEquip(kind, 1 + index % Grades, level, openHoles: 1);
    }

    /// <param name="zeal">How much he has made of his level, from 0 to 1.</param>
    private static void Make(Player me, string name, int level, int vip, double zeal)
    {
        var world = me.World;
        var tables = world.Tables;
        me.State["Player"] = new JsonObject
        {
            ["ID"] = me.Id,
            ["Nickname"] = name,
            ["CreateAt"] = world.Now - (me.IsResident ? level * Calendar.Day : 0),
            ["VipLevel"] = vip,
            ["VipPaidGem"] = tables.Find("VIP", "VipLevel", vip - 1)?.Int("PaidGem") ?? 0,
        };
        long from = tables.Find("Player", "Level", level - 1)?.Long("Exp") ?? 0, to = tables.Find("Player", "Level", level)!.Long("Exp");
        me.State.Object("Restore")["Exp"] = new JsonObject { ["Value"] = from + (long)((to - from) * zeal / 2) };
        me.Private["RewardedLevel"] = level;
        me.Change("Gold", 500L * level * level + 20_000);
        me.Change("Stamina", 120);
        me.ChangeStack(tables.Item(ItemType.Gem), 2000 + 100 * level);

        world.DrawFor($"Roster {me.IsResident}");
        new Roster(me, level, zeal).Fill();
        foreach (var module in world.Modules)
        {
            world.DrawFor($"Furnish {module.GetType().Name} {me.IsResident}");
            module.Furnish(me);
        }
        // The heroes whom a resident never shows count too, or every player would outrank him.
        me.Power = (int)(me.Heroes.Average(hero => Strength.Of(hero, tables)) * Roster.SizeAt(level));
    }
}
