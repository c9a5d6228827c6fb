using System.Numerics;
using Engine;
using Game;
using GameUI;
using Event = CharacterFSM.Event;

/// <summary>Turns a tap on the field into orders: on an enemy all heroes attack him, on the ground the led hero goes there.</summary>
public class PlayerController : Singleton<PlayerController>
{
    private const float RayLength = 1000;

    /// <summary>Sees the battle's controls; the interface's camera when left out.</summary>
    public Camera? uiCamera;

    private readonly List<RayHit> hits = [];

    /// <summary>Only a press that no control takes, while a fight is going on in sight.</summary>
    protected override void OnFrame()
    {
        if (Input.IsPointerPressed && UiInput.IsEnabled && GameManager.ins is { IsShow: true, NotInBattle: false, holdGame: false }
            && !UiInput.IsOverUi(Input.Pointer))
            MoveToMousePointWithAttack();
    }

    /// <summary>The mark hangs in the interface, so it doesn't go with the scene by itself.</summary>
    protected override void OnDestroyed()
    {
        if (FocusFire.Ins.Exists()) FocusFire.Ins.Host.DestroyNow();
    }

    /// <summary>Nothing happens in modes that have switched the controller off.</summary>
    public void MoveToMousePointWithAttack()
    {
        if (!IsEnabled || Camera.Main is not { } camera) return;
        var layers = LayerManager.ins;
        Physics.RaycastAll(camera.ScreenToRay(Input.Pointer), RayLength, layers.t4m | layers.enemySelect, hits);
        int tapped = hits.FindIndex(hit => 1 << hit.Object.Layer == layers.enemySelect);
        if (tapped >= 0)
        {
            if (hits[tapped].Body?.Get<CharacterHealth>() is { IsDestructible: false } enemy) Attack(enemy);
        }
        else if (hits.Count > 0) Go(hits[0].Point);
    }

    private static void Attack(CharacterHealth enemy)
    {
        foreach (var hero in Hero.HeroList)
        {
            if (!hero.Exists() || !hero.Host.Active) continue;
            var attack = hero.characterAttack;
            attack.ForceAttackTarget = enemy;
            if (hero.characterState.IsCurrentState(CharacterFSM.State.Attack) && (attack.attackTarget is null || attack.attackTarget.c == enemy.c)) continue;
            attack.AttackTarget(enemy);
            hero.characterState.ProcessEvent(Event.Run_to_position, enemy.Position);
        }
        if (!FocusFire.Ins.Exists() && UResources.Load<SceneObject>("UI/HUD/FocusFire") is { } mark) Templates.CopyInto(mark, UI.HUD.Host);
        FocusFire.Ins?.Show(enemy);
    }

    private static void Go(Vector3 place)
    {
        var hero = Hero.currentControledHero;
        if (!hero.Exists() || !hero.characterControl.CanMove(place)) return;
        hero.characterAttack.StopAttack();
        hero.characterState.ProcessEvent(Event.Run_to_position, place);
        if (hero.characterSkill.skillUseInfo.runToSkillPos) hero.characterSkill.CancelSkill();
    }

    /// <summary>Whether the pointer is over the area that takes an aimed skill back.</summary>
    public bool IfTouchSkillCancel() =>
        (uiCamera ?? MainUICamera.instance?.Get<Camera>()) is { } camera
        && Physics.Raycast(camera.ScreenToRay(Input.Pointer), RayLength, 1 << camera.Host.Layer, out var hit)
        && hit.Object.Tag == LayerManager.ins.skillCancelTag;
}
