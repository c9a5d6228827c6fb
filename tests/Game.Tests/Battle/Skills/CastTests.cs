/*
 * Checks how skills are cast, end, move characters, change looks and hand their numbers on. A
 * skill is written as a string of parts, cast by a SkillBench and judged by a condition (Holds) or
 * by the change of life of the user, his ally and three enemies (Changes). An optional first
 * action prepares the characters before the cast, and then acts while the skill is under way. The
 * last two tests stage the bench themselves, because they have to act between casts or look
 * several times.
 */
namespace Tests.Battle;

using System.Numerics;
using Engine;
using Game;

[Collection("client")]
public sealed class CastTests : IDisposable
{
    private const string OnTarget = "SkillAffectTargetAtSpawn", OnUser = "SkillAffectUserAtSpawned", OnEnemies = "SkillAffectTargetTeamDelay";

    private readonly SkillBench bench = new();

    private bool IsOut => bench.Skill.Host.Active;
    private List<CharacterSkillSlot> Slots => bench.User.characterSkill.skillSlots;
    /// <summary>
    /// The attack slot whose skill and arguments the scripted skills below replace.
    /// </summary>
    private CharacterAttackSlot Blow => bench.User.characterAttack.AttackSlots[1];

    public void Dispose() => bench.Dispose();

    /// <summary>
    /// Compares the place on the ground only; height is ignored and a quarter of a unit is allowed.
    /// </summary>
    private static bool Stands(SceneObject o, float x, float z) => Vector2.Distance(new(o.Position.X, o.Position.Z), new(x, z)) < 0.25f;

    [Fact]
    public void A_cast_ends_by_its_rule_and_only_once()
    {
        bench.Holds("SkillAutoDespawn time='1.2'", () => IsOut);
        // The skill has its own end at .8 s and is despawned by hand as well; ending twice must do
        // no harm.
        bench.Holds("SkillAutoDespawn time='.8'", () => !IsOut, then: () => bench.Skill.Despawn());
        // This timer starts with an affect. Nobody is affected here, so the skill stays; in the
        // next case it is gone after .5 + .3 = .8 s.
        bench.Holds("SkillAutoDespawnAfterAffect time='.1'", () => IsOut);
        bench.Holds("SkillAffectTargetDelay delayTime='.5'; SkillAutoDespawnAfterAffect time='.3'", () => !IsOut);
        // The wall stands at z = 6, and the range from 4 to 7 shows that the skill ended there and
        // not on the way or far behind.
        bench.Holds("SphereVolume trigger='true' centre='0 1 0'; Move; SkillDespawnWhenHitWall", () => !IsOut && bench.Skill.Host.Position.Z is > 4 and < 7,
            () => new SceneObject("Wall", GameManager.ins.Host) { Tag = "wall", Layer = LayerNames.Find("wall"), Position = new(0, 1, 6) }.Add<BoxVolume>());

        const string Fading = "SkillAutoDespawn time='.5'; SkillFadeOut despawnAfterFade='true' despawnDelay='1' objectToDisable='#glow'";
        // The fade begins at .5 s and despawns 1 s later. In between the skill is still out, but
        // its glow is already off.
        bench.Holds(Fading, () => IsOut && !bench.Skill.Host.Find("glow")!.Active, children: "<Node name='glow'/>");
        // The old skill is read before Cast runs, so equality means that the faded object was
        // handed out again. Its glow must then be on once more, or the next cast would start half
        // faded.
        bench.Holds(Fading, () => !IsOut && bench.Skill == bench.Cast($"skill/{bench.Skill.Host.Name}") && bench.Skill.Host.Find("glow")!.Active,
            seconds: 2, children: "<Node name='glow'/>");
    }

