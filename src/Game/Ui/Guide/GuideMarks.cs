namespace GameUI;

using System.Numerics;
using Engine;

/// <summary>A finger that slides from one place to another, again and again.</summary>
public class HelpFingerSlide : Component
{
    [State] private TweenPosition? tp;

    protected override void OnCreated()
    {
        tp = this.GetBelow<TweenPosition>(hiddenToo: true);
        if (tp is not null) tp.world = true;
    }

    protected override void OnEnabled()
    {
        if (tp is not null) tp.from = tp.to = Vector3.Zero;
    }

    protected override void OnDisabled()
    {
        if (tp is not null) tp.IsEnabled = false;
    }

    public void SetPositon(Vector3 from, Vector3 to)
    {
        if (tp is null) return;
        tp.world = true;
        tp.from = from;
        tp.to = to;
        tp.IsEnabled = true;
    }

    public void CloseWorldSpace()
    {
        if (tp is not null) tp.world = false;
    }
}

/// <summary>Widening rings around a place.</summary>
public class HelpCircleShow : Component
{
    protected override void OnCreated()
    {
        if (UResources.Load<SceneObject>("yuanquan_kuosan") is { } rings) Templates.CopyInto(rings, Host).SetParentAndResetArgs(Host);
    }
}

/// <summary>Tells whether the player's finger is on the range of a skill. For scripts.</summary>
public class HelpTapCollider : Component
{
    private const float RayLength = 1000;

    public static HelpTapCollider? instance => Newest.Of<HelpTapCollider>();

    public LayerMask thisLayer = -1;

    /// <summary>As it was when the pointer was last held.</summary>
    [State] public bool IsIn { get; private set; }

    protected override void OnFrame()
    {
        if (Input.IsPointerHeld && MainUICamera.instance?.UICamera is { } camera)
            IsIn = Physics.Raycast(camera.ScreenToRay(Input.Pointer), RayLength, thisLayer, out var hit) && hit.Object.Tag == "SkillRange";
    }
}
