/*
 * Shows heroes on the one shared stage, CharacterShow.Instance, and checks who stands there, how
 * the camera is placed and how the figures react to the pointer. The constructor logs in before
 * each test, since the hero data and the stage are used right away. Open creates a page with a
 * CharacterRotate, whose ShowSingleHero puts a hero below characterPos, at once or some frames
 * later. The first choice of a hero and the speakers of a talk have cameras of their own and are
 * tested without that page.
 */
namespace Tests.Models;

using System.Numerics;
using Engine;
using GameClient;
using GameUI;
using Tests.Ui;

/// <summary>Heroes on the stage of the screens, with the shipped figures.</summary>
[Collection("client")]
public sealed class StageTests : IDisposable
{
    private readonly GameHost game = new();

    public StageTests() => game.Login();

    public void Dispose() => game.Dispose();

    private static CharacterShow Stage => CharacterShow.Instance!;
    /// <summary>
    /// Heroes who had their turn remain below characterPos as inactive children, so only the active
    /// ones count as being on the stage.
    /// </summary>
    private static IEnumerable<SceneObject> OnStage => Stage.characterPos.Children.Where(o => o.Active);

    /// <summary>
    /// The goLoad node starts inactive, so a test that finds it active knows that ShowSingleHero
    /// switched it on.
    /// </summary>
    private static CharacterRotate Open()
    {
        Resources.AddSource(new ExtraFiles(("UI/Test/Page.xml", """
            <RawImage size="1080 1000"><with.CharacterStateShow/><with.CharacterRotate goLoad="#goLoad"/><Node name="goLoad" active="false"/></RawImage>
            """)));
        return Templates.CopyInto(Resources.Load<SceneObject>("UI/Test/Page")!, UI.Dialog.Host).Get<CharacterRotate>()!;
    }

    private static BaseHeroData Hero(int id) => Client.Hero.GetBaseData(id)!;

