namespace GameUI;

using System.Collections;
using Engine;
using GameClient;
using NorPlugin.Focus;

/// <summary>
/// What the player was just given. It gathers every reward handed to it while it is open and shows them all: up to five in a row,
/// more in a list.
/// </summary>
public class GetItemDialog : DialogUI
{
    private const int RowLength = 5;

    public const string ITEM_NAME = "UI/Dialog/Common/GetItemDialog";
    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_GetItem, [UIItemName.DIALOG_BACKGROUND, ITEM_NAME])
    {
        IsNotCloseClear = true,
        Turn = NewsTurn.Reward,
    };

    /// <summary>The usual hint, and the one that goes with the title "任务完成".</summary>
    public static readonly string[] strContentTips = ["恭喜你获得以下物品", "恭喜你完成任务并获得以下奖励"];

    private static List<RewardItemInfo>? listReward;
    private static List<EquipInfo>? listEquip;
    private static Action? OnClose;

    public SceneObject goSimpleItems, goLooplist, noRewardTip, haveRewards, GoEmptyClick;
    public RewardListItem[] itemList;
    public LoopListContent scrollContent;
    public Text labTitle, labTip;
    public Particles? ps;

    /// <summary>The next filling tells the lines that they were shown.</summary>
    [State] private bool isShowOnGet = true;

    /// <summary>It has been taken away, though it lasts to the end of the frame; the next one may open before.</summary>
    [State] private bool isOver;

    public static List<RewardItemInfo> Rewards => listReward ??= [];
    public static List<EquipInfo> Equips => listEquip ??= [];

    /// <param name="contentTip">Null for the usual hint.</param>
    /// <param name="canClick">Whether a tap on a reward explains it.</param>
    public static void Show(string title, List<RewardItemInfo>? itemList, string? contentTip = null, bool canClick = true) =>
        Open(null, dialog => dialog.SetListData(title, contentTip, itemList, null, canClick), itemList, null);

    public static void Show(string title, List<RewardItemInfo>? itemList, List<EquipInfo>? equips, string? contentTip = null, bool canClick = true) =>
        Show(title, itemList, equips, null, contentTip, canClick);

    public static void Show(string title, List<EquipInfo>? equips, string? contentTip = null, bool canClick = true) =>
        Open(null, dialog => dialog.SetListData(title, contentTip, null, equips, canClick), null, equips);

    /// <param name="Close">Called once, when the dialog has closed. A later one takes its place.</param>
    public static void Show(string title, List<RewardItemInfo>? itemList, List<EquipInfo>? equipList, Action? Close, string? contentTip = null,
        bool canClick = true) =>
        Open(Close, dialog => dialog.SetListData(title, contentTip, itemList ?? [], equipList ?? [], canClick), itemList, equipList);

    public static void Show(string title, List<RewardItemInfo>? itemList, Action? Close, string? contentTip = null, bool canClick = true) =>
        Open(Close, dialog => dialog.SetListData(title, contentTip, itemList, null, canClick), itemList, null);

    private static void Open(Action? close, Action<GetItemDialog> fill, List<RewardItemInfo>? lines, List<EquipInfo>? equips) =>
        UI.Dialog.ShowUI<GetItemDialog>(ThisInfo, dialog =>
        {
            AudioController.Instance?.PlayUISfx(AudioName.Audio_Get_Reward);
            OnClose = close ?? OnClose;
            Rewards.AddRange(lines ?? []);
            Equips.AddRange(equips ?? []);
            fill(dialog);
        });

    public void SetListData(string title, string? contentTip, List<RewardItemInfo>? list, List<EquipInfo>? listE, bool canClick)
    {
        ps?.Play();
        if (list is null && listE is null)
        {
            Log.Error("************* Reward List is null ! ************");
            return;
        }
        bool isNothing = list is { Count: 0 } && listE is not null && Equips.Count == 0;
        noRewardTip.Active = isNothing;
        haveRewards.Active = !isNothing;
        if (isNothing) return;
        GoEmptyClick.Active = !canClick;
        labTitle.Value = title;
        // More letters than usual move together, or they would lie on the ribbon's ornaments.
        bool isLong = title.Length > 6;
        labTitle.FontSize = isLong ? 50 : 0;
        labTitle.Spacing = isLong ? 4 : float.NaN;
        labTip.Value = contentTip ?? strContentTips[0];
        List<object> all = [.. Rewards, .. Equips];
        goSimpleItems.Active = all.Count <= RowLength;
        goLooplist.Active = all.Count > RowLength;
        if (all.Count <= RowLength) SetSimpleItems(all, canClick);
        else SetLooplist(all, canClick);
        if (!isShowOnGet) return;
        isShowOnGet = false;
        this.StartRoutine(CheckGetItem());
    }

    private void SetSimpleItems(List<object> all, bool canClick)
    {
        for (int i = 0; i < itemList.Length; i++)
        {
            bool isUsed = i < all.Count;
            itemList[i].Host.Active = isUsed;
            AllowFocus(itemList[i], canClick);
            if (isUsed) itemList[i].OnSetItemData(i, all[i]);
        }
    }

    private void SetLooplist(List<object> all, bool canClick) => scrollContent.setData(all, () =>
    {
        foreach (var entry in scrollContent.GetItemList()) AllowFocus(entry, canClick);
    });

    private static void AllowFocus(Component cell, bool canClick)
    {
        if (cell.Get<FocusItem>() is { } focus) focus.IsEnabled = canClick;
    }

    /// <summary>Lets each reward answer to being shown: a new hero introduces himself.</summary>
    private IEnumerator CheckGetItem()
    {
        yield return Wait.FrameEnd;
        foreach (var line in Rewards.ToArray()) Guard(line.OnUIGet);
    }

    public void GetItemDialogButtonOK()
    {
        isShowOnGet = true;
        UI.Dialog.CloseUI();
    }

    public override void HideUI()
    {
        scrollContent.ClearData();
        var close = OnClose;
        OnClose = null;
        base.HideUI();
        // It may close or open other dialogs, or show further rewards.
        if (close is not null) UI.Dialog.AfterChange(close);
    }

    public override void ResumeUI()
    {
        base.ResumeUI();
        // Brought back by a way back, when its rewards were forgotten already.
        if (Rewards.Count == 0 && Equips.Count == 0) UI.Dialog.AfterChange(UI.Dialog.CloseUI);
        // A menu over it has hidden it, and that empties the list.
        else if (goLooplist.Active && scrollContent.GetItemList().Length == 0) SetLooplist([.. Rewards, .. Equips], !GoEmptyClick.Active);
    }

    public override void RemoveItem()
    {
        Forget();
        base.RemoveItem();
    }

    protected override void OnDestroyed() => Forget();

    private void Forget()
    {
        if (isOver || Newest.Of<GetItemDialog>() != this) return;
        isOver = true;
        listReward = null;
        listEquip = null;
    }
}
