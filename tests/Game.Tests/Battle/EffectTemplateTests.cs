/*
 * Builds small trees from one-line descriptions, plays each through two shows and compares a
 * measured value with a written course. Runs turns its texts into XML, puts that among the files
 * the resources read, copies the loaded template into root, and lets the base class's Deviations
 * tick the world. A and B look into the current root, so the lambdas of a test read whatever tree
 * is being played. Misses gather in failures and are asserted together in Dispose, so that one
 * wrong value doesn't keep the runs after it from being tried.
 */
namespace Tests.Battle;

using System.Globalization;
using System.Numerics;
using Engine;
using Game;

/// <summary>
/// The small parts of effects and scenery, each named by a template. A case gives what the template holds beside its objects <c>a</c> and <c>b</c>,
/// a value, and that value's course as in a curve: seconds and value, seconds and value.
/// </summary>
[Collection("client")]
public sealed class EffectTemplateTests : EffectTest
{
    /// <summary>
    /// The clip lifts its object to a height of 4 within one second. As this text is already in,
    /// the paths that Runs derives from the count begin at effect/tried1.
    /// </summary>
    private readonly WrittenFiles written = new() { Texts = { ["rise.json"] = """{"keys": [[0, 0, 0, 0, 0, 0, 0], [1, 0, 4, 0, 0, 0, 0]]}""" } };
    private readonly List<string> failures = [];
    /// <summary>
    /// Set by Runs; A, B and Shown can't be read before it.
    /// </summary>
    private SceneObject root = null!;

    public EffectTemplateTests() => Resources.AddSource(written);

    private SceneObject A => root.Children[0];
    private SceneObject B => root.Children[1];

    /// <summary>Tens for the one, ones for the other.</summary>
    private float Shown => (A.ActiveInTree ? 10 : 0) + (B.ActiveInTree ? 1 : 0);

    /// <summary>
    /// The game is torn down first, so a failing assertion can't leave it running.
    /// </summary>
    public override void Dispose()
    {
        base.Dispose();
        Assert.True(failures.Count == 0, string.Join('\n', failures));
    }

    /// <param name="a">The element of the first object; its own parts follow after semicolons.</param>
    /// <param name="again">The course of a second show, where it differs from the first.</param>
    /// <param name="atShow">Done at each show.</param>
    private void Runs(string parts, Func<float> value, string course, string a = "Node", string b = "Node", string? again = null, Action? atShow = null)
    {
        // The count grows by the text written next, so no run takes the path of an earlier one.
        var path = $"effect/tried{written.Texts.Count}";
        // The objects a and b come first, which is what A and B count on, and the root's own parts
        // follow. For example, the text "Trail; Move" for a becomes a Trail element named a with a
        // with.Move element inside.
        written.Texts[path + ".xml"] = $"<Node>{Element("a", a)}{Element("b", b)}{Parts(parts.Split("; ", StringSplitOptions.RemoveEmptyEntries))}</Node>";
        root = Templates.Copy(Resources.Load<SceneObject>(path)!);
        World.Enter(root);
        // One copy is shown twice without being built anew, so whatever the first show leaves
        // behind meets the second.
        foreach (var (show, keys) in new[] { course, again ?? course }.Index())
        {
            root.Active = true;
            atShow?.Invoke();
            // AddRange runs the lazy Deviations to its end here, while the root is still active.
            // Its clock starts at zero after atShow, so the keys of a course must ascend. A value
            // may be off by 4 percent of the expected one, or by .04 where less than 1 is
            // expected: 20 may be off by .8.
            failures.AddRange(Deviations(value, keys.Split(", ").Select(ReadKey)).Select(deviation => $"{parts} {a}: in show {show}, {deviation}"));
            root.Active = false;
        }
        root.DestroyNow();

        // The key ".3 10" means a value of 10 at .3 seconds. Invariant parsing reads the point as
        // a decimal point under any culture; a key that isn't two words throws.
        static (float, float) ReadKey(string key) => key.Split(' ') is [var time, var wanted]
            ? (float.Parse(time, CultureInfo.InvariantCulture), float.Parse(wanted, CultureInfo.InvariantCulture))
            : throw new FormatException(key);

        // Plus signs split a part into its own name with attributes and its records, which become
        // add elements inside it. The closing tag takes the first word alone, because the
        // attributes belong to the opening one.
        static string Parts(IEnumerable<string> parts) => string.Concat(parts.Select(part =>
            part.Split(" + ") is [var own, .. var records]
                ? $"<with.{own}>{string.Concat(records.Select(record => $"<add.{record}/>"))}</with.{own.Split(' ')[0]}>"
                : ""));

        // The first piece is copied whole into the opening tag, so a caller can append further
        // attributes to it.
        static string Element(string name, string text) =>
            text.Split("; ") is [var own, .. var parts] ? $"<{own} name='{name}'>{Parts(parts)}</{own.Split(' ')[0]}>" : "";
    }

