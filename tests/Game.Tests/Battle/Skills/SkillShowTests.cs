/*
 * Casts skills, given as short template text, on a `SkillBench` and checks what they do to the
 * camera, the screen effects, the sounds, the triggers and the small buttons. Most cases go
 * through `bench.Holds`, which takes the text of the parts, a condition and, where needed, an
 * action and a length of time. The conditions are lambdas that look up `bench.Skill` or the
 * effect's instance when they run, because every case brings a skill of its own. Where `Holds`
 * does not fit, the tests stage and cast by hand or play a `StagedFight` on the bench's game.
 */
namespace Tests.Battle;

using System.Numerics;
using Engine;
using Game;
using GameClient;
using GameUI;

/// <summary>The parts that need a fight around them: what is done to its picture, its sounds, its triggers and its small buttons.</summary>
[Collection("client")]
public sealed class SkillShowTests : IDisposable
{
    private readonly SkillBench bench = new();

    /// <summary>
    /// xUnit makes a new instance of the class for each test, so no two tests share a bench and
    /// this ends the one of the test just run.
    /// </summary>
    public void Dispose() => bench.Dispose();

    private static Camera Eye => BrsCamera.Instance.Cam;
    private static bool Shakes => !Eye.viewOffset.IsIdentity;

    /// <summary>
    /// Constant curves make the expected values exact at any moment: the explore range, for
    /// instance, is the curve's 2 times `rangeMulti` 3, which gives 6.
    /// </summary>
    [Fact]
    public void What_a_skill_does_to_the_picture_passes()
    {
        (string part, Func<bool> shows)[] cases =
        [
            ("SkillCameraShake delay='true' delayTime='.1'", () => Shakes),
            ("SkillCameraShake atSpawned='true' numberOfShakes='1' delay='true' delayTime='.15'", () => Shakes),
            ("FOVHolder atEnable='true' curve='0 20, 1 20' time='1'", () => Eye.fieldOfView == 20),
            ("ExploreRadiaBlurHolder atSpawned='true' curve='0 3, 1 3' time='.5' disableTime='1'",
                () => BrsRadialBlur.instance is { IsEnabled: true, strength: 3 }),
            ("ScreenColorMultiEffect atSpawned='true' gradient='0 #FF0000' time='1'", () => BrsScreenColorMulti.instance is { IsEnabled: true, color.G: 0 }),
            ("ScreenExploreHolder atSpawned='true' curve='0 2, 1 2' rangeMulti='3'", () => BrsScreenExplore.instance is { IsEnabled: true, range: 6 }),
            ("MFExplosion", () => MFExplosionPostFX.Ins!.IsEnabled),
        ];
        foreach (var (part, shows) in cases)
        {
            // At 0.2 seconds the delays of .1 and .15 are over, while the effects of .5 and 1
            // second still run.
            bench.Holds(part, shows, seconds: 0.2f);
            // 2 seconds is longer than any time written in the table, so by then the same
            // condition must be false.
            bench.Holds(part, () => !shows(), seconds: 2);
        }
    }

    [Fact]
    public void A_giants_steps_shake_the_picture_only_while_he_runs()
    {
        var giant = new StagedFight(bench.Game, [8001], [9005], automatic: false).Enemies[0];
        // The footstep is delivered by hand while he stands. The `!` makes a giant without this
        // component fail here, so the check below cannot pass for want of one.
        giant.Get<FootStepShakeCamera>()!.OnFootStep();
        bench.Game.Step();
        Assert.False(Shakes);
        // The target lies about 5.7 units away. No footstep is called by hand from here on, so the
        // shake has to come out of the run itself.
        giant.characterState.ProcessEvent(CharacterFSM.Event.Run_to_position, giant.Position + new Vector3(4, 0, -4));
        bench.Game.Until(() => Shakes, 1.5f);
    }

    [Fact]
    public void Sounds_and_scenery_heed_the_switch_the_sight_and_the_end()
    {
        const string Sound = "AudioSource clip='Audio/Skill_monk_bell'";
        // A function rather than a variable, since `bench.Skill` is another one in each case
        // below.
        AudioSource Source() => bench.Skill.Get<AudioSource>()!;
        static int Played() => AudioController.Instance!.asUISfx.Voices.Count(voice => voice.Clip.Name == "Skill_monk_bell");

        bench.Holds($"{Sound}; GameAudioControl", () => Source() is { IsEnabled: false }, () => GameManager.ins.IsShow = false);
        // `FadeOutAll` only starts the fade, so time is played before the volume is read.
        bench.Holds($"{Sound}; SceneAudioController", () => Source().volume < 0.01f, then: () =>
        {
            SceneAudioController.FadeOutAll();
            bench.Game.Play(1.5f);
        });
        // The condition groups as `(Played() > 0) == loops`: after 4.2 seconds a single play must
        // have ended and a loop must still sound.
        foreach (bool loops in (bool[])[false, true])
            bench.Holds($"GameAudioSource clip='Audio/Skill_monk_bell' isLoop='{(loops ? "true" : "false")}'", () => Played() > 0 == loops, seconds: 4.2f);
        // Both directions are tried, because a part that ignored the event would pass one of them
        // by chance.
        foreach (bool isSeen in (bool[])[false, true])
            bench.Holds("DisableOutGameSight GameObjects='#tree'", () => bench.Skill.Host.Children[0].Active == isSeen,
                then: () => Client.EventMgr.SendEvent(EventEnum.UI_EnterGameSight, isSeen), children: "<Node name='tree'/>");
        bench.Holds($"{Sound}; GameAudioControl", () => Source().isMuted, then: () => AudioController.Instance!.IsAudioOn = false);
    }

