/*
 * Draws one order as a list entry and starts its purchase. OnSetItemData stores the order in info,
 * and SetItemInfo draws from it, again on each RefreshData. A click checks the pay state, asks for
 * confirmation if the configuration wants it, and runs the order's Pay, whose outcome comes back
 * through the static PayCallback.
 */
namespace GameUI;

using System.Globalization;
using Engine;
using GameClient;

/// <summary>An order of the recharge dialog.</summary>
public class DiamondItem : BaseLoopListItem
{
    public Image sprIcon, imgRecommend;
    public Text txtName, labPrice, labIntro, txtRecommend;

    /// <summary>Days that a card still runs, on a badge of their own.</summary>
    public Text txtRemain;
    public Color colorDouble, colorRecommend;

    /// <summary>Behind packs of gems, and behind cards.</summary>
    public SceneObject? goLightPos, goHaloPos;

    [State] private PayOrderInfo? info;

    public override void OnSetItemData(int index, object obj)
    {
        base.OnSetItemData(index, obj);
        // Anything but a PayOrderInfo gives null: the entry then keeps its old drawing and ignores
        // clicks.
        info = obj as PayOrderInfo;
        SetItemInfo();
    }

    public override void RefreshData()
    {
        base.RefreshData();
        SetItemInfo();
    }

    public void SetItemInfo()
    {
        if (info is null) return;
        var data = info.Data;
        // A FakeMonthCard doesn't count, so it gets no remaining days and the light of the gem
        // packs.
        var isCard = data.OrderType == OrderType.MonthCard;
        var days = isCard ? CardOf(data.ExItem)?.RemainDays ?? 0 : 0;
        // The badge is the text's parent, so hiding the text alone would leave it standing.
        txtRemain.Host.Parent!.Active = days > 0;
        txtRemain.Value = $"剩余\n{days}\n天";
        sprIcon.Sprite = AtlasManager.GetSprite(data.Icon);
        txtName.Value = data.Name;
        labIntro.Value = data.Description;
        labPrice.Value = PriceOf(data);
        // An order that is both double and recommended shows as double.
        imgRecommend.Host.Active = data.IsDouble || data.IsRecommend;
        imgRecommend.Sprite = AtlasManager.GetSprite(data.IsDouble ? "Icon_UI_Corner_UpperRight_Red" : "Icon_UI_Corner_UpperRight_Blue");
        txtRecommend.Value = data.IsDouble ? "双倍" : "推荐";
        txtRecommend.OutlineColor = data.IsDouble ? colorDouble : colorRecommend;
        goLightPos.SetShown(!isCard);
        goHaloPos.SetShown(isCard);
    }

    private static SpecialCard? CardOf(ItemData? item) => item?.ItemType switch
    {
        ItemType.RewardMonthCard => Client.Me.MonthCard,
        ItemType.RewardExtremeCard => Client.Me.ExtremeCard,
        ItemType.RewardStaminaCard => Client.Me.StaminaCard,
        _ => null,
    };

    /// <summary>In the platform's own money.</summary>
    private static string PriceOf(PayOrderData data)
    {
        // A failed parse leaves 0 in rate, hence the reset to 1. With "0.5" a price of 6 shows as
        // 3.
        if (!float.TryParse(Client.Config.GetValue("PriceConvert", "1"), CultureInfo.InvariantCulture, out var rate)) rate = 1;
        return FormattableString.Invariant($"{rate * data.Price}") + Client.Config.GetValue("PriceUnit", data.Unit);
    }

    public void OnPayClick()
    {
        if (info is null) return;
        var state = info.GetPayState();
        // Order.Pay checks this too, but reports only a failure; here the player learns the
        // reason.
        if (state != PayState.CanPay)
        {
            PayStateMsg.ShowState(state);
            return;
        }
        // The entry may show another order by the time of the answer.
        var order = info;
        // Without the setting, the click pays at once.
        if (Client.Config.GetValue("DisableOrderConfirm", "true") == "true") Pay();
        else
            NoticeTip.Show(new($"是否花费{labPrice.Value}购买{order.Data.Name}？", Pay)
            {
                IsFocusNo = Client.Config.GetValue("DefaultFocusCancel", "false") == "true",
            });

        void Pay() => order.Pay(new NormalPay(), PayCallback);
    }

    /// <summary>May come long after the click; the dialog that is open then shows what has changed.</summary>
    public static void PayCallback(bool paid, bool gotReward) => PayStateMsg.ShowOutcome(paid, gotReward, () =>
    {
        // Runs only when the reward has arrived; ShowOutcome itself handles a failed payment or a
        // late reward.
        TextTip.Show("充值成功！");
        AudioController.Instance?.PlayUISfx(AudioName.Audio_Store_Buy);
        if (DiamondDialog.instance.Exists()) DiamondDialog.instance.ShowDiamond();
    });
}
