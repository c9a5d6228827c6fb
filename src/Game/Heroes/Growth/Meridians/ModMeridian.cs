namespace GameClient;

using NorPlugin.Data.SQLite;

/// <summary>The points of the meridians, and what each of them gives to which kind of hero.</summary>
public class ModMeridian : ClientModule
{
    private const int LastLevel = 9;

    private readonly Dictionary<(int ID, int Level), MeridianAttr> attrsList = [];
    private readonly Dictionary<(int Rank, int Level), MeridianData> meridianDatas = [];

    public override void InitData(DbAccess db)
    {
        var reader = db.ReadFullTable("MeridianAttr");
        while (reader.Read()) attrsList.Add(((int)reader.GetValue("ID"), (int)reader.GetValue("Level")), new MeridianAttr(reader));
        reader = db.ReadFullTable("Meridian");
        while (reader.Read())
        {
            var point = new MeridianData(reader);
            meridianDatas.Add((point.Rank, point.Level), point);
        }
    }

    public override void ResetData()
    {
        attrsList.Clear();
        meridianDatas.Clear();
    }

    /// <param name="id">The kind of meridians that a hero has.</param>
    public MeridianAttr? GetMeridianAttr(int id, int level) => level == 0 ? new MeridianAttr() : attrsList.GetValueOrDefault((id, level));
    public MeridianData? GetMeridianData(int rank, int level) => meridianDatas.GetValueOrDefault((rank, level));

    /// <summary>A point of the rank that the hero is in, or of the last one when he has been through them all.</summary>
    public MeridianData? GetMeridianData(HeroInfo info, int level) => info.Meridian is { } meridian ? GetMeridianData(meridian.ShownRank, level) : null;

    /// <summary>The points of a rank in their order, as far as none is missing.</summary>
    public List<MeridianData> GetMeridianItems(int rank) =>
        [.. Enumerable.Range(1, LastLevel).Select(level => GetMeridianData(rank, level)).TakeWhile(point => point is not null).OfType<MeridianData>()];

    /// <summary>The last level of a rank; 0 for a rank without points.</summary>
    public int RankLastLevel(int rank)
    {
        for (int level = LastLevel; level > 0; level--)
            if (GetMeridianData(rank, level) is not null) return level;
        return 0;
    }

    public SystemFunc? GetUpgradeFunc() => Client.FuncMgr.GetFunc("Hero.UpgradeMeridian");
}
