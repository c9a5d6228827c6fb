/*
 * Turns the local bone turns of a pose into turns and places in the figure's own space. Place
 * walks the bones from parent to child, bends the left arm to the shaft, finds the lift that sets
 * the lowest floor point on the ground, and last corrects the weapons. Matrix and Point then read
 * the stored turns, places and lift, so they need a Place call first and answer for the latest
 * pose only.
 */
namespace Engine;

using System.Numerics;

/// <summary>Works out where the bones of a pose are: hand on the shaft, feet on the ground, weapons above it.</summary>
internal sealed class FigureBones
{
    /// <summary>
    /// Added to the forearm in ReachFor, so that the palm and not the wrist comes to the grip.
    /// </summary>
    private const float PalmLength = .03f;

    private readonly FigureModel model;
    private readonly Skeleton skeleton;
    private readonly Quaternion[] turns;
    private readonly Vector3[] places;
    private readonly int leftArm, leftFore, leftHand, leftWeapon, rightWeapon;
    /// <summary>
    /// Height added to all bones in Matrix; places itself stays without it.
    /// </summary>
    private float lift;

    public FigureBones(FigureModel model)
    {
        this.model = model;
        skeleton = model.Skeleton;
        turns = new Quaternion[skeleton.Count];
        places = new Vector3[skeleton.Count];
        leftArm = skeleton.IndexOf("armL");
        leftFore = skeleton.IndexOf("foreL");
        leftHand = skeleton.IndexOf("handL");
        leftWeapon = skeleton.IndexOf("wpnL");
        rightWeapon = skeleton.IndexOf("wpnR");
    }

    /// <summary>Place and direction of a point in the figure's own space, in its final size.</summary>
    public Matrix4x4 Matrix(in BonePoint point)
    {
        var matrix = Matrix4x4.CreateFromQuaternion(turns[point.Bone]) * model.Scale;
        var place = places[point.Bone] + Vector3.Transform(point.Place, turns[point.Bone]);
        matrix.Translation = new Vector3(place.X, place.Y + lift, place.Z) * model.Scale;
        // The multiplication by the scale also reached this element, which must be 1 for a plain
        // transform.
        matrix.M44 = 1;
        return matrix;
    }

    public Vector3 Point(in BonePoint point) => Matrix(point).Translation;

    public void Place(Pose pose)
    {
        // A parent must have a lower index than its children, because its turn and place are read
        // here as already done.
        for (int i = 0; i < turns.Length; i++)
        {
            var parent = skeleton.Parent(i);
            if (parent < 0)
            {
                turns[i] = pose.Turns[i];
                // The height of the move is left out here and comes in through lift.
                places[i] = skeleton.Offset(i) + new Vector3(pose.Move.X, 0, pose.Move.Z);
                continue;
            }
            Follow(i, parent, pose);
            // The aim is a turn in the figure's space, so it is blended in after the parent's turn
            // has been applied. Children further on in the loop follow the aimed weapon.
            if (i == rightWeapon && pose.Right.Weight > 0)
                turns[i] = Quaternion.Slerp(turns[i], pose.Right.Turn, pose.Right.Weight);
            if (i == leftWeapon && pose.Left.Weight > 0)
                turns[i] = Quaternion.Slerp(turns[i], pose.Left.Turn, pose.Left.Weight);
        }
        // Waits for the whole loop, since the grip depends on the final place and turn of the
        // right weapon.
        if (pose.Reach > 0 && model.Rig.Grip is { } grip && leftHand >= 0 && rightWeapon >= 0)
            ReachFor(places[rightWeapon] + Vector3.Transform(grip, turns[rightWeapon]), pose);

        var lowest = float.MaxValue;
        foreach (var (bone, point) in model.Rig.Floor)
            lowest = MathF.Min(lowest, places[bone].Y + Vector3.Transform(point, turns[bone]).Y);
        // The lowest floor point ends up at exactly Move.Y: with lowest at -.04 and a move of .3,
        // lift is .34.
        lift = pose.Move.Y - lowest;
        foreach (var weapon in model.Rig.Weapons)
            turns[weapon.Bone] = weapon.KeepAboveGround(turns[weapon.Bone], places[weapon.Bone].Y + lift);
    }

    private void Follow(int bone, int parent, Pose pose)
    {
        turns[bone] = Quaternion.Normalize(turns[parent] * pose.Turns[bone]);
        // The offset turns with the parent, so a bone's own turn moves its children but not
        // itself.
        places[bone] = places[parent] + Vector3.Transform(skeleton.Offset(bone), turns[parent]);
    }

    /// <summary>Bends the left arm so that its hand comes to a point, or as near as the arm is long.</summary>
    private void ReachFor(Vector3 target, Pose pose)
    {
        var shoulder = places[leftArm];
        float upper = skeleton.Offset(leftFore).Length(), lower = skeleton.Offset(leftHand).Length() + PalmLength;
        // Stopping just short of full length keeps a slight bend, even when the target is out of
        // reach.
        var distance = MathF.Min(Vector3.Distance(target, shoulder), (upper + lower) * .995f);
        var direction = Vector3.Normalize(target - shoulder);
        // Law of cosines for the angle at the shoulder. With upper, lower and distance all .3 it
        // gives .5, which puts the elbow .15 along the line and about .26 to the side.
        var cosine = Math.Clamp((upper * upper + distance * distance - lower * lower) / (2 * upper * distance), -1, 1);
        // The elbow points out and down.
        var pole = Vector3.Transform(new Vector3(-.8f, -.7f, -.25f), turns[skeleton.Parent(leftArm)]);
        // Removing the part along the line leaves a pole at right angles to it, so the elbow lies
        // exactly upper away from the shoulder.
        pole = Vector3.Normalize(pole - direction * Vector3.Dot(pole, direction));
        var elbow = direction * (upper * cosine) + pole * (upper * MathF.Sqrt(1 - cosine * cosine));

        turns[leftArm] = Quaternion.Slerp(turns[leftArm], PointAlong(turns[leftArm], elbow), pose.Reach);
        // The forearm must be placed again before it is aimed, because a partial Reach leaves the
        // elbow short of the computed spot.
        places[leftFore] = shoulder + Vector3.Transform(skeleton.Offset(leftFore), turns[leftArm]);
        var hand = shoulder + direction * distance;
        turns[leftFore] = Quaternion.Slerp(turns[leftFore], PointAlong(turns[leftFore], hand - places[leftFore]), pose.Reach);
        places[leftHand] = places[leftFore] + Vector3.Transform(skeleton.Offset(leftHand), turns[leftFore]);
        turns[leftHand] = turns[leftFore];
        // What hangs on the hand was placed before the hand moved, so it has to follow again.
        for (int i = leftHand + 1; i < turns.Length; i++)
            if (skeleton.Parent(i) == leftHand)
                Follow(i, leftHand, pose);
    }

    /// <summary>Turns a limb, which hangs down at rest, so that it points along a direction.</summary>
    private static Quaternion PointAlong(Quaternion turn, Vector3 direction)
    {
        var from = Vector3.Transform(-Vector3.UnitY, turn);
        direction = Vector3.Normalize(direction);
        var cosine = Vector3.Dot(from, direction);
        // Near the same direction there is nothing to turn; near the opposite one no single axis
        // is given, so the limb's own X axis serves for a half turn.
        return cosine switch
        {
            > .9999f => turn,
            < -.9999f => Quaternion.CreateFromAxisAngle(Vector3.Transform(Vector3.UnitX, turn), MathF.PI) * turn,
            _ => WeaponHull.Between(from, direction) * turn,
        };
    }
}