    [Fact]
    public void Parts_come_and_go_at_their_times()
    {
        // The move is held for .3 seconds; the .5 seconds left until the second key bring it to 5,
        // so it goes 10 a second.
        Runs("ComponentDelay DelayTime='.3' ComNeedDelay='#a.Move'", () => A.Position.Z, ".3 0, .8 5", a: "Move BackWhenDisable='true'");
        Runs("EffectsDelay + EffectsNeedDelay DelayTime='.2' EffectNeedDelay='#a' + EffectsNeedDelay DelayTime='.4' EffectNeedDelay='#b'",
            () => Shown, ".1 0, .3 10, .5 11");
        // The times add up: nothing until .2, a until .4, b until .6, then nothing. The second
        // show doesn't repeat the sequence.
        Runs("ObjectDelay timeBefore='.2' + EffectNeedDelay gameObject='#a' time='.2' + EffectNeedDelay gameObject='#b' time='.2'",
            () => Shown, ".1 0, .3 10, .5 1, .7 0", again: ".3 0");
        // Having turned itself off, a would stay off under an active root, so each show turns both
        // on by hand.
        Runs("", () => Shown, ".2 11, .4 1", a: "DisableAfterTime Time='.3'", b: "DisableAfterTime", atShow: () => A.Active = B.Active = true);
        // While a is on it keeps b off, and b returns when a goes at .3. In the second show a is
        // still off, so b is seen from the start.
        Runs("", () => Shown, ".2 10, .4 1", a: "DisableOtherOnEnable others='#b'; GatherAutoDisactive time='.3'", again: ".1 1");
        // The children are counted because b is destroyed, not hidden; the second show begins with
        // one child.
        Runs("", () => root.Children.Count, ".2 2, .4 1", b: "EffectAutoDespawn time='.3' destroy='true'", again: "0 1");
        Runs("LoadPrefabDelay time='.3' Prefabs='effect/buffs/rage'", () => World.Find<BuffEffect>() is null ? 0 : 1, ".2 0, .4 1", again: "0 1");
    }

