/*
 * Draws the main house with its log, notice, guests and cleanliness, on top of the level and
 * upgrade parts from HomeBuildingScreen. The owner's actions are left to Housekeeping, which the
 * mansion's front screen uses too. Notice and sweeping get RefreshInfo to call back.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>The main house: name, notice, cleanliness and who has been here.</summary>
public class HomeFamilyBoard : HomeBuildingScreen
{
    public static readonly BaseUIInfo ThisInfo = Describe(UIType.Menu_HomeFamily, "HomeFamilyBoard");

    public SceneObject[] ownParts;
    public SceneObject goEmpty;
    public Text txtFamilyLog, txtClean, txtHomeName, txtHomeLvl, txtGuestNum, txtMessage, txtCleanCost;
    public Image imgCleanCost, btnClr;

    protected override SystemFunc? Func => Client.Home.GetFunc();

    /// <summary>
    /// Makes no unlock test, so the caller has to; HomeBoard.Show does it with the same function.
    /// </summary>
    public static void Show(FamilyInfo info) => Open<HomeFamilyBoard>(ThisInfo, info.Home);

    protected override BaseBuildingInfo BuildingOf(HomeInfo home) => home.Family;

    protected override void Draw(HomeInfo home)
    {
        base.Draw(home);
        var house = home.Family;
        foreach (var part in ownParts) part.Active = home.IsMy;
        // Turned round, so the last entry of HomeLogs stands at the top.
        txtFamilyLog.Value = string.Join('\n', house.HomeLogs.Select(line => line.GetDescription()).Reverse());
        goEmpty.Active = house.HomeLogs.Count == 0;
        txtHomeName.Value = home.Name;
        txtHomeLvl.Value = house.LevelData.Title;
        txtMessage.Value = house.Message;
        txtClean.Value = Housekeeping.Cleanliness(home);
        txtGuestNum.Value = $"<color=green>{FamilyInfo.VisitorCount}</color>";
        // Price against holding: a price of 50 with 80 held reads 50/80.
        Housekeeping.ShowSweepCost(house, imgCleanCost, txtCleanCost, cost => $"{cost.Amount}/{CommonUtil.GetAbbreviatedNumber(cost.Data!.NowAmount)}");
        // Grey in every state but CanDo; the press itself is still passed on to
        // Housekeeping.Sweep.
        UIGrey.SetGreyMaterail(btnClr, house.GetSweepState != OperateState.CanDo);
    }

    public void BtnChangeName()
    {
        if (homeInfo is not null) Housekeeping.Rename(homeInfo);
    }

    public void BtnSetNotice()
    {
        if (homeInfo is not null) Housekeeping.SetNotice(homeInfo.Family, RefreshInfo);
    }

    public void BtnCleanUp()
    {
        if (homeInfo is not null) Housekeeping.Sweep(homeInfo.Family, RefreshInfo);
    }
}
