/*
 * Checks what a player sees when he gains levels or refills his stamina. Each test first gives the
 * server a player with chosen experience, heroes and items, then logs in and drives dialogs by
 * events, taps or a held pointer. Where a test changes only the client's copy of the player, it
 * announces beforehand which differences from the server are expected.
 */
namespace Tests.Player;

using Engine;
using GameClient;
using GameUI;
using NorPlugin.Data.Json;
using Tests.Heroes;

/// <summary>New levels and stamina, as the player meets them.</summary>
[Collection("client")]
public sealed class LevelTests : IDisposable
{
    private const int Gem = 102, Exp = 201, Bun = 30501, Wine = 30503;

    /// <summary>The experience with which these levels begin.</summary>
    private const long Second = 64, Ninth = 5888;

    /// <summary>
    /// xUnit makes a new instance for each test, so every test has its own host and Dispose ends
    /// it.
    /// </summary>
    private readonly GameHost game = new();

    public void Dispose() => game.Dispose();

    private void Enter(long exp, params (int Item, int Amount)[] items)
    {
        // The player must exist on the server before the login reads him. The listeners are
        // registered before the main screen is shown and time runs, so no rise in level goes by
        // unheard.
        game.Begin(Belongings.Player(gold: 0, exp, [Belongings.Hero(8001001)], items));
        game.Login();
        UIInfo.RegisterPlayerUpgrade();
        UI.EventMgr.RegisterListener();
        MainUI.Show();
        game.Play(1);
    }

    [Fact]
    public void What_opened_while_the_player_was_away_is_announced_with_the_reward_of_his_levels()
    {
        game.Begin(Belongings.Player(gold: 0, Ninth, [Belongings.Hero(8001001)], []));
        game.Login();
        List<SystemFunc> announced = [];
        // Added after the login but before the reward is shown, since the announcements come with
        // the reward.
        Client.EventMgr.AddListener(EventEnum.System_NewFuncUnlocked, (_, args) => announced.Add((SystemFunc)args[0]!));
        UI.EventMgr.ShowLevelUpReward();
        game.See("等级提升");
        Assert.Contains(Client.FuncMgr.GetFunc("Altar"), announced);
        Assert.DoesNotContain(Client.FuncMgr.GetFunc("Glory"), announced);
    }

    [Fact]
    public void Nothing_breaks_into_the_prologue_of_who_rises_before_he_has_a_hero()
    {
        game.Begin(Belongings.Player(gold: 0, Second, [], []));
        game.Login();
        UI.EventMgr.RegisterListener();
        // Without a hero the event opens nothing, even after two seconds; the reward waits until
        // it is asked for directly.
        Client.EventMgr.SendEvent(EventEnum.Player_LevelUp);
        game.Play(2);
        Assert.Equal(UIType.None, UI.Dialog.CurrentDialog);

        // Nothing is lost: the next time that he is asked for, the reward is there.
        UI.EventMgr.ShowLevelUpReward();
        game.See("等级提升");
    }

