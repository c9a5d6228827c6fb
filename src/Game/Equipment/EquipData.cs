namespace GameClient;

using NorPlugin.Data.SQLite;

/// <summary>A row of the equipment table: what all pieces of one kind share.</summary>
public class EquipData(DbReader row)
{
    private NotifyWatch? watch;

    public int ID { get; } = (int)row.GetValue("ID");
    public string Name { get; } = (string)row.GetValue("Name");
    public EquipType? Type { get; } = Client.Equip.GetTypeByID((int)row.GetValue("Type"));
    public SpriteData Icon { get; } = Client.Icon.Item((int)row.GetValue("Icon"));
    public int OutputWay { get; } = (int)row.GetValue("OutputWay");
    public string Description { get; } = (string)row.GetValue("Description");

    /// <summary>Every piece has a level of its own; its kind asks for none.</summary>
    public int MinHeroLevel => 0;

    /// <summary>Maps that show this equipment among their spoils; they enter themselves.</summary>
    public List<CampaignData> DroppedCampaigns { get; } = [];

    public EquipDropData? EquipDrop => Client.Equip.GetDropData(OutputWay);

    /// <summary>The hero's slot that it goes into.</summary>
    public int EqIndex => Type?.EqIndex ?? 0;

    public NotifyMark? NotifyMark { get; private set; }

    public bool NotifyEnable
    {
        get => NotifyMark is not null;
        set
        {
            if (value == NotifyEnable) return;
            watch?.Dispose();
            NotifyMark?.Reset();
            NotifyMark = value ? new NotifyMark() : null;
            watch = value ? new NotifyWatch(CheckNotify) : null;
            watch?.Events(EventEnum.Player_GoldChange);
            CheckNotify();
        }
    }

    public void CheckNotify()
    {
        if (Client.Equip.GetIntensifyFunc() is { Unlocked: false }) NotifyMark?.ChangeNotify(false);
    }

    /// <summary>How things stand with a hero's slot, going by what lies in the bag.</summary>
    public static EquipState GetEquipState(HeroInfo heroInfo, int index)
    {
        if (heroInfo.HasEquipIndex(index)) return EquipState.Equiped;
        var pieces = Client.Equip.GetTypeByIndex(index) is { } type ? Client.Equip.GetEquipByType(type.ID) : [];
        return pieces.Count == 0 ? EquipState.NotHave
            : pieces.TrueForAll(piece => piece.Data.MinHeroLevel > heroInfo.Level) ? EquipState.RequireLevel : EquipState.CanEquip;
    }
}

/// <summary>How things stand with one of a hero's slots.</summary>
public enum EquipState { NotHave, RequireLevel, CanEquip, Equiped, CanUpgrade, CanReplaced }
