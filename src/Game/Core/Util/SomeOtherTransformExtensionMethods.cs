using System.Numerics;
using Engine;

public static class SomeOtherTransformExtensionMethods
{
    /// <summary>Moves an object below another one, at its origin, unturned and at full size.</summary>
    public static void SetParentAndResetArgs(this SceneObject o, SceneObject parent)
    {
        o.SetParent(parent, keepWorld: false);
        o.LocalPosition = Vector3.Zero;
        o.LocalRotation = Quaternion.Identity;
        o.LocalScale = Vector3.One;
    }
}