    [Fact]
    public void A_missing_parameter_or_effect_is_logged_and_the_cast_goes_on()
    {
        // Arguments are counted from 0 in 'arg 3' but from 1 in the message, which is why it names
        // number 4. The error is announced here, and exactly one may be logged.
        bench.Game.Expect("参数号：4，值为NULL");
        bench.Changes($"{OnTarget}; SkillChangeHP HP='arg 3'", [0, 0, 1, 0, 0]);
        Assert.Single(bench.Game.Errors);
        // The faint must take hold although its effect cannot be found; the log only has to name
        // it.
        bench.Holds($"{OnTarget}; SkillBuffFaint faintTime='2' buffEffect='nowhere'", () => bench.Near.characterBuff.buffFaint.isAffect);
        Assert.Contains(bench.Game.Log, line => line.Contains("nowhere"));
    }

    [Fact]
    public void Sub_skills_get_the_cast_with_their_changes()
    {
        var strike = bench.Write($"{OnTarget}; SkillChangeHP HP='arg 2'");
        var blast = bench.Write("SkillFollowMoutPointPos; SkillAffectOverlapAliveDelay delay='.2' Radius='.5'; SkillChangeHP HP='1'");
        // The sub skill is cast once for each of the three enemies, but always at the original
        // target: 3 * 50 = 150. With its own target per cast, in the next case, each enemy loses
        // 50.
        bench.Changes($"{OnEnemies}; SkillSpawnSubSkill SubSkill='{strike}'", [0, 0, -150, 0, 0]);
        bench.Changes($"{OnEnemies}; SkillSpawnSubSkillAtNewMpWithTarget SubSkill='{strike}'", [0, 0, -50, -50, -50]);
        bench.Changes($"{OnEnemies}; SkillSpawnSubSkillAtTarget SubSkill='{blast}'", [0, 0, -1, -1, -1]);
        // Blasts at the user's own foot reach nobody, since their radius is only .5.
        bench.Changes($"{OnEnemies}; SkillSpawnSubSkillAtNewMp SubSkill='{blast}' NewMp='Foot'", [0, 0, 0, 0, 0]);
        bench.Changes($"SkillAffectTeamAtSpawned; SkillSpawnedSkillOnDeath Skill='{strike}'; SkillAutoDespawn time='.1'", [-500, 0, -100, 0, 0],
            then: () => bench.Hurt(999));

        // A passive skill is taken away and cast anew whenever its hero's data changes.
        var lastWord = bench.Write($"SkillBlew subSkill='{strike}'");
        // The first passive cast is despawned before the second begins, so the death must set off
        // one strike of 50 and not two.
        bench.Changes("SkillBuffGod", [-500, 0, -50, 0, 0], then: () =>
        {
            bench.Cast(lastWord, isPassive: true).Despawn();
            bench.Cast(lastWord, isPassive: true);
            bench.Hurt(999);
        });
    }

