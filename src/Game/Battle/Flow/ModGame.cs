namespace GameClient;

using Engine;
using Game;
using GameUI;
using NorPlugin.Data.Json;
using NorPlugin.Data.SQLite;

/// <summary>
/// Stands between the client and the battle scenes, which come and go: starts the battle of a map, takes its outcome back to that
/// map, and keeps the constants of the formulas and the player's switches.
/// </summary>
public partial class ModGame : ClientModule
{
    public GameMode Mode { get; set; }
    public bool IsOnline { get; set; }
    public MapInfo? MapInfo { get; set; }
    public MapData? MapData => MapInfo?.Data;
    public GameInfo GameInfo { get; private set; } = new();

    /// <summary>In seconds; 0 takes the default at the start.</summary>
    public int TimeLimit { get; set; }
    public ArtifactInfo? EnemyArtifact { get; set; }

    /// <summary>The board of a fight is on the screen.</summary>
    public bool IsInSight { get; private set; }

    /// <summary>Against another player's team.</summary>
    public bool Pvp => Mode is GameMode.Arena or GameMode.Conquest or GameMode.Glory or GameMode.Mine;

    /// <summary>Common enemies stray instead of making straight for a hero.</summary>
    public bool MakeEnemyFoolish => Mode is GameMode.Campaign or GameMode.Trial;

    public override void InitData(DbAccess db)
    {
        ReadConstants();
        foreach (var row in db.Rows("RadicalBuff"))
        {
            var mode = (GameMode)(int)row.GetValue("Mode");
            RadicalBuff.Opt(mode).Add(new SkillInfo((int)row.GetValue("SkillID")) { Level = (int)row.GetValue("Level") });
        }
    }

    public override void InitInfo(JObject json)
    {
        ReadSetting();
        Listen((_, args) => IsInSight = (bool)args[0]!, EventEnum.UI_EnterGameSight);
    }

    public override void ResetInfo()
    {
        MapInfo?.CloseGame();
        GameInfo = new GameInfo();
        IsInSight = false;
        TeamInfo.FightClass = FightPrepareClass.None;
        ForgetMap();
    }

    public override void ResetData() => RadicalBuff.Clear();

    public ArtifactInfo? GetAllyArtifact(CharacterUnion union) => union switch
    {
        CharacterUnion.Union_2 => Client.Me.Artifact,
        CharacterUnion.Union_4 => EnemyArtifact,
        _ => null,
    };

    /// <summary>Map, mode and team are set: see <see cref="MapInfo.Enter"/>.</summary>
    public void StartGame(string sceneName)
    {
        GameInfo.Reset();
        GameInfo.RecodeNowExp();
        GameInfo.MakeExtraEffect();
        if (TimeLimit == 0) TimeLimit = DefaultTimeLimit;
        // An automatic run goes from level to level in the scene that stands.
        if (Mode == GameMode.Campaign && Client.Campaign.IsVipAutoFightBoss && GameModeCampaign.Ins is not null) return;
        UI.Interface.EnterGameScene();
        LoadScene(sceneName);
    }

    /// <summary>Only the scene; the script does the rest.</summary>
    public void StartTutorialGame(string sceneName)
    {
        if (TimeLimit == 0) TimeLimit = DefaultTimeLimit;
        LoadScene(sceneName);
    }

    private static void LoadScene(string sceneName) => UI.Interface.LoadSceneAsync(sceneName, () => UI.Interface.StartGame(null));

    /// <summary>The loading bar has gone.</summary>
    public void OnLoadFinish() => MapInfo?.OnGameReady();

    public void ActivateGame()
    {
        if (MapInfo is not { } map) return;
        UIInterface.OnLoadFinish();
        Client.EventMgr.SendEvent(EventEnum.GameScene_Start, Mode, map.Data.MapID);
        if (map.CanAutoFight && GetAutoFightFunc() is not { Unlocked: false }) UIInterface.ToggleAutoAttack(IsAutoFight);
    }

    public GameReward? OnKillEnemy(EnemyDef enemyDef) => MapInfo?.OnKillEnemy(enemyDef);

    public void GameWin(int clearRank, bool notHurt, Action<bool>? onDone = null)
    {
        if (Client.Config.IsLogEnable) Log.Info("游戏胜利!!!");
        Win(clearRank, notHurt, UI.Interface.ShowVictory, onDone);
    }

    /// <summary>A win in an automatic run of the campaign, which has no screen of its own.</summary>
    public void AutoFightGameWin(int clearRank, bool notHurt, Action<bool>? onDone = null)
    {
        if (Client.Config.IsLogEnable) Log.Info("自动战斗游戏胜利!!!");
        Win(clearRank, notHurt, null, onDone);
    }

    private void Win(int clearRank, bool notHurt, Action? show, Action<bool>? onDone)
    {
        GameInfo.ClearRank = clearRank;
        GameInfo.NotHurt = notHurt;
        if (MapInfo is not { } map) return;
        var answered = WhenAnswered(map, clearRank, show);
        map.GameWin(success =>
        {
            answered(success);
            onDone?.Invoke(success);
        });
    }

    public void GameFail() => MapInfo?.GameFail(WhenAnswered(MapInfo, 0, UI.Interface.ShowDefeat));

    /// <summary>Doesn't wait for the server.</summary>
    public void GameTimeUp()
    {
        MapInfo?.GameFail(null);
        UI.Interface.ShowTimeUp();
    }

    private Action<bool> WhenAnswered(MapInfo map, int clearRank, Action? show)
    {
        var mode = Mode;
        return success =>
        {
            if (success) Client.EventMgr.SendEvent(EventEnum.GameScene_End, mode, map.Data.MapID, clearRank);
            // He may have logged out, or gone on to another battle.
            if (MapInfo != map) return;
            if (success) show?.Invoke();
            else map.OnResultLost();
        };
    }

    public void CloseMap()
    {
        MapInfo?.CloseGame();
        GameInfo.ResetAll();
        ForgetMap();
        UIInterface.OnCloseGame();
    }

    public void CloseGame(string? sceneName = null)
    {
        CloseMap();
        UI.Interface.LoadSceneAsync(sceneName ?? UISceneName.SCENE_EMPTY);
    }

    private void ForgetMap()
    {
        Mode = GameMode.None;
        IsOnline = false;
        MapInfo = null;
        TimeLimit = 0;
        EnemyArtifact = null;
    }
}