    [Fact]
    public void Markers_triggers_and_shared_contacts_do_their_part()
    {
        // The rune has to stand 1.2 above the caster, and it is the prewarm call that must bring
        // it, with the skill's own info.
        bench.Holds("SkillPreWarmShowRune RunePrefab='effect/buffs/bell'",
            () => Vector3.Distance(World.Find<BuffEffect>()!.Host.Position, bench.User.Position + 1.2f * Vector3.UnitY) < 0.01f,
            then: () => bench.Skill.CallPreWarm(bench.Skill.skillInfo), root: "Prewarms='#.SkillPreWarmShowRune'");
        // The 9 in the template must have been overwritten with 2 once the fade time is set, so an
        // untouched part fails.
        bench.Holds("SkillBuffFadeOut Time='arg 1'; PlayAnimWhenSkillTimesUp Animator='#closing' SkillTime='9'",
            () => bench.Skill.Get<PlayAnimWhenSkillTimesUp>()!.SkillTime == 2, then: () => bench.Skill.Get<SkillBuffFadeOut>()!.SetFadeTime(bench.Skill.Host),
            children: "<Animator name='closing'/>");
        // The bats start inactive. The trigger, of radius .5, must switch them on at z = 0 and
        // leave them off at z = 4.
        foreach (var (z, isHero) in new[] { (0, true), (4, false) })
            bench.Holds("SkillBuffGod", () => bench.Skill.Host.Children[0].Active == isHero,
                children: $"<Node name='bats' active='false'/><BatTrigger g='#bats' at='0 1 {z}'><with.SphereVolume trigger='true' radius='.5'/></BatTrigger>");

        const string Blade = "SphereVolume trigger='true' centre='0 1 2' radius='.3'; SkillAffectTriggerAlive; SkillChangeHP HP='1'";
        // Both blades carry `HP='1'`, yet the third value is -1 and not -2: skills that share a
        // body count a contact once between them.
        bench.Changes(Blade, [0, 0, -1, 0, 0], then: () =>
        {
            // Kept before the second cast. Written on the right of the assignment below,
            // `bench.Skill` would be read only after `Cast` had run.
            var first = bench.Skill;
            bench.Cast(bench.Write(Blade)).shareRigidBody = first;
            bench.Game.Play(0.5f);
        });
    }

    [Fact]
    public void The_dead_are_thrown_back_once()
    {
        var push = bench.Write("DeathAnimation");
        bench.Stage();
        var thrown = bench.Cast(push).Host;
        bench.Game.Play(1);
        // The range has a lower end as well, so a body that is pushed too far fails like one that
        // is hardly pushed.
        Assert.InRange(thrown.Position.Z, -3.7f, -3);
    }

    [Fact]
    public void Small_buttons_open_their_boards_or_say_why_not()
    {
        MainUI.Show();
        Press("SpeedUpButton");
        bench.Game.See("当前不可以加速战斗！");
        Press("ChangeTeamButton");
        bench.Game.Until(() => Newest.Of<FightPrepareBoard>() is not null, 3);
        Press("GrowUpButton");
        // Right after the press the reason must not be among the texts yet, so what `See` finds
        // afterwards has come up since.
        var locked = Client.Hero.GetSkillFunc()!.Description;
        Assert.DoesNotContain(locked, ShownElements.Texts);
        bench.Game.See(locked);

        void Press(string button)
        {
            // Each press gets a fresh stage. `Single` fails if the button has no click handler or
            // several, apart from the `AudioButton`.
            bench.Stage();
            bench.Cast(bench.Write(button)).Host.Components.OfType<IPointerClick>().Single(part => part is not AudioButton).OnPointerClick(default!);
        }
    }

    [Fact]
    public void Small_buttons_pass_the_lead_on_and_rest_together()
    {
        // The caster is given the lead first, so that the click has something to pass on to the
        // ally.
        bench.Holds("ChangeControledHero", () => Hero.currentControledHero == bench.Ally, () => ((Hero)bench.User).SetControled(),
            () => bench.Skill.Get<ChangeControledHero>()!.OnPointerClick(default!));
        // The shorter rest of 1 must not replace the longer one of 4: after 1 second 3/4 is left,
        // where a replaced rest would show 0. After 5 seconds nothing is left.
        foreach (var (seconds, share) in new[] { (1f, 0.75f), (5f, 0f) })
            bench.Holds("SkillActionCDShow", () => Math.Abs(bench.Skill.GetBelow<Image>()!.FillAmount - share) < 0.02f, then: () =>
            {
                SkillActionCDShow.instance!.ShowCD(4);
                SkillActionCDShow.instance.ShowCD(1);
                bench.Game.Play(seconds);
            }, children: "<Image name='actionCDTags'/>");
    }
}
