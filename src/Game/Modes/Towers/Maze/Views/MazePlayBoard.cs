/*
 * Shows a fight against a maze card, with the team, its buffs and either the level caption or the
 * boss's health bar. SetData fills the board on opening. MazePage registers itself as the fight's
 * interface while it is enabled and passes boss health on to the board. BtnQuit pauses the fight
 * and asks, and Escape carries out the flight.
 */
namespace GameUI;

using Engine;
using Game;
using GameClient;

/// <summary>The board of a fight against a card of the maze.</summary>
public class MazePlayBoard : DialogUI
{
    public static readonly BaseUIInfo ThisInfo = new(UIType.Menu_MazePlay, ["UI/Dialog/MazeChallenge/MazePlayBoard"], 0) { IsNotCloseClear = true };

    public Text Level, txtLevel;
    public SceneObject goLevel;
    public BuffList BuffList;
    public HUDProgressTeam EnemyHPProgress;
    public AdventureHeroItem[] figthHeroItems;

    public static MazePlayBoard? instance => Newest.Of<MazePlayBoard>();

    public static void Show() => UI.Dialog.ShowUI<MazePlayBoard>(ThisInfo);

    public override void SetData()
    {
        Level.Value = $"第{(MazeChallenge.instance?.CurrentLine ?? 0) + 1}层";
        ShowBossBar(GameModeMaze.Ins is { isFighting: true, isFightBoss: true });
        BuffList.Show(Client.Maze.Team);
        foreach (var (slot, card) in figthHeroItems.Index()) card.SetFightData(Client.Maze.Team.GetHero(slot));
        if (Client.Game.MapInfo is MazeInfo floor) AudioController.Instance?.PlayBGM(floor.Data.BgMusic, true);
    }

    public void ShowBossHP(EnemyDef bossInfo, CharacterHealth health)
    {
        EnemyHPProgress.Show(bossInfo, health);
        ShowBossBar(true);
        txtLevel.Value = $"{bossInfo.Level}";
    }

    /// <summary>In place of the floor's name. The board outlasts its fights.</summary>
    private void ShowBossBar(bool isShown)
    {
        EnemyHPProgress.Host.Active = isShown;
        goLevel.Active = !isShown;
    }

    public void BtnQuit()
    {
        // Without a running fight the tap does nothing. Otherwise both answers act on the fight
        // captured here, even if Ins changes meanwhile.
        if (GameModeMaze.Ins is not { isFighting: true } fight) return;
        fight.PauseGame();
        NoticeTip.Warn(new("是否逃回镇妖塔？", 2, "是", "否", () => Escape(fight), fight.ResumeGame));
        if (fight.isFightBoss) TextTip.Show("从大妖面前逃走视为战败，要从本层的起点走起");
    }

    private void Escape(GameModeMaze fight)
    {
        // Lifts the pause that BtnQuit set; the refusing answer does the same through
        // fight.ResumeGame.
        fight.ResumeGame();
        fight.BackToMaze();
        // Fleeing a boss counts as a defeat, so the steps below, which close the board and tell
        // the maze of an escape, are for ordinary fights only.
        if (fight.isFightBoss) return;
        CloseIfOnTop();
        MazeChallenge.instance?.Escape();
    }
}

/// <summary>That board as the fight sees it.</summary>
public class MazePage : Component, ICampaignUI
{
    [Own] public MazePlayBoard board;

    protected override void OnEnabled() => GameModeBase.gameUIInterface = this;

    protected override void OnDisabled()
    {
        // If another page has registered since, its entry must survive the disabling of this one.
        if (GameModeBase.gameUIInterface == this) GameModeBase.gameUIInterface = null;
    }

    public void ShowBossHP(EnemyDef bossInfo, CharacterHealth characterHealth) => board.ShowBossHP(bossInfo, characterHealth);
}
