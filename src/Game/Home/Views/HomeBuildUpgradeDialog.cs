/*
 * Shows what the next level of a building costs and starts the upgrade when the player confirms.
 * Show turns away buildings that can't go higher or are already being upgraded, and hands the
 * building to the dialog; SetData draws from it. BtnConfirm asks for the upgrade and answers each
 * refusal with a tip.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>What the next level of a building takes.</summary>
public class HomeBuildUpgradeDialog : DialogUI
{
    public static readonly BaseUIInfo ThisInfo =
        new(UIType.Dialog_HomeBuildUpgrade, [UIItemName.DIALOG_BACKGROUND, "UI/Dialog/Home/HomeBuildUpgradeDialog"]) { IsNotCloseClear = true };

    public Text txtTitle, txtLvlTip, txtNext, txtCdtTip, txtTimeTip;
    public Image imgBuilding;
    public ItemAmountTipItem UpCost;
    private BaseBuildingInfo? info;

    /// <summary>While an upgrade runs, only the main house says so.</summary>
    public static void Show(BaseBuildingInfo building)
    {
        if (building is FamilyInfo { IsInUpgrade: true }) TextTip.Show("仙府正在升级中");
        else if (building.IsAtTop) TextTip.Show("已达最高等级");
        else if (!building.IsInUpgrade) UI.Dialog.ShowWith<HomeBuildUpgradeDialog>(ThisInfo, dialog => dialog.info = building);
    }

    internal static Sprite? Picture(BaseBuildingInfo building) => Sprites.Find($"Home/building-{building.Building.ID}");

    public override void SetData()
    {
        if (info is null) return;
        // The row of the present level holds the price, time and condition of the next step, while
        // the effect comes from NextData. At level 2 the title says 3, the price is from row 2 and
        // the effect from row 3.
        var (name, row, limit) = (info.Building.Name, info.BaseData, info.BaseData.UpgradeLimit);
        txtTitle.Value = name;
        txtLvlTip.Value = $"{name}等级提升至：{info.Level + 1}级";
        imgBuilding.Sprite = Picture(info);
        txtNext.Value = info.NextData?.Describe ?? "";
        string condition = $"需要{limit.BuildData?.Name}等级达到：{limit.NeedLevel}级";
        // Hidden when no other building is asked for or the level asked for is 0; the text below
        // is built regardless, in red if the condition isn't met.
        txtCdtTip.Host.Active = limit is { BuildData: not null, NeedLevel: > 0 };
        txtCdtTip.Value = limit.IsRight ? condition : UIData.StrColorRed + condition + UIData.StrColorEnd;
        txtTimeTip.Value = DateTimeExt.toDayHourMinSceStr(row.UpgradeTime);
        UpCost.SetData(row.NeedItem);
    }

    /// <summary>He may have fetched what was short.</summary>
    public override void ResumeUI()
    {
        base.ResumeUI();
        SetData();
    }

    /// <summary>
    /// Any state but the three refusals closes the dialog. A shortage also opens the item's own
    /// dialog, and ResumeUI draws the amounts anew on the way back.
    /// </summary>
    public void BtnConfirm() => info?.Upgrade((state, _) =>
    {
        var row = info.BaseData;
        if (state == UpgradeState.NeedHighLevel) TextTip.Show($"需要{row.UpgradeLimit.BuildData?.Name}更高等级");
        else if (state == UpgradeState.IsInUpgradeing) TextTip.Show("正在升级中");
        else if (state != UpgradeState.ItemNotEnough) CloseIfOnTop();
        else
        {
            TextTip.Show($"{row.NeedItem.Data?.Name}数量不足");
            ItemInfoTipDialog.Show(row.NeedItem.Data);
        }
    });
}
