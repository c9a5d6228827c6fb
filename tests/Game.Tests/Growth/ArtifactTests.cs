/*
 * Plays through the life of artifacts: winning, feeding, breaching, redrawing talents and losing a
 * borrowed one. The tests drive the real screens by their texts and element names, then compare
 * the client's state with exact amounts. Where a test needs a forged sword at once, it writes the
 * level into the server's state and into the client's copy alike, since TheServerAgrees would
 * otherwise find them apart.
 */
namespace Tests.Growth;

using Engine;
using GameClient;
using GameUI;

public class ArtifactTests : GrowthTest
{
    private const int Best = 211001, Good = 211002, Scrap = 211007, Borrowed = 1010001, Crystal = 110, Ticket = 31403;

    private static ArtifactInfo Sword => Client.Artifact.GetInfo(3001, 1)!;

    /// <summary>He has the best sword, full at a level.</summary>
    private void EnterWithSword(int level, params (int, int)[] items)
    {
        // The copy exists only after Win, so the edit of its saved state and SetLevel have to
        // follow it. The board is shown last and so opens on the finished sword.
        Enter(items);
        Win(Best, 1);
        var exp = Client.Artifact.Levels[level].Exp;
        game.Edit(state =>
        {
            state["Artifact"]!["3001"]!["1"]!["Level"] = level;
            state["Artifact"]!["3001"]!["1"]!["Exp"] = exp;
        });
        Sword.SetLevel(level, exp);
        ArtifactBoard.Show();
    }

    [Fact]
    public void A_sword_is_won_made_the_main_one_fed_and_breached()
    {
        Enter((Crystal, 1));
        game.Tap("神器");
        game.See("神器匣");
        UI.Dialog.CloseUI();
        // Two copies of scrap don't count as swords here: the board must still show its empty
        // state.
        Win(Scrap, 2);
        ArtifactBoard.Show();
        game.See("goEmpty");
        UI.Dialog.CloseUI();

        Win(Good, 1);
        Win(Best, 1);
        // Each entry is the kind and the number of the copy, so two scraps won at once raise two
        // events, 3007 1 and 3007 2.
        Assert.Equal(["3007 1", "3007 2", "3002 1", "3001 1"], Raised(EventEnum.Artifact_Add));
        ArtifactBoard.Show();
        game.Tap("激活");
        game.See("已激活");
        Assert.Same(Sword, Client.Me.Artifact);

        // Scrap comes first. Once the level is full nothing more is taken, and only what fits is paid for.
        game.Tap("吞噬");
        game.Tap("3007-2");
        game.Tap("3002-1");
        game.See("可容纳经验值已满");
        // The second tap on 3007-2 takes it back out, which makes room for 3002-1. Hence both
        // scraps are still there at the end, and the better sword is gone.
        game.Tap("3007-2");
        game.Tap("3002-1");
        game.Tap("btnEat");
        game.See("铸造材料中包含高品质神器，是否确定？");
        game.Tap("确定");
        game.Tap("突破");
        Assert.Equal((2, 0, Gold - 2000), (Client.Artifact.GetArtifactAmount(3007), Client.Artifact.GetArtifactAmount(3002), Client.Me.Gold.NowValue));

        // Read before the breach, because the same skill has to be stronger after it.
        var effect = Sword.MainSkill.GetEffectParam(0);
        game.Tap("btnBreach");
        game.See("突破成功");
        Assert.Equal(["3001 1 True 1"], Raised(EventEnum.Artifact_Breach));
        Assert.True(Sword.IsSkillUnlock(0) && Sword.MainSkill.GetEffectParam(0) > effect);
        TheServerAgrees();
        // Sword and Me.Artifact are both looked up anew after the login in TheServerAgrees, so
        // being the main one must have been saved too.
        Assert.Same(Sword, Client.Me.Artifact);
    }

    [Fact]
    public void A_sword_that_was_forged_passes_most_of_that_on_to_the_one_that_eats_it()
    {
        const int eater = 3001, eaten = 3002, before = 46_400;
        Enter();
        foreach (var (item, kind, level, exp) in new[] { (Best, eater, 29, before), (Good, eaten, 3, 1000) })
        {
            Win(item, 1);
            game.Edit(state =>
            {
                var copy = state["Artifact"]![$"{kind}"]!["1"]!;
                copy["Level"] = level;
                copy["Exp"] = exp;
            });
            Client.Artifact.GetInfo(kind, 1)!.SetLevel(level, exp);
        }
        ArtifactBoard.Show();
        game.Tap("吞噬");
        game.Tap("3002-1");
        game.Tap("btnEat");
        game.Tap("确定");
        // The eaten copy disappears when the feeding has gone through; only then is the eater's
        // experience worth reading.
        game.Until(() => Client.Artifact.GetArtifactAmount(eaten) == 0);
        // Of the 1000 experience in the eaten sword 800 arrive, and 1200 come on top: 46,400 +
        // 1200 + 800 = 48,400.
        Assert.Equal(before + 1200 + 800, Sword.Level.Exp);
        TheServerAgrees();
    }

