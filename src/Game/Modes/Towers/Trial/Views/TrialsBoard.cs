/*
 * Shows the chapters on cards and leads from an open one to its levels. TrialsBoard.Show first
 * tests that the function is unlocked; SetData then hands each card its chapter, and the card
 * chooses by TodayCanEnter between the plays left and a countdown. The building in the city,
 * TrialName, opens the same board.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>The chapters of the trials, each on a scroll.</summary>
public class TrialsBoard : DialogUI
{
    public static readonly BaseUIInfo ThisInfo = BaseUIInfo.Menu(UIType.Menu_Trial, "UI/Dialog/Trial/TrialsBoard");

    public TrialsMapItem[] items;

    public static void Show()
    {
        if (Client.Trial.GetFunc().CheckUnlocked()) UI.Dialog.ShowUI<TrialsBoard>(ThisInfo);
    }

    /// <summary>
    /// The game's weekday and the player's level both decide TodayCanEnter, so a change of either
    /// fills the cards again.
    /// </summary>
    protected override void OnEnabled() => this.ListenWhileShown(SetData, EventEnum.System_OverDay, EventEnum.Player_LevelUp);

    public override void SetData()
    {
        var chapters = Client.Trial.GetAllChapters();
        foreach (var (index, card) in items.Index())
        {
            // Cards beyond the number of chapters are hidden and get no data.
            card.Host.Active = index < chapters.Count;
            if (card.Host.Active) card.SetData(chapters[index]);
        }
    }

    public void BtnShowRule() => CommonRuleDialog.Show(Client.Trial.GetFunc()!);
}

/// <summary>The scroll of a chapter, with the plays that are left or the time until it opens.</summary>
public class TrialsMapItem : Component
{
    public Text txtName, txtTime;
    public Image imgPicture;
    public SceneObject lockImg, offImg;
    public Color showColor = new(0.38039216f, 0.2509804f, 0.22352941f), lockColor = Color.White;

    [State] private TrialChapter? info;

    public void SetData(TrialChapter chapter)
    {
        info = chapter;
        // A remote control finds back to the chapter by this name.
        Host.Name = chapter.Name;
        var isOpen = chapter.TodayCanEnter;
        txtName.Value = chapter.Name;
        txtName.Color = isOpen ? showColor : lockColor;
        imgPicture.Show(chapter.Trials.Values.FirstOrDefault()?.Data.Icon);
        lockImg.Active = offImg.Active = !isOpen;
        txtName.Ground = txtTime.Ground = isOpen ? Ground.Paper : Ground.Dark;
        // A card is filled more than once, so an earlier countdown has to end here, or it could
        // write over the plays left.
        txtTime.StopCountDown();
        if (isOpen) txtTime.Value = $"今日剩余{UIData.StrColorDarkGreen}{chapter.RemainPlayTimes}{UIData.StrColorEnd}次";
        else txtTime.CountDown(() => chapter.SecondsToOpening, format: _ => chapter.OpenDesc);
    }

    public void Enter()
    {
        if (info is null) TextTip.Show("敬请期待");
        else if (!info.TodayCanEnter) TextTip.Show("活动未开启");
        else if (Client.Campaign.IsBusyWithBoss) TextTip.Show(TrialsLevelItem.BusyWithBoss);
        else TrialsLevelBoard.Show(info);
    }
}

/// <summary>The trials' building in the city.</summary>
public class TrialName : FunctionName
{
    public override SystemFunc? GetSystemFunc() => Client.Trial.GetFunc();
    public override NotifyMark GetNotifyMark() => Client.Trial.NotifyMark;

    public void Show() => TrialsBoard.Show();
}
