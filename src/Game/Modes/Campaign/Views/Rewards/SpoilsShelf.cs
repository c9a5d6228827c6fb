namespace GameUI;

using Engine;
using GameClient;

/// <summary>What was won, in a dialog: a handful side by side, more in a list. Each item may answer that it was received.</summary>
[UiElement]
public class SpoilsShelf : Component
{
    private const int MostInARow = 5;
    private const float SecondsBeforeReceipt = 0.05f;

    public SceneObject goSimpleItems, goLooplist;
    public RewardRow itemList;
    public LoopListContent scrollContent;
    public Text txtEmptyTip;

    public void Show(List<RewardItemInfo> rewards, List<EquipInfo> equips, bool isNew)
    {
        List<object> all = [.. rewards, .. equips];
        txtEmptyTip.Host.Active = all.Count == 0;
        goSimpleItems.Active = all.Count is > 0 and <= MostInARow;
        goLooplist.Active = all.Count > MostInARow;
        if (goLooplist.Active) scrollContent.setData(all);
        else itemList.Show(all);
        if (isNew) this.Delay(() => rewards.ForEach(line => line.OnUIGet()), SecondsBeforeReceipt);
    }
}
