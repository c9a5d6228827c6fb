/*
 * Carries out what a request gives and costs on the player's state and gathers what the reply
 * shows of it. Gains end in the private Give, which checks for room and then picks by item type
 * the player or module method that makes the change; costs go through Take in a similar way. Both
 * note the item's row, and Amounts later reads the present state of the noted rows, so it belongs
 * after the last gain or cost. Goods without room go to PutAside, which adds a line but notes no
 * change.
 */
namespace LocalServer.Game;

using System.Text.Json.Nodes;

/// <summary>What becomes of goods that find no room in the bag.</summary>
internal enum Overflow
{
    /// <summary>They wait in a mail.</summary>
    Mail,
    /// <summary>They wait in <see cref="Player.Cache"/>; the reply must carry all of that.</summary>
    Cache,
    /// <summary>
    /// PutAside refuses the request at the first goods that don't fit.
    /// </summary>
    Refuse,
}

/// <summary>
/// What a request gives and takes. It does both at once and keeps the two lists that replies carry:
/// the lines to show, and the new amount of everything that changed.
/// </summary>
internal sealed class Receipt(Player me, Overflow overflow = Overflow.Mail)
{
    /// <summary>
    /// Rows in the order of their first change, without repeats: gold given twice makes two lines
    /// but one amount.
    /// </summary>
    private readonly List<Row> changed = [];
    /// <summary>
    /// Count is how many were given, while Heroes holds copies of those that AddHero really made.
    /// Three given, of which two became soul stones, leave a count of 3 and a list of 1.
    /// </summary>
    private readonly Dictionary<Row, (int Count, JsonArray Heroes)> heroes = [];
    private readonly Dictionary<Row, JsonArray> pieces = [];
    /// <summary>
    /// Sent with the first goods that don't fit. Later ones join its attachment, so one receipt
    /// sends at most one mail.
    /// </summary>
    private JsonObject? mail;

    /// <summary>[item, amount] of everything given, in order.</summary>
    public JsonArray Lines { get; } = [];

    private Tables Tables => me.World.Tables;

    public Receipt Give(ItemType type, long amount) => Give(Tables.Item(type), amount);

    /// <summary>Gives an item. One that the tables don't know is left out.</summary>
    public Receipt Give(int item, long amount) => Tables.Find("Item", item) is { } row ? Give(row, amount) : this;

    /// <summary>
    /// The fold ignores its accumulator, because Give changes and returns this same receipt.
    /// </summary>
    public Receipt Give(IEnumerable<Pair> goods) => goods.Aggregate(this, (_, line) => Give(line.Id, line.Amount));

    /// <summary>What paying an order adds to the VIP level. It has no line.</summary>
    public Receipt CountPayment(Order order)
    {
        // Two of an order priced 30 add 60; a row missing from "IAP" adds 0. Noting VipExp makes
        // Amounts report the new total and level.
        me.AddPaidGems((Tables.Find("IAP", order.Goods)?.Long("Price") ?? 0) * order.Count);
        return Note(Tables.Item(ItemType.VipExp));
    }

    public Receipt Take(IEnumerable<Pair> costs) => costs.Aggregate(this, (_, line) => Take(line.Id, line.Amount));

    public Receipt Take(ItemType type, long amount) => Take(Tables.Item(type).Id, amount);

    /// <summary>Refused when there isn't enough.</summary>
    public Receipt Take(int item, long amount)
    {
        // The amount is negated below, so a negative one would turn a cost into a gift.
        ArgumentOutOfRangeException.ThrowIfNegative(amount);
        var row = Tables.Item(item);
        switch ((ItemType)row.Int("ItemType"))
        {
            case ItemType.Gold:
                me.Change("Gold", -amount);
                break;
            case ItemType.Stamina:
                me.Change("Stamina", -amount);
                break;
            case ItemType.Honour:
                // The check comes after the subtraction and relies on a refused request being
                // undone.
                Check.That(me.Profile.Increase("Honour", -amount) >= 0, $"{row.Text("Name")}不足！");
                break;
            default:
                // Capped before the cast, which could otherwise wrap round and even add to the
                // stack.
                me.ChangeStack(row, -(int)Math.Min(amount, int.MaxValue));
                break;
        }
        Note(row);
        return this;
    }

