using System.Collections;
using System.Numerics;
using Engine;

/// <summary>Objects that travel together.</summary>
[Record]
public class SubLayer
{
    public SceneObject[] Obj = [];

    /// <summary>Seconds from the start of the show to that of the trip, and of the trip itself.</summary>
    public float Interval, Time = 1;
    public Vector3 StartPos, EndPos;

    [State] internal Vector3 speed;
    [State] internal bool IsReverse;
}

/// <summary>Lets layers of objects travel by, each in its time, and back again if wished.</summary>
public class SubjectShow : Component
{
    public List<SubLayer> layers = [];

    /// <summary>Layers travel back when they have arrived.</summary>
    public bool NeedRev;

    [State] private readonly List<SubLayer> playingLayers = [];

    protected override void OnEnabled() => ForwardPlay();

    public void ForwardPlay() => Play(isReverse: false);
    public void ReversePlay() => Play(isReverse: true);

    private void Play(bool isReverse)
    {
        foreach (var layer in layers) this.StartRoutine(Begin(layer, isReverse));
    }

    private IEnumerator Begin(SubLayer layer, bool isReverse)
    {
        yield return Wait.Seconds(layer.Interval);
        if (playingLayers.Contains(layer)) yield break;
        layer.speed = (layer.EndPos - layer.StartPos) / layer.Time;
        layer.IsReverse = isReverse;
        foreach (var o in layer.Obj)
        {
            o.Active = true;
            o.LocalPosition = isReverse ? layer.EndPos : layer.StartPos;
        }
        playingLayers.Add(layer);
    }

    protected override void OnFrame()
    {
        for (int i = playingLayers.Count - 1; i >= 0; i--)
            if (Move(playingLayers[i])) playingLayers.RemoveAt(i);
    }

    /// <summary>Whether the layer has ended its trip.</summary>
    private bool Move(SubLayer layer)
    {
        // All of a layer travel alike, so they arrive in one frame.
        var (from, to) = layer.IsReverse ? (layer.EndPos, layer.StartPos) : (layer.StartPos, layer.EndPos);
        var step = (layer.IsReverse ? -layer.speed : layer.speed) * Clock.Delta;
        bool isOver = false, turns = false;
        foreach (var o in layer.Obj)
        {
            o.LocalPosition += step;
            if (!IsArrive(o.LocalPosition, from, to)) continue;
            if (!layer.IsReverse && NeedRev)
            {
                o.LocalPosition = to;
                turns = true;
                continue;
            }
            o.Active = false;
            isOver = true;
        }
        if (turns) layer.IsReverse = true;
        return isOver;
    }

    /// <summary>Whether somebody who travels from one place to another has got there on every axis.</summary>
    public static bool IsArrive(Vector3 pos, Vector3 start, Vector3 end)
    {
        for (int axis = 0; axis < 3; axis++)
            if ((end[axis] - pos[axis]) * (end[axis] - start[axis]) > 0) return false;
        return true;
    }
}
