/*
 * Draws what the building menus have in common: level, effect, upgrade button and time left. A
 * subclass picks its building in BuildingOf and its function in Func, and its Draw calls this one
 * before filling its own parts.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>The menu of one building, with its level and its upgrade.</summary>
public abstract class HomeBuildingScreen : HomeScreen
{
    public Text txtLevel, txtEffect, txtUpGradeTime, txtUpGrade;
    public Image btnUpGrade;
    public SceneObject imgUpGradeRedPoint;

    protected abstract SystemFunc? Func { get; }

    protected abstract BaseBuildingInfo BuildingOf(HomeInfo home);

    protected virtual string FormatTime(long seconds) => DateTimeExt.toDayHourMinSceStr(seconds);

    protected override void Draw(HomeInfo home)
    {
        var building = BuildingOf(home);
        txtLevel.Value = $"等级 Lv.{building.Level}";
        txtEffect.Value = building.BaseData.Describe;
        btnUpGrade.Host.Active = home.IsMy;
        txtUpGradeTime.Host.Active = home.IsMy && building.IsInUpgrade;
        // A running upgrade is named before the top level, so a building with both reads 升级中.
        txtUpGrade.Value = building.IsInUpgrade ? "升级中" : building.IsAtTop ? "已满级" : "升级";
        imgUpGradeRedPoint.Active = building.UpgradeState == UpgradeState.CanUpgrade;
        // A press on the grey button still goes to HomeBuildUpgradeDialog.Show, which turns these
        // same two cases away.
        UIGrey.SetGreyMaterail(btnUpGrade, building.IsInUpgrade || building.IsAtTop);
        txtUpGradeTime.CountDown(() => building.LeftTime, FormatTime);
    }

    public void BtnUpGrade()
    {
        if (homeInfo is not null) HomeBuildUpgradeDialog.Show(BuildingOf(homeInfo));
    }

    public void BtnShowRule() => CommonRuleDialog.Show(Func!);
}
