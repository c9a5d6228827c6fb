using System.Numerics;
using Engine;

/// <summary>
/// A sheet of light that stays where something has swept through. It is made of rows of points, taken one after another, and fades from its old end.
/// </summary>
public abstract class MeshRibbon : FlatRenderer
{
    private const float Still = 1e-10f;

    /// <summary>Seconds that a row stays, and between two rows.</summary>
    public float Time = 1, Interval = 0.016f;

    /// <summary>From the newest row to the oldest.</summary>
    public Gradient Gradient = new();

    /// <summary>After each show the two curves shorten and dim it; they reach 1 after <see cref="FadeTimeScale"/> seconds.</summary>
    public bool UseFade;
    public Curve TimeFadeCurve = Curve.Linear(0, 1, 1, 0), AlphaFadeCurve = Curve.Linear(0, 1, 1, 0);
    public float FadeTimeScale = 1;

    /// <summary>Row after row, oldest first, in the world.</summary>
    [State] protected readonly List<Vector3> Vertexes = [];
    [State] private readonly List<float> verttimer = [];
    [State] private Vector3[] row = [], lastRow = [];
    [State] private float entimer, fadetimer;
    [State] private bool hasLastRow;

    /// <summary>Rows that are there now.</summary>
    public int Count => verttimer.Count;

    protected float Faded => fadetimer / FadeTimeScale;

    /// <summary>Points in a row.</summary>
    protected abstract int Breadth { get; }

    protected abstract Vector3 Sample(int point);

    /// <summary>From 0 for the newest row to 1 for the oldest.</summary>
    protected virtual float AgeOf(int sample) => 1 - sample / (Count - 1f);

    protected virtual Vector3 Drawn(int sample, int point) => Vertexes[sample * Breadth + point];

    protected override void OnCreated()
    {
        castsShadow = false;
        row = new Vector3[Breadth];
        lastRow = new Vector3[Breadth];
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        Vertexes.Clear();
        verttimer.Clear();
        entimer = 0;
        fadetimer = 0;
        hasLastRow = false;
    }

    protected override void OnLateFrame()
    {
        if (UseFade) fadetimer += Clock.Delta;
        entimer += Clock.Delta;
        if (entimer >= Interval)
        {
            entimer -= Interval;
            TakeRow();
        }
        float life = UseFade ? TimeFadeCurve.At(Faded) * Time : Time;
        int old = 0;
        for (int i = 0; i < verttimer.Count; i++)
        {
            verttimer[i] += Clock.Delta;
            if (verttimer[i] > life) old++;
        }
        verttimer.RemoveRange(0, old);
        Vertexes.RemoveRange(0, old * Breadth);
    }

    private void TakeRow()
    {
        bool hasMoved = !hasLastRow;
        for (int i = 0; i < row.Length; i++)
        {
            row[i] = Sample(i);
            hasMoved |= Vector3.DistanceSquared(row[i], lastRow[i]) >= Still;
        }
        if (!hasMoved) return;
        Vertexes.AddRange(row.AsSpan());
        verttimer.Add(0);
        (row, lastRow) = (lastRow, row);
        hasLastRow = true;
    }

    public override (Vector3 centre, float radius) Bounds
    {
        get
        {
            float reach = 0;
            foreach (var point in Vertexes) reach = MathF.Max(reach, Vector3.Distance(point, Host.Position));
            return (Vector3.Zero, reach / MathF.Max(0.01f, MathF.Abs(Host.Scale.X)));
        }
    }

    public override void Fill(FlatMesh mesh, Camera camera)
    {
        float alpha = UseFade ? AlphaFadeCurve.At(Faded) : 1;
        for (int s = 0; s < Count - 1; s++)
            for (int n = 0; n < Breadth - 1; n++)
            {
                Corner(s, n);
                Corner(s + 1, n);
                Corner(s, n + 1);
                Corner(s + 1, n);
                Corner(s, n + 1);
                Corner(s + 1, n + 1);
            }

        void Corner(int sample, int point)
        {
            var colour = Gradient.At(AgeOf(sample));
            mesh.Add(Drawn(sample, point), new(sample / (Count - 1f), point / (Breadth - 1f)), colour.WithAlpha(colour.A * alpha));
        }
    }
}

/// <summary>The sweep of a row of objects, such as points along a blade. It can shed particles from them.</summary>
public class NodesTrail : MeshRibbon
{
    public SceneObject[] Nodes = [];
    public bool MakeEmitterForPs;
    public Particles? PS;
    public float EmitRate;

    /// <summary>A factor of the rate, over the time of the fade.</summary>
    public Curve AmountCurve = new(new CurveKey(0, 1));

    [State] private float emitTimer;

    protected override int Breadth => Nodes.Length;

    protected override Vector3 Sample(int point) => Nodes[point].Position;

    protected override void OnDisabled()
    {
        base.OnDisabled();
        emitTimer = 0;
    }

    protected override void OnLateFrame()
    {
        base.OnLateFrame();
        if (!MakeEmitterForPs || PS is null || Breadth < 2 || Faded >= 1) return;
        emitTimer += Clock.Delta;
        if (emitTimer * EmitRate <= 1) return;
        int count = (int)(emitTimer * EmitRate * AmountCurve.At(Faded));
        emitTimer -= count / EmitRate;
        for (int i = 0; i < count; i++)
        {
            int edge = Dice.Range(0, Breadth - 1);
            PS.Emit(Vector3.Lerp(Sample(edge), Sample(edge + 1), Dice.Unit));
        }
    }
}

/// <summary>A band that stands along its object's up axis and narrows with age.</summary>
public class SuckerTrail : MeshRibbon
{
    public float Width;

    /// <summary>A factor of the width, from the newest row to the oldest.</summary>
    public Curve Curve = new(new CurveKey(0, 1));

    protected override int Breadth => 2;

    protected override Vector3 Sample(int point) => Host.Position + Host.Up * (Host.Scale.Y * Width * (0.5f - point));

    protected override float AgeOf(int sample) => 1 - sample / (float)Count;

    protected override Vector3 Drawn(int sample, int point)
    {
        var middle = (base.Drawn(sample, 0) + base.Drawn(sample, 1)) / 2;
        return middle + (base.Drawn(sample, point) - middle) * Curve.At(AgeOf(sample));
    }
}