    /// <summary>Marks an item as changed by somebody else.</summary>
    public Receipt Note(Row item)
    {
        if (!changed.Contains(item))
            changed.Add(item);
        return this;
    }

    /// <summary>The new amounts, each in the form that its kind of item has. Made when everything is given and taken.</summary>
    public JsonArray Amounts() => new([.. changed.Select(Entry)]);

    private Receipt Give(Row item, long amount)
    {
        if (amount <= 0) return this;
        // An amount is never split: with room for 3 of 5, all 5 are put aside. The checked cast
        // throws beyond the range of int, whatever the item type, so the later casts can't
        // overflow.
        if (!me.HasRoom(item, checked((int)amount))) return PutAside(new Pair(item.Id, (int)amount));
        var player = me.Profile;
        switch ((ItemType)item.Int("ItemType"))
        {
            case ItemType.Gold:
                me.Change("Gold", amount);
                break;
            case ItemType.PlayerExp:
                me.Change("Exp", amount);
                break;
            case ItemType.Stamina:
                me.Change("Stamina", amount);
                break;
            case ItemType.Honour:
                player.Increase("Honour", amount);
                break;
            case ItemType.VipExp or ItemType.VipCard:
                me.AddPaidGems(amount);
                break;
            case ItemType.VipLevel:
                // Tops the total up to the "PaidGem" of the level below, where the wanted level
                // begins. For level 5, with 500 in the row of level 4 and a total of 120, it adds
                // 380; a total of 600 gives -100, which AddPaidGems raises to 0. A missing row
                // adds 0.
                me.AddPaidGems(Tables.Find("VIP", "VipLevel", amount - 1)?.Int("PaidGem") - player.Long("VipPaidGem") ?? 0);
                break;
            case ItemType.MonthCard or ItemType.ExtremeCard or ItemType.StaminaCard:
                me.ExtendCard(CardName(item), amount);
                break;
            case ItemType.Hero:
                GiveHeroes(item, (int)amount);
                break;
            // Item 12345 is kind 1234 in grade 5. An unknown kind returns before any line or note
            // is made.
            case ItemType.Equip:
                // The item is the kind of equipment with its grade behind it.
                if (Tables.Find("Equip", item.Int("ID") / 10) is not { } kind) return this;
                for (int i = 0; i < amount; i++)
                    Made(pieces, item).Add(me.AddEquip(kind, item.Int("ID") % 10, me.Level));
                break;
            case ItemType.Artifact:
                for (int i = 0; i < amount; i++)
                    Made(pieces, item).Add(me.World.Get<Modules.Artifact>().Add(me, item.Int("ItemParam"), me.World.Dice).Copy());
                break;
            case ItemType.GuildExp:
                // Without a guild nothing is given, so no line may say so.
                if (!me.World.Get<Modules.Guild>().AddExp(me, amount)) return this;
                break;
            default:
                me.ChangeStack(item, checked((int)amount));
                break;
        }
        Lines.Add(new JsonArray(item.Int("ID"), amount));
        return Note(item);
    }

    private Receipt PutAside(Pair goods)
    {
        Check.That(overflow != Overflow.Refuse, "背包空间不足！");
        Lines.Add(goods.ToJson());
        // Each list gets its own ToJson, since a JSON node can have only one parent. Adding to the
        // mail later works because SendMail returns the very node that it put into the box.
        if (overflow == Overflow.Cache) me.Cache.Add(goods.ToJson());
        else if (mail is null) mail = me.SendMail("背包已满", "背包已满，放不下的物品随信附上，请整理背包后领取。", goods);
        else mail.Array("Attachment").Add(goods.ToJson());
        return this;
    }

