/*
 * Checks how scenes replace each other, what they do to the clock, and how objects are found. The
 * constructor registers a source that builds a root with one Witness below it for names that begin
 * with "scene". Load only notes the request; the change happens in the next World.Tick, which is
 * why each test ticks before it looks at the result.
 */
namespace Tests;

using Engine;

public sealed class SceneTests : EngineTest
{
    public SceneTests()
    {
        Witness.Seen.Clear();
        Scenes.AddSource(static name =>
        {
            // Null tells that this source doesn't know the name, which makes "nowhere" a missing
            // scene.
            if (!name.StartsWith("scene")) return null;
            var scene = new SceneObject(name);
            new SceneObject(name + "Hero", scene).Add<Witness>();
            return scene;
        });
    }

    [Fact]
    public void The_old_scene_is_gone_before_the_new_one_is_made()
    {
        var keeper = Enter("keeper");
        keeper.SurvivesScenes = true;
        keeper.Add<Witness>();
        Scenes.Load("scene1");
        World.Tick(0.001f);
        var hero = World.Roots[^1].GetBelow<Witness>()!;
        // Brings in a new object while the old scene is being destroyed; it must go as well,
        // before scene2 is created.
        hero.does["destroyed"] = () => Enter("rest").Add<Witness>();
        World.SceneLoaded += name => Witness.Seen.Add("loaded " + name);
        Witness.Told();

        // The later request replaces this one, so sceneX is never built although the source could
        // make it.
        Scenes.Load("sceneX");
        Scenes.Load("scene2", () => Witness.Seen.Add("done"));
        Assert.Equal("scene1", Scenes.Current);
        World.Tick(0.001f);
        Assert.Equal("scene1Hero.disabled scene1Hero.destroyed rest.created rest.enabled rest.disabled rest.destroyed "
            + "scene2Hero.created scene2Hero.enabled loaded scene2 done scene2Hero.started "
            + "keeper.frame scene2Hero.frame keeper.late scene2Hero.late", Witness.Told());
        Assert.Equal(["keeper", "scene2"], World.Roots.Select(o => o.Name));
    }

    [Fact]
    public void A_missing_scene_or_a_failing_callback_costs_a_line_in_the_log()
    {
        Scenes.Load("scene1", () => throw new InvalidOperationException());
        World.Tick(0.001f);
        Assert.Contains("scene1Hero.late", Witness.Told());
        Assert.False(Scenes.CanLoad("nowhere"));
        Scenes.Load("nowhere");
        World.Tick(0.001f);
        // One line for the callback that threw and one for the missing scene, which leaves the
        // current scene in place.
        Assert.Equal(("scene1", 2), (Scenes.Current, problems.Count));
    }

    [Fact]
    public void Scene_time_begins_anew()
    {
        Run(1);
        Scenes.Load("scene1");
        // The tick that changes the scene counts for the game time but not for the scene's: 1 +
        // 0.25 + 0.25 = 1.5 against 0.25.
        World.Tick(0.25f);
        Assert.Equal(0, Clock.SceneTime);
        World.Tick(0.25f);
        Assert.Equal(0.25f, Clock.SceneTime);
        Assert.Equal(1.5f, Clock.GameTime, 0.001f);
    }

    [Fact]
    public void Finds_what_is_shown_by_name_and_class()
    {
        var first = Enter("first");
        var hidden = World.Enter(new SceneObject("door") { Active = false }, first);
        var (below, door) = (World.Enter(new SceneObject("below"), first), Enter("outside"));
        World.Enter(new SceneObject("door"), below).Add<Witness>();
        // Two objects share the name. The hidden one comes first in the tree, so it is found only
        // when hidden ones are asked for.
        Assert.Equal((below.Children[0], hidden), (World.Find("door"), World.Find("door", hiddenToo: true)));
        Assert.Same(below.Children[0], World.Find<Witness>()!.Host);
        // The inner door itself stays active, but a hidden parent is enough to keep it from being
        // found by name or class.
        below.Active = false;
        Assert.Equal((null, null, door), (World.Find("door"), World.Find<Witness>(), World.Find("outside")));
    }
}
