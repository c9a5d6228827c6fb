namespace GameUI;

using Engine;
using Game;
using GameClient;

/// <summary>A button for one of the switches that the player keeps for each mode. The map may forbid it, and its function may be locked.</summary>
public abstract class FightSwitch : Component, IPointerClick
{
    /// <summary>Shown while it is on.</summary>
    public SceneObject[] Selected = [];

    protected abstract bool IsAllowed { get; }
    protected abstract SystemFunc? Func { get; }
    protected abstract string Refusal { get; }
    protected abstract bool Stored { get; set; }

    protected bool IsUsable => IsAllowed && Func is null or { Unlocked: true };

    protected abstract void Apply(bool state);

    protected override void OnEnabled() => SetHintState(IsUsable && Stored);

    public void OnPointerClick(PointerEvent e) => OnClick();

    public void OnClick()
    {
        if (IsUsable) SetState(!Stored);
        else TextTip.Show(IsAllowed ? Func!.Description : Refusal);
    }

    public void SetState(bool state)
    {
        if (!IsAllowed) return;
        Stored = state;
        Apply(state);
        SetHintState(state);
    }

    public void SetHintState(bool state)
    {
        foreach (var mark in Selected) mark.Active = state;
    }
}

/// <summary>Lets the heroes find their way and cast their skills by themselves.</summary>
public class AutoButton : FightSwitch
{
    protected override bool IsAllowed => Client.Game.MapInfo is { CanAutoFight: true };
    protected override SystemFunc? Func => Client.Game.GetAutoFightFunc();
    protected override string Refusal => "当前不可以自动战斗！";
    protected override bool Stored { get => Client.Game.IsAutoFight; set => Client.Game.IsAutoFight = value; }

    protected override void Apply(bool state) => UIInterface.ToggleAutoAttack(state);
}

/// <summary>Double speed. If it was left on, it holds for each fight that this button sees.</summary>
public class BoostFightButton : FightSwitch
{
    /// <summary>A board opens before its scene, while the last fight's manager may still be there.</summary>
    [State] private GameManager? told;

    protected override bool IsAllowed => Client.Game.MapInfo is { CanBoostFight: true };
    protected override SystemFunc? Func => Client.Game.GetBoostFightFunc();
    protected override string Refusal => "当前不可以双倍加速！";
    protected override bool Stored { get => Client.Game.IsBoostFight; set => Client.Game.IsBoostFight = value; }

    protected override void Apply(bool state) => UIInterface.ToggleBoostGame(state);

    protected override void OnDisabled() => told = null;

    protected override void OnFrame()
    {
        if (!GameManager.ins.Exists() || told == GameManager.ins) return;
        told = GameManager.ins;
        if (IsUsable && !told.gameIsOver) SetState(Stored);
    }
}

/// <summary>The same switch in other words.</summary>
public class SpeedUpButton : BoostFightButton
{
    protected override string Refusal => "当前不可以加速战斗！";
}
