/*
 * Turns owned items into effects, gold or goods. The handlers for using an item go through Use,
 * which checks kind and amount and removes the units, and then apply what the item's table row
 * says. OpenBoxes serves both kinds of reward box, and NewPiece makes the equipment for the two
 * kinds of equipment box. Selling goes through Sellable instead, while ExtendBags and GetCacheItem
 * work on bag rooms and on the cache of waiting goods. Answers are arrays read by position, so the
 * order of their values matters.
 */
namespace LocalServer.Modules;

using System.Text.Json.Nodes;
using LocalServer.Game;

/// <summary>Using, selling and keeping what the player owns.</summary>
internal sealed class Bag : Module
{
    /// <summary>
    /// MaxBoxes limits the amount in Use, and so applies to potions as well as boxes. PiecesOfSet
    /// only reserves room; the pieces really made are one for each distinct Type in the Equip
    /// table, so the two must agree.
    /// </summary>
    private const int MaxBoxes = 1000, Grades = 6, PiecesOfSet = 6;

    public JsonArray UseDevotionValueTool(Player me, int count) => World.Get<DevotionValue>().Use(me, count);

    /// <summary>Takes back what has passed its time.</summary>
    public JsonArray CheckItem(Player me, int[] items)
    {
        // Ids that are unknown or whose TimeType is 0 are passed over without a refusal, and a
        // repeated id is handled once.
        Receipt receipt = new(me);
        foreach (var id in items.Distinct())
            if (Tables.Find("Item", id) is { } item && item.Int("TimeType") != 0)
            {
                me.DropExpired(item);
                receipt.Note(item);
            }
        return [receipt.Amounts()];
    }

    public JsonArray UseStaPotion(Player me, int id)
    {
        var potion = Use(me, id, ItemType.StaminaPotion, 1);
        // Only the balance before drinking counts here, not what the potion is about to add.
        Check.That(me.Balance("Stamina") < Misc.Int("Stamina.LimitValue"), "活力已达上限！");
        me.Change("Stamina", potion.Int("ItemParam"));
        return [me.Amount(id), .. me.Settled("Stamina")];
    }

    /// <summary>A hero drinks no more than he can use. He never outgrows his player.</summary>
    public JsonArray UseExpPotion(Player me, int id, int hero, int count)
    {
        var potion = Use(me, id, ItemType.ExpPotion, count);
        var drinker = me.Hero(hero);
        // The cast comes before the multiplication, so a large potion value times up to 1000 units
        // is reckoned in 64 bits.
        Check.That(GiveExp(me, drinker, (long)potion.Int("ItemParam") * count), "英雄经验已满！");
        return [drinker.Long("Exp"), me.Amount(id), drinker.Int("Level")];
    }

    /// <summary>Up to the end of the player's own level. False if the hero is there already.</summary>
    internal bool GiveExp(Player me, JsonObject hero, long amount)
    {
        var levels = Tables["HeroLevel"];
        // A player below level 10 still lets his heroes reach 10. The table needs at least ten
        // rows, since Math.Clamp throws when its upper bound is below its lower one.
        var top = Math.Clamp(me.Level, 10, Math.Max(1, levels.Length));
        // The Exp in the row of the top level is the ceiling. Without such a row it is 0, and the
        // method returns false.
        long most = levels.FirstOrDefault(l => l.Int("Level") == top)?.Int("Exp") ?? 0, before = hero.Long("Exp");
        if (before >= most) return false;
        var exp = Math.Min(most, before + amount);
        hero["Exp"] = exp;
        // Each row's Exp is the total at which its level is left behind: with 100, 300 and 600 in
        // the first rows, 300 gives 1 + 2 = level 3. A hero at the ceiling would count one level
        // too many, so Math.Min holds him at top.
        hero["Level"] = Math.Min(top, 1 + levels.Count(l => exp >= l.Int("Exp")));
        return true;
    }

