/*
 * Joins a clip with one figure's stand, hold and stride, and samples the result into a pose. The
 * constructor settles once, bone by bone, where the turn comes from, so that Sample only evaluates
 * tracks at the wrapped time. For a striding clip the constructor ends by playing the clip through
 * Sample and FigureBones to measure the ground speed. After that nothing here changes; what varies
 * from call to call is in the caller's Pose.
 */
namespace Engine;

using System.Numerics;

/// <summary>A clip as one figure plays it: with its bones, its way to carry the weapon and its length of stride.</summary>
internal sealed class FigureMotion
{
    /// <summary>How much of a loose clip's swing reaches arms that carry something.</summary>
    private const float LooseSwing = .3f;
    private const float FlutterSpeed = 9, FlutterAngle = 7, Sag = -.55f;

    private readonly Clip clip;
    private readonly BoneMotion[] bones;
    private readonly ClipTrack? move, aimRight, aimLeft, cape;
    private readonly Pose.Aim carried = Pose.Aim.None;
    private readonly float reach, flutter;
    private readonly int tail;

    public FigureMotion(FigureModel figure, Clip clip)
    {
        this.clip = clip;
        var skeleton = figure.Skeleton;
        bones = new BoneMotion[skeleton.Count];
        for (int i = 0; i < bones.Length; i++)
        {
            var name = skeleton.Name(i);
            var track = clip.Track(name);
            var stand = figure.Rig.Stand.Track(name)?.First ?? Vector3.Zero;
            var isHeld = figure.Rig.Hold.TryGetValue(name, out var held);
            // A bone without a track rests in its hold, or else in the stand. In a loose clip a
            // held bone adds .3 of the track's departure from the stand: with stand 10, hold 40
            // and track 20 it gets 40 + .3 * 10 = 43. Otherwise the track alone counts, even over
            // the hold.
            bones[i] = (track, isHeld) switch
            {
                (null, true) => new BoneMotion(null, held, Vector3.Zero),
                (null, false) => new BoneMotion(null, stand, Vector3.Zero),
                (_, true) when clip.IsLoose => new BoneMotion(track, held - stand * LooseSwing, new Vector3(LooseSwing)),
                _ => new BoneMotion(track, Vector3.Zero, Vector3.One),
            };
            if (name.StartsWith("leg") || name.StartsWith("shin"))
                bones[i] = bones[i].Shortened(figure.Rig.Stride);
        }
        move = clip.Track(Clip.Move);
        aimRight = clip.Track(Clip.AimRight);
        aimLeft = clip.Track(Clip.AimLeft);
        if (clip.IsLoose && figure.Rig.Hold.TryGetValue(Clip.AimRight, out var direction))
            carried = Pose.Aim.At(direction);
        reach = clip.IsTwoHanded && figure.Rig.Grip is not null ? 1 : 0;

        // Stays -1 when the clip moves this bone itself, so that Sample leaves that track alone.
        tail = clip.Track("cape2") is null ? skeleton.IndexOf("cape2") : -1;
        cape = clip.Track("cape");
        // A loop must end where it began, so the flutter takes whole turns.
        flutter = clip.IsLooping
            ? MathF.Max(1, MathF.Round(FlutterSpeed * clip.Length / MathF.Tau)) * MathF.Tau / clip.Length
            : FlutterSpeed;
        // Must come last, since measuring calls Sample, which reads the fields set above.
        if (clip.Strides) GroundSpeed = MeasureGroundSpeed(figure);
    }

    public Clip Clip => clip;

    /// <summary>Metres a second at which a planted foot moves back; 0 for a clip that doesn't stride.</summary>
    public float GroundSpeed { get; }

    /// <summary>
    /// Averages how far low floor points move back in Z per step, then multiplies by steps a
    /// second: .025 a step in a clip of 1.2 seconds gives .025 * 48 / 1.2 = 1.
    /// </summary>
    private float MeasureGroundSpeed(FigureModel figure)
    {
        const int Samples = 48;
        const float Planted = .035f;
        var (pose, body, soles) = (new Pose(figure.Skeleton.Count), new FigureBones(figure), figure.Rig.Floor);
        var before = new Vector3[soles.Length];
        var (way, count) = (0f, 0);
        for (int sample = 0; sample <= Samples; sample++)
        {
            Sample(sample * clip.Length / Samples, pose);
            body.Place(pose);
            for (int i = 0; i < soles.Length; i++)
            {
                var now = body.Point(soles[i]);
                // The first sample has nothing to compare with. Point answers in final size, so
                // the height limit is scaled too.
                if (sample > 0 && now.Y < Planted * figure.Scale && now.Z < before[i].Z)
                {
                    way += before[i].Z - now.Z;
                    count += 1;
                }
                before[i] = now;
            }
        }
        return count == 0 ? 0 : way / count * Samples / clip.Length;
    }

    public void Sample(float time, Pose pose)
    {
        time = clip.Wrap(time);
        for (int i = 0; i < bones.Length; i++)
            pose.Turns[i] = bones[i].At(time);
        // Runs after the loop because it replaces the still turn written there. The bone bends
        // against the cape by .55 of its X angle, with the flutter on top: 20 gives -11, give or
        // take 7.
        if (tail >= 0 && cape is not null)
            pose.Turns[tail] = Angles3.ToRotation(new Vector3(Sag * cape.At(time).X + FlutterAngle * MathF.Sin(time * flutter), 0, 0));
        pose.Move = move?.At(time) ?? Vector3.Zero;
        pose.Reach = reach;
        // The clip's own aim goes before the one from the hold. All these fields are set on each
        // call, so a pose can be used again without clearing.
        pose.Right = aimRight is not null ? Pose.Aim.At(aimRight.At(time)) : carried;
        pose.Left = aimLeft is not null ? Pose.Aim.At(aimLeft.At(time)) : Pose.Aim.None;
    }

    private readonly record struct BoneMotion(ClipTrack? Track, Vector3 Offset, Vector3 Share)
    {
        /// <summary>
        /// Worked out once from Offset, for bones without a track.
        /// </summary>
        private readonly Quaternion still = Angles3.ToRotation(Offset);

        public Quaternion At(float time) => Track is null ? still : Angles3.ToRotation(Offset + Track.At(time) * Share);

        public BoneMotion Shortened(float stride)
        {
            var factor = new Vector3(stride, 1, stride);
            // Built anew rather than with a "with" expression, which would copy the old still turn
            // along with the changed Offset.
            return new BoneMotion(Track, Offset * factor, Share * factor);
        }
    }
}
