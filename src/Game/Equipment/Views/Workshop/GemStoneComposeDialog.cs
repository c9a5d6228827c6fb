/*
 * Lets the player pick a gem, shows what it becomes and what that costs, and has the server of the
 * game's state, Client.Equip, make it. BtnSelect leads to Fill, which checks the amount and looks
 * up the step; BtnCompound checks stamina and gold and sends the step. The dialog is either empty
 * with a hint or filled with icons and costs, and ShowParts switches between the two.
 */
namespace GameUI;

using Engine;
using GameClient;
using NorPlugin.UI;

/// <summary>Makes one gem of three of the kind below it.</summary>
public class GemStoneComposeDialog : DialogUI
{
    private const int Needed = 3;

    public const string ITEM_NAME = "UI/Dialog/Equip/GemStoneComposeDialog";
    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_GemStoneCompose, [UIItemName.DIALOG_BACKGROUND, ITEM_NAME]);

    public CommonItemIcon Icon;
    public CommonItemIcon[] MatsIcon;
    public Text txtStaminaCost, txtCoinCost;
    public SceneObject goCosts, goHint;
    private ItemData? data;

    public static void Show() => UI.Dialog.ShowUI<GemStoneComposeDialog>(ThisInfo);

    public override void SetData()
    {
        base.SetData();
        ResetData();
    }

    /// <summary>
    /// Back to the empty state, on opening and after each gem that was made.
    /// </summary>
    public override void ResetData()
    {
        data = null;
        ShowParts(false);
    }

    private void ShowParts(bool isShown)
    {
        // The hint takes the place of the icons and costs, so just one of the two is ever seen.
        foreach (var icon in (CommonItemIcon[])[Icon, .. MatsIcon]) icon.Host.Active = isShown;
        goCosts.Active = isShown;
        goHint.Active = !isShown;
    }

    public void BtnSelect() => SelectItemDialog.Show(ItemType.EquipGemItem, Fill);

    private void Fill(ItemData gem)
    {
        // With 2 of a kind the tip appears, and the gem filled in earlier stays because data isn't
        // touched yet.
        if (gem.NowAmount < Needed)
        {
            TextTip.Show($"<color=red>{gem.Name}</color> 数量不足！");
            // The choice closes first.
            this.Delay(() => ItemInfoTipDialog.Show(gem), 0);
            return;
        }
        data = gem;
        if (Client.Equip.GetGemCompoundData(gem.ID) is not { } step)
        {
            ShowParts(false);
            TextTip.Show($"<color=red>{gem.Name}</color> 不可合成！");
            return;
        }
        ShowParts(true);
        // The large icon shows the result, the small ones the gem that is used up.
        Icon.SetItemIconData(step.GetNextItem);
        foreach (var icon in MatsIcon) icon.SetItemIconData(gem);
        // Having exactly the cost counts as enough, as it does in BtnCompound.
        txtStaminaCost.Value = Cost(Client.Me.Stamina.NowValue >= step.StaminaCost, step.StaminaCost.ToString());
        txtCoinCost.Value = Cost(Client.Me.Gold.NowValue >= step.GoldCost, CommonUtil.GetAbbreviatedNumber(step.GoldCost));

        static string Cost(bool isEnough, string cost) => $"<color={(isEnough ? "#00680FFF" : "red")}>x{cost}</color>";
    }

    public void BtnCompound()
    {
        // Looks up the step again and compares with what the player has now, since stamina and
        // gold may have changed after Fill.
        if (data is null) Log.Warning("Data is null.");
        else if (Client.Equip.GetGemCompoundData(data.ID) is not { } step) Log.Warning("CompoundData is null.");
        else if (Client.Me.Stamina.NowValue < step.StaminaCost)
        {
            TextTip.Show("体力不足，快去购买或等待恢复吧！");
            BuyStaminaDialog.Show();
        }
        else if (Client.Me.Gold.NowValue < step.GoldCost) UI.Interface.ShowNoGoldTip("金币不足，是否使用万宝窟？");
        else Client.Equip.GemCompound(step.ItemID, success =>
        {
            // A failure leaves the gem in place for another try. After a success the gem page
            // behind must count its gems again, and the result is shown even if this dialog is
            // gone.
            if (!success) return;
            if (this.Exists()) ResetData();
            if (GemStonePage.Instance.Exists()) GemStonePage.Instance.RefreshData();
            GetItemDialog.Show("合成获得", [new RewardItemInfo(step.GetNextItem, 1)]);
        });
    }
}
