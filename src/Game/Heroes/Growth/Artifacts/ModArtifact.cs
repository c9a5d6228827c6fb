namespace GameClient;

using System.Globalization;
using Engine;
using NorPlugin.Data.Json;
using NorPlugin.Data.SQLite;

/// <summary>The catalogue of artifacts and the player's own. The main one is named by <see cref="PlayerInfo.Artifact"/>.</summary>
public class ModArtifact : ClientModule
{
    public SortedDictionary<int, ArtifactLevelData> Levels { get; } = [];
    public SortedDictionary<int, ArtifactGradeData> Grades { get; } = [];
    public Dictionary<int, ArtifactSkillData> Skills { get; } = [];
    public Dictionary<int, ArtifactData> Datas { get; } = [];

    /// <summary>By artifact, then by the number of the copy.</summary>
    public Dictionary<int, SortedDictionary<int, ArtifactInfo>> Infos { get; } = [];

    public BagItemInfo ArtifactBreachMat => Client.Bag.AcquireItemInfo(Client.Item.FindItemByType(ItemType.ArtifactBreachMat)!.ID)!;

    private IEnumerable<ArtifactInfo> Owned => Infos.Values.SelectMany(copies => copies.Values);

    public SystemFunc? GetFunc() => Client.FuncMgr.GetFunc("Artifact");

    public override void InitData(DbAccess db)
    {
        db.Read("ArtifactLevel", "Level", Levels, row => new(row));
        db.Read("ArtifactGrade", "Grade", Grades, row => new(row));
        db.Read("ArtifactSkill", "ID", Skills, row => new(row));
        db.Read("Artifact", "ID", Datas, row => new(row));
    }

    public override void InitInfo(JObject json)
    {
        Infos.Clear();
        foreach (var copies in json["Artifact"].OptObject())
            foreach (var copy in copies.OptObject())
                if (new ArtifactInfo(copy.AsObject(), int.Parse(copy.Name!, CultureInfo.InvariantCulture)) is { IsExpired: false } info)
                    CopiesOf(info.Data.ID)[info.Index] = info;
        // The player's record has a likeness of its own, which no request would keep up to date.
        if (Client.Me.Artifact is { } main) Client.Me.Artifact = GetInfo(main.Data.ID, main.Index);
    }

    public override void ResetInfo() => Infos.Clear();

    public override void ResetData()
    {
        Levels.Clear();
        Grades.Clear();
        Skills.Clear();
        Datas.Clear();
    }

    public ArtifactData? Item(int id) => Datas.GetValueOrDefault(id);
    public ArtifactInfo? GetInfo(int id, int index) => Infos.GetValueOrDefault(id)?.GetValueOrDefault(index);
    public int MaxLevel => Levels.Count;
    public int GetArtifactAmount(int id) => Infos.GetValueOrDefault(id)?.Count ?? 0;
    public List<ArtifactGradeData> GetRatingList() => [.. Grades.Values];

    /// <param name="rating">A grade; 0 for all, the best first.</param>
    public List<ArtifactData> GetDataList(int rating) => rating == 0
        ? [.. Datas.Values.OrderBy(data => (data.Grade.Grade, data.ID))]
        : [.. Datas.Values.Where(data => data.Grade.Grade == rating)];

    /// <summary>The main one first, then those that have come furthest.</summary>
    /// <param name="id">An artifact; 0 for all.</param>
    public List<ArtifactInfo> GetInfoSortByLevel(int id) => [.. Owned.Where(info => id == 0 || info.Data.ID == id)
        .OrderBy(info => (!info.IsMain, -info.Level.Level, -info.Level.Exp, info.Data.Grade.Grade, info.Data.IsMat, info.Data.ID))];

    /// <param name="isPositive">The most precious first; else what is best eaten first.</param>
    public List<ArtifactInfo> GetInfoSortByMat(bool isPositive) => [.. Owned.OrderBy(info => isPositive
        ? (info.Data.IsMat, info.Data.Grade.Grade, -info.Level.Exp, info.Data.ID)
        : (!info.Data.IsMat, -info.Data.Grade.Grade, info.Level.Exp, info.Data.ID))];

    /// <summary>A copy without a number gets the smallest that is free.</summary>
    public void AddInfo(ArtifactInfo info)
    {
        var copies = CopiesOf(info.Data.ID);
        if (info.Index == 0) info.Index = Enumerable.Range(1, copies.Count + 1).First(index => !copies.ContainsKey(index));
        if (copies.ContainsKey(info.Index)) Log.Error($"Artifact, id={info.Data.ID}, index={info.Index} exists!");
        copies[info.Index] = info;
        Client.EventMgr.SendEvent(EventEnum.Artifact_Add, info.Data.ID, info.Index);
    }

    public void RemoveInfo(int id, int index)
    {
        if (Infos.TryGetValue(id, out var copies) && copies.Remove(index, out var info) && info.IsMain) Client.Me.Artifact = null;
    }

    /// <summary>Lets the server take back the copies whose time is over.</summary>
    /// <param name="ondone">Isn't called when there are none.</param>
    public void Check(Action<bool>? ondone = null)
    {
        var expired = JArray.From(Owned.Where(info => info.IsExpired), info => info.Data.ID);
        if (expired.Count == 0) return;
        Client.DataPack.Request("Artifact", "Check", [expired], reply =>
        {
            foreach (var pair in reply[0].OptArray()) RemoveInfo(pair[0].AsInt(), pair[1].AsInt());
        }, ondone);
    }

    private SortedDictionary<int, ArtifactInfo> CopiesOf(int id) => Infos.Opt(id);
}
