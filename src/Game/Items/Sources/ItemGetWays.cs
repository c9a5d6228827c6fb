/*
 * Gives each kind of item source a picture, a name, a green point and an action for a tap, all
 * behind IItemGetWay, so that a list can show them without knowing the kind. Most kinds derive
 * from FuncGetWay, which takes the looks from a system function and the action from a delegate,
 * both passed in by the constructor. A kind overrides only what differs, such as a name of its own
 * or a test for the green point. The reward box implements the interface directly, since it looks
 * like an item and not like a function.
 */
namespace GameUI;

using GameClient;

/// <summary>One source of an item, as an entry that leads there.</summary>
public interface IItemGetWay
{
    SpriteData GetIcon { get; }
    string GetName { get; }
    void BtnClick();

    /// <summary>The item can be had there right now.</summary>
    bool ShowGreenPoint { get; }
}

/// <summary>A source that looks like the function it belongs to.</summary>
public abstract class FuncGetWay(SystemFunc? func, Action open) : IItemGetWay
{
    /// <summary>
    /// A null function is allowed: the entry then has the null icon and an empty name, but its tap
    /// still runs the open action.
    /// </summary>
    public virtual SpriteData GetIcon => func?.Icon ?? Client.Icon.NullIcon;
    public virtual string GetName => func?.DisplayName ?? "";
    public void BtnClick() => open();
    /// <summary>
    /// Kinds that can't tell whether the item is to be had now keep this false.
    /// </summary>
    public virtual bool ShowGreenPoint => false;
}

/// <summary>A function that gives the item by a rule of its own.</summary>
public class ItemGetWayFunc(SystemFunc func) : FuncGetWay(func, () =>
{
    /// <summary>
    /// Where the tap leads comes from the function's own data, and it goes there only if
    /// CheckUnlocked agrees.
    /// </summary>
    if (func.CheckUnlocked()) TaskGoToButton.GoTo(func.GotoViewName, func.GotoViewArgs);
});

/// <summary>
/// The levels are chosen by the caller; the tap lists them and doesn't go to one directly.
/// </summary>
public class ItemGetWayCampaign(List<CampaignData> levels) : FuncGetWay(Client.Campaign.GetFunc(), () => GetWayCampaignListDialog.Show(levels));
public class ItemGetWayTrial(List<TrialData> levels) : FuncGetWay(Client.Trial.GetFunc(), () => GetWayCampaignListDialog.Show(levels));
public class ItemGetWayShop(ShopType type, ItemData data) : FuncGetWay(Client.Shop.GetFunc(type), () => StoreBoard.Show(type, false))
{
    /// <summary>
    /// Asked at each reading, so a refresh of the entry picks up a change in the shop.
    /// </summary>
    public override bool ShowGreenPoint => Client.Shop.IsOnSale(type, data);
}

public class ItemGetWayActivityShop(ActivityShopInfo? shop, ItemData data) : FuncGetWay(Client.ActivityShop.GetFunc(), () => ActivityShopBoard.Show(shop))
{
    /// <summary>
    /// The shop may be null; the name then falls back to that of the activity shop function.
    /// </summary>
    public override string GetName => shop?.Name ?? base.GetName;
    /// <summary>
    /// A null shop or a null list of goods yields null, which the comparison with true turns into
    /// false. Goods that are sold out don't count, even when they are the right item.
    /// </summary>
    public override bool ShowGreenPoint => shop?.OnSaleItems?.Exists(goods => goods.Item.Data == data && !goods.IsSoldOut) == true;
}

public class ItemGetWayAltar(int altar) : FuncGetWay(Client.Altar.GetFunc(), AltarBoard.Show)
{
    /// <summary>
    /// Falls back to the function's name when there is no altar of this number.
    /// </summary>
    public override string GetName => Client.Altar.Item(altar)?.Data.Name ?? base.GetName;
}

/// <summary>
/// Achievements open the dialog with 1, every other mode with 0.
/// </summary>
public class ItemGetWayTask(TaskMode mode) : FuncGetWay(Client.Task.GetFunc(), () => TaskDialog.Show(mode == TaskMode.AchieveTask ? 1 : 0))
{
    public override string GetName => mode switch { TaskMode.AchieveTask => "成就", TaskMode.DailyTask => "日常", _ => base.GetName };
}