    [Fact]
    public void Rules_reach_into_slots_threat_and_death()
    {
        bench.Holds($"{OnUser}; SkillCDReseter slotIndex='1' cdTime='0'", () => Slots[1].Useable && !Slots[0].Useable);
        // Victims are counted and not casts: one cast on three enemies uses up a count of 3, while
        // a count of 4 leaves one over.
        bench.Holds($"{OnEnemies}; SkillHaveUseCountLimit Count='3'", () => Slots[0].NoMoreChance);
        bench.Holds($"{OnEnemies}; SkillHaveUseCountLimit Count='4'", () => !Slots[0].NoMoreChance);
        bench.Holds("SkillAffectLowestHealthEnemyDelay; SkillSetAttackTarget",
            () => bench.User.characterAttack.Hatred!.GetMaxHatredCharacter()?.c == bench.Far.c,
            () => bench.User.characterAttack.Hatred!.TakeEffect = true);
        // 0 can never succeed and 101 always does, which makes the chance predictable. Only with
        // success does the switched part deal its 9.
        foreach (int rate in (int[])[0, 101])
            bench.Changes($"{OnTarget}; SkillSwitchWithAChance Rate='{rate}' SkillCompents='#.SkillExtraDamageWithSwitch'; "
                + "SkillExtraDamageWithSwitch Enable='true' ExtraValue='9'", [0, 0, rate == 0 ? 0 : -9, 0, 0]);

        // The blows of 100 and 400 together equal the user's 500 life. Only the first may count,
        // as the second would kill.
        bench.Changes($"{OnUser}; SkillImmunityWhenPreDeathHaveAChance Rate='100'", [-100, 0, 0, 0, 0],
            then: () => Array.ForEach([100, 400], blow => bench.Hurt(blow)));
        const string Revival = "SkillRespawnPassive Pct='50' value='100' skillAnimationIndex='0' immunityTime='.2'";
        // Slot 0 is not ready here, so the death stands. Once its cooldown is reset, the user
        // comes back with 50 percent of 1000 plus 100, which is 600 and so 100 more than he began
        // with.
        bench.Changes(Revival, [-500, 0, 0, 0, 0], then: () => bench.Hurt(999));
        bench.Changes(Revival, [100, 0, 0, 0, 0], () => Slots[0].ResetCD(), () => bench.Hurt(999), seconds: 0);
        // One cast revives only once. The 0.4 s let the .2 s of immunity pass, and slot 0 is made
        // ready again, so neither can explain the outcome of the second blow.
        bench.Holds(Revival, () => !bench.User.characterHealth.isAlive, () => Slots[0].ResetCD(), () =>
        {
            bench.Hurt(999);
            bench.Game.Play(0.4f);
            Slots[0].ResetCD();
            bench.Hurt(999);
        });

        // The skill must wait for the user's death: nobody is hurt while he lives. After it, the
        // 0.5 s played give the delay of .2 s time to pass.
        const string Waiting = "SkillActiveOnUserDeath hide='true'; SkillAffectOverlapAliveDelay delay='.2'; SkillChangeHP HP='1'";
        bench.Changes(Waiting, [0, 0, 0, 0, 0]);
        bench.Changes(Waiting, [-500, 0, -1, 0, 0], then: () =>
        {
            bench.Hurt(999);
            bench.Game.Play(0.5f);
        });
    }

    [Fact]
    public void Casters_victims_and_skills_are_moved()
    {
        // Picks Aside, who stands at (4, 0), while Near stands at (0, 2); a wrong choice of target
        // would therefore show in the position.
        const string OnAside = "SkillAffectOverlapAlive Radius='9' AffectType='MaxHp'";
        (string parts, Func<bool> holds)[] cases =
        [
            ($"{OnAside}; SkillSprintToTarget MoveTime='.4' Front='true'", () => Stands(bench.User.Host, 2, 0) && bench.User.characterControl.agent.radius > 0),
            ("SkillSprintToTarget MoveTime='.4'", () => Stands(bench.User.Host, 0, 0)),
            ($"{OnEnemies}; SkillSprintToTarget MoveTime='2'; SkillAutoDespawn time='.2'", () => bench.User.characterControl.agent.radius > 0),
            ($"{OnAside}; SkillTeleportToTarget Behind='true' DistanceScale='.6'", () => Stands(bench.User.Host, 5.2f, 0) && bench.User.Host.Forward.X < -0.9f),
            ($"{OnAside}; SkillPullTarget Time='.4'", () => Stands(bench.Aside.Host, 2, 0)),
            ($"{OnAside}; SkillLookAtTarget", () => bench.User.Host.Forward.X > 0.9f),
            ($"{OnAside}; SkillPositionToTarget", () => Stands(bench.Skill.Host, 4, 0)),
            ("SkillSpawnAtUserOffset offset='1 0 3'", () => Stands(bench.Skill.Host, 1, 3)),
            ("MoveSlerpTarget MountPoint='Foot'", () => Stands(bench.Skill.Host, 0, 2)),
            ("MoveUserSlerpTarget MountPoint='Foot'", () => Vector3.Distance(bench.User.Position, bench.Near.Position) < 1),
            ("SkillSetTargetAtSpawn; MoveByCurve offsetX='0 0, 1 1' offsetZ='0 0, 1 1' time='.5'", () => bench.Skill.Get<MoveByCurve>()!.scaleZ > 1.5f),
        ];
        // The attack radius of 2 decides where a move stops: in front of Aside at 4 - 2 = 2, or
        // behind him at 4 + .6 * 2 = 5.2. An agent radius above 0 shows that a sprint has given it
        // back, even when the skill ends halfway.
        foreach (var (parts, holds) in cases) bench.Holds(parts, holds, () => bench.User.characterAttack.attackRadius = 2);

        // The comparison with 0.5 binds first, so both equalities ask the same question: while the
        // curve runs it is enabled and the agent's radius is 0, and afterwards neither is so.
        foreach (float seconds in (float[])[0.3f, 1])
            bench.Holds($"{OnTarget}; SkillMoveControl", () => bench.Near.Get<MoveByCurve>()!.IsEnabled == seconds < 0.5f
                && bench.Near.characterControl.agent.radius == 0 == seconds < 0.5f, () =>
            {
                var curve = bench.Near.Host.Add<MoveByCurve>();
                // Starts switched off, so that only the skill can have enabled it.
                curve.IsEnabled = false;
                curve.time = 0.5f;
            }, seconds: seconds);
        var clinging = bench.Write("SkillFollowTargetMountPointPos MpType='Head'");
        bench.Holds($"{OnTarget}; SkillBuffGod; SkillSpawnEffect NeedFollow='true' Effect='{clinging}'",
            () => World.Find<SkillFollowTargetMountPointPos>()!.Host.Position.Y > 1);
    }

