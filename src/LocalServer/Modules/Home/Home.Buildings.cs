/*
 * Runs the chests on the terrace, the training seats in the pond and the plants on the tree. The
 * entries check the player's request, change the mansion's JSON and answer with time stamps and
 * new item amounts. Chests and training have no timer: a start stamp is stored, and what is left
 * is worked out when somebody asks. Waiting, SetChest, Plant and Water take the owner as a
 * parameter, because visits by friends and the upkeep of residents' mansions go through them too.
 */
namespace LocalServer.Modules;

using System.Text.Json.Nodes;
using LocalServer.Game;

/// <summary>What the owner does on the terrace, in the pond and at the tree.</summary>
internal sealed partial class Home
{
    /// <summary>
    /// Plants are grown at level 1 to 5; the level picks the Amout_ column of the item and the row
    /// of the tree's table.
    /// </summary>
    private const int PlantLevels = 5;

    /// <summary>
    /// HasHome comes first because Building refuses when there is no mansion, and this is also
    /// asked about players without one.
    /// </summary>
    internal static bool IsTraining(Player me, long hero) =>
        HasHome(me) && Building(me, Pond).Object("Grids").Any(place => place.Value!.AsObject().Long("HeroID") == hero);

    public JsonArray PutInChest(Player me, int field, int chest)
    {
        CheckClean(me, Terrace);
        int item = Tables.Get("Chest", chest).Int("ItemID");
        // Fields count from 0: with a ChestNum of 3, fields 0 to 2 are open.
        Check.That(field >= 0 && field < LevelRow(me, Terrace).Int("ChestNum"), "未解锁需要更高等级慕星台");
        Check.That(!Chests(me).ContainsKey($"{field}"), "该位置已有宝箱！");
        new Receipt(me).Take(item, 1);
        SetChest(me, field, chest);
        return [me.Amount(item), Now];
    }

    public JsonArray OpenChest(Player me, int field)
    {
        var (chest, left) = Waiting(me, field);
        // With 2 seconds left the chest opens, with 3 it is refused.
        Check.That(left <= Leeway, "宝箱尚未解锁！");
        Chests(me).Remove($"{field}");
        return [.. World.Get<Chest>().Unpack(me, chest)];
    }

    public JsonArray OpenChestNow(Player me, int field)
    {
        // Any time left is accepted here; the seconds go on to UnpackEarly.
        var (chest, left) = Waiting(me, field);
        Chests(me).Remove($"{field}");
        return World.Get<Chest>().UnpackEarly(me, chest, left);
    }

    public JsonArray UnlockPracticGrid(Player me, int place)
    {
        CheckClean(me, Pond);
        Check.That(LevelOf(me, Pond) > 0, "需要修炼池更高等级");
        Check.That(!Place(me, place).Bool("Unlock"), "该位置已经解锁！");
        Place(me, place)["Unlock"] = true;
        return [Pay(me, Tables.Get("PracticeGrid", place))];
    }

    public JsonArray PutInHero(Player me, int place, int hero, int way)
    {
        // The chosen way is a row that gives the price, the hours and the pond level it needs.
        var (seat, row, level) = (Place(me, place), Tables.Get("PracticeItem", way), LevelOf(me, Pond));
        me.Hero(hero);
        CheckClean(me, Pond);
        Check.That(level > 0 && level >= row.Int("UnlockLevel"), "需要修炼池更高等级");
        // A HeroID of 0 marks a free seat.
        Check.That(seat.Bool("Unlock") && seat.Int("HeroID") == 0, "该位置无法修炼！");
        // A hero can be in one place at a time, so other seats, the idle team and Immortal are
        // asked before he sits down.
        Check.That(!IsTraining(me, hero), "英雄正在修炼中");
        Check.That(!me.IdleTeam.Any(id => id.AsLong() == hero), "英雄当前在主线战斗中");
        World.Get<Immortal>().CheckAtHome(me, hero);
        seat["HeroID"] = hero;
        seat["StartTime"] = Now;
        // Time is in hours and is stored in seconds. The seat keeps its own duration, so
        // TakeOutHero needn't know which way was chosen.
        seat["Duration"] = row.Int("Time") * Hour;
        return [Now, Pay(me, row)];
    }

    /// <summary>Every hour gives the experience of the pond's level.</summary>
    public JsonArray TakeOutHero(Player me, int place, int hero)
    {
        var (seat, pupil) = (Place(me, place), me.Hero(hero));
        Check.That(seat.Int("HeroID") == hero && HasPassed(seat.Long("StartTime") + seat.Long("Duration")), "修炼未完成");
        // Dividing by Hour gives back the hours booked; staying longer adds nothing. With 8 hours
        // and an AddExp of 100 the hero gets 800. The pond's level at collection counts, not the
        // one at the start.
        World.Get<Bag>().GiveExp(me, pupil, seat.Long("Duration") / Hour * LevelRow(me, Pond).Int("AddExp"));
        seat["HeroID"] = 0;
        seat["StartTime"] = 0;
        seat["Duration"] = 0;
        return [hero, pupil.Int("Level"), pupil.Long("Exp")];
    }