    [Fact]
    public void Parts_move_turn_and_grow()
    {
        // Without a reset the second show goes on from 10 and reaches 20; the next run adds the
        // reset and gets 10 twice.
        Runs("", () => A.Position.Z, "1 10", a: "MoveDontResetPosition", again: "1 20");
        Runs("", () => A.Position.Z, "1 10", a: "ResetLocalTransWhenDisabled; MoveDontResetPosition");
        // The curves alone would bring a to 2 and b to 1. The expected sum is three times that,
        // which is what stretching both by the same factor gives when a has to cover 6.
        Runs("EffectMoveDistance Distance='6' CoreMove='#a' OtherMoves='#b'", () => A.Position.Z + B.Position.Z, "1 9",
            a: "MoveByCurve offsetZ='0 0, 1 1' time='1' scaleZ='2'", b: "MoveByCurve offsetZ='0 0, 1 1' time='1'");
        // A lap of the unit square takes 4 seconds, one for each side. At 2 the object is at the
        // far corner, where X and Z add up to 2; at 4.5 it is half along the first side again.
        Runs("", () => A.Position.X + A.Position.Z, ".5 .5, 2 2, 3.5 .5, 4.5 .5", a: "MoveByPolygon Polygon='0 0 0, 1 0 0, 1 0 1, 0 0 1' TotalTime='4'");
        Runs("", () => A.LocalScale.X, ".5 2, 2 3", a: "ScaleAni Scale0='1' Scale1='3' TotalTime='1'");
        // The root turns 40 degrees a second and takes b along, while a is held at 10 in the
        // world: 40 - 10 is 30, and after the second show 80 - 10 is 70.
        Runs("Rotate eulerAngle='0 40 0'", () => B.Angles.Y - A.Angles.Y, "1 30", a: "FixWorldRotate fixedRotate='0 10 0'", again: "1 70");
        Runs("", () => A.Angles.Y is >= 20 and <= 40 ? 1 : 0, ".1 1", a: "RandomRotationOnEnable From='0 20 0' To='0 40 0'");
        // Five units a second, starting over at 10: 2.5 seconds are one loop and a quarter. The
        // second show goes on from 2.5 and so reaches 7.5.
        Runs("", () => A.Position.X, "1 5, 2.5 2.5", a: "CloudMove EndPos='10 0 0' LoopTime='2'", again: "1 7.5",
            atShow: () => A.Get<CloudMove>()!.StartMove());
        Runs("", () => A.Position.X, ".5 7.5", a: "CloudMove EndPos='10 0 0' LoopTime='2' Direction='-1' canMove='true'", again: ".5 5");
    }

    [Fact]
    public void Particles_are_turned_tinted_rewound_and_cleared()
    {
        const string Steady = "Particles rate='20' life='9'";
        Particles Source() => A.Get<Particles>()!;
        Runs("", () => Source().startRotation.Max, ".1 100", a: "Particles rot='0 90 0'; MeshPartiInheritRot offset='10'");
        Runs("ChangePartiColor PS='#a' StartColor='#FF000080'", () => Source().startColor.A, "0 .5", a: Steady);
        // Divided by the rate of 20, the count of living particles is expected to equal the
        // seconds left of the two-second fade: 2 - .48 is about 1.5.
        Runs("ParticleFadeout PartiSys='#a'", () => Source().Live.Length / 20f, ".48 1.5, 1.48 .5, 2.1 0", a: Steady,
            atShow: () => root.Get<ParticleFadeout>()!.StartFade(2));
        // It starts with no particles, and 1.02 seconds at 20 a second give 20. The extra .02
        // keeps the reading off the moment of the twentieth.
        Runs("", () => Source().Live.Length, "0 0, 1.02 20", a: $"{Steady}; ResetParticle");
        // The reset shows in the second show: b is gone, which takes 1 away, and the emitter of a
        // is on, which adds 100.
        Runs("ResetConqBoxEffect NeedDisable='#b' NeedEnableEmitter='#a'", () => Shown + (Source().emits ? 100 : 0), "0 11", a: "Particles emits='false'",
            again: "0 110");
        Runs("", () => Source().IsPlaying || Source().startSize.Max > 0.2f ? Source().startSize.Max : 0, "60 .4",
            a: "Particles loops='false' playsOnEnable='false'; SparkController randomSizeStartValue='2' randomSizeEndValue='2'");
        // Scaled time stands still, yet the same 20 particles have to come. The scale is shared by
        // everything that runs, so it is put back afterwards.
        Clock.TimeScale = 0;
        Runs("", () => Source().Live.Length, "1.02 20", a: $"{Steady}; ParticleIgnoreTimeScale; ResetParticle");
        Clock.TimeScale = 1;
    }

