/*
 * ShowDropItem takes one pooled icon per item and calls Reset on it; from then on OnFrame drives
 * the icon by a single timer, first through the drop, then through the flight to the bag, and at
 * last back to the pool. The item list gives only the number of icons.
 */
namespace Game;

using System.Numerics;
using Engine;
using GameClient;
using GameUI;

/// <summary>A bundle that springs from a fallen enemy across the screen and then flies into the bag; a tap sends it there at once.</summary>
public class DropItem : Component
{
    public float dropTime = 1, collectTime = 1;

    /// <summary>Each over its half of the way, from 0 to 1.</summary>
    public Curve dropXCurve = Curve.Linear(), dropYCurve = Curve.Linear(), dropScaleCurve = Curve.Linear();
    public Curve collectTCurve = Curve.Linear(), collectScaleCurve = Curve.Linear(0, 1, 1, 0);

    [State] private float timer, randomXSpeed, yFinalPosRandom;
    [State] private Vector3 origin, dropOverPos;

    public static void ShowDropItem(List<ItemData> itemDatas, Vector3 screenPos)
    {
        if (MainUICamera.instance?.UICamera is not { } camera) return;
        // The offset i - Count spreads the icons: three items get -2, -1 and 0, so the last one
        // falls straight.
        for (int i = 1; i <= itemDatas.Count; i++)
        {
            if (Pool.SpawnHUD(GameObjectManager.Ins.dropItemPrefab, UI.HUD.Host) is not { } icon) return;
            // A pooled icon may come back at the scale its last flight ended with.
            icon.SetUniformLocalScale(1);
            icon.Position = camera.ScreenToWorld(screenPos) with { Z = UI.HUD.Host.Position.Z };
            icon.Get<DropItem>()?.Reset(i - itemDatas.Count);
        }
    }

    public void Reset(float xSpeed)
    {
        timer = 0;
        randomXSpeed = xSpeed;
        yFinalPosRandom = Dice.Range(0.3f, 1.3f);
        origin = dropOverPos = Host.Position;
    }

    /// <summary>
    /// Max skips the rest of the drop, yet doesn't set back an icon already in flight.
    /// </summary>
    public void OnClick() => timer = MathF.Max(timer, dropTime);

    protected override void OnFrame()
    {
        timer += Clock.Delta;
        if (timer < dropTime)
        {
            var t = timer / dropTime;
            // Remembers the last place drawn, so that a flight begun early by a tap starts there
            // without a jump.
            Host.Position = dropOverPos = origin + new Vector3(randomXSpeed * dropXCurve.At(t), dropYCurve.At(t) * yFinalPosRandom, 0);
            Host.SetUniformLocalScale(dropScaleCurve.At(t));
        }
        else if (timer <= dropTime + collectTime)
        {
            var t = (timer - dropTime) / collectTime;
            Host.Position = Vector3.Lerp(dropOverPos, PackageIcon.pos, collectTCurve.At(t));
            Host.SetUniformLocalScale(collectScaleCurve.At(t));
        }
        else
        {
            Pool.DespawnHUD(Host);
            GameModeBase.gameUIInterface?.GetPackage();
        }
    }
}
