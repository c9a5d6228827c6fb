namespace LocalServer.Game;

using System.Text.Json.Nodes;

/// <summary>
/// What a request gives and takes. It does both at once and keeps the two lists that replies carry:
/// the lines to show, and the new amount of everything that changed.
/// </summary>
internal sealed class Receipt(Player me)
{
    private const int CardDays = 30;

    private readonly List<Row> changed = [];
    private readonly Dictionary<Row, (int Count, JsonArray Heroes)> heroes = [];
    private readonly Dictionary<Row, JsonArray> pieces = [];

    /// <summary>[item, amount] of everything given, in order.</summary>
    public JsonArray Lines { get; } = [];

    private Tables Tables => me.World.Tables;

    public Receipt Give(ItemType type, long amount) => Tables.FirstItem(type) is { } item ? Give(item, amount) : this;

    /// <summary>Gives an item. One that the tables don't know is left out.</summary>
    public Receipt Give(int item, long amount) => Tables.Find("Item", item) is { } row ? Give(row, amount) : this;

    public Receipt Take(ItemType type, long amount) =>
        Take(Tables.FirstItem(type)?.Int("ID") ?? throw new Refusal("物品不存在！"), amount);

    public Receipt Take(int item, long amount)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(amount);
        var row = Tables.Find("Item", item) ?? throw new Refusal("物品不存在！");
        switch ((ItemType)row.Int("ItemType"))
        {
            case ItemType.Gold:
                me.Change("Gold", -amount);
                break;
            case ItemType.Stamina:
                me.Change("Stamina", -amount);
                break;
            default:
                me.ChangeStack(row, -checked((int)amount));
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
        if (amount <= 0)
            return this;
        var player = me.State.Object("Player");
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
                me.AddPaidGems(Tables["VIP"].FirstOrDefault(r => r.Int("VipLevel") == amount - 1)?.Int("PaidGem") - player.Long("VipPaidGem") ?? 0);
                break;
            case ItemType.MonthCard or ItemType.ExtremeCard or ItemType.StaminaCard:
                var card = me.State.Object(CardName(item));
                card["DeadLine"] = Math.Max(me.World.Now, card.Long("DeadLine")) + amount * CardDays * 86400;
                break;
            case ItemType.Hero:
                GiveHeroes(item, (int)amount);
                break;
            case ItemType.Equip:
                // The item is the kind of equipment with its grade behind it.
                if (Tables.Find("Equip", item.Int("ID") / 10) is not { } kind)
                    return this;
                for (var i = 0; i < amount; i++)
                    Made(pieces, item).Add(me.AddEquip(kind, item.Int("ID") % 10, me.Level));
                break;
            case ItemType.Artifact or ItemType.GuildExp:
                // These belong to features that this server doesn't play yet; a line would promise what never comes.
                return this;
            default:
                me.ChangeStack(item, checked((int)amount));
                break;
        }
        Lines.Add(new JsonArray(item.Int("ID"), amount));
        return Note(item);
    }

    private static JsonArray Made(Dictionary<Row, JsonArray> all, Row item) => all.TryGetValue(item, out var known) ? known : all[item] = [];

    private void GiveHeroes(Row item, int amount)
    {
        var (count, made) = heroes.GetValueOrDefault(item, (0, []));
        for (var i = 0; i < amount; i++)
            if (me.AddHero(item.Int("ItemParam")) is { } hero)
                made.Add(hero.DeepClone());
            else if (SoulStone(item) is { } stone)
                me.ChangeStack(stone, Worth(item));
        heroes[item] = (count + amount, made);
    }

    private Row? SoulStone(Row hero) => Tables.Find("Item", Tables.Find("HeroData", hero.Int("ItemParam"))?.Int("SoulStoneID") ?? 0);

    private int Worth(Row hero)
    {
        var rank = Tables.Find("HeroData", hero.Int("ItemParam"))?.Int("InitRank") ?? 0;
        return Tables["HeroRank"].FirstOrDefault(r => r.Int("Rank") == rank)?.Int("SoulStoneConvert") ?? 0;
    }

    private JsonArray Entry(Row item)
    {
        var id = item.Int("ID");
        var player = me.State.Object("Player");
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
            case ItemType.VipExp or ItemType.VipCard or ItemType.VipLevel:
                return [id, player.Int("VipPaidGem"), player.Int("VipLevel")];
            case ItemType.MonthCard or ItemType.ExtremeCard or ItemType.StaminaCard:
                return [id, 0, me.State.Object(CardName(item)).Long("DeadLine")];
            case ItemType.Equip:
                return [id, 0, Made(pieces, item).DeepClone()];
            case ItemType.Hero:
                var (count, made) = heroes[item];
                return [id, count, SoulStone(item) is { } stone ? me.Amount(stone.Int("ID")) : 0, made.DeepClone()];
            default:
                JsonArray entry = [id, me.Amount(id)];
                if (item.Int("TimeType") != 0)
                    entry.Add(me.State.Object("Bag")[id.ToString()]?["EndTime"]?.DeepClone() ?? new JsonArray());
                return entry;
        }
    }

    private JsonArray Growing(int id, string name)
    {
        var (value, start) = me.Settle(name);
        return [id, value, start];
    }

    private static string CardName(Row item) => ((ItemType)item.Int("ItemType")).ToString();
}
