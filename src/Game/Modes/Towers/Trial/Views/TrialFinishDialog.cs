namespace GameUI;

using Engine;
using GameClient;
using Vesk;

/// <summary>What a trial has brought; after a loss also ways to grow stronger.</summary>
public class TrialFinishDialog : DialogUI
{
    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_TrialFinish, [UIItemName.DIALOG_BACKGROUND_NOCLICK, "UI/Dialog/Trial/TrialFinishDialog"])
    {
        IsNotCloseClear = true,
        Turn = NewsTurn.Result,
    };

    public SceneObject gmWin, gmFail, goGoto;
    public SpoilsShelf goItems;
    public DefeatGuide[] gotoButtons;
    public BackToLevelInfoButton retryButton;
    public Text txtTip;

    private List<RewardItemInfo> rewards = [];
    private bool isWin = true;

    public static void Show(List<RewardItemInfo> rewards, bool isWin)
    {
        if (isWin) AudioController.Instance?.PlayUISfx(AudioName.Audio_Get_Reward);
        else AudioController.Instance?.PlayBGM(AudioName.Audio_Adventure_Fail, false);
        UI.HUD.CloseUI();
        UI.Dialog.ShowWith<TrialFinishDialog>(ThisInfo, dialog =>
        {
            dialog.rewards = rewards;
            dialog.isWin = isWin;
        });
    }

    public override void SetData()
    {
        gmWin.Active = isWin;
        gmFail.Active = !isWin;
        goGoto.Active = !isWin;
        // While it is hidden it can't see for itself that there are plays again.
        retryButton.CheckEnable();
        goItems.Show(rewards, [], isNew: true);
        txtTip.Value = Client.Config.IsTVMode ? "点击确认键继续" : "点击任意位置继续";
        var guides = Client.Guide.GuideList;
        guides.Shuffle();
        foreach (var (index, button) in gotoButtons.Index()) button.SetData(guides.ElementAtOrDefault(index));
    }

    public void BtnOK()
    {
        UI.Interface.ExitGame(UIBackType.Back);
        AudioController.Instance?.PlayBGM(AudioName.Music_Menu, true);
    }
}

/// <summary>Leads from a fight back to its level for another try. In a trial it is there while plays are left.</summary>
public class BackToLevelInfoButton : Component, IPointerClick
{
    public SceneObject? groButton;

    protected override void OnEnabled() => CheckEnable();

    public void CheckEnable()
    {
        if (UI.Dialog.CurrentDialog == UIType.Dialog_Pause || Client.Game.Mode is GameMode.Campaign or GameMode.WorldBoss) return;
        groButton.SetShown(Client.Game.MapInfo is TrialInfo { CanEnter: true });
    }

    public void OnPointerClick(PointerEvent e) => UI.Interface.ExitGame(UIBackType.Retry);
}
