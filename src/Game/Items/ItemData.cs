namespace GameClient;

using System.Globalization;
using NorPlugin.Data.Json;
using NorPlugin.Data.SQLite;

/// <summary>
/// A row of the item table, and how such an item behaves: how the player's stack is read and changed, what happens when it is shown
/// as a reward and when it is used. Kinds with rules of their own derive from it.
/// </summary>
public class ItemData
{
    public int ID { get; }
    public string Name { get; }
    public ItemIcon Icon { get; }
    public string Description { get; }
    public string Story { get; }
    public ItemClass ItemClass { get; }
    public ItemType ItemType { get; }

    /// <summary>How many units fill one room of the bag.</summary>
    public int MaxAmount { get; }
    public int ItemParam { get; }

    /// <summary>The buff that a medicine gives; 0 for other items.</summary>
    public readonly int skillID, skillLevel;
    private BuffInfo? itemBuff;
    public int Grade { get; }
    public bool InBag { get; }
    public bool InBook { get; }
    public EquipmentType KindInBook { get; }
    public int SellingPrice { get; }
    public bool CanGive { get; }
    public ItemAmount? GiveCost { get; }
    public ItemGetWayInfo GetWayInfo { get; }
    public TimeType TimeType { get; }
    public long Time { get; }

    public event Action? OnAmountChange;

    public ItemData(DbReader row)
    {
        ID = (int)row.GetValue("ID");
        Name = row.OptValue("Name", "");
        Description = row.OptValue("Description", "");
        Story = row.OptValue("Story", "");
        ItemClass = (ItemClass)(int)row.GetValue("ItemClass");
        ItemType = (ItemType)(int)row.GetValue("ItemType");
        MaxAmount = (int)row.GetValue("MaxAmount");
        var param = row.GetNullableString("ItemParam");
        if (ItemType == ItemType.AgentiaItem)
        {
            if (!string.IsNullOrEmpty(param))
            {
                var parts = param.Split('|');
                skillID = Number(parts[0]);
                skillLevel = Number(parts[1]);
            }
        }
        else if (ItemType != ItemType.RechargeCard) ItemParam = Number(param ?? "0");
        Grade = (int)row.GetValue("Grade");
        InBag = (bool)row.GetValue("InBag");
        InBook = (bool)row.GetValue("InBook");
        KindInBook = (EquipmentType)(int)row.GetValue("KindInBook");
        SellingPrice = (int)row.GetValue("SellingPrice");
        CanGive = (bool)row.GetValue("CanGive");
        if (row.GetNullable<int>("GiveCostID") is { } cost) GiveCost = new ItemAmount(cost, (int)row.GetValue("GiveCostAmount"));
        // The table holds a grade's hollow frame in the next row.
        bool isClip = ItemType == ItemType.SoulStone;
        Icon = new ItemIcon
        {
            Content = Client.Icon.Item(row.GetNullable<int>("Icon")),
            IsClip = isClip,
            Frame = isClip ? Client.Item.Grades[Grade + 1].ClipFrame : Client.Item.Grades[Grade].NormalFrame,
        };
        TimeType = (TimeType)(int)row.GetValue("TimeType");
        if (TimeType != TimeType.Always) Time = (int)row.GetValue("Time");
        GetWayInfo = new ItemGetWayInfo(this);

        static int Number(string text) => int.Parse(text, CultureInfo.InvariantCulture);
    }

    public BuffInfo? ItemBuff => skillID == 0 ? null : itemBuff ??= new BuffInfo(skillID) { Level = skillLevel };

    /// <summary>The player's stack, or null when there is none.</summary>
    public BagItemInfo? MyInfo => Client.Bag.Item(ID);

    /// <summary>How many rooms of a bag so many units take.</summary>
    public int GetRooms(int amount) => (int)MathF.Ceiling((float)amount / MaxAmount);

    /// <summary>The equipment piece that an item of that kind stands for.</summary>
    public int EquipID => ID / 10;

    /// <summary>How many the player owns.</summary>
    public virtual int NowAmount => MyInfo?.Amount ?? 0;

    /// <summary>False, with nothing changed, when there is no change or not enough.</summary>
    public virtual bool ChangeAmount(int delta) => Client.Bag.AcquireItemInfo(ID)!.ChangeAmount(delta);

    /// <param name="arr">What the server said of the stack; it may hold its end times.</param>
    public virtual void SetAmount(int amount, JArray? arr)
    {
        if (MyInfo is null && amount < 1) return;
        Client.Bag.AcquireItemInfo(ID)!.SetAmount(amount, arr);
    }

    public virtual string GetDescription() => Description;

    /// <summary>Applies what a reply says of this item, and completes the reply's reward lines.</summary>
    public virtual void Sync(JArray arr, List<RewardItemInfo> items) => SetAmount(arr[1].AsInt(), arr);

    /// <summary>A reward line of this item was shown to the player.</summary>
    public virtual void OnUIGet(RewardItemInfo info) { }

    /// <summary>Most items have no use.</summary>
    public virtual void OnUse(int amount, object[] args, Action<bool>? onDone) => onDone?.Invoke(false);

    internal void OnNowAmountChange() => OnAmountChange?.Invoke();

    public static int GetRatioByRank(int rank) => Client.System.GetMiscValue<int>("Talent.Convert_" + rank);
}
