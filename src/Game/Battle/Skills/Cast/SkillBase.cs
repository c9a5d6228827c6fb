using System.Collections;
using Engine;
using Game;

public enum AffectUnionType { Self, Ally, Enemy, None = 100 }

/// <summary>
/// The root of a skill's template and the hub of its parts. Every cast is one copy from the pool "skill": it is placed, tells its
/// parts of the cast, passes whom the pickers choose on to the effects, and goes back when a part says so.
/// </summary>
public partial class SkillBase : Component
{
    public SkillRuneInfo runeInfo = new();
    public bool needPreload = true;
    public MountPointType mpType;
    public SkillSpawnInfo skillSpawnInfo = new();
    public SceneObject? hitEffect;

    /// <summary>Shown on the caster while he prepares.</summary>
    public SceneObject? gatherEffect;
    public MountPointType gatherMPType;
    public AudioClip? skillAudio;
    public bool PlayAudioWhenPrepare;
    public float useDistance = 30;
    public AffectUnionType affectUnionType = AffectUnionType.None;
    [Own] public SkillFadeOut? skillFadeOut;
    public SkillPreWarmBase[] Prewarms = [];

    [State] public SkillInfo skillInfo;

    /// <summary>From leaving the pool until <see cref="Despawn"/>.</summary>
    [State] public bool effective;

    [State] private bool isResting, hadUser;
    [State] private readonly List<(Action undo, bool outlivesCast)> ties = [];
    [State] private readonly List<SkillBase> copies = [];
    [State] private SkillBase? original;

    /// <summary><see cref="skillInfo"/> is still the last cast's.</summary>
    public event Action<SkillInfo>? doSkillPreSpawned;
    public event Action? doSkillSpawned, doSkillDespawn;

    protected override void OnCreated() => LayerManager.SetLayerRecursion(Host, LayerManager.ins.skill);

    protected override void OnEnabled()
    {
        effective = true;
        isResting = false;
        hadUser = false;
        missStateDic.Clear();
        rigidbodyIgnored.Clear();
        CharacterAffected.Clear();
    }

    protected override void OnFrame()
    {
        // A caster who is taken off the field alive takes his skills with him, his halos above all.
        if (hadUser && !skillInfo.user.Exists()) Despawn();
    }

    /// <param name="autoSetAffect">The sides follow from the template's <see cref="affectUnionType"/> and the caster.</param>
    public static SkillBase SpawnSkill(SkillBase template, SkillInfo skillInfo, bool autoSetAffect)
    {
        var skill = Pool.SpawnSkill(template.Host, template.GetSpawnPos(skillInfo)).Get<SkillBase>()!;
        if (skill.original is null) template.Adopt(skill);
        if (autoSetAffect) skillInfo.affectUnion = skill.SidesFor(skillInfo);
        skill.doSkillPreSpawned?.Invoke(skillInfo);
        skill.SetSkill(skillInfo);
        skill.doSkillSpawned?.Invoke();
        return skill;
    }

    private void Adopt(SkillBase copy)
    {
        copy.original = this;
        copies.RemoveAll(static old => !old.Exists());
        copies.Add(copy);
    }

    /// <summary>Changes a value in parts of this template until the scene ends, also on the copies that have been cast already.</summary>
    public void Change<T, TValue>(Func<T, TValue> read, Action<T, TValue> write, TValue value) where T : Component
    {
        foreach (var part in this.AllBelow<T>(hiddenToo: true))
        {
            var before = read(part);
            if (!Equals(before, value)) CharacterManager.UndoAtEnd(() => write(part, before));
            write(part, value);
        }
        foreach (var copy in copies)
            if (copy.Exists()) copy.AllBelow<T>(hiddenToo: true).ForEach(part => write(part, value));
    }

    private CharacterUnion SidesFor(in SkillInfo info)
    {
        if (affectUnionType == AffectUnionType.None) this.LogWarning("该技能不影响任何单位");
        if (!info.user.Exists()) return info.affectUnion;
        return affectUnionType switch
        {
            AffectUnionType.Self => info.user.characterState.union,
            AffectUnionType.Ally => info.user.characterAttack.allyUnion,
            AffectUnionType.Enemy => info.user.characterAttack.enemyUnion,
            _ => info.affectUnion,
        };
    }

    private void SetSkill(in SkillInfo info)
    {
        skillInfo = info;
        hadUser = info.user.Exists();
        if (!PlayAudioWhenPrepare && hadUser && skillAudio is not null && AudioController.Instance is { IsAudioOn: true } audio) audio.PlayGameSfx(skillAudio);
        var position = GetSpawnPos(info);
        if (info.target.Exists()) this.Get<SkillSetTargetAtSpawn>()?.SetTargetPosition(info.target.MountOf(MountPointType.Foot).Position);
        Host.Position = position;
        Host.Rotation = GetSpawnRot(info, position);
    }

    /// <summary>Called on the template while a cast is prepared.</summary>
    public void CallPreWarm(SkillInfo info)
    {
        foreach (var prewarm in Prewarms) prewarm.OnSkillPrepare(info, this);
    }

    /// <summary>Notes how to undo something that a part has hung on a character, for when this cast ends.</summary>
    /// <param name="outlivesCast">Undone only when a passive skill is taken from a living caster, who is about to get it anew.</param>
    public void Tie(Action undo, bool outlivesCast = false) => ties.Add((undo, outlivesCast));

    /// <summary>Ends the cast, through its fade-out if it has one. Ending it again does nothing.</summary>
    public void Despawn()
    {
        if (!effective) return;
        effective = false;
        skillInfo.user?.characterSkill.currentSkills.Remove(this);
        if (skillFadeOut is not null && Host.ActiveInTree) skillFadeOut.FadeOut();
        else DespawnImmediately();
    }

    public void DespawnImmediately()
    {
        if (isResting) return;
        if (effective) skillInfo.user?.characterSkill.currentSkills.Remove(this);
        isResting = true;
        effective = false;
        bool isWithdrawn = skillInfo.isPassive && skillInfo.user.Lives();
        foreach (var (undo, outlivesCast) in ties)
            if (isWithdrawn || !outlivesCast) undo();
        ties.Clear();
        doSkillDespawn?.Invoke();
        if (Host.Exists()) Pool.DespawnSkill(Host);
    }

    public IEnumerator DespawnDelay(float delayTime)
    {
        yield return Wait.Seconds(delayTime);
        Despawn();
    }
}
