using System.Numerics;
using Engine;
using Game;

/// <summary>Shows where an enemy's skill will strike, and fills up until it does.</summary>
public class RunePreWarnBase : Component
{
    /// <summary>The outline, and the filling that grows.</summary>
    public SceneObject red, white;

    [State] private float _time, _timer;
    [State] private Vector3 _targetSize;

    /// <summary>Whose cast it warns of now: a marker that has run out goes to the next who needs one.</summary>
    [State] public CharacterSkill? Caster { get; private set; }

    /// <summary>Null for a skill that gives no warning.</summary>
    public static RunePreWarnBase? Show(CharacterSkill user, SkillUseInfo info)
    {
        var slot = user.skillSlots[info.skillIndex];
        if (slot.skillObject is not { runeInfo: { ShowPreWarn: true } rune } skill) return null;
        var looks = GameObjectManager.Ins;
        SceneObject? template = rune.runeType switch
        {
            SkillRuneType.Circle or SkillRuneType.Fixed => looks.runePreWarnCirclePrefab.Obj,
            SkillRuneType.Sector => looks.runePreWarnSectorPrefab.Obj,
            SkillRuneType.Line => looks.runePreWarnLinePrefab.Obj,
            _ => null,
        };
        if (template is null) return null;
        var at = user.Host.Position;
        if (rune.runeType == SkillRuneType.Circle) at = StrikesAt() with { Y = at.Y };
        var warning = Pool.SpawnEffect(template, at, user.Host.Rotation).Get<RunePreWarnBase>()!;
        warning.Caster = user;
        warning.Show(slot.TriggerTime, rune.reachRadius);
        return warning;

        Vector3 StrikesAt() => skill.skillSpawnInfo.pos == SkillSpawnType.BuildIn
            ? info.skillPosition
            : skill.GetSpawnPos(slot.skillInfo) + user.Host.Forward * skill.useDistance;
    }

    public void Show(float time, float size)
    {
        _time = time;
        _timer = 0;
        _targetSize = new(size);
        red.LocalScale = _targetSize;
        white.LocalScale = Vector3.Zero;
    }

    public void Hide()
    {
        if (this.Exists() && Host.Active) Pool.DespawnEffect(Host);
    }

    protected override void OnFrame()
    {
        _timer += Clock.Delta;
        if (_timer >= _time) Hide();
        else white.LocalScale = _targetSize * (_timer / _time);
    }
}
