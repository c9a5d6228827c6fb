/*
 * Draws a whole mansion, for its owner or a visitor, and decides where each press on it leads.
 * HomeName is the way in: through ShowOrFound it reaches HomeBoard.Show, which opens the screen
 * for one HomeInfo. Draw then fills the texts, marks and the four HomeIsland parts from that home.
 * Presses on an island go through Enter, which tests whether the building can be entered, and
 * actions on the main house go through WithHouse, which does nothing without a home.
 */
namespace GameUI;

using Engine;
using GameClient;

public class HomeName : FunctionName
{
    public override SystemFunc? GetSystemFunc() => Client.Home.GetFunc();
    public override NotifyMark GetNotifyMark() => Client.Home.NotifyMark;

    public void Show()
    {
        // A null function doesn't match this pattern and goes on to ShowOrFound, which makes its
        // own unlock test.
        if (GetSystemFunc() is { Unlocked: false } func) TextTip.Show(func.Description);
        else HomeBoard.ShowOrFound();
    }
}

/// <summary>A mansion's four islands, the player's own or a friend's.</summary>
public class HomeBoard : HomeScreen
{
    public static readonly BaseUIInfo ThisInfo = Describe(UIType.Menu_Home, "HomeBoard", isNotCloseClear: true);

    /// <summary>What only the owner sees.</summary>
    public SceneObject[] ownParts;
    public HomeIsland btnFamily, btnAdmireStar, btnPracticePond, btnFateTree;
    public Text mineCoin, jadeSpring, holyDew;
    public CommonPlayerIcon Player;
    public CommonRedPoint imgMineRedPoint, imgShopRedPoint;
    public Text txtHomeName, txtHomeLvl, txtClear, txtMessage, txtCleanCost, txtFriendButton;
    public Image imgCleanCost;

    public static void Show()
    {
        if (Own(Client.Home.GetFunc()) is { } home) Show(home);
    }

    /// <summary>Whoever has no mansion yet is asked for its name first.</summary>
    public static void ShowOrFound()
    {
        if (!Client.Home.GetFunc().CheckUnlocked()) return;
        if (Client.Home.IsOpen) Show();
        else Housekeeping.Found();
    }

    public static void Show(HomeInfo home)
    {
        // Tested here as well, since HomeFriendItem comes straight to this method with a friend's
        // home.
        if (!Client.Home.GetFunc().CheckUnlocked()) return;
        Open<HomeBoard>(ThisInfo, home);
        // The main house settles a due upgrade as soon as the mansion is opened; the other
        // buildings do so in Enter. Nothing is passed to run afterwards, because the board is
        // already open.
        if (home is { IsMy: true, Family.IsDue: true }) HomeBuildFinishUpgradeDialog.Finish(home.Family, null);
    }

    protected override void Draw(HomeInfo home)
    {
        Client.Home.CheckNotify();
        foreach (var part in ownParts) part.Active = home.IsMy;
        Player.Host.Active = !home.IsMy;
        txtMessage.Host.Active = !home.IsMy;
        // The friend is looked up only on a visit; at home the icon is hidden.
        if (!home.IsMy) Player.SetData(Client.Friend.Item(home.playerID));
        txtHomeName.Value = home.Name;
        txtHomeLvl.Value = home.Family.LevelData.Title;
        txtMessage.Value = home.Family.Message;
        txtClear.Value = Housekeeping.Cleanliness(home);
        // One button with two meanings, which must match BtnFriend: at home it leads to the
        // friends, on a visit back to the own mansion. The line break sets the two characters one
        // above the other.
        txtFriendButton.Value = home.IsMy ? "拜\n访" : "回\n府";
        // The marks belong to the player's own buildings, so HomeIsland hides them on a visit.
        btnFamily.SetData(home.Family, Client.Home.FamilyNotifyMark);
        btnAdmireStar.SetData(home.AdmireStar, Client.Home.AdmireNotifyMark);
        btnPracticePond.SetData(home.PracticePond, Client.Home.PracticePondNotify);
        btnFateTree.SetData(home.FateTreeInfo, Client.Home.FateTreeNotify);
        imgMineRedPoint.SetData(Client.Mine.NotifyMark);
        imgShopRedPoint.SetData(Client.Shop.NotifyMark);
        mineCoin.Value = CommonUtil.GetAbbreviatedNumber(Client.Me.MineCoin.Amount);
        jadeSpring.Value = $"{Client.Me.JadeSpring.Amount}";
        holyDew.Value = $"{Client.Me.HolyDew.Amount}";
        // The caller gives the wording of the price: here only the amount, while HomeFamilyBoard
        // sets it against what is held.
        Housekeeping.ShowSweepCost(home.Family, imgCleanCost, txtCleanCost, cost => "x" + CommonUtil.GetAbbreviatedNumber(cost.Amount));
    }