    /// <summary>Several taken at once last longer, not stronger. How long one lasts stands in the table, whatever the client says.</summary>
    public JsonArray UseAgentia(Player me, int id, int amount)
    {
        const int DurationParam = 4;
        // The whole ItemParam identifies the running effect, while only its part before the first
        // '|' is the skill's ID.
        var buff = Use(me, id, ItemType.Agentia, amount).Text("ItemParam");
        var skill = Tables["HeroSkill"].FirstOrDefault(s => s.Text("ID") == buff.Split('|')[0]) ?? throw new Refusal("药效不存在！");
        // The fifth field between underscores, up to its first '|': "1_2_3_4_600|700" yields
        // "600". With fewer fields the result is null, which counts as 0 below.
        var seconds = skill.Text("EffectParam").Split('_').ElementAtOrDefault(DurationParam)?.Split('|')[0];
        var running = me.State.Array("LimitTimeBuff");
        var known = running.OfType<JsonObject>().FirstOrDefault(b => b.Text("Buff") == buff);
        if (known is null)
        {
            known = new JsonObject { ["Buff"] = buff };
            running.Add(known);
        }
        // A new entry has no EndTime yet. One that ends exactly now is over and may be renewed, so
        // an entry is reused and not added twice.
        Check.That(known.Long("EndTime") <= Now, "药效尚未结束！");
        // Three units of 600 end at Now + 1800.
        var end = Now + amount * (long.TryParse(seconds, out var each) ? each : 0);
        known["EndTime"] = end;
        return [end];
    }

    public JsonArray UseMonthCardTicket(Player me, int id)
    {
        Use(me, id, ItemType.MonthCard, 1);
        return [me.ExtendCard("MonthCard", 1), me.Amount(id)];
    }

    public JsonArray UseSkillPotion(Player me, int id)
    {
        var potion = Use(me, id, ItemType.SkillPotion, 1);
        Check.That(me.SkillPoints().Value < me.MaxSkillPoints, "技能点已满！");
        var (points, start) = me.SkillPoints(potion.Int("ItemParam"));
        return [points, start, me.Amount(id)];
    }

    public JsonArray UseRewardBox(Player me, int id, int amount) => OpenBoxes(me, id, ItemType.RewardBox, amount);
    public JsonArray UseSilkBag(Player me, int id, int amount) => OpenBoxes(me, id, ItemType.SilkBag, amount);

    private JsonArray OpenBoxes(Player me, int id, ItemType type, int amount)
    {
        Use(me, id, type, amount);
        // Rows that share the box's ID are its possible contents, and each opened box draws one of
        // them.
        var inside = Tables.Where("RewardBox", "ID", id).ToList();
        Check.That(inside.Count > 0, "盒子是空的！");
        Receipt receipt = new(me, Overflow.Cache);
        // Equal draws are added up, so each item is given once. Three boxes that draw item 7 with
        // 2, item 7 with 2 and item 9 with 0 give four of item 7 and one of item 9, because an
        // amount below 1 counts as 1.
        foreach (var alike in Enumerable.Range(0, amount).Select(_ => Dice.Pick(inside)).GroupBy(thing => thing.Int("ItemID")))
            receipt.Give(alike.Key, alike.Sum(thing => Math.Max(1, thing.Int("Amount"))));
        return [receipt.Lines, receipt.Amounts(), me.Cache.Copy(), me.Amount(id)];
    }

    public JsonArray UseEquipBox(Player me, int id, int amount)
    {
        Use(me, id, ItemType.EquipBox, amount);
        // Room is checked for the whole amount before the first piece is made.
        me.CheckEquipRoom(amount);
        var kinds = Tables["Equip"];
        return [new JsonArray([.. Enumerable.Range(0, amount).Select(_ => NewPiece(me, Dice.Pick(kinds), 1 + Dice.Next(Grades)))])];
    }

    /// <summary>One piece for each part of the body.</summary>
    public JsonArray UseDefinedEquipBox(Player me, int id, int amount)
    {
        Use(me, id, ItemType.DefinedEquipBox, amount);
        me.CheckEquipRoom(amount * PiecesOfSet);
        var sets = Tables["Equip"].GroupBy(e => e.Int("Type")).ToArray();
        // NewPiece adds to the player while the query runs, and the spread into an array runs it
        // once. Two boxes and six types make twelve pieces, all of grade 5.
        return [new JsonArray([.. Enumerable.Range(0, amount)
            .SelectMany(_ => sets.Select(set => NewPiece(me, Dice.Pick(set), Grades - 1)))]), new JsonArray()];
    }

    /// <summary>
    /// The level is rounded down to a multiple of five, but not below 1: 23 becomes 20, and 4
    /// becomes 1.
    /// </summary>
    private JsonArray NewPiece(Player me, Row kind, int grade) => me.AddEquip(kind, grade, Math.Max(1, me.Level / 5 * 5));