    public JsonArray GrowItem(Player me, int slot, int item, int level)
    {
        CheckClean(me, Tree);
        Check.Range(level, 1, PlantLevels);
        // Slots count from 0 up to GridAmount - 1, and a plant's level can't exceed the tree's.
        Check.That(slot >= 0 && slot < LevelRow(me, Tree).Int("GridAmount") && level <= LevelOf(me, Tree), "需要结缘树更高等级");
        Check.That(!Plants(me).ContainsKey($"{slot}"), "已有物品");
        Plant(me, slot, Tables.Find("FateItemData", "ItemID", item) ?? throw Refusal.BadRequest, level);
        // The seeds are priced by the row of the plant's level, not by that of the tree's own
        // level.
        return [Pay(me, Tables.Find(Tree, "Level", level)!, "SeedItem", "SeedAmount")];
    }

    public JsonArray WaterMyItem(Player me, int slot)
    {
        CheckClean(me, Tree);
        var today = Today(me);
        // The row of the waterings already done sets the wait, the row of the next one its price.
        // After two waterings, row 2 gives the CD and row 3 the cost; if there is no row 3, the
        // day's limit is reached. Without a row for the current count there is no wait.
        var last = Tables.Find("WaterData", "Num", today.Int("WaterNum"));
        Check.That(last is null || HasPassed(today.Long("LastWaterTime") + last.Int("CD")), "浇水CD中");
        var next = Tables.Find("WaterData", "Num", (int)today.Increase("WaterNum", 1)) ?? throw new Refusal("今日浇水次数已达最大");
        today["LastWaterTime"] = Now;
        // After the answer, on which the client counts the watering itself.
        if (Water(me, slot)) me.PushAfter("Home.OnChange", me.Id, (int)Deed.Watering, Mansion(me).Copy(), Now);
        return [Pay(me, next, "Item_ID", "Item_Amout"), Now];
    }

    /// <summary>Nothing is begun in a building that is too dirty to enter. What is finished there can still be collected.</summary>
    private void CheckClean(Player me, string building)
    {
        // Rows of the table "Home" count from 1, positions in Buildings from 0: the pond at
        // position 2 has row 3.
        int needed = Tables.Get("Home", Array.IndexOf(Buildings, building) + 1).Int("CleanValue");
        Check.That(Cleanliness(me) >= needed, $"清洁度达到 {needed} 才可进入，请先打扫");
    }

    /// <summary>
    /// Replaces whatever is in the field, so callers look first. The new entry has no Accelerate,
    /// so help given to an earlier chest doesn't carry over.
    /// </summary>
    private void SetChest(Player owner, int field, int chest) => Chests(owner)[$"{field}"] = new JsonObject { ["ChestID"] = chest, ["StartTime"] = Now };

    private (Row Chest, long Left) Waiting(Player owner, int field)
    {
        var state = Chests(owner)[$"{field}"] as JsonObject ?? throw new Refusal("该位置没有宝箱！");
        var chest = Tables.Get("Chest", state.Int("ChestID"));
        // Friends' help is subtracted from the waiting time. Started at 1000 with an UnlockTime of
        // 3600 and an Accelerate of 600, a chest has 2000 seconds left at 2000. The result is
        // never below 0.
        return (chest, Math.Max(0, state.Long("StartTime") + chest.Int("UnlockTime") - state.Long("Accelerate") - Now));
    }

    private void Plant(Player owner, int slot, Row kind, int level)
    {
        // An item with no amount for this level can't be planted at it.
        Check.That(kind.Int($"Amout_{level}") > 0);
        // Amount and NeedNum are copied now, so upgrading the tree later doesn't change a plant
        // that is already growing.
        Plants(owner)[$"{slot}"] = new JsonObject
        {
            ["ItemID"] = kind.Int("ItemID"),
            ["Amount"] = kind.Int($"Amout_{level}"),
            ["NeedNum"] = Tables.Find(Tree, "Level", level)!.Int("GrowValue"),
            ["WaterNum"] = 0,
        };
    }

    /// <summary>True if the item is grown by it: then it goes to the owner by mail, and its slot is free.</summary>
    private static bool Water(Player owner, int slot)
    {
        var plant = Plants(owner)[$"{slot}"] as JsonObject ?? throw new Refusal("该位置没有物品！");
        // The owner and his friends raise the same counter. With a NeedNum of 3, the third
        // watering makes the item ripe.
        if (plant.Increase("WaterNum", 1) < plant.Int("NeedNum")) return false;
        Plants(owner).Remove($"{slot}");
        owner.SendMail("结缘树结果", "结缘树上的心愿已经长成，请侠士查收。", new Pair(plant.Int("ItemID"), plant.Int("Amount")));
        return true;
    }

    private JsonObject Place(Player me, int place) => Building(me, Pond).Object("Grids").Object($"{Tables.Get("PracticeGrid", place).Id}");
    private static JsonObject Chests(Player me) => Building(me, Terrace).Object("Chest");
    private static JsonObject Plants(Player me) => Building(me, Tree).Object("GrowItems");
}