    [Fact]
    public void Everybody_in_the_catalogue_has_a_figure_that_performs()
    {
        var problems = new List<string>();
        var ids = Enumerable.Range(0, 20_000).Where(id => Client.Hero.GetBaseData(id) is not null).ToList();
        // Makes sure that the probing of ids really found heroes; with an empty list the loop
        // would report no problem and the test would pass.
        Assert.Contains(9005, ids);
        var figures = new HashSet<string>();
        foreach (var id in ids)
        {
            var model = UIInterface.ShowUIHero(Hero(id).Prefab, false);
            var figure = model?.Host.GetBelow<FigureRenderer>();
            // The order matters: the name is added to the set only when a shipped figure was
            // found, and Add returns false for a name already there, so two heroes with the same
            // figure are reported too.
            if (figure is null || !WorldArt.Shipped!.HasFigure(figure.figure) || !figures.Add(figure.figure)) problems.Add($"{id} has no figure of his own");
            else if (model!.show.Any(clip => model.characterState.ClipOf(clip) is not { IsLooping: false }))
                problems.Add($"{id} can't perform {string.Join(", ", model.show)}");
        }
        Assert.Empty(problems);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void One_hero_at_a_time_stands_on_the_stage_and_waits_there_for_his_next_turn()
    {
        var viewer = Open();
        viewer.ShowSingleHero(Hero(8001));
        Assert.True(viewer.goLoad!.Active);
        game.Play(0.2f);
        var first = Assert.Single(OnStage);
        Assert.Equal((false, "8001", Stage.Host.Layer), (viewer.goLoad.Active, first.Name, first.Children[0].Layer));

        // The second is still on his way when the first is wanted back; he arrives later and stays hidden.
        viewer.ShowSingleHero(Hero(8008));
        viewer.ShowSingleHero(Hero(8001));
        game.Play(0.2f);
        // It has to be the same object as before: the hero was kept and not built a second time.
        Assert.Same(first, Assert.Single(OnStage));
        Assert.Equal(Stage.iniPos, Stage.characterCamera.Host.LocalPosition);

        viewer.ShowSingleHero(Hero(8008));
        // No time passes before this check. The hero arrived earlier and was only hidden, so he
        // must appear at once.
        Assert.Equal("8008", Assert.Single(OnStage).Name);
        // Each hero sets the camera anew: 8001 leaves it at iniPos, while 8008 moves it to his own
        // offset.
        Assert.Equal(viewer.iCharacterUIShow!.offset, Stage.characterCamera.Host.LocalPosition);

        Assert.True(Stage.characterCamera.Host.Active);
        viewer.Host.Active = false;
        Assert.False(Stage.characterCamera.Host.Active);
        // Hiding the page only turns the camera off; destroying it also removes its heroes, the
        // hidden ones included.
        viewer.Host.DestroyNow();
        Assert.Empty(Stage.characterPos.Children);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void A_drag_turns_the_hero_and_a_tap_lets_him_perform_once()
    {
        var viewer = Open();
        viewer.ShowSingleHero(Hero(8002));
        game.Play(0.3f);
        var animator = viewer.iCharacterUIShow!.Animator;

        var middle = Screen.Size / 2;
        Input.FeedPointer(middle, true);
        game.Step();
        for (int i = 1; i <= 30; i++)
        {
            Input.FeedPointer(middle - new Vector2(i * 4, 0), true);
            game.Step();
        }
        game.Play(1);
        // The pointer went 30 * 4 = 120 pixels to the left, which turns the hero by 60 degrees,
        // half a degree a pixel. The second of play before lets the turn settle.
        Assert.Equal(60, Stage.characterPos.LocalAngles.Y, 0.5f);
        Input.FeedPointer(middle - new Vector2(120, 0), false);
        game.Play(0.2f);
        // Letting go after a drag is no tap, so he must still be standing.
        Assert.Equal("stand", animator.State);

        Input.FeedPointer(middle, true);
        game.Step();
        Input.FeedPointer(middle, false);
        game.Play(0.1f);
        // The state is called idle, but the clip that plays in it is show; after it he returns to
        // stand.
        Assert.Equal(("idle", "show"), (animator.State, animator.Clip!.Name));
        game.Play(3);
        Assert.Equal("stand", animator.State);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void The_view_of_the_first_choice_turns_within_its_limits_and_a_tap_lets_the_lead_perform()
    {
        Scenes.Load("xuanren");
        // The opening animation has to be over and the hero loaded before the view can be turned.
        game.Until(() => ChooseHeroCamera.instance is { IsShowAnim: false, cameraRoatate.iCharacterUIShow: not null });
        UI.Load.CloseUI();
        var (rig, middle) = (ChooseHeroCamera.instance!, Screen.Size / 2);
        foreach (int direction in new[] { 1, -1 })
        {
            for (int i = 0; i < 100; i++)
            {
                Input.FeedPointer(middle + new Vector2(i * 5 * direction, 0), true);
                game.Step();
                // Checked in every frame, so that overshooting the limit for a moment fails too;
                // 0.01 allows for rounding.
                Assert.InRange(CameraRotate.AngleNormal180(rig.Focus!.Angles.Y), -45.01f, 45.01f);
            }
            // Multiplying by the direction makes both turns positive. The lower bound of 20
            // catches a view that does not turn at all, which would pass the limits above.
            Assert.InRange(direction * CameraRotate.AngleNormal180(rig.Focus!.Angles.Y), 20, 45.01f);
            Input.FeedPointer(middle, false);
            game.Step();
        }
        var lead = rig.cameraRoatate!.iCharacterUIShow!.Animator;
        Assert.NotEqual("idle", lead.State);
        game.Tap("cameraRoatate");
        Assert.Equal("idle", lead.State);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void A_missing_model_costs_one_line_and_leaves_the_stage_usable()
    {
        game.Expect("expected a figure 'nobody'", "no character ui show", "Prefab:8004");
        var viewer = Open();
        // These two files take the place of the shipped heroes: 8003 names an unknown figure, 8004
        // has no content whatever.
        Resources.AddSource(new ExtraFiles(("hero/8003.xml", "<Node like=\"hero/base\" figure=\"nobody\"/>"), ("hero/8004.xml", "<Node/>")));
        // 8003 is shown twice but may log its unknown figure once. 8001 comes last to show that
        // the stage still works.
        foreach (var id in new[] { 8003, 8003, 8004, 8001 })
        {
            viewer.ShowSingleHero(Hero(id));
            game.Play(0.2f);
            if (id == 8003) Assert.NotNull(viewer.iCharacterUIShow!.Host.GetBelow<FigureRenderer>()!.Poser);
        }
        Assert.Equal("8001", Assert.Single(OnStage).Name);
        Assert.Single(game.Errors, e => e.Contains("nobody"));
        Assert.Single(game.Errors, e => e.Contains("Prefab:8004 is Null!"));
    }

    [Fact]
    public void The_open_stage_leaves_no_garbage()
    {
        var viewer = Open();
        viewer.ShowSingleHero(Hero(8002));
        // Allocated once, outside the measured frames, so that it does not count as garbage.
        var rows = new float[8192];
        void Frame()
        {
            World.Tick(1 / 60f);
            var figure = viewer.iCharacterUIShow?.Host.GetBelow<FigureRenderer>();
            figure?.Poser!.WriteBones(figure.Host.ToWorld, rows);
        }
        // Fifteen seconds of frames come first, so that loading and first-time allocations are
        // over before measuring.
        for (int i = 0; i < 900; i++) Frame();
        // The connection asks and hears something every second; the best of several shorter stretches is the steady state.
        long least = long.MaxValue;
        // Each stretch lasts a quarter of a second, so among 32 of them some fall between two
        // messages of the connection.
        for (int stretch = 0; stretch < 32; stretch++)
        {
            long before = GC.GetAllocatedBytesForCurrentThread();
            for (int i = 0; i < 15; i++) Frame();
            least = Math.Min(least, GC.GetAllocatedBytesForCurrentThread() - before);
        }
        Assert.Equal(0, least);
    }

    [Fact]
    public void Speakers_of_a_talk_take_turns_and_are_gone_with_it()
    {
        // Collects the visible speakers of all portrait places whose camera is on, so a speaker
        // left behind on the other side would show up in the list.
        static IEnumerable<string> Seen() => BackgroundRoot.instance!.portraitShow.Where(s => s.portraitCamera.Host.Active)
            .SelectMany(s => s.portraitPos.Children).Where(o => o.Active).Select(o => o.Name);
        void Say(int hero, bool isLeft)
        {
            StoryDialog.Show(new HelpParams { HeroID = hero, Content = "……", isLeft = isLeft });
            game.Step();
        }

        Say(8011, true);
        Assert.Equal(["8011"], Seen());
        Say(8006, false);
        Assert.Equal(["8006"], Seen());
        Say(8005, true);
        Assert.Equal(["8005"], Seen());
        Say(8011, true);
        Assert.Equal(["8011"], Seen());
        // Hero 0 is nobody: the line is said without a portrait, and the earlier speaker must go.
        Say(0, true);
        Assert.Empty(Seen());
        Say(8005, true);
        Assert.Equal(["8005"], Seen());

        UI.Help.CloseUI();
        game.Play(0.2f);
        Assert.DoesNotContain(BackgroundRoot.instance!.portraitShow, s => s.portraitCamera.Host.Active);
        Assert.Empty(game.Errors);
    }
}
