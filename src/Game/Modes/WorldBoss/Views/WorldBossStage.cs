namespace GameUI;

using Engine;
using GameClient;

/// <summary>
/// The scene behind the board of the world boss. It puts the boss on his place, and gives way to the idle level once the player has left
/// the board, by whichever way.
/// </summary>
public class WorldBossStage : Component
{
    public SceneObject bossPlace;

    public static void Load()
    {
        if (Scenes.Current == UISceneName.SCENE_BOSSSHOW && Newest.Of<WorldBossStage>() is { IsEnabled: true }) return;
        Client.Game.CloseMap();
        Client.Game.Mode = GameMode.WorldBoss;
        Client.Game.StartGame(UISceneName.SCENE_BOSSSHOW);
    }

    protected override void OnStarted()
    {
        if (WorldBossBoard.ShowWorldBossInfo is { } field && UResources.Load<SceneObject>("hero/" + field.Data.Boss.Data.Prefab) is { } boss)
            Templates.CopyInto(boss, bossPlace);
    }

    protected override void OnFrame()
    {
        if (!Client.Inited || Client.Game.MapInfo is not null || IsBoardWaiting()) return;
        Dismiss();
        GameUIInterface.EnterIdleLevel(() => { });
    }

    /// <summary>The idle level is on its way.</summary>
    public void Dismiss()
    {
        IsEnabled = false;
        if (FightPrepareBoard.FightClass == FightPrepareClass.WorldBoss) FightPrepareBoard.FightClass = FightPrepareClass.None;
        AudioController.Instance?.PlayBGM(AudioName.Music_Menu, true);
    }

    /// <summary>It is shown, or a step back would show it.</summary>
    private static bool IsBoardWaiting()
    {
        if (UI.Dialog.CurrentMenu is UIType.Dialog_MainMenu_Main or UIType.Menu_AdventurePlay) return false;
        foreach (var entry in UI.Dialog.DialogStack)
            if (entry.Menu == UIType.Menu_WorldBoss) return true;
        return false;
    }
}

/// <summary>Shows the seal while no field is open.</summary>
public class WorldBossSealShow : Component
{
    public SceneObject SealEffect;

    protected override void OnFrame() => SealEffect.Active = Client.WorldBoss.GetCurrentField() is not { IsOpening: true };
}