    [Fact]
    public void Looks_and_icons_change_for_their_time()
    {
        Material Body() => bench.User.characterRenderer.MainRenderer.Material;
        const string Dyed = $"{OnUser}; SkillChangeBodyMaterial BodyMaterial='additive'";
        // The dye lasts for its own time and outlives the skill, which is gone after .1 s. With
        // Passive, two cases below, it ends together with the skill.
        bench.Holds($"{Dyed} Time='2'; SkillAutoDespawn time='.1'", () => Body().Name.Contains("additive"));
        bench.Holds($"{Dyed} Time='9' IsWithAnimator='true'", () => !Body().Name.Contains("additive"), seconds: 2);
        bench.Holds($"{Dyed} Passive='true'; SkillAutoDespawn time='.5'", () => !Body().Name.Contains("additive"));
        // The body doubles as the weapon, so that Body() shows what was done to the weapon's
        // material.
        bench.Holds($"{OnUser}; SkillChangeWeaponMaterialWithMaterial WeaponMaterial='additive' Passive='true'; SkillChangeWeaponMaterial Time='9'; "
            + "SkillChangeViceWeaponMaterial Time='9'", () => Body().Name.Contains("additive"),
            () => bench.User.characterRenderer.WeaponRenderer = bench.User.characterRenderer.MainRenderer);
        // Looks once within the 2 s and once after them. The slots get a plain and an additive
        // material, so the change and its undoing can be told apart by name.
        foreach (float seconds in (float[])[1, 3])
            foreach (string part in (string[])["SkillChangeWeaponMaterial", "SkillChangeViceWeaponMaterial"])
                bench.Holds($"{OnUser}; {part} Time='2'", () => Body().Name.Contains("additive") == seconds < 2, () =>
                {
                    var looks = bench.User.characterRenderer;
                    looks.WeaponRenderer = looks.ViceWeaponRenderer = looks.MainRenderer;
                    looks._weaponMaterials = looks._viceWeaponMaterials = [new Material { Name = "plain" }, new Material { Name = "additive" }];
                }, seconds: seconds);
        bench.Holds($"{OnTarget}; SkillHideCharacterDelay delayTime='.5'", () => !bench.Near.Host.Active);

        // The closing animation has to start ahead of the 1.2 s: not yet at 0.4 s, but already at
        // 0.9 s.
        foreach (float seconds in (float[])[0.4f, 0.9f])
            bench.Holds("PlayAnimWhenSkillTimesUp Animator='#closing' NextAnimName='stun' SkillTime='1.2' PlayInAdvance='true'",
                () => bench.Skill.GetBelow<Animator>()!.State == "stun" == seconds > 0.7f, seconds: seconds,
                children: "<FigureRenderer name='closing' figure='raider'><with.Animator/></FigureRenderer>");

        var icons = new List<string>();
        // The listener for added icons subscribes only after the cast, and icon 7 must still reach
        // it in the step that follows. The changed icon comes first, with 'arg 1' read as 2 s.
        bench.Holds($"{OnUser}; SkillAddIcon IconId='7'; SkillChangeIcon IconId='8' Time='arg 1'", () => icons is ["8 for 2", "7"],
            () => bench.User.characterSkill.OnSkillIconChanged += (_, icon, seconds) => icons.Add($"{icon} for {seconds}"), () =>
            {
                bench.User.characterSkill.OnSkillIconAdd += (_, icon) => icons.Add($"{icon}");
                bench.Game.Step();
            });
    }