    [Fact]
    public void A_failed_breach_uses_up_its_tickets_and_the_next_try_counts_without_them()
    {
        EnterWithSword(level: 29, (Crystal, 1000), (31401, 2));
        game.Tap("突破");
        // Repeats the breach until one fails. A success leaves the sword at level 30, so the next
        // round first puts both sides back to 29 and replaces the two tickets. With a chance of
        // 30%, twenty successes in a row are as good as impossible, so the limit only stops a loop
        // that would never end.
        for (int attempt = 0; !GameHost.IsShown("突破失败"); attempt++)
        {
            // The dice were kind: back to where we were.
            Assert.True(attempt < 20);
            if (Sword.Level == 30)
            {
                game.Edit(state => state["Artifact"]!["3001"]!["1"]!["Level"] = 29);
                Sword.SetLevel(29, Sword.Level.Exp);
                Win(31401, 2);
                game.Tap("确定");
                ArtifactBreachDialog.Show(Sword);
            }
            // He has two tickets, so the third tap adds nothing. They raise the chance from 20% to
            // 30%, and after the failure it is 20% again.
            for (int i = 0; i < 3; i++) game.Tap("31401");
            game.See("30%");
            game.Tap("btnBreach");
            game.Until(() => UI.Dialog.CurrentDialog == UIType.Dialog_ArtifactResult);
            game.Play(0.5f);
        }
        game.Tap("确定");
        game.See("20%");
        Assert.Equal((29, 0), (Sword.Level.Level, Amount(31401)));
        TheServerAgrees();
    }

    [Fact]
    public void The_last_level_is_not_breached()
    {
        EnterWithSword(level: 30, (Crystal, 99), (Ticket, 3));
        game.Tap("突破");
        game.See("神器已强化至满级，无法继续铸造");
        Assert.False(Sword.CanBreach);
    }

    [Fact]
    public void Open_talents_are_drawn_anew_unless_locked_and_can_be_had_back()
    {
        EnterWithSword(level: 10, (Lock, 1), (Gem, 50));
        // ToList keeps the talents as they are now; the redraw changes the sword's own list.
        var (board, before) = (ArtifactBoard.instance!, Sword.Skills.ToList());
        board.ToggleLock(2);
        game.See("未解锁该天赋，不可使用天赋锁");
        board.ToggleLock(0);
        game.See("x0");
        game.Tap("洗炼");
        game.Tap("确定");
        game.See("天赋锁不足，已打开被锁天赋！");
        // Slot 0 was locked and slot 2 isn't open yet, so only slot 1 may have been drawn anew.
        Assert.Equal((before[0], before[2], Gold - 25_000), (Sword.Skills[0], Sword.Skills[2], Client.Me.Gold.NowValue));

        game.Tap("天赋置换");
        game.See("弃置天赋");
        var dialog = DiscardedTalentDialog.Ins!;
        game.Until(() => dialog.contentDiscarded.GetItem(0) is not null);
        Assert.Equal((2, 1), (dialog.contentUsing.GetDataLength(), dialog.contentDiscarded.GetDataLength()));
        // Slot 1 in use is exchanged for the one discarded talent, which gives back the list from
        // before the draw.
        UiInput.Click(dialog.contentUsing.GetItem(1)!.Host);
        UiInput.Click(dialog.contentDiscarded.GetItem(0)!.Host);
        game.Tap("置换");
        game.Tap("确定");
        game.See("置换成功");
        Assert.Equal(before, Sword.Skills);
        Assert.Equal(0, Amount(Gem));
        TheServerAgrees();
    }

    [Fact]
    public void A_borrowed_sword_leaves_when_its_time_is_over_though_it_is_the_main_one()
    {
        Enter();
        Win(Borrowed, 1);
        Client.Artifact.GetInfo(3008, 1)!.SetMain(null);
        // The clock moves only once the borrowed sword is the main one, or the case in question
        // would not arise.
        game.Until(() => Client.Me.Artifact is not null);
        game.Time.Advance(TimeSpan.FromDays(7));
        Client.Artifact.Check();
        game.Until(() => Client.Me.Artifact is null);
        Assert.Empty(Client.Artifact.GetInfoSortByLevel(0));

        // The next copy has its number, but not its place.
        Win(Borrowed, 1);
        // The new login takes the state from the server, so a main mark left there from the first
        // copy would show up on this one.
        game.Restart();
        game.Login();
        Assert.False(Client.Artifact.GetInfo(3008, 1)!.IsMain);
    }
}
