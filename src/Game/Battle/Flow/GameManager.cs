namespace Game;

using Engine;
using GameClient;

/// <summary>
/// Runs the battle of its scene: makes the mode and passes every step on to it, keeps the clock and the switches, and ends the
/// battle exactly once. It stands last in the scene, since the mode looks for the others when it is made.
/// </summary>
public class GameManager : Component
{
    private static readonly EventEnum[] HeroChanges =
    [
        EventEnum.Hero_UpgradeLevel, EventEnum.Hero_WearEquipment, EventEnum.Hero_UnWearEquipment,
        EventEnum.Hero_OnekeyWearEquipment, EventEnum.Hero_OnekeyUnWearEquipment,
        // A new rating changes what a skill does, and no battle point.
        EventEnum.Hero_UpRatingSkill,
    ];

    /// <summary>Null outside of battle scenes: where that can be, ask <c>Exists()</c>.</summary>
    public static GameManager ins => Newest.Of<GameManager>()!;

    /// <summary>Seconds from a win or a loss to its report.</summary>
    public float delayTime = 1;

    /// <summary>What modes play at the end: slow motion, zoom, and the light of a loss.</summary>
    public Curve timeScaleCurve = Curve.Linear(0, 1, 1, 1), fovCurve = Curve.Linear(0, 1, 1, 1), failCurve = Curve.Linear(0, 1, 1, 1);
    public float timeScaleTime = 1, fovTime = 1, failCurveTime = 1;

    /// <summary>No fight goes on just now: before the first, between two, on the march.</summary>
    [State] public bool NotInBattle = true;
    [State] public bool WaitTeamRevive;

    /// <summary>The speed that the player has chosen; pauses and slow motion come back to it.</summary>
    [State] public float TimeScale = 1;
    [State] public bool pauseTime, holdGame, gameStarted, gameIsOver;

    /// <summary>Called in every frame in which the clock runs.</summary>
    public Action? update;

    /// <summary>The battle is seen and heard.</summary>
    [State] public bool IsShow { get; set; }
    [State] public float TotalTime { get; set; }

    /// <summary>Seconds left.</summary>
    [State] public float AreaTime { get; set; } = 90;
    [State] public GameMode GameMode { get; set; }
    public GameModeBase gameModeBase { get; private set; }

    public bool IsBoostingGame
    {
        get => TimeScale == Client.Game.BoostTimeScale;
        set => Clock.TimeScale = TimeScale = value ? Client.Game.BoostTimeScale : 1;
    }

    [State]
    public bool AutoFindPath
    {
        get;
        set
        {
            field = value;
            gameModeBase.OnAutoFindPathChange(value);
        }
    }

    /// <summary>Switches <see cref="AutoFindPath"/>, too.</summary>
    [State]
    public bool AutoUseSkill
    {
        get;
        set
        {
            field = value;
            gameModeBase.OnAutoUseSkillChange(value);
            AutoFindPath = value;
        }
    }

    protected override void OnCreated()
    {
        GameMode = Client.Game.Mode;
        gameModeBase = GameModeBase.ChooseGameMode(this, GameMode);
        gameModeBase.OnCreated();
        this.ListenWhileAlive((_, args) => SetInSight((bool)args[0]!), EventEnum.UI_EnterGameSight);
        this.ListenWhileAlive((_, args) => gameModeBase.OnHeroAttrChange((int)args[0]!), HeroChanges);
    }

    protected override void OnStarted()
    {
        gameModeBase.OnStarted();
        // The board of a fight opens before its scene is there to hear of it.
        if (Client.Game.IsInSight) SetInSight(true);
    }

    protected override void OnFrame()
    {
        gameModeBase.OnFrame();
        if (pauseTime) return;
        TotalTime += Clock.Delta;
        AreaTime -= Clock.Delta;
        if (AreaTime <= 0 && gameModeBase.EndsWithTheClock) GameTimeUp();
        update?.Invoke();
    }

    protected override void OnLateFrame() => gameModeBase.OnLateFrame();

    protected override void OnDestroyed() => gameModeBase.OnDestroyed();

    public void OnLoadFinish() => gameModeBase.OnLoadFinish();
    public void OnStartGame() => gameModeBase.OnStartGame();

    public void OnCloseGame()
    {
        if (BrsCamera.Instance.Exists()) BrsCamera.Instance.Cam.IsEnabled = false;
        gameModeBase.OnCloseGame();
    }

    /// <param name="c">Whom the mode may look at: the last to fall, or his killer.</param>
    public void GameWin(CharacterCom? c)
    {
        if (End(WinDelay, delayTime)) gameModeBase.GameWin(c);
    }

    public void GameFail()
    {
        if (End(FailDelay, delayTime)) gameModeBase.GameFail();
    }

    public void GameTimeUp()
    {
        if (End(TimeUpDelay, 0)) gameModeBase.GameTimeUp();
    }

    /// <summary>False when the battle has ended before.</summary>
    private bool End(Action report, float delay)
    {
        if (gameIsOver) return false;
        GameOver();
        this.Delay(ReportUnlessLeft, delay);
        return true;

        // The scene outlasts its battle by some frames, and a report then would go to the map that comes next.
        void ReportUnlessLeft()
        {
            if (Client.Game.Mode == GameMode) report();
        }
    }

    public void GameOver()
    {
        gameIsOver = true;
        SceneAudioController.FadeOutAll();
        HoldGame();
    }

    private void WinDelay() => gameModeBase.GameWinDelay();
    private void FailDelay() => gameModeBase.GameFailDelay();
    private void TimeUpDelay() => gameModeBase.GameTimeUpDelay();

    /// <summary>Stops the clock and everybody in the fight.</summary>
    public void HoldGame()
    {
        pauseTime = holdGame = true;
        foreach (var character in Everybody()) character.characterState.Hold();
    }

    public void ResumeHoldGame()
    {
        pauseTime = holdGame = false;
        foreach (var character in Everybody()) character.characterState.UnHold();
    }

    /// <summary>What a pause means is up to the mode.</summary>
    public void PauseGame() => gameModeBase.PauseGame();
    public void ResumeGame() => gameModeBase.ResumeGame();

    public void PauseTimer() => pauseTime = true;
    public void ResumeTimer() => pauseTime = false;
    public void ResetTimer() => AreaTime = Client.Game.TimeLimit;

    private void SetInSight(bool show)
    {
        if (BrsCamera.Instance.Exists() && show != IsShow)
        {
            IsShow = BrsCamera.Instance.Cam.IsEnabled = show;
            foreach (var character in Everybody()) character.characterControl?.AudioControl(show);
        }
        if (show) gameModeBase.OnEnterGameSight();
    }

    /// <summary>A list of its own, since whoever is told something may leave the registry over it.</summary>
    private static List<CharacterCom> Everybody() => [.. CharacterManager.allCharacters.Values.SelectMany(side => side).Where(c => c.Exists())];
}
