namespace GameUI;

using System.Collections;
using Engine;
using GameClient;

/// <summary>Where the player wants to go when he leaves a fight.</summary>
public enum UIBackType { Retry, Next, Back, Main }

/// <summary>Into a fight, its result, and back out.</summary>
public partial class GameUIInterface
{
    private const float ExitSeconds = 0.1f;

    /// <summary>Covers the screen, opens the board of the mode that is being loaded, then the bars of the fighters.</summary>
    public void EnterGameScene()
    {
        ShowLoading();
        switch (Client.Game.Mode)
        {
            // Runs behind whatever is on the screen.
            case GameMode.Campaign: break;
            case GameMode.Trial: TrialsPlayBoard.Show(); break;
            case GameMode.Arena or GameMode.Glory or GameMode.Mine: ArenaPlayBoard.Show(); break;
            case GameMode.WorldBoss: AudioController.Instance?.PlayBGM(AudioName.Music_WorldBoss, true); break;
            case GameMode.Conquest: ConquestPlayBoard.Show(); break;
            case GameMode.Maze: MazeChallengeBoard.Show(isResume: false); break;
            case GameMode.Defense: PlainFightBoard.Show(); break;
            default: AdventurePlayBoard.Show(); break;
        }
        UI.HUD.ShowUI();
    }

    /// <summary>The scene stands: the loading bar may end.</summary>
    public void StartGame(Action? afterEnter)
    {
        LoadingBar.IsLoaded = true;
        afterEnter?.Invoke();
    }

    /// <summary>Ends double speed and pauses, and puts the fighters' bars away.</summary>
    private static void EndFight()
    {
        Clock.TimeScale = 1;
        UI.HUD.CloseUI();
    }

    public void ShowVictory()
    {
        EndFight();
        switch (Client.Game.Mode)
        {
            // In the maze the boss's card shows it, since the floor goes on afterwards.
            case GameMode.Campaign or GameMode.Defense: AdventureWinDialog.Show(null); break;
            case GameMode.Arena or GameMode.Conquest or GameMode.Glory or GameMode.Mine: ArenaVictoryBoard.Show(); break;
        }
    }

    public void ShowAutoFightVictory()
    {
        EndFight();
        var campaign = Client.Campaign;
        AdventureWinDialog.Show([.. campaign.AutoFightBossRewards], [.. campaign.AutoFightBossEquips], campaign.AutoFightBossGolds, campaign.AutoFightBossExps);
    }

    public void ShowDefeat()
    {
        EndFight();
        DefeatBoard.Show();
    }

    public void ShowTimeUp()
    {
        EndFight();
        TimeUpDialog.Show();
    }

    public void ExitGame(UIBackType type)
    {
        ShowLoading();
        this.StartRoutine(ExitGameToUI(type, Client.Game.Mode));
    }

    public IEnumerator ExitGameToUI(UIBackType type, GameMode mode)
    {
        yield return Wait.Seconds(ExitSeconds);
        var (menu, scene) = (mode, type) switch
        {
            (GameMode.Campaign, UIBackType.Main) => (UIType.Dialog_MainMenu_Main, UISceneName.SCENE_EMPTY),
            (GameMode.Campaign, _) => (UIType.Menu_AdventureLevel, UISceneName.SCENE_EMPTY),
            (GameMode.WorldBoss, UIBackType.Back) => (UIType.Dialog_MainMenu_Main, null),
            (GameMode.WorldBoss, _) => (UIType.Menu_WorldBoss, UISceneName.SCENE_BOSSSHOW),
            (GameMode.Trial, _) => (UIType.Menu_TrialsLevel, null),
            (GameMode.Arena, _) => (UIType.Menu_Arena, null),
            (GameMode.Conquest, _) => (UIType.Menu_Conquest, null),
            (GameMode.Glory, _) => (UIType.Menu_Glory, null),
            (GameMode.Mine, _) => (UIType.Menu_Mine, null),
            (GameMode.Maze, _) => (UIType.Menu_MazeTower, null),
            _ => (UIType.Dialog_MainMenu_Main, default(string)),
        };
        if (scene is null) EnterIdleLevel(() => BackTo(menu));
        else
        {
            Client.Game.CloseGame(scene);
            BackTo(menu);
        }
    }

    /// <summary>Leaves the fight for the main screen, where a guide goes on.</summary>
    public void BackToMainToGuide(Action? OnDone)
    {
        ShowLoading();
        this.StartRoutine(LoadMainMenu(OnDone));
    }

    public IEnumerator LoadMainMenu(Action? OnDone)
    {
        yield return Wait.Seconds(ExitSeconds);
        EnterIdleLevel(() =>
        {
            BackTo(UIType.Dialog_MainMenu_Main);
            if (OnDone is not null) this.StartRoutine(OverMainScreen());
        });

        // The main screen comes in the next frame, and would replace what was opened before it.
        IEnumerator OverMainScreen()
        {
            yield return null;
            yield return null;
            OnDone();
        }
    }

    /// <summary>Starts the fight that goes on behind the menus. Whatever comes of it, the player goes on too.</summary>
    internal static void EnterIdleLevel(Action then) => Client.Campaign.EnterDefaultHook(success =>
    {
        then();
        // Without a fight no scene tells the loading bar to end.
        if (!success) LoadingBar.IsLoaded = true;
    });

    private static void BackTo(UIType menu) => UI.Dialog.BackToMainMenu(new UIStack(menu));

    public void UIBackTo(UIStack stack) => UI.Dialog.UIBackTo(stack);

    /// <summary>The new player's name is chosen: his role is made, and he goes straight into his first fight.</summary>
    public void FirstUnlock(string nameText) => Client.Hero.FirstUnlock(nameText, success =>
    {
        if (success) EnterFirstGame(null);
    });

    /// <param name="onEntered">Before the campaign board opens.</param>
    internal static void EnterFirstGame(Action? onEntered)
    {
        ShowLoading();
        UIInfo.IsFirstStart = false;
        Client.Login.LoginServer(1);
        UIInfo.IsFirstGuide = true;
        EnterIdleLevel(() =>
        {
            Client.Timer.AddUpdateTimer(Client.System.OnlineTimeInterval, Client.System.CumulativeOnline);
            onEntered?.Invoke();
            if (BackGroundMovement.instance is { } city) city.IsTweenPlayed = false;
            AdventurePlayBoard.Show();
        });
    }
}
