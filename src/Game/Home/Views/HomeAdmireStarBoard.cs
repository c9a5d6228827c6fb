/*
 * Shows the chest fields of one mansion's terrace and carries out what the player does with a
 * field. The board gives the field list to a loop list, whose cells are HomeChestListItem, and
 * each cell draws itself from its HomeChestFieldInfo. The buttons test what they can on the spot
 * and answer a refusal with a tip; otherwise they call the field and pass a callback. Opening a
 * chest redraws just its cell, while putting one in or helping a friend refreshes the whole screen
 * through RefreshBoard.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>The terrace of a mansion, with its chests.</summary>
public class HomeAdmireStarBoard : HomeBuildingScreen
{
    public static readonly BaseUIInfo ThisInfo = Describe(UIType.Menu_HomeAdmireStar, "HomeAdmireStarBoard");

    public LoopListContent listChestField;

    protected override SystemFunc? Func => Client.Home.GetAdmirStarFunc();

    public static void Show()
    {
        if (Own(Client.Home.GetAdmirStarFunc()) is { } home) Show(home.AdmireStar);
    }

    public static void Show(AdmireStarInfo info)
    {
        // The test is on the player's own function even when the terrace is a friend's, so he must
        // have unlocked his own to look at another.
        if (Client.Home.GetAdmirStarFunc().CheckUnlocked()) Open<HomeAdmireStarBoard>(ThisInfo, info.Home);
    }

    public override void SetData()
    {
        // Builds a new list for the loop list; a missing home or a missing chest list gives no
        // rows.
        listChestField.setData([.. homeInfo?.AdmireStar.HomeChestList ?? []]);
        base.SetData();
    }

    protected override BaseBuildingInfo BuildingOf(HomeInfo home) => home.AdmireStar;
    protected override string FormatTime(long seconds) => CommonUtil.GetFullFormatTime(seconds);

    protected override void Draw(HomeInfo home)
    {
        base.Draw(home);
        // Redraws the rows there are. Their number is settled in SetData, so an added field shows
        // only after that has run again.
        listChestField.RefreshItemData();
    }
}

/// <summary>A field of the terrace. Its chest floats while it waits, and rocks in a glow when it can be opened.</summary>
public class HomeChestListItem : BaseLoopListItem<HomeChestFieldInfo>
{
    public SceneObject goLock, goEmpty, goEffect, goReady, goPutInButtons, goOpenButton, goOpenNowButton, goOpenNowCost, imgPI1RedPoint, imgPI2RedPoint;
    public Image imgChest, imgCurrency, goAccelerateButtons;
    public TweenRotation rocking;
    public Text txtChest, txtTimeTip, txtOpenNowCost, txtPutIn1, txtPutIn2;

    /// <summary>Why the player can't shorten this wait; none if he can.</summary>
    private string? SpeedUpRefusal =>
        !info.HasChest ? "没有天鉴可以加速"
        : info.LeftOpenSeconds < 1 ? "已经解锁完毕,不需要加速"
        : AdmireStarInfo.HelpSpeedCount >= AdmireStarInfo.Max_Accelerate ? "每日帮助好友加速次数已达上限"
        : AdmireStarInfo.AccelerateFriends.Contains(info.Terrace.Home.playerID) ? "每日只能帮助同一好友加速一次" : null;

    protected override void Draw(HomeChestFieldInfo field)
    {
        // A countdown or an answer can come in after the cell is gone.
        if (!this.Exists()) return;
        bool isOwnChest = field is { IsMy: true, HasChest: true };
        Host.Name = $"{field.ID}";
        goLock.Active = !field.IsUnLock;
        goEmpty.Active = field is { IsUnLock: true, HasChest: false };
        goEffect.Active = field.HasChest;
        txtTimeTip.Host.Active = field.HasChest;
        // A chest gives its name, a free field 空位, and a locked one its level: NeedLvl 5 reads
        // 5级解锁.
        txtChest.Value = field.Chest?.Item.Name ?? (field.IsUnLock ? "空位" : $"{field.NeedLvl}级解锁");
        goPutInButtons.Active = field.IsMy && goEmpty.Active;
        // Splits on the whole second, so an own chest offers one button or the other: 0 left shows
        // open, 1 left shows open now with its price.
        goOpenButton.Active = isOwnChest && field.LeftOpenSeconds < 1;
        goOpenNowCost.Active = goOpenNowButton.Active = isOwnChest && field.LeftOpenSeconds > 0;
        goAccelerateButtons.Host.Active = field is { IsMy: false, HasChest: true };
        // BtnSpeedUp reads the same property, so the grey and the spoken reason agree.
        UIGrey.SetGreyMaterail(goAccelerateButtons, SpeedUpRefusal is not null);
        Offer(1, txtPutIn1, imgPI1RedPoint);
        Offer(2, txtPutIn2, imgPI2RedPoint);
        // From here on a chest is needed. In an empty field the parts below keep their last
        // values, and only the switches above are current.
        if (field.Chest is not { } chest) return;
        imgChest.Sprite = ChestData.Picture(chest.ID, isOpen: false);
        goReady.Active = rocking.IsEnabled = field.LeftOpenSeconds < 1;
        // Stopping the tween leaves its last angle, so a waiting chest is set upright again.
        if (!goReady.Active) rocking.value = default;
        imgCurrency.Show(chest.Currency.Icon.Content);
        // When the time runs out, RefreshData draws the cell anew and so swaps the open-now button
        // for the open button.
        txtTimeTip.CountDown(() => field.LeftOpenSeconds, _ => field.OpenTimeDesc, RefreshData);
        // The price is followed because it can change during the wait. It turns dark red only
        // above what is held: 30 against 20 is red, 20 against 20 is not.
        txtOpenNowCost.Follow(() => field.OpenNowCost,
            cost => cost > chest.Currency.NowAmount ? $"{UIData.StrColorDarkRed}x{cost}{UIData.StrColorEnd}" : $"x{cost}");
    }

    public void BtnPutIn(int kind)
    {
        if (Client.Chest.GetChest(kind) is not { } chest) return;
        if (!info.IsUnLock) TextTip.Show("未解锁需要更高等级慕星台");
        else if (chest.Item.NowAmount < 1) TellShortage(chest.Item);
        else info.PutIn(chest, _ =>
        {
            RefreshBoard();
            // Else the next press of the same key would pay for what stands near it.
            if (this.Exists() && info.HasChest) UI.Focus.LeadTo(goEffect);
        });
    }

    /// <summary>
    /// The chest is read before the call, because the field may no longer hold it when the contents
    /// are shown.
    /// </summary>
    public void BtnOpen() => info.Open(ShowContents(info.Chest));

    public void BtnOpenNow()
    {
        if (info.Chest is not { } chest) return;
        if (chest.Currency.NowAmount < info.OpenNowCost) TellShortage(chest.Currency);
        else info.OpenNow(ShowContents(chest));
    }

    public void BtnShowItems() => ChestItemListDialog.Show(info.Chest);

    public void BtnSpeedUp()
    {
        if (SpeedUpRefusal is { } refusal) TextTip.Show(refusal);
        else info.AccelerateFriend(HomeSilkbagDialog.After(RefreshBoard));
    }

    private static void Offer(int kind, Text label, SceneObject dot)
    {
        // Without such a chest the comparison with null is false, so the dot stays off and the
        // label is just 放入.
        var item = Client.Chest.GetChest(kind)?.Item;
        label.Value = "放入" + item?.Name;
        dot.Active = item?.NowAmount > 0;
    }

    private static void TellShortage(ItemData item) => Shortages.Tell(item, $"{item.Name}不足");

    /// <summary>The fields share the chests in the bag and the day's help.</summary>
    private void RefreshBoard()
    {
        if (this.Exists()) this.GetAbove<HomeScreen>()?.RefreshInfo();
    }

    /// <summary>
    /// Serves both ways of opening. Rewards take the overflow along into their dialog; overflow
    /// alone gets its own dialog, and with neither nothing opens.
    /// </summary>
    private ChestOpened ShowContents(ChestData? chest) => (_, rewards, overflow) =>
    {
        RefreshData();
        if (rewards.Count > 0) ChestItemDialog.Show(rewards, overflow, chest);
        else if (overflow.Count > 0) GetCacheItemDialog.Show(overflow);
    };
}