    /// <summary>
    /// Each script must put its attack into the slot and add its own numbers behind the leading 0,
    /// in the order given here, because the new attack reads them by position.
    /// </summary>
    [Fact]
    public void Scripts_swap_attacks_and_append_their_numbers()
    {
        const string Special = "skill/attack_heavy";
        (string script, string args)[] cases =
        [
            ($"KuiMuLangSkill03 SpecificAttacks='{Special}' HpPct='1' AttackCount='2' MaxDamage='3'", "0 1 2 3"),
            ($"SkillBenBoErBa03 SpecificAttack='{Special}' HpPct='7' DamagePct='8' MaxDamage='9'", "0 7 1 8 9"),
            ($"SkillErYa03 SpecificAttacks='{Special}' ExtraDamage='7' ExtraDamagePerHit='8'", "0 7 100 8"),
            ($"SkillHongHaiEr02 SpecificAttack='{Special}' Damage='7'; {OnUser}", "0 7 100 7 100"),
            ($"SkillShaWuJing03 SpecificAttacks='{Special}' Rate='7' Time='8'", "0 7 8"),
            ($"SunWuKongSkill02 SpecificAttacks='{Special}' Rate='1' ExtraDamage='2' ArmorReduceTime='3' ArmorReducePercent='4'", "0 1 2 3 4"),
            ($"SkillYaLongDaXian02 SpecificAttack='{Special}' HpPct1='100' Damage='7'", "0 7"),
        ];
        foreach (var (script, args) in cases)
            bench.Holds($"{OnUser}; {script}", () => Blow.skillObject!.Host.Name == "attack_heavy" && string.Join(' ', Blow.args) == args);

        // The 10 percent are compounded once for each of the three enemies: 1.1 * 1.1 * 1.1 =
        // 1.331.
        float first = 0;
        bench.Holds($"{OnEnemies}; SkillXiaoBaiLong01 Percent='10' Skill01DamageArg='arg 0'", () => Math.Abs(Slots[0].args[0]!.Value / first - 1.331f) < 0.001f,
            () => first = Slots[0].args[0]!.Value);
        // One dodge raises the argument by 100 percent, to twice its start. The user begins at 500
        // of 1000, so a share below one half shows that he paid life for it.
        bench.Holds("SkillGouDan02 Pct='100' Skill03DamageArg='arg 0'; SkillChangeHP HP='1'",
            () => Slots[2].args[0] == 2 * first && bench.User.LifeShare < 0.5f,
            () => first = Slots[2].args[0]!.Value, () => bench.User.characterHealth.DoDodge!());
        // Near is on both accepted lists and lands in AffectIndex_2, where he loses 10. The other
        // two are on one list only and lose 1.
        bench.Changes($"{OnTarget} affectIndex='AffectIndex_3'; {OnEnemies} affectIndex='AffectIndex_4'; "
            + "SkillBaBoErBen03 AcceptAffectIndex1='AffectIndex_3' AcceptAffectIndex2='AffectIndex_4' AffectIndex2='AffectIndex_2'; "
            + "SkillChangeHP HP='1'; SkillChangeHP AffectIndex='AffectIndex_2' HP='10'", [0, 0, -10, -1, -1]);
        bench.Holds($"{OnTarget}; SkillBishuiJinJingShou02 Time='arg 1'; SkillYangJian03", () =>
                bench.Skill.GetBelow<MatFloatScaleByCurve>()!.TotalTime == 2 && bench.Skill.GetBelow<LineRendererTarget>()!.Target == bench.Near.Host,
            children: "<LineRenderer name='Curve LineRenderer'><with.MatFloatScaleByCurve Curve='0 1, 1 0'/><with.LineRendererTarget/></LineRenderer>");
    }

