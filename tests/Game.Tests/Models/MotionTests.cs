/*
 * Checks effects and moving parts of the screens by letting a set amount of game time pass and
 * reading positions, visibility and callbacks at chosen moments. Show turns a piece of markup into
 * live objects below the dialog host, and the tests then work on the components found in it. Play
 * and Step alone move the time on, so the seconds given to them add up to the moment that is being
 * checked.
 */
namespace Tests.Models;

using System.Numerics;
using Engine;
using GameUI;
using Tests.Ui;

/// <summary>Small things of the screens that move by themselves.</summary>
[Collection("client")]
public sealed class MotionTests : IDisposable
{
    private readonly GameHost game = new();

    public void Dispose() => game.Dispose();

    private int shown;

    private SceneObject Show(string xml)
    {
        // The counter gives each markup a path of its own, so a test that calls Show several times
        // loads each text and not the first one again. xUnit creates a new instance for each test,
        // so the count starts anew there.
        var path = $"UI/Test/Motion{++shown}";
        Resources.AddSource(new ExtraFiles((path + ".xml", xml)));
        return Templates.CopyInto(Resources.Load<SceneObject>(path)!, UI.Dialog.Host);
    }

    [Fact]
    public void Lights_round_a_button_wait_for_the_dialog_and_lie_just_above_its_canvas()
    {
        var dialog = Show("""
            <UIEffectDialog size="600 400"><with.Canvas overridesSorting="true" sortingOrder="300"/>
              <Image size="200 100"><Highlight/></Image></UIEffectDialog>
            """);
        game.Play(0.2f);
        var effect = dialog.GetBelow<UIEffect_Button_Load>()!.goEffect!;
        // After 0.2 s the lights are still waiting; the next check falls at 0.6 s, when the wait
        // has to be over.
        Assert.False(effect.Active);
        game.Play(0.4f);
        Assert.True(effect.Active);
        // The canvas sorts at 300, so the lights belong at 301, and on the dialog's layer.
        Assert.All(effect.AllBelow<Renderer>(), r => Assert.Equal((301, dialog.Layer), (r.sortingOrder, r.Host.Layer)));
        foreach (var mover in effect.AllBelow<MoveByPolygon>())
            Assert.All(mover.Polygon, corner => Assert.Equal(new Vector3(100, 50, 0), Vector3.Abs(corner)));

        // Shown again, it opens again.
        dialog.Active = false;
        dialog.Active = true;
        Assert.False(effect.Active);
        game.Play(0.5f);
        Assert.True(effect.Active);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void Lights_that_are_off_stay_off()
    {
        var frame = Show("""<UIEffectDialog mode="None"><Image name="frame" size="200 100"><with.UIEffect_Trail_Load rectTrans="#frame" effectTemplate="effect/buttonLight" isCheckAlpha="false"/></Image></UIEffectDialog>""");
        game.Step();
        var lights = frame.GetBelow<UIEffect_Trail_Load>()!;
        // Half a second is enough to bring the lights on once they are switched on, as the end of
        // the test shows, so here it is the switch that keeps them dark and not too short a wait.
        lights.SetIsOn(false);
        game.Play(0.5f);
        Assert.False(lights.goEffect!.Active);
        lights.SetIsOn(true);
        game.Play(0.5f);
        Assert.True(lights.goEffect.Active);
    }

    [Fact]
    public void Sparks_fly_from_the_slots_that_are_shown()
    {
        // Two slots share the name posFly and the second is inactive. Both are found in the posFly
        // list, in this order, but only the first may send a spark.
        var forge = Show("""
            <Node size="600 400"><with.UIEffect_Equip preResult="effect/forge/flash" preLight="effect/forge/light" preFly="effect/forge/spark"/>
              <Node name="posResult" size="10 10" at="0 -200"/><Node name="posFly" size="10 10"/><Node name="posFly" active="false" size="10 10"/></Node>
            """).Get<UIEffect_Equip>()!;
        int done = 0;
        game.Step();
        forge.Play(() => done++);
        var (shown, hidden) = (forge.posFly[0], forge.posFly[1]);
        // The flash has to be there directly after Play is called, before the game takes another
        // step.
        Assert.True(shown.GetBelow<EffectAutoDespawn>() is { Host.Active: true });
        game.Play(0.75f);
        var spark = shown.GetBelow<UIEffect_EquipFly>()!;
        Assert.Equal((true, false), (spark.isPlaying, hidden.GetBelow<UIEffect_EquipFly>(hiddenToo: true)!.isPlaying));
        // The share of the way already covered, where 0 is the slot and 1 the result. A quotient
        // of two distances does not depend on the scale of the canvas.
        Assert.InRange(Vector3.Distance(spark.Host.Position, shown.Position) / Vector3.Distance(forge.posResult.Position, shown.Position), 0.1f, 0.9f);
        game.Play(0.35f);
        // At 1.1 s the effect at the result has begun, but the callback must still wait; it has
        // run by 2.1 s.
        Assert.Equal((true, 0), (forge.posResult.GetBelow<EffectAutoDespawn>() is not null, done));
        game.Play(1);
        Assert.Equal((1, false), (done, spark.isPlaying));
    }

    [Fact]
    public void An_effect_over_the_screen_closes_itself_and_nothing_else()
    {
        Resources.AddSource(new PageFiles());
        ComponentTypes.Register(typeof(Home).Assembly);
        var effect = Resources.Load<SceneObject>("effect/stars")!;
        int done = 0;
        UI.Dialog.ShowUI<Home>(Home.ThisInfo);
        EffectShowDialog.Show(effect, 1, () => done++);
        // A second effect while the first is showing is dropped together with its callback. Had it
        // run, done would have grown by 10, and the counts 1, 2 and 3 below rule that out.
        EffectShowDialog.Show(effect, 1, () => done += 10);
        game.Play(0.9f);
        Assert.Equal((0, UIType.Dialog_EffectShowDialog), (done, UI.Dialog.CurrentDialog));
        game.Play(0.2f);
        Assert.Equal((1, UIType.None), (done, UI.Dialog.CurrentDialog));

        EffectShowDialog.Show(effect, 1, () => done++);
        game.Play(0.5f);
        // Another dialog takes the place of the effect halfway through. The effect's callback
        // still comes, making done 2, but its end must not close the question.
        UI.Dialog.ShowUI<Question>(Question.ThisInfo);
        game.Play(1);
        Assert.Equal((2, Question.ThisInfo.Type), (done, UI.Dialog.CurrentDialog));
        UI.Dialog.CloseUI();
        game.Play(0.2f);
        Assert.Equal((2, UIType.None), (done, UI.Dialog.CurrentDialog));

        // Without an effect there is nothing to wait for: the callback comes within 0.1 s in spite
        // of the 5 s asked for, and the menu underneath stays open.
        EffectShowDialog.Show(null, 5, () => done++);
        game.Play(0.1f);
        Assert.Equal((3, UIType.None, Home.ThisInfo.Type), (done, UI.Dialog.CurrentDialog, UI.Dialog.CurrentMenu));
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void A_long_line_runs_for_hours_without_growing()
    {
        var window = Show("""<Node size="300 40"><Text name="text" text="云起山河，少侠请留步。江湖夜雨十年灯，故人何处觅行踪。" fontSize="30" wraps="false" size="? 40" pivot="0 .5" at="0 0"><with.TextLoopPlay rectParent="#window" speed="100"/></Text><Node name="window" size="300 40"/></Node>""");
        var line = window.GetBelow<Text>()!;
        var (single, width) = (line.Value, line.PreferredWidth);
        game.Play(0.9f);
        Assert.Equal(0, line.Host.Rect!.AnchoredPosition.X);
        // The line rests for about a second, then needs (width - 300) / 100 seconds until its end
        // is in view; a width of 800 would take 5 s. The extra 0.2 s carries it past that point,
        // where the text is doubled.
        game.Play(0.1f + (width - 300) / 100 + 0.2f);
        Assert.Equal(single + new string(' ', 16) + single, line.Value);
        // A lap is one copy of the text plus the gap of 16 spaces. Moving back by exactly that
        // much shows the same picture, so the position can stay between -lap and 0 however long
        // the line runs.
        float lap = line.PreferredWidth - width, before = line.Host.Rect.AnchoredPosition.X;
        for (int i = 0; i < 100; i++)
        {
            game.Play(7.3f, 0.1f);
            Assert.InRange(line.Host.Rect.AnchoredPosition.X, -lap, 0);
        }
        // The text is doubled once and not again on later laps: 27 characters give 2 * 27 + 16 =
        // 70.
        Assert.Equal(2 * single.Length + 16, line.Value.Length);
        Assert.True(before < 0);

        // A text that fits the window is neither doubled nor moved once Reset has measured it
        // anew.
        line.Value = "短";
        line.Get<TextLoopPlay>()!.Reset();
        game.Play(3);
        Assert.Equal(("短", 0f), (line.Value, line.Host.Rect.AnchoredPosition.X));
    }

    [Fact]
    public void The_card_nearest_to_the_middle_glides_there()
    {
        var view = Show("""
            <ScrollView name="rect" horizontal="true" vertical="false" size="300 100" pivot=".5 .5"><with.ScrollCenterOnChild rect="#rect" targetMove="#cards" dragTime=".5"/>
              <Node name="cards" size="900 100" pivot="0 .5" at="0 0"><Image size="100 100" at="100 0"/><Image size="100 100" at="400 0"/><Image size="100 100" at="700 0"/></Node></ScrollView>
            """);
        var (snap, cards) = (view.Get<ScrollCenterOnChild>()!, view.Children[0]);
        int ended = 0;
        snap.OnCenterChildEndAction = () => ended++;
        cards.Rect!.AnchoredPosition = new(-220, 0);
        game.Step();
        snap.Test();
        game.Play(0.2f);
        // A new drag stops it on its way, and its end starts it anew.
        snap.OnDragBegin(null!);
        float stopped = cards.Position.X;
        game.Play(1);
        Assert.Equal((0, stopped), (ended, cards.Position.X));
        snap.Test();
        game.Play(1);
        Assert.Equal(1, ended);
        Assert.Contains(cards.Children, card => MathF.Abs(card.Position.X - view.Position.X) < 0.001f);
    }

    [Fact]
    public void Layers_travel_there_and_back_in_their_time()
    {
        var show = Show("""
            <SubjectShow NeedRev="true"><add.layers Obj="#near" StartPos="0 0 0" EndPos="100 0 0" Time="1"/><add.layers Obj="#far" Interval="1" StartPos="0 50 0" EndPos="0 0 0" Time="1"/>
              <Node name="near" active="false" size="10 10"/><Node name="far" active="false" size="10 10"/></SubjectShow>
            """);
        var (near, far) = (show.Children[0], show.Children[1]);
        // Near runs from 0 to 100 in the first second and back in the next; far starts a second
        // later and does the same from 50 to 0. So at 0.52 s near is halfway out, at 1.52 s
        // halfway back with far at about 25, at 2.22 s only far is left, and at 3.22 s neither.
        game.Play(0.52f, 0.02f);
        Assert.Equal((true, false), (near.Active, far.Active));
        Assert.Equal(50, near.LocalPosition.X, 4f);
        game.Play(1, 0.02f);
        Assert.Equal(50, near.LocalPosition.X, 6f);
        Assert.Equal(25, far.LocalPosition.Y, 4f);
        game.Play(0.7f, 0.02f);
        Assert.Equal((false, true), (near.Active, far.Active));
        game.Play(1, 0.02f);
        Assert.False(far.Active);
    }

    [Fact]
    public void Materials_are_shared_by_name_and_place_while_somebody_uses_them()
    {
        CommonRenderQ Effect(int queue)
        {
            var o = Show($"""<Node><with.CommonRenderQ renderQ="{queue}"/><Particles glows="true"/></Node>""");
            game.Play(0.1f);
            return o.Get<CommonRenderQ>()!;
        }
        static Material Of(CommonRenderQ q) => q.Host.GetBelow<Renderer>()!.Material;

        var first = Effect(3100);
        var second = Effect(3100);
        var above = Effect(3200);
        Assert.Same(Of(first), Of(second));
        Assert.Equal((3100, 3200, "glow"), (Of(first).Queue, Of(above).Queue, Of(above).Name));

        // While the first effect is off, the second still uses the material, so the first has to
        // get the same object back and not a new one.
        var shared = Of(first);
        first.Host.Active = false;
        first.Host.Active = true;
        game.Play(0.1f);
        Assert.Same(shared, Of(first));
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void Outside_its_corners_a_button_lets_taps_through()
    {
        game.Login();
        UI.Load.CloseUI();
        int taps = 0;
        var ground = Show("""<TouchArea size="200 200" pivot=".5 .5"><with.Button/><with.PolygonButton vertices="-50 -50, 50 -50, -50 50"/></TouchArea>""");
        var corner = ground.GetBelow<PolygonButton>()!.Host;
        corner.Get<Button>()!.click.Add(() => taps++);
        game.Step();
        // The corners form a triangle whose long side is x + y = 0. (-40, -40) and (10, -30) lie
        // inside and count; (40, 40) has the sum 80 and (90, -40) is past x = 50, so both miss
        // although the 200 by 200 area covers them.
        foreach (var (x, y, expected) in new[] { (-40, -40, 1), (40, 40, 1), (10, -30, 2), (90, -40, 2) })
        {
            var pixel = MainUICamera.instance!.UICamera!.WorldToScreen(corner.PointToWorld(new(x, y, 0)));
            Input.FeedPointer(new(pixel.X, pixel.Y), true);
            game.Step();
            Input.FeedPointer(new(pixel.X, pixel.Y), false);
            game.Step();
            Assert.Equal(expected, taps);
        }
    }

    [Fact]
    public void A_touch_sparkles_also_while_the_game_is_held()
    {
        var burst = UIEffect_Touch.Ins!;
        // At scale 0 the game is held and at 2 it runs double, yet each touch must give 7
        // particles that are gone a second later. The list ends with 1 because the scale is static
        // and outlives the loop.
        foreach (var scale in new[] { 1f, 0f, 2f, 1f })
        {
            Clock.TimeScale = scale;
            game.Step();
            Input.FeedPointer(new Vector2(100, 300), true);
            game.Step();
            game.Step();
            Assert.Equal(7, burst.particle.Live.Length);
            Input.FeedPointer(new Vector2(100, 300), false);
            game.Play(1);
            Assert.Equal(0, burst.particle.Live.Length);
        }
        // Projects the burst back to the screen: it must lie on the pixel that was touched.
        var seen = MainUICamera.instance!.UICamera!.WorldToScreen(burst.particle.Host.Position);
        Assert.Equal((100f, 300f), (MathF.Round(seen.X), MathF.Round(seen.Y)));
    }
}
