namespace Desktop.Drawing;

using System.Numerics;
using Engine;
using Raylib_cs;

/// <summary>Turns what the engine holds into one picture. Calls no game code.</summary>
sealed class FramePainter
{
    readonly TextureStore textures = new();
    readonly VertexStream stream = new();
    readonly FlatPainter flat;
    readonly List<Camera> cameras = [];
    readonly List<(UiDrawList List, int First)> lists = [];

    public FramePainter() => flat = new FlatPainter(textures, stream);

    /// <summary>The card's depth runs from -1 to 1, that of the engine's projections from 0 to 1.</summary>
    static readonly Matrix4x4 ToCard = new(1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 2, 0, 0, 0, -1, 1);

    public void Paint()
    {
        textures.NextFrame();
        cameras.Clear();
        cameras.AddRange(Camera.All);
        cameras.Sort(static (a, b) => a.depth.CompareTo(b.depth));

        stream.Clear();
        for (int i = 0; i < cameras.Count; i++)
        {
            if (lists.Count == i) lists.Add((new UiDrawList(), 0));
            var list = lists[i].List;
            UiPainter.Paint(cameras[i], list);
            lists[i] = (list, Gather(list));
        }
        int sketches = Gather(Sketches.DrawList);
        stream.Send();

        Rlgl.Viewport(0, 0, Screen.Width, Screen.Height);
        Raylib.ClearBackground(Raylib_cs.Color.Black);
        Rlgl.DisableBackfaceCulling();
        Rlgl.EnableColorBlend();
        for (int i = 0; i < cameras.Count; i++)
        {
            flat.Begin(cameras[i].View * cameras[i].viewOffset * cameras[i].Projection * ToCard);
            foreach (ref readonly var batch in lists[i].List.Batches) flat.Draw(batch, lists[i].First);
        }
        flat.Begin(Matrix4x4.CreateOrthographicOffCenterLeftHanded(0, Screen.Width, 0, Screen.Height, -1, 1) * ToCard);
        foreach (ref readonly var batch in Sketches.DrawList.Batches) flat.Draw(batch, sketches);
    }

    int Gather(UiDrawList list)
    {
        int first = stream.Count;
        list.Vertices.CopyTo(stream.Take(list.Vertices.Length));
        return first;
    }
}
