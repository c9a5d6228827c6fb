namespace GameUI;

using System.Globalization;
using Engine;
using GameClient;

/// <summary>The player's level has risen, and with it the highest level of his heroes. What the level brings is told by a dialog of its own.</summary>
public class TeamUpDialog : DialogUI
{
    public const string ITEM_NAME = "UI/Dialog/Misc/TeamUpDialog";
    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_TeamUp, [UIItemName.DIALOG_BACKGROUND, ITEM_NAME]) { Turn = NewsTurn.Level };

    public Text labTeamLevelBefore, labTeamLevelAfter, labMaxHeroLevelBefore, labMaxHeroLevelAfter;

    private PlayerLevelState? before, after;

    /// <summary>Not in the middle of a story.</summary>
    public static void Show(PlayerLevelState oldState, PlayerLevelState newState)
    {
        if (UI.Help.CurrentHelp is UIType.Help_StoryGuide or UIType.Help_MainStory || Client.Script.IsScriptRunning) return;
        if (newState.Level == oldState.Level) return;
        UI.Dialog.ShowWith<TeamUpDialog>(ThisInfo, dialog =>
        {
            dialog.before ??= oldState;
            dialog.after = newState;
        });
    }

    public override void SetData()
    {
        base.SetData();
        SetData(before ?? Client.Me.DumpState(), after ?? Client.Me.DumpState());
    }

    public void SetData(PlayerLevelState oldState, PlayerLevelState newState)
    {
        AudioController.Instance?.PlayUISfx(AudioName.Audio_Team_Up);
        foreach (var (label, level) in ((Text, int)[])
            [(labTeamLevelBefore, oldState.Level), (labTeamLevelAfter, newState.Level), (labMaxHeroLevelBefore, oldState.MaxHeroLevel),
                (labMaxHeroLevelAfter, newState.MaxHeroLevel)])
            label.Value = level.ToString(CultureInfo.InvariantCulture);
    }
}
