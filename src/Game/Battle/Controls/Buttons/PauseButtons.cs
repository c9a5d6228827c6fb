namespace GameUI;

using Engine;
using Game;
using GameClient;

/// <summary>Holds the fight: at a press, and when the player turns away from the window.</summary>
public class PauseButton : Component, IPointerClick
{
    protected override void OnEnabled()
    {
        World.Paused += OnPaused;
        World.FocusLost += OnTurnedAway;
    }

    protected override void OnDisabled()
    {
        World.Paused -= OnPaused;
        World.FocusLost -= OnTurnedAway;
    }

    public void OnPointerClick(PointerEvent e) => Pause();

    private static void OnPaused(bool isAway) => OnTurnedAway();

    private static void OnTurnedAway()
    {
        // A guide, the pause dialog or a stopped clock holds the fight already, and lets it go on by itself.
        if (UI.Help.CurrentHelp != UIType.None || UI.Dialog.CurrentDialog == UIType.Dialog_Pause || Clock.TimeScale == 0) return;
        if (Client.Game.Mode is GameMode.Campaign or GameMode.Trial) Pause();
    }

    private static void Pause()
    {
        if (GameManager.ins.Exists()) GameManager.ins.PauseGame();
        PauseDialog.Show();
    }
}

public class ContinueButton : Component, IPointerClick
{
    public void OnPointerClick(PointerEvent e) => Continue();

    internal static void Continue()
    {
        if (GameManager.ins.Exists()) GameManager.ins.ResumeGame();
        UI.Dialog.CloseUI();
    }
}

/// <summary>Leaves the fight. The campaign's goes on behind every screen, so there it only closes what lies on top.</summary>
public class BackToMainButton : Component, IPointerClick
{
    public void OnPointerClick(PointerEvent e)
    {
        FreeTheClock();
        if (Client.Game.Mode == GameMode.Campaign)
        {
            UI.Dialog.CloseUI();
            UI.HUD.ShowUI();
            return;
        }
        UI.Interface.ExitGame(UIBackType.Main);
        AudioController.Instance?.CloseGameSfx();
        AudioController.Instance?.PlayBGM(AudioName.Music_Menu, true);
    }

    /// <summary>The way out is timed by the game's clock, which a pause has stopped.</summary>
    internal static void FreeTheClock()
    {
        if (Clock.TimeScale == 0 && GameManager.ins.Exists()) GameManager.ins.ResumeGame();
    }
}

/// <summary>Leaves the fight for the heroes' skills.</summary>
public class GrowUpButton : Component, IPointerClick
{
    private const int SkillPage = 1;

    public void OnPointerClick(PointerEvent e)
    {
        BackToMainButton.FreeTheClock();
        UI.Interface.BackToMainToGuide(static () => CharacterBoard.Show(null, SkillPage, false));
    }
}

/// <summary>Hands the player the next hero who lives.</summary>
public class ChangeControledHero : Component, IPointerClick
{
    public void OnPointerClick(PointerEvent e)
    {
        if (!Hero.currentControledHero.Exists()) return;
        var heroes = Hero.HeroList;
        for (int step = 1; step <= heroes.Count; step++)
        {
            var hero = heroes[(Hero.currentControledHero.index + step) % heroes.Count];
            if (!hero.Exists() || !hero.characterHealth.isAlive) continue;
            hero.SetControled();
            ControlledHero.Ins?.SetTarget(hero.Host);
            UIInterface.ChangeCameraTarget(hero.index, lookAtEnemy: false, lerp: false);
            Shadow.ProjectorShadow.Ins?.SetTarget(hero.Host);
            return;
        }
    }
}
