namespace GameClient;

using GameUI;
using NorPlugin.Data.Json;
using NorPlugin.Data.SQLite;

/// <summary>All features that are unlocked by playing. Every feature asks here before it lets the player in.</summary>
public class ModFuncManager : ClientModule
{
    /// <summary>Functions that open later than this level are never announced as the next one.</summary>
    private const int LastShownLevel = 100;

    private readonly Dictionary<string, SystemFunc> funcs = [];
    private readonly List<SystemFunc> funcList = [];
    private readonly SortedDictionary<int, SystemFunc> funcListlockedOfLevel = [], funcListLockOfMainTaskId = [];
    private int levelAtLogin;

    /// <summary>The server's feature configuration, fetched before the player enters it.</summary>
    public JObject FuncConfig { get; set; } = new();

    public override void InitData(DbAccess db)
    {
        foreach (var reader in db.Rows("SystemFunc"))
        {
            var func = new SystemFunc(reader);
            funcs.Add(func.FuncName, func);
            funcList.Add(func);
            switch (func.Checker.CheckerList[0])
            {
                case PlayerLevelChecker { TaskGoal: <= LastShownLevel } level: AddToLockedList(level.TaskGoal, func); break;
                case TaskCompleteChecker { MainTaskId: { } id }: AddToLockedList(id, func); break;
            }
        }
    }

    /// <summary>Judges every function. All are linked before the first is switched on, since one that opens opens others.</summary>
    public override void InitInfo(JObject json)
    {
        levelAtLogin = Client.Me.Level;
        foreach (var func in funcList) func.Init();
        foreach (var func in funcList)
            if (func.RequireFunc is null) func.Checker.Enabled = true;
    }

    /// <summary>Experience gathers while the player is away, so functions open that nobody has told him of.</summary>
    /// <param name="knownLevel">The last level on which he was congratulated.</param>
    public void AnnounceOpenedWhileAway(int knownLevel)
    {
        foreach (var func in GetAllUnlockFuncs())
            if (func.Checker.CheckerList[0] is PlayerLevelChecker { TaskGoal: var level } && level > knownLevel && level <= levelAtLogin)
                Client.EventMgr.SendEvent(EventEnum.System_NewFuncUnlocked, func);
    }

    public override void ResetData()
    {
        funcs.Clear();
        funcList.Clear();
        funcListlockedOfLevel.Clear();
        funcListLockOfMainTaskId.Clear();
        NewFuncTipDialog.ShowNewFuncList.Clear();
    }

    /// <summary>The function of a name. The table has a row for every name that the game asks for.</summary>
    public SystemFunc? GetFunc(string funcName) => funcs.GetValueOrDefault(funcName);

    public List<SystemFunc> GetAllUnlockFuncs() => funcList.FindAll(func => func is { Unlocked: true, IsNortify: true });

    /// <summary>The announced function that the next levels bring.</summary>
    public SystemFunc? GetNextLevelUnlockFunc() => funcListlockedOfLevel.Values.FirstOrDefault(func => func is { Unlocked: false, IsNortify: true });

    /// <summary>The announced function that the story brings next.</summary>
    public SystemFunc? GetNextMainUnlockFunc() => funcListLockOfMainTaskId.Values.FirstOrDefault(func => func is { Unlocked: false, IsNortify: true });

    public SystemFunc? GetNextUnlockFuncByLevel() => funcListlockedOfLevel.Values.FirstOrDefault(func => !func.Unlocked);

    public void AddToLockedList(int needLevel, SystemFunc func) => funcListlockedOfLevel.TryAdd(needLevel, func);
    public void AddToLockedList(string mainTaskId, SystemFunc func) => funcListLockOfMainTaskId.TryAdd(ConvertMainTaskId(mainTaskId), func);

    /// <summary>"3-12", the twelfth step of the third task, as a number that sorts in the order of the story.</summary>
    public static int ConvertMainTaskId(string mainTaskId)
    {
        int task = 0, step = 0;
        CommonUtil.SplitTaskId(mainTaskId, ref task, ref step);
        return task * 1000 + step;
    }
}
