/*
 * Shows the winnings of a fight or of an automatic run, and leads on to the next level. Both
 * public Show methods pack their figures into a Winnings record, which the private one puts into
 * the dialog before SetData draws it. The record also remembers whether it was shown, so drawing
 * it again doesn't report the items as new. The buttons depend on the game mode and on the present
 * idle level, not on the record.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>What a beaten boss has brought: of a level, of an automatic run of levels, or of a floor of the maze.</summary>
public class AdventureWinDialog : DialogUI
{
    public const string ITEM_NAME = "UI/Dialog/Adventure/AdventureWinDialog";

    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_AdventureWin, [UIItemName.DIALOG_BACKGROUND_NOCLICK, ITEM_NAME])
    {
        IsNotCloseClear = true,
        Turn = NewsTurn.Result,
    };

    public SpoilsShelf spoils;
    public FinishStar stars;
    public SceneObject goGains, goNextButton, goOk, goOnlyOk;
    public Text txtGold, txtExp, txtNextButton;
    private Winnings won = new([], [], 0, 0, null);

    private sealed record Winnings(List<RewardItemInfo> Rewards, List<EquipInfo> Equips, int Gold, int Exp, Action? OnDone)
    {
        /// <summary>
        /// Kept with the winnings rather than in the dialog, so that new winnings start unseen even
        /// if the dialog is used again.
        /// </summary>
        public bool WereShown { get; set; }
    }

    /// <summary>Shows what the fight that has just been won brings.</summary>
    public static void Show(Action? onDone)
    {
        AudioController.Instance?.PlayUISfx(AudioName.Audio_Get_Reward);
        // Gold and experience are passed on only for the first win of a campaign level; zeros make
        // SetData hide that part. A map of another kind brings just its rewards, and no map gives
        // an empty list.
        if (Client.Game.MapInfo is not CampaignInfo level) Show(new Winnings(Client.Game.MapInfo?.GameWinRewards ?? [], [], 0, 0, onDone));
        else if (level.WasFirstWin) Show(new Winnings(level.GameWinRewards, level.GameWinEquips, level.Data.FirstGold, level.Data.FirstPlayerExp, onDone));
        else Show(new Winnings(level.GameWinRewards, level.GameWinEquips, 0, 0, onDone));
    }

    public static void Show(List<RewardItemInfo> rewards, List<EquipInfo> equips, int gold, int exp)
    {
        AudioController.Instance?.PlayUISfxWithPauseBgm(AudioName.Audio_Get_Reward);
        Show(new Winnings(rewards, equips, gold, exp, null));
    }

    private static void Show(Winnings won) => UI.Dialog.ShowWith<AdventureWinDialog>(ThisInfo, dialog => dialog.won = won);

    public override void SetData()
    {
        goGains.Active = won.Gold > 0 || won.Exp > 0;
        txtGold.Value = $"+{won.Gold}";
        txtExp.Value = $"+{won.Exp}";
        spoils.Show(won.Rewards, won.Equips, isNew: !won.WereShown);
        won.WereShown = true;
        // A rank of 0 means that the current game has none to show, so the stars come from the
        // level before the present idle level, or are 0 if there is none.
        if (Client.Game.Mode == GameMode.Maze) stars.Show(CampaignInfo.BestRank);
        // An automatic run may have gone on to a level that it hasn't fought.
        else if (Client.Game.GameInfo.ClearRank == 0) stars.Show(Client.Campaign.GetNowHookCampaign()?.PrevCampaign?.ClearRank ?? 0);
        // The pattern also fails when there is no idle level, and then the single button takes the
        // place of the pair.
        goNextButton.Active = goOk.Active = Client.Game.Mode == GameMode.Campaign && Client.Campaign.GetNowHookCampaign() is { IsKillBoss: true };
        goOnlyOk.Active = !goOk.Active;
        txtNextButton.Value = AdventurePlayBoard.NextLevelCaption;
    }

    public void ButtonOK()
    {
        CloseIfOnTop();
        won.OnDone?.Invoke();
    }

    public void EnterNextLevel()
    {
        // Closes this dialog and runs OnDone first, so that the board is opened after whatever the
        // caller does there.
        ButtonOK();
        AdventurePlayBoard.Show();
        // What the win has brought comes first.
        UI.Dialog.AfterNews(static () =>
        {
            // Checked only once the news is over, as the player may have ended up on another
            // dialog by then; the level is entered only with the board on top.
            if (UI.Dialog.IsOnTop(AdventurePlayBoard.ThisInfo.Type)) AdventurePlayBoard.instance?.EnterNextLevel();
        });
    }
}
