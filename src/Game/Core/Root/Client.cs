namespace GameClient;

using System.Collections;
using Engine;
using GameUI;
using NorPlugin.Data.Json;
using NorPlugin.Data.SQLite;

/// <summary>
/// The root of the client: one for the whole run. It owns the feature modules, brings them up after each login, one
/// module a frame behind the loading bar, and takes them down in reverse at logout.
/// </summary>
public sealed partial class Client : Component
{
    private readonly List<ClientModule> modulesList = [];
    private readonly List<object?> preloads = [];
    private JObject? infoJson;
    private DBUtil? db;
    private Exception? exception;
    private bool inited;

    public static Client Ins { get; private set; } = null!;

    /// <summary>Resource name of the configuration database.</summary>
    public string DbFileName = "GameData";
    public string ConfigFileName = "GameConfig.bytes";
    public bool IgnoreUpdate, IgnoreScript;

    /// <summary>All stages of the current login have succeeded. False while they run.</summary>
    public static bool Inited => Ins is { inited: true };
    public static bool IsInited => Inited;

    public static string LoadTipInfo => Config.IsTVMode ? "正在加载客户端数据..." : "正在加载客户端数据（不消耗流量）...";

    protected override void OnCreated()
    {
        Host.SurvivesScenes = true;
        if (Ins is not null)
        {
            Log.Error("Client has been created more than once!");
            return;
        }
        Ins = this;
        FindModules();
        InitClient();
    }

    /// <summary>What must stand before anything is asked of the network.</summary>
    private void InitClient()
    {
        exception = null;
        if (Try(() => Config.InitConfig(ConfigFileName)) && Try(Notification.Init) && Try(Words.InitDFA)) return;
        Log.Error($"[Client] The game cannot start: {exception!.Message}");
    }

    protected override void OnStarted()
    {
        if (Ins == this) Begin();
    }

    private void Begin()
    {
        if (exception is not null)
        {
            NoticeTip.Show(new NoticeTipData
            {
                Content = "游戏配置读取失败，请重试或重新安装游戏！",
                ButtonCount = 1,
                OkText = "重试",
                OkAction = () =>
                {
                    InitClient();
                    Begin();
                },
            });
            return;
        }
        if (Config.IsLogEnable)
        {
            Host.Add<ClientGUI>();
            Host.Add<GMMenu>();
        }
        System.DeviceActive();
        Update.DoUpdate();
    }

    protected override void OnDisabled()
    {
        modulesList.Clear();
        db?.Close();
        db = null;
    }

    /// <summary>
    /// Keeps the login snapshot for the next start of the stages. A client that is initialised already takes it over
    /// at once.
    /// </summary>
    public static void SetInfoJson(JObject infoJson)
    {
        Ins.infoJson = infoJson;
        if (!Inited) return;
        // The session goes on, and with it the server's time and the watch for the next day.
        var offset = System.TimeOffset;
        ResetInfo();
        System.TimeOffset = offset;
        System.WatchDay();
        Ins.InitInfoSync();
    }

    /// <summary>
    /// Brings all modules up, over many frames. The completion gets the failure that stopped them, or null.
    /// </summary>
    public static void StartInit(Action<Exception?>? onDone)
    {
        if (!Inited) Ins.StartRoutine(Ins.Init(onDone));
    }

    private IEnumerator Init(Action<Exception?>? onDone)
    {
        Note("Init Start !");
        exception = null;
        Screen.IsHurrying = true;
        foreach (var stage in new Func<IEnumerator>[] { InitData, InitInfo, InitEnd, Preload })
        {
            yield return stage();
            if (exception is not null) break;
        }
        Screen.IsHurrying = false;
        if (exception is null)
        {
            inited = true;
            EventMgr.SendEvent(EventEnum.System_ClientInited);
            Note("Init End !");
        }
        onDone?.Invoke(exception);
    }

