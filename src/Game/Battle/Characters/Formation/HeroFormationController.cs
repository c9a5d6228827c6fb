/*
 * Steers one hero by the HeroGroup, which calls the three battle methods and sets his offset in
 * Realign. While needBackToOwnPosition is set, each physics step sends him after his moving place;
 * on arrival he heads for the road's end at the group's own pace. A separate trigger reacts to
 * whoever carries the player tag.
 */
using System.Numerics;
using Engine;
using Game;
using Event = CharacterFSM.Event;

/// <summary>A hero's part in the marching body: he keeps his place in it, and runs back to it after a fight.</summary>
public class HeroFormationController : CharacterCom
{
    private const float PaceBeforeBattle = 0.7f, PaceOfCatchingUp = 2;

    [State] public bool prepareInBattle, needBackToOwnPosition = true;
    /// <summary>
    /// An offset along the world's axes; it doesn't turn with the group.
    /// </summary>
    [State] public Vector3 relativeLocationWithGroup;

    private static HeroGroup Group => HeroGroup.instance!;

    public float DistanceFromOwnLocation => Vector3.Distance(Position, Group.Host.Position + relativeLocationWithGroup);
    /// <summary>
    /// The agent halts its stopping distance short of the goal, so that is added to the tolerance;
    /// otherwise he might never count as arrived.
    /// </summary>
    public bool AlreadyInOwnLocation => DistanceFromOwnLocation < Group.alreadyArriveDistance + characterControl.agent.stoppingDistance;

    protected override void OnStarted()
    {
        if (!HeroGroup.instance.Exists()) return;
        if (GameObjectManager.Ins.DashEffect.Obj is { } dust) Templates.CopyInto(dust, characterSkill.MountOf(MountPointType.Foot));
        OnArriveOwnLocation();
    }

    protected override void OnPhysicsStep()
    {
        if (!HeroGroup.instance.Exists() || !characterHealth.isAlive) return;
        // Catches a hero who stands idle away from his place. It comes before the next check, so
        // he sets off in the same step.
        if (!prepareInBattle && !needBackToOwnPosition && characterState.IsCurrentState(CharacterFSM.State.Idle) && !AlreadyInOwnLocation) OnBattleOver();
        if (needBackToOwnPosition) BackToOwnPosition();
    }

    public void OnBattlePreparationEnter()
    {
        prepareInBattle = true;
        // At the default speed of 5 he walks at 3.5 while the group goes at 4.5.
        characterControl.ChangeMoveSpeed(Group.groupMoveSpeed * PaceBeforeBattle, false, 0);
    }

    public void OnBattleEnter()
    {
        prepareInBattle = true;
        needBackToOwnPosition = false;
        characterState.animator.speed = 1;
        if (CharacterManager.FindNearstEneny(this) is { } enemy) characterAttack.AttackTarget(enemy);
    }

    public void OnBattleOver()
    {
        prepareInBattle = false;
        if (characterState.IsCurrentState(CharacterFSM.State.Skill)) characterSkill.InteruptSkill();
        // A faint that is over at once breaks off whatever he was doing.
        characterState.ProcessEvent(Event.Faint);
        characterState.ProcessEvent(Event.Faint_over);
        if (AlreadyInOwnLocation) OnArriveOwnLocation();
        else needBackToOwnPosition = true;
    }

    public void BackToOwnPosition()
    {
        // The goal is renewed on each call because the group moves on; at twice its speed he gains
        // on it.
        if (AlreadyInOwnLocation) OnArriveOwnLocation();
        else RunTo(Group.Host.Position, PaceOfCatchingUp);
    }

    public void OnArriveOwnLocation()
    {
        needBackToOwnPosition = false;
        // His offset is added to the end point as well, so he runs beside the group and not
        // towards its centre.
        RunTo(Group.RoadLineEndPoint, 1);
    }

    private void RunTo(Vector3 groupPosition, float pace)
    {
        characterControl.ChangeMoveSpeed(pace * Group.groupMoveSpeed, true, 0);
        characterState.ProcessEvent(Event.Run_to_position, groupPosition + relativeLocationWithGroup);
    }
}

/// <summary>Reveals something when the first hero steps into it.</summary>
public class BatTrigger : Component, IContactEnter
{
    public SceneObject g;

    public void OnContactEnter(Contact contact)
    {
        if (contact.Other.Host.Tag != LayerManager.ins.playerTag) return;
        g.Active = true;
        // Switching itself off keeps the trigger from answering the heroes who follow.
        Host.Active = false;
    }
}
