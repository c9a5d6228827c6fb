/*
 * Checks when the guide shows its finger, where it leads and when a lesson is given up.
 * StartAsNewcomer taps through the first screens with the lessons of the game itself, while
 * StartInCity logs in somebody of a chosen level and can put a test's own Lua lessons in their
 * place. Both go through Start, which keeps the host for Dispose. The tests then let a Beginner
 * follow the finger or act by themselves, and read the outcome from Beginner.Shown, IsGone and the
 * dialog on top.
 */
namespace Tests.Guide;

using Engine;
using GameClient;
using GameUI;
using LocalServer;
using LocalServer.Game;

[Collection("client")]
public sealed class LessonTests : IDisposable
{
    private GameHost? started;

    /// <summary>
    /// The screen size is static and outlives the host, so it is set back to portrait here, or a
    /// test after one with a television would start in landscape. The host is null if a test failed
    /// before it had one.
    /// </summary>
    public void Dispose()
    {
        started?.Dispose();
        Screen.SetSize(1080, 1920);
    }

    private GameHost Start(bool tv = false)
    {
        started = new GameHost(settings => settings["TVMode"] = tv);
        if (tv) Screen.SetSize(1920, 1080);
        return started;
    }

    private GameHost StartAsNewcomer(bool tv = false)
    {
        var game = Start(tv);
        // The buttons stand in the order in which their screens come, so a new step on the way
        // into the game has to be added at its place here.
        foreach (var button in new[] { "游客登录", "继续", "同意", "进入游戏", "跳过", "踏入江湖" }) game.Tap(button);
        // The page alone is not enough: the loading screen must have ended as well before a test
        // may act.
        game.Until(() => UI.Dialog.IsOnTop(UIType.Menu_AdventurePlay) && UI.Load.CurrentLoad == UIType.None);
        return game;
    }

    /// <summary>In the city as somebody of a level, with other lessons if a test has its own.</summary>
    private GameHost StartInCity(int level, string? lessons = null, bool tv = false)
    {
        var game = Start(tv);
        game.Begin(level, Population.None);
        game.Login();
        // The text is pasted between the braces of a Lua table, so a caller can pass several
        // lessons parted by commas. UIType is imported because the lessons name it. This happens
        // before the city is entered, so that the test's lessons are in place by then.
        if (lessons is not null) LuaApp.Ins.DoString($"local UIType = import 'GameUI.UIType'; Game.Lessons = {{ {lessons} }}", "lessons");
        Client.EventMgr.SendEvent(EventEnum.System_EnterGame);
        UIEventManager.SkipGreetings();
        MainUI.Show();
        BackGroundMovement.instance!.TweensFinished();
        return game;
    }

    /// <summary>One that always holds, about a control of the city.</summary>
    private static string LessonAt(string control) =>
        $"{{ Name = 'Test', When = function() return true end, {{ On = {{ UIType.Dialog_MainMenu_Main }}, At = '{control}', Say = '看。' }} }}";

