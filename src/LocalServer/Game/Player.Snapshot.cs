namespace LocalServer.Game;

using System.Text.Json.Nodes;

internal sealed partial class Player
{
    /// <summary>What the client gets at login: the whole state but for what only the server may know.</summary>
    public JsonObject Snapshot()
    {
        if (State["Player"] is null)
        {
            State["Player"] = new JsonObject { ["ID"] = Id, ["Nickname"] = "", ["CreateAt"] = World.Now, ["VipLevel"] = 0, ["VipPaidGem"] = 0 };
            GiveBelongings();
        }
        foreach (var needed in (string[])["Bag", "Immortal", "LimitTimeTask"])
            State.Object(needed);
        _ = Today;
        foreach (var growing in (string[])["Gold", "Exp", "Stamina"])
            Settle(growing);
        Energy();
        SkillPoints();
        Private["EnergyVip"] = State.Object("Player").Int("VipLevel");
        State.Object("Player")["Level"] = Level;
        State["Buff"] = Buffs();
        CountRooms();
        var copy = State.DeepClone().AsObject();
        copy.Remove("Private");
        return copy;
    }

    /// <summary>What everybody sets out with.</summary>
    private void GiveBelongings()
    {
        Receipt receipt = new(this);
        foreach (var row in World.Tables["StartItem"])
            receipt.Give(row.Int("ItemID"), row.Int("Amount"));
    }

    /// <summary>The player as others see him.</summary>
    public JsonObject Card()
    {
        var card = State.Object("Player").DeepClone().AsObject();
        card["ID"] = Id;
        card["Nickname"] = card.Text("Nickname");
        card["Level"] = Level;
        card["BattlePower"] = Private.Int("BattlePower");
        return card;
    }

    /// <summary>What the VIP level does for the player's teams.</summary>
    public JsonArray Buffs() =>
        [.. (VipRow?.Text("Buff") ?? "").Split(',', StringSplitOptions.RemoveEmptyEntries).Select(buff => buff.Split('|'))
            .Select(buff => new JsonObject { ["ID"] = int.Parse(buff[0]), ["Level"] = int.Parse(buff[1]) })];

    /// <summary>Adds bought gems to the total that decides the VIP level.</summary>
    public void AddPaidGems(long gems)
    {
        var player = State.Object("Player");
        var total = player.Increase("VipPaidGem", Math.Max(0, gems));
        var levels = World.Tables["VIP"];
        if (levels.Length > 0)
            player["VipLevel"] = levels.Where(r => r.Int("VipLevel") < levels.Length - 1).Count(r => r.Int("PaidGem") <= total);
        // A counter that was full may have room now, and begins to fill it.
        SkillPoints();
    }
}
