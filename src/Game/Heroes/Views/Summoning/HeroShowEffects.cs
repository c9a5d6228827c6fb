namespace GameUI;

using System.Collections;
using System.Numerics;
using Engine;

/// <summary>Lets the colour of a picture run through a gradient, also while the game stands still.</summary>
public class HeroFieldButtonFX : Component
{
    public Gradient Gradient;

    /// <summary>Rounds a second.</summary>
    public float Speed = 1;
    [Own] public Graphic Graphic;
    [State] private float t;

    protected override void OnFrame()
    {
        t = (t + Clock.RealDelta * Speed) % 1;
        Graphic.Color = Gradient.At(t);
    }
}

/// <summary>For scripts: lifts a hero, with the camera following him, and sets him down again.</summary>
public class HeroShowTweenUpAndDown : Component
{
    public SceneObject HeroTransform, CamTransform;
    public float tweenHeigh = 20, tweenCamH = 2, tweenCamZ = -2, tweenUpTime = 2, tweenDownTime = 1;
    public Curve curveHeight = Curve.Linear(), curveCamera = Curve.Linear();

    public IEnumerator OnShow(Action? onDone)
    {
        yield return Wait.Seconds(0.2f);
        foreach (var (way, seconds) in ((int, float)[])[(1, tweenUpTime), (-1, tweenDownTime)])
        {
            var (hero, camera) = (HeroTransform.Position, CamTransform.Position);
            for (float time = 0; time < seconds;)
            {
                yield return null;
                time += Clock.Delta;
                var (height, depth) = (way * Math.Clamp(curveHeight.At(time / seconds), 0, 1), way * Math.Clamp(curveCamera.At(time / seconds), 0, 1));
                HeroTransform.Position = hero + Vector3.UnitY * (tweenHeigh * height);
                CamTransform.Position = camera + new Vector3(0, tweenCamH * height, tweenCamZ * depth);
            }
        }
        onDone?.Invoke();
    }
}
