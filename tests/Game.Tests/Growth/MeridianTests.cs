/*
 * Feeds stones to a hero's meridian, breaks through its ranks and reads the texts of its bonuses.
 * Stones are first counted in the client and sent together later, so several tests check that the
 * client's count and the server's answer fit. EnterAt writes the rank and level into the saved
 * state, which lets each test start just before the step it is about.
 */
namespace Tests.Growth;

using System.Text.Json.Nodes;
using GameClient;
using GameUI;

public class MeridianTests : GrowthTest
{
    private const int Stone = 32601;

    private static MeridianInfo Meridian => Hero.Meridian!;

    private void EnterAt(int rank, int level, int stones) => Enter(
        state => state["Hero"]![$"{Lead}"]!["Meridian"] = new JsonObject { ["MeridianRank"] = rank, ["Level"] = level, ["StoneCount"] = 0 }, (Stone, stones));

    [Fact]
    public void A_held_button_feeds_until_the_stones_run_out_and_sends_one_request()
    {
        EnterAt(rank: 1, level: 0, stones: 18);
        var attack = Hero.FightAttrBuff.Attr.Attack;
        CharacterBoard.Show(Hero, 2, false);
        game.Tap("吞服");
        game.WaitForAnswers();
        // Counted after the answer to the single tap, so that the hold accounts for every event
        // beyond this number.
        var answers = Raised(EventEnum.Hero_CalcProperty).Count;

        game.Hold("吞服", 2.5f);
        game.See("经脉石不足");
        // The hold feeds the other 17 stones but recalculates the hero once, which stands for one
        // request.
        Assert.Equal(answers + 1, Raised(EventEnum.Hero_CalcProperty).Count);
        // All 18 stones are used: 16 filled two levels, and 2 lie in the next.
        Assert.Equal((2, 2, 0), (Meridian.MeridianLevel, Meridian.StoneInNextLevel, Amount(Stone)));
        Assert.Equal("18/135", MeridianPage.instance!.txtSlider.Value);
        // Unlike the request, this event comes once for each stone.
        Assert.Equal(18, Raised(EventEnum.Task_MeridianUp).Count);
        Assert.True(Hero.FightAttrBuff.Attr.Attack > attack);
        TheServerAgrees();
    }

    [Fact]
    public void Stones_whose_answer_is_still_to_come_are_not_told_of_again()
    {
        EnterAt(rank: 1, level: 0, stones: 50);
        for (int batch = 0; batch < 2; batch++)
        {
            Meridian.SimulatePutStone(null);
            Meridian.SimulatePutStone(null);
            // The second batch leaves while the first may still be unanswered. It must tell of its
            // own 2 stones only; if it told of all 4, the server would count 6 and leave 44
            // instead of 46.
            Meridian.PutStone(null);
        }
        game.WaitForAnswers();
        Assert.Equal((4, 46, 0), (Meridian.StoneInNextLevel, Amount(Stone), Meridian.StoneUse));
    }

    [Fact]
    public void A_full_rank_is_broken_through_for_gold()
    {
        EnterAt(rank: 1, level: 8, stones: 30);
        CharacterBoard.Show(Hero, 2, false);
        game.Hold("吞服", 2.5f);
        game.See("经脉已注满");
        // 23 of the 30 stones fill the rank, and the hold must not take the other 7.
        Assert.Equal(7, Amount(Stone));
        Assert.True(Hero.MeridianNotifyMark);

        game.Tap("突破");
        game.Tap("确定");
        game.See("经脉突破成功");
        Assert.Equal((2, 0, Gold - 20_000), (Meridian.MeridianRank, Meridian.MeridianLevel, Client.Me.Gold.NowValue));
        Assert.False(Hero.MeridianNotifyMark);

        // On the page of a lower rank the stone still goes where it belongs, and the page follows it.
        game.Tap("btnLeftSelect");
        game.See("满级");
        // Rank 1 is the first page, so there is nothing further to the left.
        Assert.False(GameHost.IsShown("btnLeftSelect"));
        game.Tap("吞服");
        // The stone went to rank 2, whose count begins at 1. The missing right button shows that
        // the page has moved there as well.
        game.See("1/360");
        Assert.False(GameHost.IsShown("btnRightSelect"));
        TheServerAgrees();
    }

    [Fact]
    public void After_the_last_breakthrough_all_points_count_and_no_stone_is_taken()
    {
        EnterAt(rank: 4, level: 9, stones: 5);
        var power = Hero.BattlePoint;
        CharacterBoard.Show(Hero, 2, false);
        game.Tap("突破");
        game.Tap("确定");
        game.See("满级");
        game.Tap("吞服");
        game.See("经脉已达到最大层数");
        // The power stays exactly as it was: the points of the full rank must not be lost when it
        // is left behind. The 5 stones remain because the last tap is refused.
        Assert.Equal((power, 5), (Hero.BattlePoint, Amount(Stone)));
        TheServerAgrees();
    }

    [Fact]
    public void Bonuses_grow_with_the_rank_and_say_what_opens_them()
    {
        EnterAt(rank: 1, level: 0, stones: 1);
        // Each column holds one line per bonus. Only the first two are compared, names in one
        // column and values in the other.
        var columns = MeridianAttrInfo.GetMeridianAttrAllDescription(1, 1, 2, 2, "", "7F7F7FFF")!.ConvertAll(column => column.Split('\n')[..2]);
        Assert.Equal(["攻击", "生命"], columns[0]);
        Assert.Equal(["+ 9\t（已解锁）", "<color=#7F7F7FFF>+ 90</color>\t<color=#053945FF>（激活<color=#359040FF>气海</color>）</color>"], columns[1]);
    }
}