    private IEnumerator InitData()
    {
        ShowProgress(0.05f);
        Note("Use DB File: " + DbFileName);
        if (Try(OpenDatabase))
        {
            ShowProgress(0.1f);
            yield return null;
            yield return EachModule(module => module.InitData(db!.DbAccess), 0.1f, 0.5f);
        }
        db?.Close();
        if (exception is null) Note("Data inited !");
    }

    private void OpenDatabase()
    {
        db = new DBUtil(DbFileName, UResources.Load<TextAsset>("SQLitePassword")?.Text, Config.IsLogEnable);
        if (!db.Open()) throw new InvalidDataException($"The configuration database {DbFileName} cannot be opened.");
    }

    private IEnumerator InitInfo()
    {
        var json = infoJson ?? new JObject();
        yield return EachModule(module => module.InitInfo(json), 0.5f, 0.8f);
        infoJson = null;
        if (exception is null) Note("Info inited !");
    }

    private IEnumerator InitEnd()
    {
        yield return EachModule(module => module.InitEnd(), 0.8f, 0.9f);
        if (exception is null) Note("Init End !");
    }

    /// <summary>One module a frame; the first that raises ends the walk and is the failure of the whole chain.</summary>
    private IEnumerator EachModule(Action<ClientModule> stage, float from, float to)
    {
        for (int i = 0; i < modulesList.Count; i++)
        {
            if (!Try(() => stage(modulesList[i]))) yield break;
            ShowProgress(from + (to - from) * (i + 1) / modulesList.Count);
            yield return null;
        }
    }

    private IEnumerator Preload()
    {
        var paths = UResources.Load<PreloadResources>("Preloads")?.Paths ?? [];
        for (int i = 0; i < paths.Count; i++)
        {
            var path = paths[i];
            if (!Try(() => preloads.Add(UResources.Load(path)))) yield break;
            ShowProgress(0.9f + 0.1f * (i + 1) / paths.Count, "正在加载游戏资源...");
            yield return null;
        }
        ShowProgress(1, "正在加载游戏资源...");
        yield return null;
        Note("Preload End !");
    }

    private void InitInfoSync()
    {
        var json = infoJson!;
        exception = null;
        foreach (var module in modulesList)
            if (!Try(() => module.InitInfo(json))) break;
        infoJson = null;
        if (exception is null) Note("Info Sync inited !");
        else Log.Exception(exception);
    }

    private bool Try(Action step)
    {
        try
        {
            step();
            return true;
        }
        catch (Exception e)
        {
            exception = e;
            return false;
        }
    }

    private static void ShowProgress(float value, string? text = null) =>
        LoadingBar.Show($"{text ?? LoadTipInfo}{(int)MathF.Round(value * 100):00}%", value, false, null);

    /// <summary>A line that only the verbose log has.</summary>
    internal static void Note(string text)
    {
        if (Config.IsLogEnable) Log.Info("[Client] " + text);
    }

    /// <summary>Back to where a login starts. All modules forget the snapshot before any forgets its tables.</summary>
    public static void Reset()
    {
        // Stages that are still under way belong to the login that ends here.
        Ins.StopRoutines();
        Screen.IsHurrying = false;
        ResetInfo();
        ResetData();
        DataPack.ClearPack();
        Network.Reset();
        Ins.db?.Close();
        Ins.preloads.Clear();
        Ins.inited = false;
    }

    public static void ResetInfo()
    {
        Ins.EachBackwards(module => module.ResetInfo());
        Ins.EachBackwards(module => module.StopListening());
        Log.Info("[Client] Reset Info !");
    }

    public static void ResetData()
    {
        Ins.EachBackwards(module => module.ResetData());
        Log.Info("[Client] Reset Data!");
    }

    /// <summary>A module that raises must not keep the others from being reset: the next login would never end.</summary>
    private void EachBackwards(Action<ClientModule> reset)
    {
        for (int i = modulesList.Count - 1; i >= 0; i--)
        {
            try
            {
                reset(modulesList[i]);
            }
            catch (Exception e)
            {
                Log.Exception(e, modulesList[i]);
            }
        }
    }
}
