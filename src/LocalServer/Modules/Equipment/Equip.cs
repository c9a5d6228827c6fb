namespace LocalServer.Modules;

using System.Text.Json.Nodes;
using LocalServer.Game;

/// <summary>The workshop. Requests name a piece by its kind and its number in the bag, and end with its wearer when it has one.</summary>
internal sealed class Equip : Module
{
    private const int MaxCharms = 2, GemsOfNext = 3, BestGrade = 6, LevelRange = 9, MaxIron = 1000;

    /// <summary>How good the attributes of a forged piece are at least.</summary>
    private const double ForgedWorst = 0.8;

    /// <param name="materials">[item, amount] of the stones, and of up to two charms that raise the chance.</param>
    [Needs("Equip.Intensity")]
    public JsonArray Intensify(Player me, int kind, int number, Pair[] materials, int hero = 0)
    {
        var piece = me.Piece(kind, number, hero);
        var level = piece.Int("IntensifyLevel");
        var step = Tables.Find("EquipIntensify", "Level", level + 1) ?? throw new Refusal("装备已强化至满级！");
        Receipt receipt = new(me);
        int stones = 0, charms = 0, chance = step.Int("SucProbability");
        foreach (var (id, amount) in materials)
        {
            var item = Tables.Item(id);
            if (item.Is(ItemType.IntensifyMat))
                stones += amount;
            else if (item.Is(ItemType.IntensifyCharm))
            {
                charms += amount;
                chance += amount * item.Int("ItemParam");
            }
            else
                throw new Refusal("该物品无法用于强化！");
            receipt.Take(item.Int("ID"), amount);
        }
        Check.That(stones == step.Int("MatAmount") && charms <= MaxCharms, "强化材料错误！");
        me.Change("Gold", -step.Int("CoinCost"));
        me.Change("Stamina", -step.Int("EnergyCost"));
        // The row tells how much a failure costs by the distance of its two levels.
        var now = Dice.Next(100) < chance ? level + 1 : Math.Max(0, level - Math.Max(0, step.Int("Level") - step.Int("FailLevel")));
        piece["IntensifyLevel"] = now;
        return [now, .. me.Settled("Gold"), receipt.Amounts(), .. me.Settled("Stamina")];
    }

    /// <summary>Opens a hole. Each drill is for pieces of some levels.</summary>
    [Needs("Equip.Inlay")]
    public JsonArray Trepan(Player me, int kind, int number, int hole, int drill, int hero = 0)
    {
        var piece = me.Piece(kind, number, hero);
        Inside(piece, hole, gem => gem == -1);
        var item = Tables.Item(drill, ItemType.Drill);
        var levels = Misc.Ints("Gem.Trepan" + item.Text("ItemParam"));
        Check.That(piece.Int("HeroLevel", 1) >= levels[0] && piece.Int("HeroLevel", 1) <= levels[1], "该物品无法为此装备开孔！");
        me.ChangeStack(item, -1);
        return [Put(piece, hole, 0)];
    }

    [Needs("Equip.Inlay")]
    public JsonArray Inlay(Player me, int kind, int number, int hole, int gem, int hero = 0)
    {
        var piece = me.Piece(kind, number, hero);
        Inside(piece, hole, inside => inside == 0);
        me.ChangeStack(Tables.Item(gem, ItemType.EquipGem), -1);
        me.Change("Stamina", -GemRow(gem).Int("Up_Cost"));
        return [Put(piece, hole, gem), .. me.Settled("Stamina")];
    }

    [Needs("Equip.Inlay")]
    public JsonArray UnInlay(Player me, int kind, int number, int hole, int hero = 0)
    {
        var piece = me.Piece(kind, number, hero);
        var gem = Tables.Item(Inside(piece, hole, inside => inside > 0), ItemType.EquipGem);
        Check.That(me.HasRoom(gem, 1), "背包空间不足！");
        me.ChangeStack(gem, 1);
        return [Put(piece, hole, 0)];
    }

    /// <summary>Makes the next gem of the one in the hole and two from the bag.</summary>
    [Needs("Equip.Inlay")]
    public JsonArray GemUpdate(Player me, int kind, int number, int hole, int gem, int hero = 0)
    {
        var piece = me.Piece(kind, number, hero);
        Inside(piece, hole, inside => inside == gem && gem > 0);
        var step = NextGem(gem);
        me.ChangeStack(Tables.Item(gem, ItemType.EquipGem), 1 - GemsOfNext);
        me.Change("Gold", -step.Int("CoinCost"));
        // The client names this price before the player agrees.
        me.Change("Stamina", -GemRow(gem).Int("Down_Cost"));
        return [Put(piece, hole, step.Int("NextItem")), .. me.Settled("Gold", "Stamina")];
    }

    [Needs("Equip.Inlay")]
    public JsonArray GemCompound(Player me, int gem)
    {
        var step = NextGem(gem);
        me.ChangeStack(Tables.Item(gem, ItemType.EquipGem), -GemsOfNext);
        Check.That(me.HasRoom(Tables.Item(step.Int("NextItem"), ItemType.EquipGem), 1), "背包空间不足！");
        me.Change("Gold", -step.Int("CoinCost"));
        me.Change("Stamina", -step.Int("Stamina"));
        var amounts = new Receipt(me).Give(step.Int("NextItem"), 1).Amounts();
        return [.. me.Settled("Gold", "Stamina"), amounts];
    }

