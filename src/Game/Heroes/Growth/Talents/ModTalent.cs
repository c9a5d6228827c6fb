namespace GameClient;

using NorPlugin.Data.SQLite;

/// <summary>The catalogue of talents.</summary>
public class ModTalent : ClientModule
{
    private readonly Dictionary<int, TalentData> talentList = [];
    private readonly Dictionary<(int Rating, int Level), TalentLevelData> levels = [];

    /// <summary>Stands in the place of a talent that a hero doesn't have.</summary>
    public TalentData NullTalent { get; } = new();

    public override void InitData(DbAccess db)
    {
        var reader = db.ReadFullTable("HeroTalent");
        while (reader.Read())
        {
            var talent = new TalentData(reader);
            talentList.Add(talent.ID, talent);
        }
        reader = db.ReadFullTable("TalentLevel");
        while (reader.Read())
        {
            var level = new TalentLevelData(reader);
            levels.Add((level.Rating, level.Level), level);
        }
    }

    public override void ResetData()
    {
        talentList.Clear();
        levels.Clear();
    }

    public TalentData? Item(int talentID) => talentList.GetValueOrDefault(talentID);
    public TalentLevelData? GetLevelData(int rating, int level) => levels.GetValueOrDefault((rating, level));
    public IEnumerator<TalentData> GetEnumerator() => talentList.Values.GetEnumerator();

    public int TalentLockPrice => Client.System.GetMiscValue<int>("Talent.LockPrice");

    /// <summary>Soul dust for each talent that is drawn anew.</summary>
    public int ResetCostPowderAmount => Client.System.GetMiscValue<int>("Talent.Refresh_k");

    /// <summary>The share of its soul dust that a talent gives back.</summary>
    public float ResetReturnPowderRate => Client.System.GetMiscValue<float>("Talent.Return_a");
}
