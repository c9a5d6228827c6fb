namespace GameUI;

using Engine;
using GameClient;

/// <summary>A menu of a mansion. It is drawn anew whenever it comes to the top, and when a friend has been at work.</summary>
public abstract class HomeScreen : DialogUI
{
    /// <summary>None for the player's own.</summary>
    private HomeInfo? visited;

    protected HomeInfo? homeInfo => visited ?? Client.Home.Info;

    protected static BaseUIInfo Describe(UIType type, string name) =>
        new(type, [UIItemName.MENU_BACKGROUND_NOCLICK_NO_BORDER, UIItemName.DIALOG_MAIN_TOP, UIItemName.DIALOG_MAIN_BOTTOM, "UI/Dialog/Home/" + name], 0);

    protected static void Open<T>(BaseUIInfo screen, HomeInfo home) where T : HomeScreen =>
        UI.Dialog.ShowWith<T>(screen, board => board.visited = home.IsMy ? null : home);

    /// <summary>The player's own mansion; if he can't go there, he is told why.</summary>
    protected static HomeInfo? Own(SystemFunc? func)
    {
        if (!func.CheckUnlocked()) return null;
        if (!Client.Home.IsOpen) TextTip.Show("需要首先创建家园");
        return Client.Home.Info;
    }

    protected override void OnEnabled() => this.ListenWhileShown(RefreshInfo, EventEnum.Home_ChangeByFriend, EventEnum.System_OverDay);

    public override void SetData() => RefreshInfo();

    public override void ResumeUI()
    {
        base.ResumeUI();
        RefreshInfo();
    }

    public void RefreshInfo()
    {
        if (this.Exists() && homeInfo is { } home) Draw(home);
    }

    protected abstract void Draw(HomeInfo home);
}

/// <summary>The menu of one building, with its level and its upgrade.</summary>
public abstract class HomeBuildingScreen : HomeScreen
{
    public Text txtLevel, txtEffect, txtUpGradeTime, txtUpGrade;
    public Image btnUpGrade;

    protected abstract SystemFunc? Func { get; }

    protected abstract BaseBuildingInfo BuildingOf(HomeInfo home);

    protected override void Draw(HomeInfo home)
    {
        var building = BuildingOf(home);
        (txtLevel.Value, txtEffect.Value) = ($"等级 Lv.{building.Level}", building.BaseData.Describe);
        (btnUpGrade.Host.Active, txtUpGradeTime.Host.Active) = (home.IsMy, home.IsMy && building.IsInUpgrade);
        txtUpGrade.Value = building.IsInUpgrade ? "升级中" : "升级";
        UIGrey.SetGreyMaterail(btnUpGrade, building.IsInUpgrade || building.Level >= building.MaxLevel);
        txtUpGradeTime.CountDown(() => building.LeftTime, left => left > 0 ? CommonUtil.GetFullFormatTime(left) : "升级完毕");
    }

    public void BtnUpGrade()
    {
        if (homeInfo is null) return;
        var building = BuildingOf(homeInfo);
        if (building.IsDue) HomeBuildFinishUpgradeDialog.Finish(building, RefreshInfo);
        else HomeBuildUpgradeDialog.Show(building);
    }

    public void BtnShowRule() => CommonRuleDialog.Show(Func!);
}