    [Fact]
    public void Idling_into_a_new_level_brings_its_reward()
    {
        // With 59 experience he is 5 short of level 2, so idling alone must carry him over.
        Enter(Second - 5);
        var order = new List<EventEnum>();
        foreach (var type in (EventEnum[])[EventEnum.Player_ExpRestore, EventEnum.Player_LevelUp, EventEnum.Player_ExpChange])
            Client.EventMgr.AddListener(type, (e, _) => order.Add(e));
        game.See("等级提升", 90);
        // Listeners of Player_LevelUp run after the restored experience is announced and before
        // the general change. Each event comes once.
        Assert.Equal([EventEnum.Player_ExpRestore, EventEnum.Player_LevelUp, EventEnum.Player_ExpChange], order);
        game.See("冒险者等级：      1        2");
        Assert.Equal([101, Gem, 30401], LevelUpDialog.RewardList!.Select(line => line.Data!.ID));
        Assert.Equal(LevelUpDialog.RewardList![1].Amount, Client.Me.Gem.Amount);

        // Further levels add to what is shown, and the dialog is still confirmed once.
        game.ExpectDifference("experience");
        // Only the client is raised here, hence the expected difference in experience.
        Client.Me.Level.SetLevel(4, 0);
        // The dialog is already open. It keeps the old level 1 as its start, although 2 is passed,
        // and takes level 4 as its end.
        LevelUpDialog.Show(2, [new RewardItemInfo(Gem, 5), new RewardItemInfo(Bun, 1), new RewardItemInfo(Bun, 1)]);
        game.See("冒险者等级：      1        4");
        game.See("白馒头");
        game.Play(1);
        game.Tap("确定");
        game.Play(1);
        Assert.Equal(UIType.None, UI.Dialog.CurrentDialog);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void All_experience_of_a_reward_is_one_rise()
    {
        Enter(Ninth);
        var rises = new List<(int, int, int, int)>();
        Client.Me.OnUpgrade += (old, now) => rises.Add((old.Level, now.Level, old.MaxHeroLevel, now.MaxHeroLevel));
        // Builds the item change that brings a player to the level after the given one: 9 leads to
        // 10 and 11 to 12.
        JArray Gain(int level) => [new JArray { Exp, PlayerLevel.GetExpByLevel(level), Client.System.NowTimeStamp }];
        game.ExpectDifference("experience", $"item {Gem} ");
        // Closing without an opening must do no harm: no rise is recorded for it.
        Client.Me.AfterAddExp();
        // Between this call and AfterAddExp experience is only collected, so two changes make one
        // rise from 9 to 12, and the hero limit goes from 10 to 12 with it.
        Client.Me.BeforeAddExp();
        Client.Bag.ApplyItemAmount(Gain(9));
        Client.Bag.ApplyItemAmount(Gain(11));
        Client.Me.AfterAddExp();
        Client.Bag.ApplyItemAmount([new JArray { Gem, 9 }]);
        Assert.Equal([(9, 12, 10, 12)], rises);

        // The levels are told first, then their reward. A level without one is told all the same.
        game.See("更上层楼");
        game.Play(1);
        game.Tap("确定");
        game.See("等级提升");
        game.Play(1);
        game.Tap("确定");
        Client.Me.BeforeAddExp();
        Client.Bag.ApplyItemAmount(Gain(12));
        Client.Me.AfterAddExp();
        game.See("更上层楼");
        game.See("英雄等级上限");
        // Only the dialog of the new level is open, as this level has no reward to follow it.
        Assert.Equal([UIType.Dialog_TeamUp], UI.Dialog.CurrentStack.DialogList);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void Potions_are_taken_by_taps_or_by_holding_on_and_then_gems_help()
    {
        Enter(0, (Gem, 25), (Bun, 40), (Wine, 1));
        StaminaUpDialog.Show();
        game.Play(0.5f);
        var bun = StaminaUpDialog.instance!.useStaminaPotion[0];
        // Found once and used for every hold, so the button must stay where it is.
        var at = ShownElements.Reach(bun.Host)!.Value;
        Hold(0.2f);
        // A short press uses exactly one bun, worth 20 stamina.
        Assert.Equal((39, "20/121"), (bun.Data!.NowAmount, StaminaUpDialog.instance.txtStamina.Value));

        // A hold takes its time over the first one, and less and less over the others.
        Hold(0.9f);
        // Longer than a tap but too short for the first use of a hold, so nothing is taken.
        Assert.Equal(39, bun.Data.NowAmount);
        Hold(2);
        // A range, because the pace quickens and the exact count depends on the frames.
        Assert.InRange(bun.Data.NowAmount, 30, 36);
        Hold(8);
        game.See("白馒头已用完");
        // It is said once, however long the button is held.
        Hold(4);
        Assert.False(GameHost.IsShown("白馒头已用完"));
        // All 40 buns at 20 each give 800, far above the 121 of the display, which is then
        // coloured green.
        Assert.Equal((0, 800), (bun.Data.NowAmount, Client.Me.Stamina.NowValue));
        Assert.Contains(UIData.StrColorGreen, StaminaUpDialog.instance.txtStamina.Value);

        // As long as there is any potion, it is offered; then a purchase.
        UI.Dialog.CloseUI();
        BuyStaminaDialog.Show();
        game.See("使用道具增加活力");
        game.Tap("确定");
        game.See("使用成功！");
        UI.Dialog.CloseUI();
        BuyStaminaDialog.Show();
        game.See("0 / 2");
        game.Tap("购买");
        game.See("购买成功！");
        // The wine and the purchase together add 240 stamina, and the purchase costs 20 of the 25
        // gems.
        Assert.Equal((5, 1040, StaminaBuyState.ReachLimit), (Client.Me.Gem.Amount, Client.Me.Stamina.NowValue, Client.Me.Stamina.GetBuyState()));
        Assert.Empty(game.Errors);

        void Hold(float seconds)
        {
            Input.FeedPointer(at, true);
            game.Play(seconds);
            Input.FeedPointer(at, false);
            game.Play(0.2f);
            // Uses are requests to the server, so amounts are compared only after its answers are
            // in.
            game.WaitForAnswers();
        }
    }
}
