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
        bool isWaiting = building is { IsInUpgrade: true, IsDue: false };
        txtLevel.Value = $"等级 Lv.{building.Level}";
        txtEffect.Value = building.BaseData.Describe;
        btnUpGrade.Host.Active = home.IsMy;
        txtUpGradeTime.Host.Active = home.IsMy && isWaiting;
        txtUpGrade.Value = building.IsDue ? "完成升级" : isWaiting ? "升级中" : building.IsAtTop ? "已满级" : "升级";
        imgUpGradeRedPoint.Active = building.IsDue || building.UpgradeState == UpgradeState.CanUpgrade;
        UIGrey.SetGreyMaterail(btnUpGrade, isWaiting || building.IsAtTop);
        txtUpGradeTime.CountDown(() => building.LeftTime, FormatTime, RefreshInfo);
    }

    public void BtnUpGrade()
    {
        if (homeInfo is not null) Upgrade(BuildingOf(homeInfo));
    }

    public void BtnShowRule() => CommonRuleDialog.Show(Func!);
}