    [Fact]
    public void Materials_pulse_and_change()
    {
        const string Piece = "LineRenderer sharedMaterials='standard _Color=#FFFFFF80'";
        Material Look() => A.Get<Renderer>()!.Material;
        // The pulse doesn't start over: the second show reads the curve at 2 seconds, where it is
        // 4.
        Runs("", () => A.Get<Renderer>()!.sharedMaterials[0].GetFloat("_LightPower"), "1 2",
            a: $"{Piece}; PulseMatAnim _LightPowerCurve='0 0, 2 4'", again: "1 4");
        // With the other rates at zero only the middle record can be drawn. Its red has no green,
        // unlike the white of the piece.
        Runs("", () => Look().Color.G, "0 0", a: $"{Piece}; RandomTexOnEnable + Texs RandRate='0' + Texs RandRate='3' Color='#FF0000' + Texs RandRate='0'");
        Runs("WindObjcetControler ChangeMaterial='standard _Color=#123456' _Time='2' _PosY='0 0, 1 8'",
            () => root.Get<WindObjcetControler>()!.ChangeMaterial!.GetVector("_Wind").Y, "1 4, 3 8", atShow: () => root.Get<WindObjcetControler>()!.Play());
        // Three effects in one number: hiding b leaves 10, resetting a takes its X from 5 to 0,
        // and the new material adds 3.
        Runs("SpecialDealWhenGold objsHide='#b' restTrans='#a' renderers='#a' matRepalce='standard _LightPower=3'",
            () => Shown + A.Position.X + Look().GetFloat("_LightPower"), "0 13", a: $"{Piece} at='5 0 0'", atShow: () =>
                root.Get<SpecialDealWhenGold>()!.Effect());
        // A disabled veil reads as -1, to tell it from one that is merely transparent.
        Runs("MainUICameraFade blackBK='#a'", () => A.Get<SpriteRenderer>() is { IsEnabled: true } veil ? veil.color.A : -1, ".25 .75, 1.1 -1",
            a: "SpriteRenderer",
            atShow: () => MainUICameraFade.instance!.FadeIn(Color.White, 1));
    }

    [Fact]
    public void Lines_and_trails_start_clean_at_every_show()
    {
        Trail Trail() => A.Get<Trail>()!;
        float HasPoints() => Math.Sign(Trail().Count);
        // The trails below need two readings each: one soon after the show, where old points or
        // width would still be seen, and one when the trail has to be back.
        Runs("", () => A.Get<LineRenderer>()!.endWidth, "0 2, .5 1, 2 0", a: "LineRenderer; LineRendererFadeout StartWidth='1' EndWidth='2' Time='1'");
        Runs("", () => Trail().time, ".02 0, .1 3", a: "Trail time='3'; ResetTrail");
        Runs("", HasPoints, ".08 0, .2 1", a: "Trail; Move; ResetBetterTrail");
        Runs("", HasPoints, "0 0, .1 1", a: "Trail emits='false'; Move; BetterTrailReset");
        Runs("", () => Trail().Pinned == B ? 1 : 0, ".1 1, .4 0", a: "Trail", b: "ResetBetterSmoke smoke='#a'; GatherAutoDisactive time='.3'", again: "0 0");
        // With a point every .1 seconds that lives .45, there are 3 at .35 and the 5 from .5 to .9
        // at .92. The object rests after 1 second, and the last points are gone by 1.7.
        Runs("", () => A.Get<SuckerTrail>()!.Count, ".35 3, .92 5, 1.7 0",
            a: "SuckerTrail Width='1' Time='.45' Interval='.1'; MoveByCurve offsetX='0 0, 1 1' time='1'");
    }