    public void BtnFamily() => Enter(homeInfo?.Family, HomeFamilyBoard.Show);
    public void BtnAdmireStar() => Enter(homeInfo?.AdmireStar, HomeAdmireStarBoard.Show);
    public void BtnPracticePond() => Enter(homeInfo?.PracticePond, HomePracticePondBoard.Show);
    public void BtnFateTree() => Enter(homeInfo?.FateTreeInfo, HomeFateTreeBoard.Show);

    public void BtnFriend()
    {
        if (homeInfo is { IsMy: false }) Show();
        else HomeFriendBoard.Show();
    }

    public void BtnMine() => MineBoard.Show();
    public void BtnShop() => StoreBoard.Show(ShopType.Mine, true);
    public void BtnShowRule() => CommonRuleDialog.Show(Client.Home.GetFunc()!);
    public void BtnShowLog() => WithHouse(house => HomeLogDialog.Show(house.HomeLogs));
    public void BtnUpGrade() => WithHouse(HomeBuildUpgradeDialog.Show);
    public void BtnSetNotice() => WithHouse(house => Housekeeping.SetNotice(house, RefreshInfo));
    public void BtnChangeName() => WithHouse(house => Housekeeping.Rename(house.Home));
    public void BtnClear() => WithHouse(house => Housekeeping.Sweep(house, RefreshInfo));

    private void WithHouse(Action<FamilyInfo> act)
    {
        if (homeInfo is not null) act(homeInfo.Family);
    }

    /// <summary>
    /// The order of the tests decides the outcome. A friend's building goes straight to its screen,
    /// whatever its level. An own one must first be clean enough; then a due upgrade is finished,
    /// and the screen opens after the answer even if that failed. Level 2 with an upgrade running
    /// still opens, but level 0 has nothing to enter: it tells the time left if the builders are at
    /// work, or else offers to build.
    /// </summary>
    private static void Enter<T>(T? building, Action<T> show) where T : BaseBuildingInfo
    {
        if (building is null) return;
        if (!building.IsMy) show(building);
        else if (!Client.Home.CheckCleanValue(building))
            TextTip.Show($"清洁度达到 {UIData.StrColorRed}{building.Building.NeedClean}{UIData.StrColorEnd} 才可进入，请先打扫");
        else if (building.IsDue) HomeBuildFinishUpgradeDialog.Finish(building, () => show(building));
        else if (building.Level > 0) show(building);
        else if (building.IsInUpgrade) TextTip.Show($"{DateTimeExt.toDayHourMinSceStr(building.LeftTime)}后升级完毕");
        else HomeBuildUpgradeDialog.Show(building);
    }
}

/// <summary>A building on its floating rock; grey until it is built. Its owner sees how long the builders still need.</summary>
public class HomeIsland : Component
{
    public Image imgBuilding;
    public Text txtSign, txtState;
    public SceneObject goState;
    public CommonRedPoint redPoint;

    /// <summary>
    /// The mark is always the player's own, so the dot is switched off for a friend's building
    /// before it is set.
    /// </summary>
    public void SetData(BaseBuildingInfo building, NotifyMark ownMark)
    {
        txtSign.Value = building.Building.Name;
        UIGrey.SetGreyMaterail(imgBuilding, building.Level == 0);
        redPoint.Host.Active = building.IsMy;
        redPoint.SetData(ownMark);
        // Shown on an unbuilt rock, whoever owns it, and on an own building in the builders'
        // hands.
        goState.Active = building.Level == 0 || building is { IsMy: true, IsInUpgrade: true };
        // A friend's unbuilt rock reads 尚未建造 even while he is building. An own upgrade with 90
        // seconds left shows the time; at 0 it reads 升级完毕 for as long as IsInUpgrade holds.
        txtState.CountDown(() => building.LeftTime,
            left => !building.IsMy || !building.IsInUpgrade ? "尚未建造" : left > 0 ? CommonUtil.GetFullFormatTime(left) : "升级完毕");
    }
}
