namespace GameClient;

using Engine;
using NorPlugin.Data.SQLite;

/// <summary>Ways to grow stronger, offered after a defeat, and the tips of the loading screens.</summary>
public class ModGuide : ClientModule
{
    private readonly List<GuideData> guideList = [];
    private readonly List<string> TipTextList = [];

    /// <summary>For scripts; nothing in the client looks at it.</summary>
    public bool IsTVHPFull { get; set; }

    /// <summary>The guides whose function is open, and those without one.</summary>
    public List<GuideData> GuideList => guideList.FindAll(guide => guide.GetFunc() is null or { Unlocked: true });

    public override void InitData(DbAccess db)
    {
        foreach (var row in db.Rows("Guide")) guideList.Add(new GuideData(row));
        foreach (var row in db.Rows("LoadTip")) TipTextList.Add(row.OptValue("TipText", ""));
        IsTVHPFull = false;
    }

    public override void ResetData()
    {
        guideList.Clear();
        TipTextList.Clear();
        IsTVHPFull = false;
    }

    /// <summary>A random tip; none before the tables are read.</summary>
    public string GetTip() => TipTextList.Count == 0 ? "" : TipTextList[Dice.Range(0, TipTextList.Count)];

    public SystemFunc? GetFunc() => Client.FuncMgr.GetFunc("Guide");
}