    [Fact]
    public void Motions_and_figures_play_when_it_is_their_turn()
    {
        const string Motion = "MotionPlayer clip='rise'; AudioSource", Figure = "FigureRenderer figure='raider'; Animator";
        // Tens of height are added to who is shown. By 1.6 a has risen 4, so 11 + 40; at 1.7 its
        // time is over, it goes off and b rises, so 1 + 80 at 3. The second show finds both as
        // they were left.
        Runs("AnimationDelay timeBefore='.5' DisableWhenEnd='true' + animations animations='#a' time='1.2' + animations animations='#b' time='9'",
            () => Shown + 10 * (A.Position.Y + B.Position.Y), ".4 11, 1.6 51, 3 81", Motion, Motion, again: "1 81");
        // Equal limits take the chance out of the wait. The clip lasts a second, so turns that
        // begin at 2 and 4 end at 3 and 5, each turning its object off.
        Runs("AnimatorPlayer minTime='2' maxTime='2' + AaAobjects animatonObject='#a' audioSourceObject='#a'"
            + " + AaAobjects animatonObject='#b' audioSourceObject='#b'",
            () => root.Children.Count(child => !child.Active && child.Position.Y > 3), "2.9 0, 3.2 1, 5.2 2", Motion, Motion, again: "0 2");
        // The toggle makes the renderer seen in the first show and unseen in the second.
        Runs("", () => A.Get<Animator>()!.IsEnabled ? 1 : 0, ".1 1", a: $"{Figure}; PauseAnimatorWhenInvisiable", again: ".1 0",
            atShow: () => A.Get<Renderer>()!.IsSeen ^= true);
        Runs("", () => A.Get<Animator>()!.GetBool("idle") ? 1 : 0, ".9 0, 1.1 1, 9.1 0, 11.1 1", a: $"{Figure}; MainMenuDragon time='1' repeatRate='10'",
            again: "8.5 0");
    }

    [Fact]
    public void A_band_stands_upright_and_narrows_with_age()
    {
        // Gives the largest or smallest distance of the band's corners from the ground plane. With
        // a width of 2 the fresh end reaches 1 up and down and the oldest end 0, so the two differ
        // by 1.
        float Height(Func<IEnumerable<float>, float> pick)
        {
            var mesh = new FlatMesh();
            A.Get<SuckerTrail>()!.Fill(mesh, null!);
            return pick(mesh.Vertices.ToArray().Select(corner => Math.Abs(corner.Position.Y)));
        }
        Runs("", () => Height(Enumerable.Max) - Height(Enumerable.Min), "2 1", a: "SuckerTrail Width='2' Curve='0 1, 1 0'; Move BackWhenDisable='true'");
    }

    [Fact]
    public void Marks_and_icons_show_for_a_moment()
    {
        // 11 for both objects plus an X of 5; when a goes after its moment, 1 + 5 remain.
        Runs("", () => Shown + A.Position.X, ".2 16, .4 6", a: "HitPoint", atShow: () => HitPoint.Ins!.ShowAt(new(5, 0, 0)));
        Runs("", () => Shown, ".2 10, .4 0", a: "IndicateShowEffect autoDisactiveTime='.3'", b: "GUIEnemyIndicator", again: "0 0");
        Runs("", () => A.Position.Z, "1 10", a: "ControlledHero", b: "Move BackWhenDisable='true'", atShow: () => ControlledHero.Ins!.SetTarget(B));
        Runs("", () => A.LocalScale.X + B.LocalScale.X, ".1 2.3, .4 2", a: "CoinIcon", b: "PackageIcon", atShow: () => CoinIcon.ins!.Collect());
    }

