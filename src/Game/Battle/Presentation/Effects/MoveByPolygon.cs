using System.Numerics;
using Engine;

/// <summary>Runs round a closed polygon at even speed, from its first corner whenever it is shown.</summary>
public class MoveByPolygon : Component
{
    public Vector3[] Polygon = [];

    /// <summary>Seconds for the whole way.</summary>
    public float TotalTime;

    /// <summary>Runs in real time.</summary>
    public bool ignoredTimeScale;

    /// <summary>Takes even steps, so many a second, however long the frames are.</summary>
    public bool IgnoredTime;
    public float FrameRate = 45;

    [State] private int nowIndex;
    [State] private float[] progress = [];
    [State] private Vector3[] orient = [];
    [State] private float length, lengthMoved;

    protected override void OnStarted()
    {
        Measure();
        Restart();
    }

    protected override void OnDisabled()
    {
        Measure();
        Restart();
    }

    private void Measure()
    {
        if (progress.Length != Polygon.Length)
        {
            progress = new float[Polygon.Length];
            orient = new Vector3[Polygon.Length];
        }
        length = 0;
        for (int i = 0; i < Polygon.Length; i++)
        {
            var edge = Polygon[(i + 1) % Polygon.Length] - Polygon[i];
            progress[i] = edge.Length();
            orient[i] = progress[i] > 1e-5f ? edge / progress[i] : Vector3.Zero;
            length += progress[i];
        }
    }

    private void Restart()
    {
        nowIndex = 0;
        lengthMoved = 0;
        if (Polygon.Length > 0) Host.LocalPosition = Polygon[0];
    }

    protected override void OnFrame()
    {
        if (TotalTime <= 0 || length <= 0) return;
        // The time scale counts twice outside of real time, so a hurried game hurries its lights even more.
        float step = ignoredTimeScale ? Clock.RealDelta : Clock.TimeScale * (IgnoredTime ? 1 / FrameRate : Clock.Delta);
        float way = length * step / TotalTime;
        Host.LocalPosition += orient[nowIndex] * way;
        lengthMoved += way;
        if (lengthMoved < progress[nowIndex]) return;
        lengthMoved -= progress[nowIndex];
        nowIndex = (nowIndex + 1) % Polygon.Length;
        Host.LocalPosition = Polygon[nowIndex] + orient[nowIndex] * lengthMoved;
    }
}