    private static JsonArray Made(Dictionary<Row, JsonArray> all, Row item)
    {
        if (!all.TryGetValue(item, out var made)) all[item] = made = [];
        return made;
    }

    private void GiveHeroes(Row item, int amount)
    {
        var (count, made) = heroes.GetValueOrDefault(item, (0, []));
        // Where AddHero returns nothing, the hero becomes soul stones. Their stack isn't noted,
        // because the hero's own entry carries its new amount.
        for (int i = 0; i < amount; i++)
            if (me.AddHero(item.Int("ItemParam")) is { } hero)
                made.Add(hero.DeepClone());
            else if (SoulStone(item) is { } stone)
                me.ChangeStack(stone, Worth(item));
        // The tuple is a copy, so the raised count has to be stored back.
        heroes[item] = (count + amount, made);
    }

    private Row? SoulStone(Row hero) => Tables.Find("Item", Tables.Find("HeroData", hero.Int("ItemParam"))?.Int("SoulStoneID") ?? 0);

    /// <summary>
    /// Soul stones for one hero, by his initial rank; 0 when a row is missing.
    /// </summary>
    private int Worth(Row hero)
    {
        var rank = Tables.Find("HeroData", hero.Int("ItemParam"))?.Int("InitRank") ?? 0;
        return Tables.Find("HeroRank", "Rank", rank)?.Int("SoulStoneConvert") ?? 0;
    }

    private JsonArray Entry(Row item)
    {
        var id = item.Int("ID");
        var player = me.Profile;
        switch ((ItemType)item.Int("ItemType"))
        {
            case ItemType.Gold:
                return Growing(id, "Gold");
            case ItemType.PlayerExp:
                return Growing(id, "Exp");
            case ItemType.Stamina:
                return Growing(id, "Stamina");
            case ItemType.Honour:
                return [id, 0, player.Int("Honour")];
            case ItemType.GuildExp:
                var guild = me.World.Get<Modules.Guild>().Of(me);
                return [id, guild?.Exp, guild?.Level];
            case ItemType.VipExp or ItemType.VipCard or ItemType.VipLevel:
                return [id, player.Int("VipPaidGem"), player.Int("VipLevel")];
            case ItemType.MonthCard or ItemType.ExtremeCard or ItemType.StaminaCard:
                return [id, 0, me.State.Object(CardName(item)).Long("DeadLine")];
            case ItemType.Equip or ItemType.Artifact:
                // Cloned, so that the kept list stays without a parent and Amounts can be called
                // again.
                return [id, 0, Made(pieces, item).DeepClone()];
            case ItemType.Hero:
                // Throws unless GiveHeroes has run for this row, so a hero may be noted only after
                // being given here.
                var (count, made) = heroes[item];
                return [id, count, SoulStone(item) is { } stone ? me.Amount(stone.Int("ID")) : 0, made.DeepClone()];
            default:
                JsonArray entry = [id, me.Amount(id)];
                // Items with a "TimeType" carry their end times as a third member, empty when the
                // bag holds none.
                if (item.Int("TimeType") != 0)
                    entry.Add(me.State.Object("Bag")[id.ToString()]?["EndTime"]?.DeepClone() ?? new JsonArray());
                return entry;
        }
    }

    private JsonArray Growing(int id, string name)
    {
        // Settle also stores the value as of now, so the reply and the state go on growing from
        // the same pair. Start is 0 when the value is full.
        var (value, start) = me.Settle(name);
        return [id, value, start];
    }

    /// <summary>
    /// The enum member's name is also the key in State under which Entry finds the card's
    /// "DeadLine", so renaming a member would miss stored cards.
    /// </summary>
    private static string CardName(Row item) => ((ItemType)item.Int("ItemType")).ToString();
}
