/*
 * Fits a ring of moving lights to a frame and starts it, or hides it when IsOn is off. The base
 * class provides the effect in OnStarted; then SetIsOn starts a routine that empties the particle
 * systems, moves the corners and plays them again a frame later.
 */
using System.Collections;
using System.Numerics;
using Engine;

/// <summary>Lights that run round a frame, if it is to be noticed.</summary>
public class UIEffect_Trail_Load : UIEffect_LoadOnStart
{
    /// <summary>The frame.</summary>
    public SceneObject? rectTrans;
    public bool IsOn = true;

    protected override void OnStarted()
    {
        // Has to come first: without goEffect, SetDefaultRectSize starts nothing.
        base.OnStarted();
        SetIsOn(IsOn);
    }

    public void SetIsOn(bool isOn)
    {
        IsOn = isOn;
        if (isOn) SetDefaultRectSize();
        else goEffect.SetShown(false);
    }

    public void SetDefaultRectSize()
    {
        if (rectTrans?.Rect is { } rect && goEffect.Exists()) this.StartRoutine(SetRectSize(rect.Size / 2));
    }

    /// <param name="size">Half of the frame.</param>
    public IEnumerator SetRectSize(Vector2 size)
    {
        goEffect!.Active = true;
        var movePolygons = goEffect.AllBelow<MoveByPolygon>();
        foreach (var mover in movePolygons)
        {
            foreach (var particles in mover.AllBelow<Particles>())
            {
                particles.Stop(below: false);
                particles.Clear(below: false);
            }
            // A frame of 200 by 80 gives a size of (100, 40), so a corner at (1, -1) goes to (100,
            // -40).
            UIEffect_Button_Set.Fit(mover, size);
        }
        yield return null;
        foreach (var mover in movePolygons)
            foreach (var particles in mover.AllBelow<Particles>()) particles.Play(below: false);
    }
}
