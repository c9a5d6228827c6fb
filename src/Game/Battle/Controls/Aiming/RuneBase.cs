using System.Numerics;
using Engine;
using Game;

/// <summary>A marker on the ground that follows the finger. At scale 1 it reaches one metre.</summary>
public abstract class RuneBase : Component
{
    protected const float RayLength = 1000;
    private const float Ahead = 2;

    [State] public Hero? hero;
    [State] public SkillRuneInfo? runeInfo;
    [State] public Vector3 targetPoint;

    /// <summary>The point aimed at is one to cast at.</summary>
    [State] public bool canUseSkill;

    /// <summary>The finger has left the button.</summary>
    [State] public bool Out;

    public virtual void Show(SkillRuneInfo runeInfo, float size, Hero hero)
    {
        if (!hero.characterHealth.isAlive) return;
        this.runeInfo = runeInfo;
        this.hero = hero;
        canUseSkill = true;
        Host.SetUniformLocalScale(size);
        var foe = hero.characterAttack.attackTarget;
        targetPoint = foe.Exists() && IsWorthAimingAt(foe) ? foe.Host.Position : hero.Host.Position + hero.Host.Forward * Ahead;
        Host.Active = true;
        OnFrame();
    }

    public virtual void Hide() => Host.Active = false;

    public void OnRuneIn()
    {
        Out = false;
        Hide();
    }

    public void OnRuneOut() => Out = true;

    public bool ReleaseSkill(int skillIndex)
    {
        Hide();
        if (!Out || !canUseSkill || !hero.Exists() || !hero.characterHealth.isAlive || !hero.characterSkill.skillSlots[skillIndex].Useable) return false;
        int seat = hero.index;
        bool runToPos = runeInfo!.runeType is SkillRuneType.Circle or SkillRuneType.Fixed;
        return hero.characterSkill.Order(skillIndex, targetPoint, runToPos, () => GameModeBase.gameUIInterface?.UnlockSkill(seat));
    }

    protected override void OnFrame()
    {
        if (hero.Exists() && hero.characterHealth.isAlive) Aim(hero, BrsCamera.Instance.Cam.ScreenToRay(Input.Pointer));
        else Hide();
    }

    /// <summary>Whether it points at the hero's opponent until the finger says otherwise.</summary>
    protected virtual bool IsWorthAimingAt(CharacterCom foe) => true;

    protected abstract void Aim(Hero hero, Ray finger);
}

/// <summary>Lies where the finger meets the ground.</summary>
public class RuneCircle : RuneBase
{
    private const float FurthestFoe = 30, InTheAir = 15;

    public Renderer look;
    public Color availableColor = Color.Cyan, notAvailableColor = Color.Red;

    protected override bool IsWorthAimingAt(CharacterCom foe) =>
        foe.characterHealth.isAlive && Vector3.Distance(foe.Host.Position, hero!.Host.Position) < FurthestFoe;

    protected override void Aim(Hero hero, Ray finger)
    {
        if (Out)
        {
            canUseSkill = Physics.Raycast(finger, RayLength, LayerManager.ins.t4m, out var ground);
            targetPoint = canUseSkill ? ground.Point : finger.At(InTheAir);
        }
        Host.Position = targetPoint;
        look.Material.Color = canUseSkill ? availableColor : notAvailableColor;
    }
}

/// <summary>Starts at the hero and turns to the finger: a line or a sector.</summary>
public class RuneLine : RuneBase
{
    protected override void Aim(Hero hero, Ray finger)
    {
        Host.Position = hero.Host.Position;
        if (Out && Physics.Raycast(finger, RayLength, LayerManager.ins.landLine, out var ground)) targetPoint = ground.Point;
        targetPoint.Y = Host.Position.Y;
        Host.LookAt(targetPoint);
    }
}