    [Fact]
    public void Effects_on_the_whole_picture_hand_their_values_on()
    {
        Material Values() => A.Get<ImageEffect>()!.EffectMaterial;
        Runs("", () => Values().Color.G, ".1 .5", a: "Camera; BrsScreenColorAdd color='#008000'");
        Runs("", () => Values().GetVector("_RPQ").Y, ".1 2", a: "Camera; BrsScreenExploreIn R='1' P='2' Q='3'");
        Runs("", () => Values().GetFloat("_M"), ".1 .5", a: "Camera; BrsScreenColorNegative m='.5'",
            atShow: () => BrsScreenColorNegative.instance!.IsEnabled = true);
        // A picture of 1 to 2 on a screen 1920 high is 960 wide.
        Runs("", () => FitGameCameraPixelRect.instance!.initWidth, ".1 960", a: "Camera; FitGameCameraPixelRect designRes='1 2'");
        Runs("", () => ScreenFade.Ins.Get<Image>()!.Color.A, ".5 .25, 3 1", atShow: () => ScreenFade.Ins.FadeOut(Color.Black, 2));
    }

    [Fact]
    public void Doors_open_and_close()
    {
        Runs("", () => A.Get<Renderer>()!.Material.Color.A, "0 .5, 1 0", a: "LineRenderer sharedMaterials='standard _Color=#FFFFFF80'; Door_Air",
            again: "0 0, 1 .5", atShow: Swing);
        Runs("", () => A.Position.Y, ".5 3.5, 2 2", a: "Door_Fence at='0 5 0'", again: ".5 3.5, 2 5", atShow: Swing);

        // Opens a closed door and closes an open one, so the second show runs the first one's
        // course backwards.
        void Swing()
        {
            if (A.Get<Door>() is { Opened: true } open) open.Close();
            else A.Get<Door>()!.Open(immediately: false);
        }
    }

    [Fact]
    public void Weak_devices_do_without()
    {
        Runs("", () => Shown, "0 10", a: "DisableByDeviceLevel", b: "DisableGameObjectByPerformance disableWhenSmaller='false'");
        // The order counts: the run above needs the device without a computed score, the one below
        // needs the score.
        DeviceLevel.CalcDeviceScore();
        Runs("", () => Shown, "0 0", a: "DisableByDeviceLevel", b: "DisableGameObjectByPerformance");
    }

    [Fact]
    public void Pieces_of_a_victory_slide_swell_and_turn_their_pages()
    {
        // The offset is the place it ends at, not a step from -100.
        Runs("VictoryTweenPosition target='#a' offsetX='300'", () => A.Position.X, "0 -100, 2 300", a: "Node at='-100 0 0'");
        Runs("VictoryTweenScale target='#a' maxScale='2' palyTime='1'", () => A.LocalScale.X, "0 0, .4 2, 6 1");
        const string Pager = "VictoryNextPrevControl nextPrevControl='#a, #b' maxIndex='1'", Next = "MoveLRControl curDirect='1'";
        Runs(Pager, () => B.Position.X, ".1 2000", "MoveLRControl", Next);
        // A turned page leaves b at 0 and a at -2000, which gives 0 + 1. Without the swipe it
        // would be 2000.
        Runs(Pager, () => B.Position.X - A.Position.X / 2000, "5 1", "MoveLRControl", Next, atShow: () =>
        {
            // These ticks come before the course's clock starts. The pointer goes down at 900 and
            // is lifted at 100, a swipe to the left.
            World.Tick(Step);
            foreach (var (x, isDown) in new[] { (900, true), (100, false) })
            {
                Input.FeedPointer(new Vector2(x, 900), isDown);
                World.Tick(Step);
            }
        });
    }

    [Fact]
    public void Snow_hangs_on_the_camera_that_goes_where_it_is_told()
    {
        // One child, the snow, is added to the camera's X: 1 + 10 on arrival. The second show
        // would give 12 if another snow were hung up.
        Runs("SnowController snow='effect/dust'", () => A.Children.Count + A.Position.X, ".2 6, 1 11", a: "GameModeCampaignCamera", again: ".1 11",
            atShow: () => GameModeCampaignCamera.Ins!.SmoothMoveToWorldPosition(new(10, 0, 0), 0.5f));
    }
}
