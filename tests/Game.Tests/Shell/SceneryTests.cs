/*
 * Builds small pieces of scenery from templates written in the tests and drives them through the
 * methods that scripts call. Make turns a template into a live component under the dialogs' host;
 * the tests then step the game, because positions and removals take effect only as frames run.
 */
namespace Tests.Shell;

using Engine;
using GameUI;
using Tests.Ui;

/// <summary>Pieces of scenery that scripts use.</summary>
[Collection("client")]
public sealed class SceneryTests : IDisposable
{
    private readonly GameHost game = new();

    public void Dispose() => game.Dispose();

    /// <summary>
    /// Offers the text as a resource file and loads it by its path without the extension. T must
    /// sit on the template's root, as only the root is searched.
    /// </summary>
    private static T Make<T>(string template) where T : Component
    {
        Resources.AddSource(new ExtraFiles(("UI/Test/Scenery.xml", template)));
        return Templates.CopyInto(Resources.Load<SceneObject>("UI/Test/Scenery")!, UI.Dialog.Host).Get<T>()!;
    }

    [Fact]
    public void A_large_picture_gives_way_a_little_beyond_its_edges()
    {
        var ground = Make<BGSceneDragController>("""
            <BGSceneDragController horizontalPlus=".1">
              <ScrollView name="rectContent" horizontal="true" vertical="false" size="400 400"><Image sprite="dim" size="1000 400" pivot="0 1" at="0 0"/></ScrollView>
            </BGSceneDragController>
            """);
        game.Step();
        ground.SetBGRectPos(2, 0);
        game.Step();
        // Position 2 lies far outside. The picture stops at its edge, 1, plus the horizontalPlus
        // of .1; the upper bound leaves room for rounding.
        Assert.InRange(ground.rectContent.Position.X, 1, 1.1001f);
        ground.SetBGRectPos(0.5f, 0);
        game.Play(0.2f);
        // A position between the edges is reached as asked.
        Assert.Equal(0.5f, ground.rectContent.Position.X, 0.001f);
    }

    [Fact]
    public void A_pedestal_is_there_while_somebody_stands_on_it()
    {
        var pedestal = Make<BK_ChooseHeroShow>("""<BK_ChooseHeroShow><Node name="altarHeroPos"/><Node name="bk"/></BK_ChooseHeroShow>""");
        Assert.False(pedestal.Host.Active);
        var hero = World.Enter(new SceneObject("hero") { LocalPosition = new(5) });
        pedestal.ShowHero(hero, null);
        Assert.Equal((true, pedestal.altarHeroPos.Position), (hero.ActiveInTree, hero.Position));
        pedestal.CloseShow();
        game.Step();
        // Closing removes the hero for good and hides the pedestal, both visible after one step.
        Assert.Equal((false, false), (hero.Exists(), pedestal.Host.Active));
    }
}
