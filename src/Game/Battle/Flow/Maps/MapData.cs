namespace GameClient;

using NorPlugin.Data.Json;
using NorPlugin.Data.SQLite;

public enum DisplayDropType { All, Normal, Boss }

/// <summary>What the table rows of all places to fight have in common.</summary>
public class MapData
{
    public int MapID { get; set; }
    public string SceneName { get; set; } = "";
    public string BgMusic { get; set; } = "";
    public LevelData? LevelData { get; set; }
    public List<DropItemData> DropItems { get; } = [];

    /// <summary>Factors on the attributes of bosses.</summary>
    public PrimaryAttr AttrFactor = 1;

    /// <summary>An enemy's skills have his level times this.</summary>
    public float SkillFactor { get; set; } = 1;

    /// <summary>Reads the columns of a map with waves of its own: its number, scene, music, factors, layout and drops.</summary>
    protected void ReadWaveColumns(DbReader row, bool hasDrops = true)
    {
        MapID = (int)row.GetValue("ID");
        SceneName = row.OptValue("SceneName", "");
        BgMusic = row.OptValue("BgMusic", "");
        AttrFactor.Life = (float)row.GetValue("LifeFactor");
        AttrFactor.Attack = (float)row.GetValue("AttackFactor");
        AttrFactor.Armor = (float)row.GetValue("ArmorFactor");
        SkillFactor = (float)row.GetValue("SkillFactor");
        SetLevelData(row.OptValue("LevelData", ""));
        if (hasDrops) SetDropItems(row.OptValue("DropItems", ""));
    }

    public virtual void SetLevelData(string levelDataJson) =>
        LevelData = levelDataJson.Length == 0 ? new LevelData() : new LevelData(JObject.Parse(levelDataJson)!);

    public virtual void SetDropItems(string dropitemJson)
    {
        DropItems.Clear();
        if (dropitemJson.Length > 0) DropItems.AddRange(JArray.Parse(dropitemJson)!.ToList(drop => new DropItemData(drop.AsObject())));
    }

    /// <summary>The rows that are shown, the boss's last.</summary>
    public List<DropItemData> GetDropItems(DisplayDropType type) => [.. Shown(type).OrderBy(drop => drop.IsBossDrop)];

    /// <summary>Their items, in the order of the table.</summary>
    public List<ItemData> GetDisplayDropItems(DisplayDropType type) => [.. Shown(type).Select(drop => drop.Item!)];

    public List<RewardItemInfo> GetFirstDropItems() =>
        [.. DropItems.Where(drop => drop is { FirstDrop: > 0, Item: not null }).Select(drop => new RewardItemInfo(drop.Item!, drop.FirstDrop))];

    public List<EnemyDef> GetEnemyList(bool isBoss) => [.. Enemies.Where(enemy => enemy.IsBoss == isBoss)];

    /// <summary>The enemies that are shown, bosses last.</summary>
    public List<EnemyDef> GetDisplayEnemyTeam() => [.. Enemies.Where(enemy => enemy.IsShow).OrderBy(enemy => enemy.IsBoss)];

    public HeroData? GetBossInfo() => Enemies.FirstOrDefault(enemy => enemy.IsBoss)?.HeroData;

    private IEnumerable<EnemyDef> Enemies => LevelData?.Enemies ?? [];

    private IEnumerable<DropItemData> Shown(DisplayDropType type) =>
        DropItems.Where(drop => drop is { IsShow: true, Item: not null } && (type == DisplayDropType.All || drop.IsBossDrop == (type == DisplayDropType.Boss)));
}
