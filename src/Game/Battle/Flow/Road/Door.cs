namespace Game;

using Engine;

/// <summary>A prop that shows whether a way is open. Scenes and scripts move it; it stops nobody.</summary>
public class Door : Component
{
    public bool Opened;

    public virtual void Open(bool immediately) => Opened = true;
    public virtual void Close() => Opened = false;
}

/// <summary>A veil that fades.</summary>
public class Door_Air : Door
{
    private const float SharePerFrame = 0.1f;

    [Own] public Renderer veil;
    [State] private float originAlpha;
    [State] private bool Immediately;

    protected override void OnCreated() => originAlpha = veil.Material.Color.A;

    public override void Open(bool immediately)
    {
        base.Open(immediately);
        Immediately = immediately;
    }

    protected override void OnFrame()
    {
        var color = veil.Material.Color;
        veil.Material.Color = Color.Lerp(color, color.WithAlpha(Opened ? 0 : originAlpha), Immediately ? 1 : SharePerFrame);
    }
}

/// <summary>A fence that rises or sinks.</summary>
public class Door_Fence : Door
{
    /// <summary>The change of height over one movement, from 0 to 1.</summary>
    public Curve openYCurve = Curve.EaseInOut(0, 0, 1, -3), closeYCurve = Curve.EaseInOut(0, 0, 1, 3);
    public float time = 1;

    [State] private Curve? current;
    [State] private float timer, originPosY;

    public override void Open(bool immediately)
    {
        base.Open(immediately);
        Play(openYCurve);
    }

    public override void Close()
    {
        base.Close();
        if (current is not null) Host.SetPositionY(originPosY + current.At(1));
        Play(closeYCurve);
    }

    private void Play(Curve curve)
    {
        current = curve;
        timer = 0;
        originPosY = Host.Position.Y;
    }

    protected override void OnFrame()
    {
        if (current is null) return;
        timer += Clock.Delta;
        Host.SetPositionY(originPosY + current.At(timer / time));
        if (timer >= time) current = null;
    }
}

/// <summary>Names an area of the ground that the enemies of a scripted fight must not walk through.</summary>
public class DoorCloseTrigger : Component
{
    public int doorMask = NavMesh.Door;
    public Door? doorRenderer;
}
