/*
 * Checks three kinds of message that are laid over the game's screens: questions that wait for an
 * answer, a waiting notice and short lines of news. The tests call the static Show methods, then
 * press buttons or let time pass, and read what is on view back from UI.Tip. Each test makes its
 * own GameHost and disposes it at the end.
 */
namespace Tests.Ui;

using Engine;
using GameClient;
using GameUI;

[Collection("client")]
public class LayerTests
{
    [Fact]
    public void Questions_are_asked_one_after_another()
    {
        using var game = new GameHost();
        game.Expect("fails");
        var answers = new List<string>();
        NoticeTip.Show(new("A B", () =>
        {
            answers.Add("A");
            // D is asked from within the answer to A, when B and C are already waiting, so it has
            // to come up after both.
            NoticeTip.Show(new("D", () => answers.Add("D")));
        }));
        // The answer to B throws, and C must come up all the same. Expect has announced the error
        // to the host beforehand.
        NoticeTip.Show(new("B", 1, "好", () => throw new InvalidOperationException("fails")));
        NoticeTip.Show(new("C", null, () => answers.Add("no C")));

        var box = UI.Tip.GetBaseUI<NoticeTip>(UIType.Tip_Notice)!;
        Assert.Equal("A\u00A0B", box.labText.Value);
        box.OkButton();
        Assert.Equal(("B", 0f, false), (box.labText.Value, box.butOK.LocalPosition.X, box.butNO.Active));
        box.OkButton();
        Assert.Equal(("C", true, "取消"), (box.labText.Value, box.butNO.Active, box.labNO.Value));
        Assert.Equal(-box.butNO.LocalPosition.X, box.butOK.LocalPosition.X);
        box.NoButton();
        Assert.Equal("D", box.labText.Value);
        box.OkButton();
        Assert.Equal(["A", "no C", "D"], answers);
        Assert.False(box.Host.ActiveInTree);
    }

    [Fact]
    public void A_question_can_be_answered_while_something_else_is_waited_for()
    {
        using var game = new GameHost();
        game.PassStart();
        UI.Tip.ClearUI();
        game.Step();
        int answers = 0;
        // In the second round the question comes while the waiting notice of the first is still
        // up.
        for (int i = 0; i < 2; i++)
        {
            NoticeTip.Show(new("是否继续？", () => answers++));
            WaitingTip.Show("连接中...");
            game.Tap("确定", seconds: 1);
        }
        Assert.Equal(2, answers);
        Assert.True(WaitingTip.IsUp);
    }

    [Fact]
    public void News_push_each_other_up_and_none_is_missed()
    {
        using var game = new GameHost();
        foreach (var text in new[] { "A", "B", "C", "D" }) MsgTip.Show(text);
        // Three lines fit, 90 apart, with the newest at 0; D has to wait until they are gone.
        game.Play(0.5f);
        Assert.Equal(["A 180", "B 90", "C 0"], Lines());
        game.Play(2.2f);
        Assert.Equal(["D 0"], Lines());
        game.Play(3);
        Assert.Empty(Lines());

        static IEnumerable<string> Lines() => UI.Tip.AllBelow<MsgTipItem>().Select(line => $"{line.labText.Value} {line.Host.LocalPosition.Y}");
    }
}
