namespace Engine;

using System.Numerics;

/// <summary>Turns of all bones against their parents, before anything is known about places. Poses can be mixed.</summary>
public sealed class Pose(int bones)
{
    internal readonly Quaternion[] Turns = new Quaternion[bones];

    /// <summary>Shift of the whole figure; only y lifts it off the ground.</summary>
    internal Vector3 Move;

    /// <summary>How far the left hand is on the shaft, 0 to 1.</summary>
    internal float Reach;

    internal Aim Right, Left;

    /// <summary>Goes from this pose towards another one; 1 takes it over.</summary>
    internal void Blend(Pose other, float weight)
    {
        for (int i = 0; i < Turns.Length; i++)
            Turns[i] = Quaternion.Slerp(Turns[i], other.Turns[i], weight);
        Move = Vector3.Lerp(Move, other.Move, weight);
        Reach = float.Lerp(Reach, other.Reach, weight);
        Right = Right.Blend(other.Right, weight);
        Left = Left.Blend(other.Left, weight);
    }

    /// <summary>A weapon's direction seen from the figure; the weight says how far it replaces that of the hand.</summary>
    internal readonly record struct Aim(Quaternion Turn, float Weight)
    {
        public static Aim None => new(Quaternion.Identity, 0);

        public static Aim At(Vector3 degrees) => new(Angles3.ToRotation(degrees), 1);

        public Aim Blend(Aim other, float weight) => new(
            Weight == 0 ? other.Turn : other.Weight == 0 ? Turn : Quaternion.Slerp(Turn, other.Turn, weight),
            float.Lerp(Weight, other.Weight, weight));
    }
}
