using System.Numerics;
using Engine;

/// <summary>Gives its camera a frustum that is not centred.</summary>
public class _test_camera : Component
{
    public float left = -0.2f, right = 0.2f, top = 0.2f, bottom = -0.2f, e = -1;

    protected override void OnLateFrame()
    {
        if (this.Get<Camera>() is not { } camera) return;
        float n = camera.near, f = camera.far, w = right - left, h = top - bottom;
        // Written for a view along -z with column vectors; the engine's view looks along +z and multiplies from the left.
        camera.ownProjection = new Matrix4x4(
            2 * n / w, 0, 0, 0,
            0, 2 * n / h, 0, 0,
            -(left + right) / w, -(bottom + top) / h, (n + f) / (f - n), -e,
            0, 0, -2 * f * n / (f - n), 0);
    }
}

/// <summary>Narrows or widens the view while what lies on one plane keeps its size.</summary>
public class _test_camera1 : Component
{
    private const float Tan30 = 0.57735026f;

    public float FOV = 60, LookAtPlane = 10;

    [State] private Camera? seen;

    protected override void OnStarted() => seen = this.GetBelow<Camera>();

    protected override void OnFrame()
    {
        if (!seen.Exists()) return;
        seen.fieldOfView = FOV;
        seen.Host.LocalPosition = new Vector3(0, 0, LookAtPlane / Tan30 - LookAtPlane / MathF.Tan(FOV * MathF.PI / 360));
    }
}