    /// <summary>Takes units of an item of the right kind.</summary>
    private Row Use(Player me, int id, ItemType type, int amount)
    {
        if (amount is < 1 or > MaxBoxes || Tables.Find("Item", id) is not { } item || !item.Is(type))
            throw new Refusal("该物品无法使用！");
        // Expired units go first, so that they can't serve as the ones being used.
        me.DropExpired(item);
        me.ChangeStack(item, -amount);
        return item;
    }

    /// <param name="bags">[bag, rooms] of each bag that is to grow.</param>
    public JsonArray ExtendBags(Player me, Pair[] bags, int currency)
    {
        Check.That(Tables.Item(ItemType.Gem).Id == currency, "只能用元宝扩充！");
        long price = 0;
        JsonArray states = [];
        foreach (var (id, rooms) in bags)
        {
            var bag = Tables.Find("Bag", id) ?? throw new Refusal("背包不存在！");
            var state = me.RoomsOf(bag);
            var bought = state.Int("ExtendRoom");
            Check.That((long)bag.Int("BaseRoom") + bought + rooms <= bag.Int("MaxRoom"), "背包已无法继续扩充！");
            // Rooms get dearer with the number already bought, and each price is cut to a whole
            // number by itself. With Value_A 10, Value_B 50 and 19 rooms bought, two more cost 59
            // + 60 = 119.
            for (int i = bought; i < bought + rooms; i++)
                price += (int)(i / 20f * bag.Int("Value_A") + bag.Int("Value_B"));
            state["ExtendRoom"] = bought + rooms;
            states.Add(new JsonArray(id, bought + rooms, me.UsedRooms(bag)));
        }
        // Gems are taken in one sum, after each bag has passed its check.
        return [new Receipt(me).Take(ItemType.Gem, price).Amounts(), states];
    }

    /// <param name="items">[item, amount] of what the player wants from the cache.</param>
    public JsonArray GetCacheItem(Player me, Pair[] items)
    {
        Receipt receipt = new(me, Overflow.Refuse);
        foreach (var (id, amount) in items)
        {
            // An entry is matched by item and exact amount and leaves the cache whole, so part of
            // it can't be fetched.
            var waiting = me.Cache.FirstOrDefault(c => c![0].AsLong() == id && c[1].AsLong() == amount) ?? throw new Refusal("物品不存在！");
            me.Cache.Remove(waiting);
            receipt.Give(id, amount);
        }
        return [receipt.Lines, receipt.Amounts(), me.Cache.DeepClone()];
    }

    public void AbandonCacheItem(Player me) => me.Cache.Clear();

    /// <param name="units">Which units, where each has a time of its own.</param>
    public JsonArray SellItem(Player me, int id, int amount, JsonNode? units = null)
    {
        var item = Sellable(id, amount);
        if (units is JsonArray chosen && me.State.Object("Bag")[id.ToString()]?["EndTime"] is JsonArray ends)
            foreach (var unit in chosen.Take(amount).Select(u => u.AsLong()).Distinct().OrderDescending())
                if (unit >= 0 && unit < ends.Count)
                    ends.RemoveAt((int)unit);
        var left = me.ChangeStack(item, -amount);
        me.Change("Gold", (long)item.Int("SellingPrice") * amount);
        return [.. me.Settled("Gold"), left];
    }

    public JsonArray SellItems(Player me, Pair[] items)
    {
        Receipt receipt = new(me);
        long gold = 0;
        foreach (var (id, amount) in items)
        {
            // Sellable throws before anything of this entry is taken. The gold is gathered and
            // credited once after the loop.
            gold += (long)Sellable(id, amount).Int("SellingPrice") * amount;
            receipt.Take(id, amount);
        }
        me.Change("Gold", gold);
        return [.. me.Settled("Gold"), gold, receipt.Amounts()];
    }

    /// <summary>
    /// The amount must be positive, because callers subtract it from the stack and multiply the
    /// price by it.
    /// </summary>
    private Row Sellable(int id, int amount) =>
        amount > 0 && Tables.Find("Item", id) is { } item && item.Int("InBag") != 0 ? item : throw new Refusal("该物品无法出售！");
}