    /// <param name="charms">[item, 1] of a charm that keeps the piece from being plain, or nothing.</param>
    [Needs("Equip.Build")]
    public JsonArray Build(Player me, int recipe, Pair[] charms)
    {
        var row = Tables.Find("EquipBuild", recipe) ?? throw new Refusal("打造配方不存在！");
        var kind = Tables.Find("Equip", "Icon", row.Int("Icon")) ?? throw new Refusal("装备不存在！");
        Check.That(row.Int("Level") <= me.LevelSoon, "等级不足！");
        me.CheckEquipRoom(1);
        var grade = 1;
        foreach (var (id, amount) in charms)
        {
            var charm = Tables.Item(id);
            Check.That(grade == 1 && amount == 1 && charm.Is(ItemType.ForgeCharm), "该物品无法用于打造！");
            me.ChangeStack(charm, -1);
            grade = charm.Int("Grade");
        }
        for (int i = 1; i <= 3; i++)
            if (row.Int($"Amount_{i}") > 0 && Tables.Find("Item", row.Int($"MatID_{i}")) is { } material)
                me.ChangeStack(material, -row.Int($"Amount_{i}"));
        var smelt = me.ChangeStack(SmeltValue, -row.Int("Smelt"));
        me.Change("Stamina", -row.Int("Stamina"));
        // Each better grade comes up half as often.
        while (grade < BestGrade && Dice.Next(2) == 0)
            grade++;
        var piece = me.AddEquip(kind, grade, row.Int("Level") + Dice.Next(LevelRange + 1), ForgedWorst, Dice.Next(row.Int("MaxGem") + 1));
        return [.. me.Settled("Stamina"), smelt, new JsonArray(piece)];
    }

    /// <summary>Smelts pieces. Their gems come back, and some of what they were made of.</summary>
    /// <param name="pieces">[kind, number, wearer] of each.</param>
    [Needs("Equip")]
    public JsonArray Defuse(Player me, int[][] pieces)
    {
        Check.That(pieces.Length > 0, "请选择要熔炼的装备！");
        SortedDictionary<int, int> back = [];
        long stamina = 0, value = 0;
        foreach (var name in pieces)
        {
            if (name is not [var kind, var number, var hero]) throw Refusal.BadRequest;
            var piece = me.Piece(kind, number, hero);
            var grade = Tables.Find("EquipGrade", "Grade", piece.Int("Grade"));
            stamina += grade?.Int("UseStamin") ?? 0;
            value += (long)((grade?.Number("GenerateFac") ?? 1) * (10 + piece.Int("HeroLevel", 1)));
            foreach (var gem in Player.Gems(piece))
                if (gem.AsLong() is > 0 and var inside)
                    Add((int)inside, 1);
            var materials = Tables.Items(ItemType.EquipMat).Where(material => material.Int("Grade") <= Math.Max(2, piece.Int("Grade")));
            Add(Dice.Pick(materials).Id, 1 + Dice.Next(2));
            // Gone before the next is looked for, so that nobody sells one twice.
            if (piece.Parent is JsonArray worn)
                worn[worn.IndexOf(piece)] = new JsonObject();
            else
                me.State.Object("Equip").Object(kind.ToString()).Remove(number.ToString());
        }
        me.Change("Stamina", -stamina);
        Receipt receipt = new(me);
        foreach (var (item, amount) in back)
            receipt.Give(item, amount);
        var smelt = me.ChangeStack(SmeltValue, (int)value);
        return [new JsonArray([new JsonArray(SmeltValue.Int("ID"), value), .. receipt.Lines.Select(line => line!.DeepClone())]), receipt.Amounts(),
            new JsonArray(), .. me.Settled("Stamina"), smelt];

        void Add(int item, int amount) => back[item] = back.GetValueOrDefault(item) + amount;
    }

    [Needs("Equip")]
    public JsonArray UseEquipIron(Player me, int iron, int amount)
    {
        Check.Range(amount, 1, MaxIron);
        var item = Tables.Item(iron, ItemType.SmeltIron);
        me.ChangeStack(item, -amount);
        return [me.ChangeStack(SmeltValue, item.Int("ItemParam") * amount)];
    }

    // For developers; this server lets nobody wish for things.
    public void GM_GenerateEquip(Player me) => throw new Refusal("没有权限！");
    public void GM_SetEquipAttribute(Player me) => throw new Refusal("没有权限！");

    private Row SmeltValue => Tables.Item(ItemType.SmeltValue);
    private Row GemRow(int gem) => Tables.Find("Gem", "ItemID", gem) ?? throw new Refusal("宝石不存在！");
    private Row NextGem(int gem) => Tables.Find("CompoundGem", "ItemID", gem) ?? throw new Refusal("该宝石不可合成！");

    /// <summary>What is in a hole; refused when it isn't what it takes.</summary>
    private static int Inside(JsonObject piece, int hole, Func<int, bool> fits)
    {
        var gems = Player.Gems(piece);
        return hole >= 0 && hole < gems.Count && (int)(gems[hole].AsLong() ?? -1) is var inside && fits(inside) ? inside : throw new Refusal("该孔位状态错误！");
    }

    private static JsonNode Put(JsonObject piece, int hole, int gem)
    {
        var gems = Player.Gems(piece);
        gems[hole] = gem;
        return gems.DeepClone();
    }
}
