/*
 * Gathers the rewards of one or more level-ups and shows them in a plain row or, if they are too
 * many, in a scrolling list. Show passes each level-up to Add, which fills the static OldLevel and
 * RewardList; SetData and ResumeUI draw from these through RefreshData. RefreshData also starts
 * CheckGetItem while some rewards haven't had their OnUIGet, and the static answered keeps count
 * of those that have.
 */
namespace GameUI;

using System.Collections;
using Engine;
using GameClient;

/// <summary>Congratulates the player on a new level: what it brought, and what the next ones will open.</summary>
public class LevelUpDialog : DialogUI
{
    /// <summary>
    /// The most rewards the plain row is used for. itemList needs at least as many items, or the
    /// last rewards would not be seen.
    /// </summary>
    private const int RowLength = 5;

    public const string ITEM_NAME = "UI/Dialog/Player/LevelUpDialog";
    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_LevelUpReward, [UIItemName.DIALOG_BACKGROUND, ITEM_NAME]) { Turn = NewsTurn.Level };

    // How many of the lines have answered to being shown.
    private static int answered;

    public Text txtPlayerLevel, txtNewLevel, txtFuncName, txtOpenDesc, txtFuncDesc;
    public Image imgFuncIcon;
    public SceneObject goNextFunc, goSimpleItems, goLooplist;
    public RewardListItem[] itemList;
    public LoopListContent scrollContent;
    [State] private bool isFilled;

    public static int OldLevel { get; private set; } = 1;
    public static List<RewardItemInfo>? RewardList { get; private set; }

    /// <summary>Further levels, gained while the dialog is open, add to what it shows.</summary>
    public static void Show(int oldLevel, List<RewardItemInfo> rewardList) =>
        UI.Dialog.ShowUI<LevelUpDialog>(ThisInfo, dialog => dialog.Add(oldLevel, rewardList));

    /// <summary>
    /// The dialog's first call discards what an earlier dialog left in the static fields; later
    /// ones only append. Going from 4 to 5 and then from 5 to 6 keeps 4 as the old level and shows
    /// both sets of rewards.
    /// </summary>
    private void Add(int oldLevel, List<RewardItemInfo> lines)
    {
        AudioController.Instance?.PlayUISfx(AudioName.Audio_Get_Reward);
        if (!isFilled)
        {
            isFilled = true;
            OldLevel = oldLevel;
            RewardList = [];
            answered = 0;
        }
        // Builds a new list, so the caller's own is not altered.
        RewardList = [.. RewardList ?? [], .. lines];
    }

    public override void SetData()
    {
        base.SetData();
        RefreshData();
    }

    public override void ResumeUI()
    {
        base.ResumeUI();
        RefreshData();
    }

    public override void HideUI()
    {
        scrollContent.ClearData();
        base.HideUI();
    }

    public void ButtonOK() => UI.Dialog.CloseUI();

    public void RefreshData()
    {
        var lines = RewardList ?? [];
        txtPlayerLevel.Value = $"冒险者等级：      {OldLevel}        {Client.Me.Level}";
        txtNewLevel.Value = $"{Client.Me.Level}";
        ShowNextFunc();
        goSimpleItems.Active = lines.Count is > 0 and <= RowLength;
        goLooplist.Active = lines.Count > RowLength;
        if (goLooplist.Active) scrollContent.setData([.. lines]);
        else
            for (int i = 0; i < itemList.Length; i++)
            {
                // With 3 rewards the first three items show and the rest are switched off.
                itemList[i].Host.Active = i < lines.Count;
                if (i < lines.Count) itemList[i].OnSetItemData(i, lines[i]);
            }
        if (answered < lines.Count) this.StartRoutine(CheckGetItem());
    }

    private void ShowNextFunc()
    {
        var next = Client.FuncMgr.GetNextLevelUnlockFunc();
        goNextFunc.Active = next is not null;
        if (next is null) return;
        txtFuncName.Value = next.DisplayName;
        txtOpenDesc.Value = next.ShortDescription;
        txtFuncDesc.Value = next.Slogan;
        imgFuncIcon.Sprite = AtlasManager.GetSprite(next.Icon);
    }

    /// <summary>Lets each reward answer to being shown: a new hero introduces himself.</summary>
    private IEnumerator CheckGetItem()
    {
        // The count is raised before OnUIGet runs, and the list is read afresh on each turn. So
        // rewards added during the wait are included, and a second routine doesn't repeat one that
        // has answered.
        yield return Wait.Seconds(0.05f);
        while (answered < RewardList?.Count) RewardList[answered++].OnUIGet();
    }
}
