/*
 * Shows item and player icons under a logged-in GameHost and compares what they display with the
 * data they were given. The constructor has to log in before it copies the icon's template under
 * the tip layer. xUnit makes a new instance for each case, so cases share no icon, while a loop
 * inside a test reuses one to catch remains of the item before.
 */
namespace Tests.Widgets;

using Engine;
using GameClient;
using GameUI;

[Collection("client")]
public sealed class IconTests : IDisposable
{
    private readonly GameHost game = new();
    private readonly CommonItemIcon icon;

    public IconTests()
    {
        game.Login();
        icon = Templates.CopyInto(Resources.Load<SceneObject>("UI/Item/CommonItemIcon")!, UI.Tip.Host).Get<CommonItemIcon>()!;
    }

    public void Dispose() => game.Dispose();

    /// <summary>
    /// Gives one count per distinct name among the active stars. Their sum is the number of stars
    /// on show, and 0 when none is active.
    /// </summary>
    private int[] Stars => [.. icon.goStarPos!.Children.Where(star => star.Active).GroupBy(star => star.Name).Select(same => same.Count())];

    /// <summary>
    /// Null, 0 and -5 must give no text, and a hidden goAmount counts as that. 19999 is cut down to
    /// 1万, not rounded up to 2万, and item 102 has its 123456 written out.
    /// </summary>
    [Theory]
    [InlineData(30401, null, "")]
    [InlineData(30401, 0, "")]
    [InlineData(30401, -5, "")]
    [InlineData(30401, 9999, "x9,999")]
    [InlineData(30401, 19999, "x1万")]
    [InlineData(102, 123456, "x123456")]
    public void Shows_an_amount_above_0(int id, int? amount, string expected)
    {
        icon.SetItemIconData(Client.Item.Item(id), amount, "x");
        Assert.Equal(expected, icon.goAmount!.Active ? icon.labAmount!.Value : "");
    }

    [Fact]
    public void Draws_each_kind_its_own_way_and_leaves_nothing_of_the_last()
    {
        // What an item shows: picture over frame, sliced frame, stars, badge, light.
        foreach (var (id, expected) in new[]
        {
            (8009, (false, ImageKind.Simple, 3, false, false)), (18001, (false, ImageKind.Sliced, 0, false, false)),
            (211001, (true, ImageKind.Simple, 0, true, true)), (211007, (true, ImageKind.Simple, 0, false, false)),
            (8011, (false, ImageKind.Simple, 1, false, false)), (60606, (true, ImageKind.Simple, 0, false, true)),
            (30401, (true, ImageKind.Simple, 0, false, false)),
        })
        {
            icon.SetItemIconData(Client.Item.Item(id));
            Assert.Equal(expected, (icon.sprFrame!.Host.SiblingIndex < icon.sprIcon!.Host.SiblingIndex, icon.sprFrame.Kind, Stars.Sum(),
                icon.sprRating!.Host.Active, icon.sprIcon.Material is not null));
        }
        // A null item changes nothing, even with an amount beside it: the icon keeps 30401, the
        // last of the loop.
        icon.SetItemIconData(null, 5);
        Assert.Equal(30401, icon.data!.ID);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void A_missing_picture_is_a_question_mark_and_one_line_in_the_log()
    {
        game.Expect("获取Atlas：失败！");
        // Three tries with the same bad id may log one error only, as the last line checks.
        for (int i = 0; i < 3; i++) icon.sprIcon.Show(Client.Icon.Item(-1));
        Assert.NotNull(icon.sprIcon!.Sprite);
        Assert.Single(game.Errors);
    }

    [Fact]
    public void The_players_own_head_follows_his_changes()
    {
        game.Expect("获取Atlas：失败！");
        var head = Templates.CopyInto(Resources.Load<SceneObject>("kit/PlayerIcon")!, UI.Tip.Host).Get<CommonPlayerIcon>()!;
        var other = Templates.CopyInto(Resources.Load<SceneObject>("kit/PlayerIcon")!, UI.Tip.Host).Get<CommonPlayerIcon>()!;
        head.SetData(Client.Me);
        other.SetData(new PlayerInfo { PlayerID = "x", VIPLevel = new VIPLevel(3, 0) });
        Assert.Equal((false, true), (head.sprVIP!.Host.Active, other.sprVIP!.Host.Active));
        // The level is set on the client alone, so the gap to the server must be announced first.
        game.ExpectDifference("experience");
        Client.Me.Level.SetLevel(20, 0);
        Assert.Equal(("20", "1"), (head.labLevel!.Value, other.labLevel!.Value));
        // Without data the head fades to alpha 0, but its label keeps the old 20.
        head.SetData(null);
        Assert.Equal((0f, "20"), (head.groIcon!.alpha, head.labLevel.Value));
    }
}
