namespace Vesk;

using System.Numerics;
using Engine;

/// <summary>Puts its object back to its first place whenever it is hidden.</summary>
public class ResetTransform : Component
{
    private (Vector3 Position, Quaternion Rotation, Vector3 Scale) first;

    protected override void OnCreated() => first = (Host.LocalPosition, Host.LocalRotation, Host.LocalScale);
    protected override void OnDisabled() => Reset();

    public void Reset() => (Host.LocalPosition, Host.LocalRotation, Host.LocalScale) = first;
}
