namespace GameClient;

using NorPlugin.Data.SQLite;

/// <summary>
/// A feature that is unlocked by playing: what it is called, what it takes and whether it is open. Either of its two
/// conditions opens it; a missing one is met at once.
/// </summary>
public class SystemFunc
{
    /// <summary>Its key, such as "Arena" or "Hero.UpRank".</summary>
    public string FuncName { get; }
    public string DisplayName { get; }
    public SpriteData Icon { get; }

    /// <summary>The player is told when it opens, and shown it while it comes next.</summary>
    public bool IsNortify { get; }

    /// <summary>Another function that must be open before this one's conditions count.</summary>
    public string? RequireFuncName { get; }
    public SystemFunc? RequireFunc { get; private set; }
    public ComboChecker Checker { get; } = TaskChecker.CreateChecker<ComboOrChecker>("", 1, new NormalTaskStat());
    public string GotoBtnText { get; }
    public string GotoViewName { get; }
    public string GotoViewArgs { get; }

    /// <summary>In a few words, when it opens.</summary>
    public string ShortDescription { get; }

    /// <summary>What it is and when it opens; told to whoever taps it too early.</summary>
    public string Description { get; }
    public string Slogan { get; }
    public string Rule { get; }

    public bool Unlocked => Checker.Completed;
    public bool IsVIPFunc => Find<VIPLevelChecker>() is not null;
    public int TargetVIP => Find<VIPLevelChecker>()?.TaskGoal ?? 0;
    public int TargetPlayerLevel => Find<PlayerLevelChecker>()?.TaskGoal ?? 0;

    public SystemFunc(DbReader row)
    {
        FuncName = (string)row.GetValue("FuncName");
        DisplayName = row.OptValue("DisplayName", "");
        Icon = Client.Icon.Item(row.GetNullable<int>("Icon"));
        IsNortify = row.OptValue("IsNortify", false);
        RequireFuncName = row.GetNullableString("RequireFunc");
        Checker.AddRequirements(row);
        Checker.OnTaskComplete += _OnCheckerComplete;
        ShortDescription = row.OptValue("ShortDescription", "");
        Description = row.OptValue("Description", "");
        Slogan = row.OptValue("Slogan", "");
        Rule = row.OptValue("Rule", "");
        GotoBtnText = row.OptValue("GotoBtnText", "");
        GotoViewName = row.OptValue("GotoViewName", "");
        GotoViewArgs = row.OptValue("GotoViewArgs", "");
    }

    private T? Find<T>() where T : TaskChecker
    {
        // A plain loop, since some callers ask every frame.
        foreach (var checker in Checker.CheckerList)
            if (checker is T found) return found;
        return null;
    }

    /// <summary>Links the function that this one waits for. A name that nobody has counts as none.</summary>
    public void Init()
    {
        if (RequireFunc is not null) RequireFunc.Checker.OnTaskComplete -= _OnReqiureFuncCompleted;
        RequireFunc = RequireFuncName is null ? null : Client.FuncMgr.GetFunc(RequireFuncName);
        if (RequireFunc is not null) RequireFunc.Checker.OnTaskComplete += _OnReqiureFuncCompleted;
    }

    private void _OnReqiureFuncCompleted()
    {
        if (RequireFunc is { Unlocked: true }) Checker.Enabled = true;
    }

    private void _OnCheckerComplete()
    {
        if (IsNortify) Client.EventMgr.SendEvent(EventEnum.System_NewFuncUnlocked, this);
    }
}
