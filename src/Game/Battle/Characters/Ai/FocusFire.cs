/*
 * Shows one mark over the target of the latest order and hides it once its time is up or the
 * target is dead or gone. PlayerController calls Show for each order, which restarts the
 * countdown. The mark must first hang in the HUD, so Show places it if OnStarted hasn't.
 */
using System.Numerics;
using Engine;
using GameUI;

/// <summary>The mark over an enemy whom all heroes are told to attack.</summary>
public class FocusFire : Singleton<FocusFire>
{
    private const float UsualSize = 0.6f, Settled = 0.7f;

    [Own] public UIFollowTarget UiFollowTarget;

    /// <summary>Seconds for which it stays.</summary>
    public float Time = 2;
    public float ScaleFactor = 1;
    public bool SizeBaseOnTarget;

    [State] private CharacterCom? _target;
    [State] private Countdown stay;
    [State] private bool isPlaced;

    protected override void OnStarted()
    {
        // Placing hides the mark, so doing it again after an early Show would make it vanish.
        if (!isPlaced) Place();
    }

    private void Place()
    {
        if (!UI.Ins.Exists() || !UI.Tip.Exists()) return;
        Host.SetParent(UI.HUD.Host, keepWorld: false);
        Host.LocalScale = Vector3.One;
        isPlaced = true;
        Host.Active = false;
    }

    public void Show(CharacterCom target)
    {
        if (!isPlaced) Place();
        _target = target;
        stay = new(Time);
        UiFollowTarget.target = target.characterSkill.MountOf(MountPointType.Body);
        Host.Active = true;
        if (this.Get<TweenScale>() is not { } tween) return;
        // With the defaults it shrinks from 0.6 to 0.42.
        tween.from = new Vector3((SizeBaseOnTarget ? target.characterHealth.skinRadius : UsualSize) * ScaleFactor);
        tween.to = tween.from * Settled;
        tween.ResetToBeginning();
        tween.PlayForward();
    }

    protected override void OnFrame()
    {
        if (!_target.Exists() || !_target.characterHealth.isAlive || stay.IsDue()) Host.Active = false;
    }
}