    [Fact]
    public void A_blow_that_was_under_way_lands_with_the_numbers_of_the_attack_that_replaced_it()
    {
        bench.Stage();
        bench.User.characterAttack.AttackTarget(bench.Near);
        // The blow is prepared with the old attack, the cast then swaps the attack, and only after
        // that does the blow spawn. This order is the point of the test.
        Blow.Prepare(null);
        bench.Cast(bench.Write($"{OnUser}; SunWuKongSkill02 SpecificAttacks='skill/attack_crushing' "
            + "Rate='100' ExtraDamage='50' ArmorReduceTime='3' ArmorReducePercent='40'"));
        Blow.Spawn();
        bench.Game.Step();
        Assert.Empty(bench.Game.UnexpectedErrors);
        // The armour reduction belongs to the new attack and has a Rate of 100, so a buff on Near
        // proves that the new numbers were used.
        Assert.Contains(bench.Near.characterBuff.All, buff => buff.isAffect);
    }

    [Fact]
    public void Stances_follow_the_casters_life()
    {
        bench.Stage();
        var (attack, health) = (bench.User.characterAttack, bench.User.characterHealth);
        bench.Cast(bench.Write($"{OnUser}; SkillWenShuPuSa02 HpPct='50' AttackPowerPct='20' "
            + "SpecificAttack1='skill/attack_heavy' SpecificAttack2='skill/attack_draining'"));
        // The stance changes below 50 percent and not at it: 500 of 1000 keeps the first attack
        // and 400 brings the second with 20 percent less power. At 900 both are undone.
        Assert.Equal([("attack_heavy", 100), ("attack_draining", 80), ("attack_heavy", 100)],
            AtLives(() => (Blow.skillObject!.Host.Name, attack.Power), 500, 400, 900));

        bench.Cast(bench.Write($"{OnUser}; SkillYaLongDaXian02 HpPct1='100' HpPct2='60' HpPct3='30' DamagePct='25' Critical='7'",
            children: "<Node name='FoxFire'/><Node name='FoxFire'/><Node name='FoxFire'/>"));
        // Life of 500 is under 60 percent and puts out one fire for 25 immunity; 200 is under 30
        // percent and trades that for 7 critical. Healing to 1000 does not bring a fire back,
        // unlike the stance above.
        Assert.Equal([(3, 0, 0), (2, 25, 0), (1, 0, 7), (1, 0, 7)], AtLives(
            () => (bench.Skill.Host.Children.Count(fire => fire.Active), bench.User.characterBuff.buffImmunity.value, attack.Critical), 800, 500, 200, 1000));

        // Sets each life in turn and plays one step before looking, so that the skill can react.
        // The lives follow one another in the same fight, and their order matters.
        List<T> AtLives<T>(Func<T> look, params float[] lives) => [.. lives.Select(life =>
        {
            health.HP = life;
            bench.Game.Step();
            return look();
        })];
    }
}
