/*
 * Sends client events, or lets time pass, in a logged-in game and checks what the interface makes
 * of it: the line of text shown as a toast, the steps offered on entering, the screen after a
 * fight and the query for activities after midnight. The constructor logs in, closes the loading
 * screen and opens the main screen, so the tests begin there. The interface reacts to client
 * events only between UI.EventMgr.RegisterListener and Reset, so tests that depend on it register
 * first.
 */
namespace Tests.Shell;

using Engine;
using GameClient;
using GameUI;

[Collection("client")]
public sealed class EventTests : IDisposable
{
    private readonly GameHost game = new();

    public EventTests()
    {
        game.Login();
        UI.Load.CloseUI();
        MainUI.Show();
    }

    public void Dispose() => game.Dispose();

    /// <summary>
    /// A tip that was not yet created reads as an empty text, so "no tip" and "cleared tip" compare
    /// equal.
    /// </summary>
    private static string Toast => UI.Tip.GetBaseUI<TextTip>(UIType.Tip_Text)?.labTipText.Value ?? "";

    [Fact]
    public void News_are_told_in_a_line_while_a_player_is_in_a_server()
    {
        static string N(string name) => $"<color=\"#00FF00\">{name}</color>";
        // Only the ID is set. The news of a new friend therefore falls back to “游客@7”, while the
        // news of a gift shows an empty name.
        var friend = new FriendInfo { PlayerID = "7" };
        // The 25 characters exceed what the toast takes: it shows the first 20 and then three
        // dots.
        var longMessage = new ChatMsg { Player = new PlayerInfo { PlayerID = "7", Nickname = "甲" }, Msg = new string('字', 25) };
        var own = new ChatMsg { Player = new PlayerInfo { PlayerID = Client.Me.PlayerID }, Msg = "自语" };
        (EventEnum Type, object?[] Arguments, string Text)[] news =
        [
            (EventEnum.Friend_OnNewFriend, [friend], "成功添加好友“游客@7”"),
            (EventEnum.Friend_OnReceiveGift, [friend], "好友“”向你赠送了一份礼物"),
            (EventEnum.Guild_OnKickout, [1, "云社", "乙"], $"您被{N("乙")}踢出了帮会{N("云社")}"),
            (EventEnum.Guild_OnDutyChange, ["7", "甲", GuildDuty.Member, GuildDuty.Elder, "乙"],
                $"{N("甲")}的职位被{N("乙")}由<color=\"#FFEB04\">帮众</color>变更为<color=\"#FFEB04\">长老</color>"),
            (EventEnum.Chat_OnPrivateMsg, [longMessage], $"{N("甲")}对您说：{new string('字', 20)}..."),
            // Nothing about the player himself, about strangers, or without saying what.
            (EventEnum.Chat_OnPrivateMsg, [own], ""),
            (EventEnum.Chat_OnGuildMsg, [], ""),
            (EventEnum.Player_TitleRobed, [-1, "乙"], ""),
            (EventEnum.Home_ChangeByFriend, ["nobody", 0], ""),
        ];

        UI.EventMgr.RegisterListener();
        foreach (var (type, arguments, text) in news)
        {
            // Clearing the toast makes an expected "" mean that the event showed nothing, and not
            // that the text before it was empty.
            TextTip.Show("");
            Client.EventMgr.SendEvent(type, arguments);
            // The type stands on both sides so that a failure names the event.
            Assert.Equal((type, text), (type, Toast));
        }
        UI.EventMgr.Reset();
        // The last case left the toast empty, so it stays "" only if no listener answers after the
        // reset.
        Client.EventMgr.SendEvent(EventEnum.Friend_OnNewFriend, friend);
        Assert.Equal("", Toast);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void Entering_offers_its_steps_once_when_the_city_has_opened_and_no_script_runs()
    {
        UI.EventMgr.RegisterListener();
        // The coroutine yields at once and nobody resumes it, so a script counts as running until
        // it is stopped below.
        LuaApp.Ins.DoString("Waiting = AppMain:Start(coroutine.yield)", "test");
        BackGroundMovement.instance!.IsTweenPlayed = false;
        MainUI.Show();
        game.Play(3);
        Assert.False(UIEventManager.hasShowHookReward);

        LuaApp.Ins.DoString("AppMain:Stop(Waiting)", "test");
        BackGroundMovement.instance.IsTweenPlayed = false;
        MainUI.Show();
        // The steps come between 1 and 2.5 seconds after the screen is shown, so both sides of
        // that delay are checked.
        game.Play(1);
        Assert.False(UIEventManager.hasShowHookReward);
        game.Play(1.5f);
        Assert.True(UIEventManager.hasShowHookReward);
        UI.EventMgr.Reset();
        // The flag is static. Reset clears it, or the next test would begin with the steps already
        // offered.
        Assert.False(UIEventManager.hasShowHookReward);
    }

    [Theory]
    [InlineData(GameMode.Campaign, UIBackType.Retry, "EmptyScene")]
    [InlineData(GameMode.Campaign, UIBackType.Main, "EmptyScene")]
    [InlineData(GameMode.WorldBoss, UIBackType.Back, "")]
    [InlineData(GameMode.Arena, UIBackType.Next, "")]
    public void Leaving_a_fight_ends_on_the_main_screen_when_its_menu_was_never_open(GameMode mode, UIBackType type, string scene)
    {
        // An open dialog makes the way out prove that it closes dialogs too: CurrentDialog must
        // end as None.
        OptionDialog.Show();
        UI.Interface.StartRoutine(UI.Interface.ExitGameToUI(type, mode));
        game.Play(0.3f);
        Assert.Equal((scene, UIType.Dialog_MainMenu_Main, UIType.None), (Scenes.Current, UI.Dialog.CurrentMenu, UI.Dialog.CurrentDialog));
        Assert.True(MainUI.instance!.Host.ActiveInTree);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void Activities_are_asked_for_after_every_midnight()
    {
        UI.EventMgr.RegisterListener();
        int queries = 0;
        Client.EventMgr.AddListener(EventEnum.System_ActivityInited, (_, _) => queries++);
        for (int night = 1; night <= 3; night++)
        {
            game.Play(1);
            game.Time.Advance(TimeSpan.FromDays(1));
            // The wait needs equality, so two queries in one night would carry the count past it.
            game.Until(() => queries == night);
        }
    }
}
