namespace Engine;

using System.Numerics;

/// <summary>
/// A source of small pictures that fly and fade: sparks, smoke, petals, glows, rings. Nothing is worked out until somebody
/// looks, so that unseen effects cost nothing. Lengths count in the object's own scale.
/// </summary>
public sealed partial class Particles : FlatRenderer
{
    /// <summary>New ones per second, and at the start of each round.</summary>
    public float rate = 10;
    public int burst;
    /// <summary>Seconds of a round; it begins again if <see cref="loops"/>.</summary>
    public float duration = 1;
    public bool loops = true;
    /// <summary>Plays from the start whenever it is shown.</summary>
    public bool playsOnEnable = true;
    /// <summary>Off, no new ones come; those in the air fly on.</summary>
    public bool emits = true;
    public int maxCount = 100;

    /// <summary>Seconds.</summary>
    public Spread life = 1;
    public Spread startSpeed = 1, startSize = 0.2f;
    /// <summary>Degrees, and degrees per second.</summary>
    public Spread startRotation, spin;
    public Color startColor = Color.White;

    /// <summary>Where they begin: anywhere in a box, or at a distance around the middle on the object's x-z plane.</summary>
    public Vector3 area;
    public Spread radius;
    /// <summary>Where they fly: a direction with some degrees to all sides, or away from the middle.</summary>
    public Vector3 direction = Vector3.UnitY;
    public float angle = 25;
    public bool outwards;
    /// <summary>Units per second and second, downwards.</summary>
    public float gravity;
    /// <summary>Share of the speed that the air takes each second.</summary>
    public float drag;
    /// <summary>Once begun they stay in the world, whatever the object does.</summary>
    public bool inWorld;

    /// <summary>Factors over a life, from 0 to 1.</summary>
    public Curve? sizeOverLife;
    public Gradient? colorOverLife;

    /// <summary>A soft dot when there is none.</summary>
    public Sprite? sprite;
    /// <summary>Columns and rows of pictures on the sprite, shown one after another over a life.</summary>
    public Vector2 sheet = Vector2.One;
    /// <summary>The one they begin with, and whether the others follow.</summary>
    public int firstPicture;
    public bool changesPicture = true;
    public ParticleFacing facing;
    /// <summary>Length against width of those that face their way.</summary>
    public float stretch = 3;
    /// <summary>Adds its light to what lies behind.</summary>
    public bool glows;

    /// <summary>The same number gives the same flight; 0 takes a new one at each start.</summary>
    public int seed;

    private static Material? glow;

    protected internal override void OnCreated()
    {
        castsShadow = false;
        if (glows && sharedMaterials.Count == 0) sharedMaterials.Add(MakeMaterial());
    }

    protected override Material MakeMaterial() => glows ? glow ??= new Material("additive") { Name = "glow", Queue = 3000 } : base.MakeMaterial();

    protected internal override void OnEnabled()
    {
        base.OnEnabled();
        if (playsOnEnable) Restart();
    }

    protected internal override void OnDisabled()
    {
        base.OnDisabled();
        Halt();
    }

    public override Texture? Texture => sprite?.Texture ?? base.Texture ?? SoftDot.Texture;

    public override (Vector3 centre, float radius) Bounds =>
        (Vector3.Zero, area.Length() / 2 + radius.Max + (startSpeed.Max + MathF.Abs(gravity) * life.Max / 2) * life.Max
            + startSize.Max * (facing == ParticleFacing.Way ? stretch : 1));

    public override void Fill(FlatMesh mesh, Camera camera)
    {
        CatchUp();
        if (count == 0) return;
        var uv = sprite?.Uv ?? new Vector4(0, 0, 1, 1);
        var place = inWorld ? Matrix4x4.Identity : Host.ToWorld;
        var scale = Host.Scale;
        float size = MathF.Max(MathF.Abs(scale.X), MathF.Abs(scale.Y));
        int pictures = (int)(sheet.X * sheet.Y);
        for (int i = 0; i < count; i++)
        {
            ref readonly var p = ref live[i];
            float age = p.age / p.life, side = p.startSize * size * (sizeOverLife?.At(age) ?? 1);
            var colour = colorOverLife is null ? p.startColor : p.startColor * colorOverLife.At(age);
            if (side <= 0 || colour.A <= 0) continue;
            var shown = pictures > 1 ? Picture(uv, (firstPicture + (changesPicture ? Math.Min((int)(age * pictures), pictures - 1) : 0)) % pictures) : uv;
            var at = Vector3.Transform(p.position, place);
            if (facing == ParticleFacing.Camera)
            {
                float drawn = side;
                if (!camera.orthographic) Forward(camera, ref at, ref drawn);
                mesh.Billboard(camera, at, new(drawn), p.rotation, shown, colour);
            }
            else Turned(mesh, camera, p, at, side, shown, colour);
        }
    }

    /// <summary>Brings a picture nearer by its own radius and makes it that much smaller, so that the ground doesn't cut it in half.</summary>
    private static void Forward(Camera camera, ref Vector3 at, ref float side)
    {
        var to = camera.Host.Position - at;
        float distance = to.Length(), nearer = MathF.Min(side / 2, distance / 2);
        if (distance < 1e-3f) return;
        at += to * (nearer / distance);
        side *= 1 - nearer / distance;
    }

    private void Turned(FlatMesh mesh, Camera camera, in Particle p, Vector3 at, float side, Vector4 uv, Color colour)
    {
        Vector3 x, y;
        if (facing == ParticleFacing.Ground)
        {
            var (sin, cos) = MathF.SinCos(p.rotation * MathF.PI / 180);
            Vector3 right = Host.Right, ahead = Host.Forward;
            x = (right * cos + ahead * sin) * (side / 2);
            y = (ahead * cos - right * sin) * (side / 2);
        }
        else
        {
            var way = inWorld ? p.velocity : Vector3.Transform(p.velocity, Host.Rotation);
            var across = Vector3.Cross(way, camera.Host.Position - at);
            if (across.LengthSquared() < 1e-12f) return;
            x = Vector3.Normalize(across) * (side / 2);
            y = Vector3.Normalize(way) * (side * stretch / 2);
        }
        mesh.Quad(at - x - y, at - x + y, at + x + y, at + x - y, uv, colour);
    }

    private Vector4 Picture(Vector4 uv, int number)
    {
        int columns = (int)sheet.X;
        float wide = (uv.Z - uv.X) / columns, high = (uv.W - uv.Y) / (int)sheet.Y;
        float left = uv.X + number % columns * wide, top = uv.Y + number / columns * high;
        return new(left, top, left + wide, top + high);
    }
}
