namespace Engine;

using System.Numerics;

/// <summary>
/// The moving body of one figure. It is told what plays; bones are worked out only when somebody reads them, for
/// drawing or to hang something on a mount point.
/// </summary>
public sealed class FigurePoser(FigureModel model)
{
    private readonly List<(Clip Clip, float Time, float Weight)> playing = [];
    private readonly Pose pose = new(model.Skeleton.Count), next = new(model.Skeleton.Count);
    private readonly FigureBones bones = new(model);
    private FigureMotion? latest;
    private bool isPosed;

    public FigureModel Model => model;

    /// <summary>Length of what <see cref="WriteBones"/> writes: three rows of four numbers for each bone.</summary>
    public int RowLength => model.Skeleton.Count * 12;

    /// <summary>Forgets what was playing; a figure without a clip stands.</summary>
    public void Clear()
    {
        playing.Clear();
        isPosed = false;
    }

    /// <summary>Adds a clip to the mixture.</summary>
    /// <param name="time">Seconds since its start; loops go on by themselves, others stay at their end.</param>
    /// <param name="weight">Its part in the mixture, against the sum of all.</param>
    public void Add(Clip clip, float time, float weight = 1)
    {
        if (weight > 0)
            playing.Add((clip, time, weight));
        isPosed = false;
    }

    /// <summary>Writes the rows that the shader multiplies vertices with.</summary>
    public void WriteBones(in Matrix4x4 world, Span<float> rows)
    {
        Update();
        for (int bone = 0; bone < model.Skeleton.Count; bone++)
        {
            var matrix = bones.Matrix(new BonePoint(bone, Vector3.Zero)) * world;
            var at = rows.Slice(bone * 12, 12);
            at[0] = matrix.M11;
            at[1] = matrix.M21;
            at[2] = matrix.M31;
            at[3] = matrix.M41;
            at[4] = matrix.M12;
            at[5] = matrix.M22;
            at[6] = matrix.M32;
            at[7] = matrix.M42;
            at[8] = matrix.M13;
            at[9] = matrix.M23;
            at[10] = matrix.M33;
            at[11] = matrix.M43;
        }
    }

    /// <summary>Place and direction of a mount point in the world; its translation is the point itself.</summary>
    public Matrix4x4 Mount(FigureMount mount, in Matrix4x4 world)
    {
        var point = model.Rig.Mounts[(int)mount];
        if (point.Bone < 0) return Matrix4x4.CreateTranslation(point.Place * model.Scale) * world;
        Update();
        return bones.Matrix(point) * world;
    }

    private void Update()
    {
        if (isPosed) return;
        isPosed = true;
        if (playing.Count == 0)
            model.Motion(model.Rig.Stand).Sample(0, pose);
        var total = 0f;
        foreach (var (clip, time, weight) in playing)
        {
            if (latest?.Clip != clip) latest = model.Motion(clip);
            latest.Sample(time, total == 0 ? pose : next);
            if (total > 0)
                pose.Blend(next, weight / (total + weight));
            total += weight;
        }
        bones.Place(pose);
    }
}
