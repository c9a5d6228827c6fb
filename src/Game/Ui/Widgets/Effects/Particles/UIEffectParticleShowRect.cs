using System.Numerics;
using Engine;

/// <summary>Hides particles that leave a rectangle, for the rest of their life.</summary>
public class UIEffectParticleShowRect : Component
{
    public List<Particles> ParticleList = [];

    /// <summary>Two corners.</summary>
    public SceneObject? topLeft, bottomRight;

    /// <param name="d">Place in the drawing order.</param>
    public void SetDepth(int d)
    {
        foreach (var particles in ParticleList) particles.Material.Queue = d;
    }

    protected override void OnLateFrame()
    {
        if (!topLeft.Exists() || !bottomRight.Exists()) return;
        var (corner, opposite) = (topLeft.Position, bottomRight.Position);
        foreach (var particles in ParticleList)
        {
            var place = particles.inWorld ? Matrix4x4.Identity : particles.Host.ToWorld;
            foreach (ref var particle in particles.Live)
            {
                var at = Vector3.Transform(particle.position, place);
                if (at.X < corner.X || at.X > opposite.X || at.Y < opposite.Y || at.Y > corner.Y) particle.startColor = Color.Clear;
            }
        }
    }
}

/// <summary>Tells a material where a panel lies, so that its shader can fade what is outside.</summary>
public class UIParticleClip : Component
{
    public SceneObject panel;

    /// <param name="cr">Middle, half width and half height.</param>
    /// <param name="soft">Width of the fading edge.</param>
    /// <param name="angle">Degrees.</param>
    public void SetClipping(Material material, Vector4 cr, Vector2 soft, float angle)
    {
        var sharpness = new Vector2(soft.X > 0 ? cr.Z / soft.X : 1000, soft.Y > 0 ? cr.W / soft.Y : 1000);
        material.Set("_ClipRange0", new Vector4(-cr.X / cr.Z, -cr.Y / cr.W, 1 / cr.Z, 1 / cr.W));
        float scale = Host.Scale.X;
        var way = (panel.Position - Host.Position) / scale;
        material.Set("_WorldPos", new Vector4(way.X, way.Y, 1 / scale, 1 / scale));
        var (sin, cos) = MathF.SinCos(-angle * MathF.PI / 180);
        material.Set("_ClipArgs0", new Vector4(sharpness, sin, cos));
    }
}