public class ItemGetWayActivity(List<ActivityInfoBase> activities)
    : FuncGetWay(Client.Activity.GetFunc(ActivityType.Normal), () => GetWayActivityListDialog.Show(activities));

public class ItemGetWayCarnival(ActivityInfo activity) : FuncGetWay(Client.Carnival.GetFunc(), () =>
{
    /// <summary>
    /// The lock is checked at the tap, since the entry is listed even while the carnival is locked.
    /// </summary>
    if (Client.Carnival.GetFunc().CheckUnlocked()) CarnivalActivityBoard.Show(activity);
})
{
    public override string GetName => activity.Title;
}

public class ItemGetWayFirstPay() : FuncGetWay(Client.Activity.GetFunc(ActivityType.FirstPay), FirstRechargeDialog.Show);
public class ItemGetWayLimitHero() : FuncGetWay(Client.LimitHero.GetFunc(), LimitHeroBoard.Show);
public class ItemGetWayMallPackage() : FuncGetWay(Client.Activity.GetFunc(ActivityType.MallPackage), MallPackageShopBoard.Show);

public class ItemGetWaySignIn() : FuncGetWay(Client.SignIn.GetFunc(), () =>
{
    // Asked from there, the player only has to go back.
    if (UI.Dialog.CurrentStack.DialogList.Contains(UIType.Dialog_SignIn)) UI.Dialog.CloseUI();
    else SignInDialog.Show();
});

public class ItemGetWayMoneyTree() : FuncGetWay(Client.MoneyTree.GetFunc(), MoneyTreeDialog.Show)
{
    /// <summary>
    /// Looks like gold rather than like its function. The catalogue must hold an item of type
    /// RewardGold, or reading the icon throws.
    /// </summary>
    public override SpriteData GetIcon => Client.Item.FindItemByType(ItemType.RewardGold)!.Icon.Content;
    public override string GetName => "万宝窟";
}

public class ItemGetWayImmortalTask(ItemData data) : FuncGetWay(Client.ImmortalTask.GetFunc(), ImmortalTaskBoard.Show)
{
    /// <summary>
    /// All three must hold: the player is in a guild, the function is unlocked, and a task in the
    /// current list rewards the item. The cheap tests come first, so the tasks are searched only
    /// when they can matter.
    /// </summary>
    public override bool ShowGreenPoint => Client.Me.Guild is not null && Client.ImmortalTask.GetFunc() is { Unlocked: true }
        && Client.ImmortalTask.TaskInfoList.Exists(task => task.RewardList.Exists(reward => reward.Data == data));
}

public class ItemGetWayRingTask(ItemData data) : FuncGetWay(Client.RingTask.GetFunc(), RingTaskBoard.Show)
{
    /// <summary>
    /// Looks through every list of rewards; one that holds the item is enough.
    /// </summary>
    public override bool ShowGreenPoint => Client.RingTask.Rewards.Values.Any(rewards => rewards.Exists(reward => reward.Data == data));
}

public class ItemGetWayMine() : FuncGetWay(Client.Mine.GetFunc(), MineBoard.Show);
public class ItemGetWayMaze() : FuncGetWay(Client.Maze.GetFunc(), MazeTowerBoard.Show);
public class ItemGetWayWorldBoss() : FuncGetWay(Client.WorldBoss.GetFunc(), WorldBossBoard.Show);
public class ItemGetWayFateTree() : FuncGetWay(Client.Home.GetFateTreeFunc(), HomeBoard.ShowOrFound);

/// <summary>The thanks for helping in friends' mansions.</summary>
public class ItemGetWayHome() : FuncGetWay(Client.Home.GetFunc(), HomeBoard.ShowOrFound)
{
    public override string GetName => "拜访好友";
}

public class ItemGetWayRewardBox(ItemData box) : IItemGetWay
{
    public SpriteData GetIcon => box.Icon.Content;
    public string GetName => box.Name;
    public bool ShowGreenPoint => false;

    public void BtnClick()
    {
        // The box takes the place of what lies in it, or the way back would lead through both.
        UI.Dialog.CloseIfOnTop(UIType.Dialog_ItemInfoTip);
        ItemInfoTipDialog.Show(box);
    }
}
