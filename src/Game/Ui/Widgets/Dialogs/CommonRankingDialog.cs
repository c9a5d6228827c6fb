namespace GameUI;

using Engine;
using GameClient;

/// <summary>A leaderboard under a title, for features without a ranking screen of their own.</summary>
public class CommonRankingDialog : DialogUI
{
    public const string ITEM_NAME = "UI/Dialog/Misc/CommonRankingDialog";
    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_CommonRanking, [UIItemName.DIALOG_BACKGROUND, ITEM_NAME]);

    public LoopListContent looplist;
    public SceneObject goEmpty;
    public Text txtTitle;

    /// <param name="Item">The kind of entry that draws a row.</param>
    public static void Show(string title, List<IPlayerLeader> list, ListItemName Item) =>
        UI.Dialog.ShowUI<CommonRankingDialog>(ThisInfo, dialog => dialog.SetRankingData(title, Item, list));

    public void SetRankingData(string title, ListItemName item, List<IPlayerLeader> list)
    {
        // The old entries go to the pool of their own kind.
        looplist.ClearData();
        looplist.item = item;
        txtTitle.Value = title;
        goEmpty.Active = list.Count == 0;
        if (list.Count > 0) looplist.setData([.. list]);
    }

    public override void ResumeUI()
    {
        base.ResumeUI();
        looplist.RefreshItemData();
    }
}
