namespace Engine;

using System.Numerics;

/// <summary>A sprite that stands in the world, in the plane of its object.</summary>
public sealed class SpriteRenderer : FlatRenderer
{
    public Sprite? sprite;
    public Color color = Color.White;

    /// <summary>Pixels of the sprite that make one unit of the world.</summary>
    public float density = 100;

    /// <summary>Always turned to the camera.</summary>
    public bool facesCamera;

    public override Texture? Texture => sprite?.Texture ?? base.Texture;

    public override (Vector3 centre, float radius) Bounds => (Vector3.Zero, sprite is null ? 0 : sprite.Size.Length() / density / 2);

    public override void Fill(FlatMesh mesh, Camera camera)
    {
        if (sprite is null) return;
        var uv = sprite.Uv;
        var half = new Vector2(sprite.Area.Width, sprite.Area.Height) / density / 2;
        if (facesCamera)
        {
            var scale = Host.Scale;
            mesh.Billboard(camera, Host.Position, half * 2 * new Vector2(scale.X, scale.Y), 0, uv, color);
            return;
        }
        var place = Host.ToWorld;
        mesh.Quad(At(-half.X, -half.Y), At(-half.X, half.Y), At(half.X, half.Y), At(half.X, -half.Y), uv, color);

        Vector3 At(float x, float y) => Vector3.Transform(new(x, y, 0), place);
    }
}
