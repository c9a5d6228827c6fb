using System.Numerics;
using Engine;

/// <summary>A picture of one unit's height that stands in the world, in the plane of its object.</summary>
public class PotSprite : FlatRenderer
{
    public Texture? texture;
    public Color color = Color.White;

    public override Texture? Texture => texture;
    public override (Vector3 centre, float radius) Bounds => (Vector3.Zero, Half.Length());

    private Vector2 Half => texture is null ? Vector2.Zero : new Vector2((float)texture.Width / texture.Height, 1) / 2;

    protected override void OnCreated() => castsShadow = false;

    public override void Fill(FlatMesh mesh, Camera camera)
    {
        if (texture is null) return;
        var (half, place) = (Half, Host.ToWorld);
        mesh.Quad(At(-1, -1), At(-1, 1), At(1, 1), At(1, -1), new(0, 0, 1, 1), color);

        Vector3 At(float x, float y) => Vector3.Transform(new(half.X * x, half.Y * y, 0), place);
    }
}
