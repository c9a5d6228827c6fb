/*
 * Presents a won duel: both teams side by side, then the parts of the board one by one.
 * ArenaVictoryBoard takes the opponent from the current map, so it must be filled while that map
 * is still set. VictoryAnimation runs by itself on frames and, after the last part, sends the win
 * event and calls the map's OnVictoryShown.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>A win against another player's team, in any mode whose map is a <see cref="DuelMapInfo"/>.</summary>
public class ArenaVictoryBoard : DialogUI
{
    public const string ITEM_NAME = "UI/Dialog/Arena/ArenaVictoryBoard";

    public static readonly BaseUIInfo ThisInfo = new(UIType.Menu_ArenaVictory, [UIItemName.DIALOG_BACKGROUND_NOCLICK, ITEM_NAME], 0) { Turn = NewsTurn.Result };

    public TeamLine player, enemy;

    public static void Show()
    {
        UI.Dialog.ShowUI<ArenaVictoryBoard>(ThisInfo);
        AudioController.Instance?.PlayBGM(AudioName.Audio_Adventure_Win, false);
    }

    /// <summary>
    /// Ends the win music started in Show by going back to the menu's.
    /// </summary>
    protected override void OnDisabled() => AudioController.Instance?.PlayBGM(AudioName.Music_Menu, true);

    public override void SetData()
    {
        var opponent = (Client.Game.MapInfo as DuelMapInfo)?.Opponent;
        player.Show(Client.Me, Client.Game.GameInfo.Team);
        enemy.Show(opponent, opponent?.Team);
        // Appends to what the label holds, so it belongs after enemy.Show.
        if (opponent is MineEnemy owner) enemy.icon.labName?.Value += $"[{owner.ServerName}]";
        // Mine fights show no battle power, on either side.
        player.txtPower.Host.Active = enemy.txtPower.Host.Active = Client.Game.Mode != GameMode.Mine;
    }

    public void ShowDamageDialog() => DamageDialog.Show(UIInterface.MineDamageStatis, UIInterface.EnemyDamageStatis);
}

/// <summary>Shows the parts of a victory one after the other, and then tells of it.</summary>
public class VictoryAnimation : Component
{
    public SceneObject[] items;

    /// <summary>Seconds between two parts.</summary>
    public float time = 0.35f;
    [State] private float runTime;
    /// <summary>
    /// The next part to show, and so also the number of parts already shown.
    /// </summary>
    [State] private int currentIndex;

    protected override void OnCreated()
    {
        foreach (var item in items) item.Active = false;
    }

    protected override void OnFrame()
    {
        if (currentIndex == items.Length) return;
        runTime += Clock.Delta;
        // Part n waits for n * time seconds: at 0.35 the first comes as soon as time has run, the
        // second after 0.35 and the third after 0.7. At most one part appears per frame.
        if (runTime <= currentIndex * time) return;
        items[currentIndex++].Active = true;
        // Passed only in the frame that shows the last part, because the check at the top stops
        // all later frames. Event and callback therefore go out once, and only for duel maps.
        if (currentIndex < items.Length || Client.Game.MapInfo is not DuelMapInfo map) return;
        Client.EventMgr.SendEvent(EventEnum.UI_GameOver_Win, Client.Game.Mode, map.Data.MapID, Client.Game.GameInfo.ClearRank);
        map.OnVictoryShown();
    }
}
