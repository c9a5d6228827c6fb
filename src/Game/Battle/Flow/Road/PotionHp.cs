/*
 * Moves a pooled healing effect through timed phases. Spawn takes a copy from the effect pool and
 * hands it its target; from then on OnFrame advances one timer and picks the phase from it. Hop
 * records the latest position in collectedPos, from which Fly starts. Arrival heals and returns
 * the object to the pool.
 */
namespace Game;

using System.Numerics;
using Engine;
using GameClient;

/// <summary>A potion that hops to the ground, lies there a moment, flies to somebody and heals him.</summary>
public class PotionHp : Component
{
    private const float ChestHeight = 1.2f;

    /// <summary>The height over the hop, from 0 to 1.</summary>
    public Curve DropCurve = Curve.Linear(0, 0, 1, 0);
    public float DropTime = 0.8f, StayTime = 0.4f, CollectTime = 0.5f, MoveSpeed = 1;
    public ResObject CollectEffect;

    [State] public CharacterCom? Target;
    [State] public bool isMax;
    [State] private float timer;
    [State] private Vector3 originPos, collectedPos;

    public static void Spawn(Vector3 position, CharacterCom target, bool isMax)
    {
        var turn = Angles3.ToRotation(new Vector3(0, Dice.Range(0f, 360), 0));
        if (Pool.SpawnEffect(GameObjectManager.Ins.PotionHpPrefab, position, turn)?.Get<PotionHp>() is { } potion)
        {
            potion.Target = target;
            potion.isMax = isMax;
        }
    }

    public static void Spawn(CharacterCom droper, CharacterCom target) => Spawn(droper.Host.Position, target, false);

    protected override void OnEnabled()
    {
        // A pooled copy can be used again, so its previous run must not leak in. Setting
        // collectedPos here also covers a first frame so long that Hop never runs.
        timer = 0;
        originPos = Host.Position;
        collectedPos = Host.Position;
    }

    protected override void OnFrame()
    {
        timer += Clock.Delta;
        // A vanished target ends the potion without healing. With the default times it hops until
        // 0.8, matches no branch until 1.2, and arrives at 1.7.
        if (!Target.Exists()) Pool.DespawnEffect(Host);
        else if (timer < DropTime) Hop();
        else if (timer >= DropTime + StayTime) Fly(Target, (timer - DropTime - StayTime) / CollectTime);
    }

    private void Hop() =>
        Host.Position = collectedPos = (Host.Position + Host.Forward * MoveSpeed * Clock.Delta) with { Y = originPos.Y + DropCurve.At(timer / DropTime) };

    private void Fly(CharacterCom target, float share)
    {
        // The end point is read anew each frame, so a moving target is still reached.
        Host.Position = Vector3.Lerp(collectedPos, target.Host.HigherPosition(ChestHeight), MathF.Min(share, 1));
        if (share < 1) return;
        Pool.SpawnEffect(CollectEffect, target.Host.Position);
        RecoverHealth();
        Pool.DespawnEffect(Host);
    }

    public void RecoverHealth() =>
        Target?.characterHealth.CauseRecover(Client.Game.Mode == GameMode.Conquest ? Client.Conquest.HeroRecoverHealthRatio : 1, isMax);
}
