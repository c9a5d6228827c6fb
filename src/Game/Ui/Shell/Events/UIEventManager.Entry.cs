namespace GameUI;

using Engine;
using GameClient;

/// <summary>What is offered when the main screen is entered after a login: one thing at each return to it.</summary>
public partial class UIEventManager
{
    private const float AnnouncementDelay = 0.5f;

    // Set when a step has had its turn in this login, whatever came of it.
    private static bool hasShowNotice, hasShowSignIn, hasShowLevelUpReward;

    /// <summary>The reward for the time away has had its turn; from now on idling counts anew.</summary>
    public static bool hasShowHookReward;

    /// <summary>Notices and the sign-in don't offer themselves in this login.</summary>
    public static void SkipGreetings() => hasShowNotice = hasShowSignIn = true;

    public void EnterDialog(EventEnum e, object?[] args)
    {
        if (args is [UIType.Dialog_MainMenu_Main]) this.Delay(ShowAnnouncement, AnnouncementDelay);
    }

    public void ShowAnnouncement()
    {
        if (UI.Help.CurrentHelp != UIType.None || UI.Dialog is not { CurrentDialog: UIType.None, CurrentMenu: UIType.Dialog_MainMenu_Main }
            || Client.Script.IsScriptRunning || UIInfo.IsFirstStart || BackGroundMovement.instance is not { } city) return;
        city.TweenOnDone -= ShowAnnouncement;
        if (city.IsTweenPlayed) ShowAnnouncements();
        // When the city has come to rest all of this is checked again: something else may be up by then.
        else city.TweenOnDone += ShowAnnouncement;
    }

    public void ShowAnnouncements()
    {
        if (!hasShowNotice)
        {
            hasShowNotice = true;
            if (Client.Activity.GetActivityList(ActivityType.Notice).Count > 0 && Client.Activity.GetFunc(ActivityType.Notice) is { Unlocked: true })
            {
                NoticeDialog.Show(isShowTip: false);
                return;
            }
        }
        if (!hasShowSignIn)
        {
            hasShowSignIn = true;
            if (Client.SignIn is { CanSignIn: true, NotifyMark.IsNotify: true, SignInList: not null } && !Client.Script.IsScriptRunning)
            {
                SignInDialog.Show();
                return;
            }
        }
        if (!hasShowHookReward)
        {
            hasShowHookReward = true;
            ShowHookReward();
        }
        if (hasShowLevelUpReward) return;
        hasShowLevelUpReward = true;
        ShowLevelUpReward();
    }

    /// <summary>Claims what the team earned while the player was away.</summary>
    public void ShowHookReward()
    {
        long time = Client.System.GetHookTime();
        if (time < Client.Campaign.MinHookTime) return;
        Client.Campaign.GetHookReward(time, (success, reward, equips) =>
        {
            if (success && reward is not null && (reward.HasAny || equips.Count > 0)) HookRewardDialog.Show(reward, equips);
        });
    }

    public void ShowLevelUpReward()
    {
        if (!Client.Inited) return;
        Client.Me.GetLevelUpReward((success, hasReward, oldLevel, rewards) =>
        {
            if (!success || !hasReward) return;
            LevelUpDialog.Show(oldLevel, rewards);
            Client.FuncMgr.AnnounceOpenedWhileAway(oldLevel);
        });
    }

    private void OnPaused(bool isPaused)
    {
        if (!isPaused && Client.Inited && !Client.Script.IsScriptRunning) ShowHookReward();
    }
}
