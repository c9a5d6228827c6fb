/*
 * Lists the stamps and lets the player take one in place of the one he holds. Each item works out
 * from ModOfficer whether its stamp is held or within the player's rank, so after an activation
 * RefreshData is enough to bring the list up to date. The request itself is sent by the module,
 * once the player has agreed to lose the old stamp's buff.
 */
namespace GameUI;

using Engine;
using GameClient;

public class OfficerStampDialog : DialogUI
{
    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_OfficerStamp, [UIItemName.DIALOG_BACKGROUND, "UI/Dialog/Official/OfficerStampDialog"]);

    public LoopListContent stamps;

    public static OfficerStampDialog? instance => Newest.Of<OfficerStampDialog>();

    public static void Show() => UI.Dialog.ShowUI<OfficerStampDialog>(ThisInfo);

    public override void SetData() => stamps.setData([.. Client.Officer.GetStampList()]);
    public void RefreshData() => stamps.RefreshItemData();
}

public class OfficerStampItem : BaseLoopListItem<StampData>
{
    public Image imgIcon, goActive;
    public SceneObject goActived;
    public Text txtName, txtBuff, txtCost;

    /// <summary>
    /// Compares references, which works because the list and the held stamp both come from the
    /// module's one table.
    /// </summary>
    private bool IsHeld => Client.Officer.GetNowStamp() == info;
    /// <summary>
    /// False without an office, since a null level compares as false.
    /// </summary>
    private bool IsWithinRank => Client.Officer.NowOfficer?.Level >= info.OfficerLevel;

    protected override void Draw(StampData stamp)
    {
        Host.Name = $"{stamp.ID}";
        goActive.Host.Active = !IsHeld;
        goActived.Active = IsHeld;
        UIGrey.SetGreyMaterail(goActive, !IsWithinRank);
        imgIcon.Show(stamp.Icon);
        txtName.Value = stamp.Name;
        txtBuff.Value = stamp.Buff?.GetDescription() ?? "";
        txtCost.ShowCost(stamp.Gold, Client.Me.Gold.NowValue, "消耗：" + CommonUtil.GetAbbreviatedNumber(stamp.Gold));
    }

    public void BtnActivate()
    {
        // The player's consent comes later, when this item may have been given another stamp to
        // show; the local keeps the one that was asked about.
        var chosen = info;
        if (Client.Officer.NowOfficer is null) TextTip.Show("当前没有官职");
        else if (!IsWithinRank) TextTip.Show("当前官职等级不足");
        else if (IsHeld) TextTip.Show("该官印已激活");
        else if (UI.Interface.CheckGold(chosen.Gold))
            NoticeTip.Warn(new($"是否用新官印增益替换原有增益，官印持有时间变为{chosen.Time}天？", 2, "是", "否",
                () => Client.Officer.ActivateStamp(chosen, _ => OfficerStampDialog.instance?.RefreshData())));
    }
}