    /// <summary>
    /// Looks the lesson up by its name in the Lua table Game.Guide. Only a plain true counts; nil,
    /// for a lesson that was never ended, gives false.
    /// </summary>
    private static bool IsGone(string lesson) =>
        LuaApp.Ins.DoString($"return import('GameClient.Client').Script:GetValue(Game.Guide, '{lesson}')", "gone") is true;

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Who_only_does_what_he_is_shown_reaches_level_10(bool tv)
    {
        var beginner = new Beginner(StartAsNewcomer(tv));
        // The way is split in two so that the heroes can be looked at early, before later gains
        // hide whether the pills were used.
        beginner.PlayUntil(() => Client.Campaign.NowHook > 1001, seconds: 600);
        // He has taken the pills that he was given for it.
        Assert.Contains(Client.Me.GetMyHeros(), hero => hero.Level >= 3);
        beginner.PlayUntil(() => Client.Me.Level.Level >= 10, seconds: 3600);
        // Reaching the level is not enough: these lessons must have been ended on the way, and a
        // missing one is reported by its name.
        string[] learnt = ["Claim", "SecondHero", "Boss", "Victory", "Level", "Equipment", "Summon", "Skill", "Spirit"];
        Assert.All(learnt, lesson => Assert.True(IsGone(lesson), lesson));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void After_the_first_defeat_he_grows_and_tries_again_with_his_companion(bool tv)
    {
        var game = StartAsNewcomer(tv);
        var beginner = new Beginner(game);
        // No fight is lost here. The defeat is only announced and its board opened, and from there
        // the fingers must lead through growth and a fuller team to the next fight.
        Client.EventMgr.SendEvent(EventEnum.Game_Campaign_Fail, 1001);
        DefeatBoard.Show();
        beginner.PlayUntil(() => UI.Dialog.IsOnTop(UIType.Menu_FightBoss), seconds: 120);
        Assert.All(Client.Me.GetMyHeros(), hero => Assert.True(hero.Level > 1));
        Assert.Equal(2, Client.Campaign.Team.ActualCount);
        // The lesson gets a second to be marked as ended after the fight page has come.
        game.Play(1);
        Assert.True(IsGone("Defeat"));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Who_leaves_a_skill_untouched_in_his_first_fight_is_shown_once_how_to_call_it(bool tv)
    {
        var game = StartAsNewcomer(tv);
        game.Until(() => AdventurePlayBoard.instance!.effectFight.Active);
        // The fight is started by the board's own method and not by a finger, so the first thing
        // the beginner follows is the hint about the skill.
        AdventurePlayBoard.instance!.FightButton();
        game.Until(() => UI.Dialog.IsOnTop(UIType.Menu_FightBoss));
        game.Play(1);
        var beginner = new Beginner(game);
        Assert.Contains("招式亮了", beginner.Follow());
        // Buttons without a skill have no skillInfo and are passed over.
        var button = FightBossBoard.instance!.AllBelow<SkillButton>().First(skill => skill.skillInfo is not null);
        // A running cooldown proves that the press really cast the skill.
        game.Until(() => button.skillInfo is { currentCD: > 0 }, seconds: 3);
        game.Play(1);
        Assert.True(IsGone("Cast"));
        Assert.Null(Beginner.Shown);
    }

    [Theory]
    [InlineData(12)]
    [InlineData(60)]
    public void Who_knows_his_way_sees_no_finger(int level)
    {
        var game = StartInCity(level);
        // One look a second for a whole minute, so that a finger which comes late is noticed too.
        for (int looks = 0; looks < 60; looks++)
        {
            game.Play(1);
            Assert.Null(Beginner.Shown);
        }
    }

    [Fact]
    public void Who_presses_elsewhere_gets_what_he_pressed_and_after_the_second_time_no_such_lesson()
    {
        var game = StartAsNewcomer();
        for (int times = 0; times < 2; times++)
        {
            // Each turn starts with the finger on the same control and ignores it. Two such
            // refusals end the lesson.
            game.Until(() => Beginner.Shown?.Name == "story");
            game.Tap("背包");
            game.Until(() => UI.Dialog.IsOnTop(UIType.Menu_Package), seconds: 3);
            Assert.Null(Beginner.Shown);
            game.Tap("闯荡");
        }
        Assert.True(IsGone("Claim"));

        // After a restart the guide must go on with the next lesson instead of the one given up.
        game.Restart();
        game.Tap("进入游戏");
        Assert.Contains("一道出征罢", new Beginner(game).Follow());

        // A new account on the same host has the lesson again, so what was ended belongs to the
        // player and not to the device.
        game.Logout();
        game.Account = game.Server.SignUp();
        game.Login();
        Assert.False(IsGone("Claim"));
    }

    [Fact]
    public void Who_leaves_in_the_middle_is_led_from_where_he_comes_back()
    {
        var game = StartAsNewcomer();
        var beginner = new Beginner(game);
        beginner.PlayUntil(() => UI.Dialog.IsOnTop(UIType.Menu_FightPrepare), seconds: 60);
        // The restart comes before the companion has joined the team. The same beginner can go on,
        // because he looks up the current tip each time.
        game.Restart();
        game.Tap("进入游戏");
        beginner.PlayUntil(() => Client.Campaign.Team.ActualCount == 2, seconds: 60);
    }

    [Fact]
    public void Who_looks_at_a_page_on_which_nothing_can_be_done_is_led_to_where_it_can()
    {
        const int spiritBox = 1010021, ratingPage = 3;
        var game = Start();
        game.Begin(8, Population.None);
        game.Login();
        // A set, because several heroes can wear the same stone, and the whole amount of each kind
        // is taken at once below.
        var stones = Client.Me.GetMyHeros().SelectMany(hero => hero.SpiritStones).Select(stone => stone.Slot.Data!.ID).ToHashSet();
        game.OnServer(me =>
        {
            foreach (int stone in stones) new Receipt(me).Take(stone, me.Amount(stone));
            new Receipt(me).Give(spiritBox, 1);
        });
        // The changes were made on the server, so the player logs in again and the client starts
        // from them. He then has no such stones but a box in his bag, and the finger must lead
        // from the hero page to the bag.
        game.Logout();
        game.Login();
        Client.EventMgr.SendEvent(EventEnum.System_EnterGame);
        UIEventManager.SkipGreetings();
        CharacterBoard.Show(null, ratingPage, false);
        new Beginner(game).PlayUntil(() => UI.Dialog.IsOnTop(UIType.Menu_Package), seconds: 40);
    }

    [Fact]
    public void A_team_whose_companion_is_only_filtered_out_is_not_called_whole()
    {
        var game = StartAsNewcomer();
        new Beginner(game).PlayUntil(() => UI.Dialog.IsOnTop(UIType.Menu_FightPrepare), seconds: 60);
        var board = FightPrepareBoard.instance!;
        var companion = Client.Me.GetMyHeros().Single(hero => !board.TeamInfo.IsInTeam(hero.Data.ID));
        // Any other career hides the companion from the list, though he is still not in the team.
        // Single above also requires that exactly one hero is left out of it.
        board.SetHeroListData(Client.Hero.GetAllCareers().First(career => career.Name != companion.Data.Data.Career!.Name));
        game.Play(4);
        Assert.Null(Beginner.Shown);
        // Without the filter the finger must come back, which shows that the lesson was only
        // waiting.
        board.SetHeroListData(null);
        game.Until(() => Beginner.Shown is not null, seconds: 4);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_building_out_of_sight_is_scrolled_to(bool tv)
    {
        var game = StartInCity(8, LessonAt("召唤"), tv);
        // Moves the city at once to where the building can't be seen. Follow then checks that the
        // hole lies over the building, and the altar opens only if the press has hit it.
        BackGroundMovement.instance!.SetPosition(1, instant: true);
        new Beginner(game).Follow();
        game.Until(() => UI.Dialog.IsOnTop(UIType.Menu_AltarBoard), seconds: 3);
    }

    [Fact]
    public void A_finger_makes_room_for_whatever_comes_and_returns_afterwards()
    {
        // Each guest is a pair of how it comes and how it goes: a notice, a shield that blocks
        // input and a whole page.
        var game = StartInCity(8, LessonAt("召唤"));
        (Action Come, Action Go)[] guests =
        [
            (() => NoticeTip.Show(new NoticeTipData("如何？", () => { })), () => game.Tap("butOK")),
            (HelpShield.Show, HelpShield.Close),
            (() => PackageBoard.Show(), () => UI.Dialog.CloseUI()),
        ];
        foreach (var (come, go) in guests)
        {
            // The wait at the start of a turn also proves that the finger came back after the
            // guest before; the wait below the loop does so for the last one.
            game.Until(() => Beginner.Shown is not null, seconds: 5);
            come();
            game.Play(1);
            Assert.Null(Beginner.Shown);
            go();
        }
        game.Until(() => Beginner.Shown is not null, seconds: 5);
    }

    [Fact]
    public void A_finger_waits_until_he_has_stopped_pressing()
    {
        var game = StartInCity(8, LessonAt("召唤"));
        // Ten presses half a second apart make five seconds without a finger, longer than the
        // three within which it must come once he rests.
        for (int presses = 0; presses < 10; presses++)
        {
            game.Tap("更多");
            game.Play(0.5f);
            Assert.Null(Beginner.Shown);
        }
        game.Until(() => Beginner.Shown is not null, seconds: 3);
    }

    /// <summary>
    /// The lesson fails in three ways: its control does not exist, its condition raises an error,
    /// or its place does. Only the errors leave a complaint, which names the missing variable.
    /// </summary>
    [Theory]
    [InlineData("When = function() return true end, { On = { UIType.Dialog_MainMenu_Main }, At = '没有', Say = '看。' }", null)]
    [InlineData("When = function() return nothing.here end", "nothing")]
    [InlineData("When = function() return true end, { On = { UIType.Dialog_MainMenu_Main }, At = function() return nothing.here end }", "nothing")]
    public void A_lesson_that_cannot_be_given_leaves_room_for_the_next(string faulty, string? complaint)
    {
        // The faulty lesson stands first, so the finger on the heroes can only come if the guide
        // has passed it over.
        var game = StartInCity(8, $"{{ Name = 'Faulty', {faulty} }}, {LessonAt("英雄")}");
        if (complaint is not null) game.Expect(complaint);
        new Beginner(game).Follow();
        game.Until(() => UI.Dialog.IsOnTop(UIType.Menu_HeroList), seconds: 3);
    }

    [Fact]
    public void A_finger_that_leads_to_nothing_gives_up()
    {
        // Pressing this control brings the player no further, so the lesson must end by itself
        // within two minutes and stay away for another 40 seconds.
        var game = StartInCity(8, LessonAt("主城"));
        new Beginner(game).PlayUntil(() => IsGone("Test"), seconds: 120);
        game.Play(40);
        Assert.Null(Beginner.Shown);
    }
}
