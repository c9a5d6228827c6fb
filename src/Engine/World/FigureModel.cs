namespace Engine;

using System.Collections.Concurrent;
using System.Numerics;

/// <summary>Places on a figure where effects, labels and weapons hang.</summary>
public enum FigureMount
{
    Head, Body, BodyFront, Foot, LeftHand, RightHand, LeftWeapon, RightWeapon, Custom1, Custom2, Custom3,
}

/// <summary>A point that moves with a bone; bone -1 is the figure's own place.</summary>
internal readonly record struct BonePoint(int Bone, Vector3 Place);

/// <summary>What only the poser needs to know of a figure.</summary>
/// <param name="Floor">Points that may touch the ground; the lowest is put on it.</param>
/// <param name="Mounts">One for each kind of mount point.</param>
/// <param name="Stand">The pose for everything that a clip doesn't move.</param>
/// <param name="Hold">How the weapon is carried: turns by bone name.</param>
/// <param name="Grip">Where the left hand grips the shaft, seen from the weapon.</param>
/// <param name="Stride">Shortens the swing of the legs, so that a robe doesn't tear open.</param>
internal sealed record FigureRig(
    BonePoint[] Floor, BonePoint[] Mounts, Clip Stand, IReadOnlyDictionary<string, Vector3> Hold, Vector3? Grip, float Stride, WeaponHull[] Weapons);

/// <summary>Everything that all copies of a figure share. Does not change once loaded.</summary>
public sealed class FigureModel
{
    private readonly ConcurrentDictionary<Clip, FigureMotion> motions = new();
    private readonly ConcurrentDictionary<string, Clip?> clipsBySlot = new();
    private readonly WorldArt art;
    private readonly Func<Clip, FigureMotion> bind;

    internal FigureModel(FigureRig rig, WorldArt art)
    {
        Rig = rig;
        this.art = art;
        bind = clip => new FigureMotion(this, clip);
    }

    public required string Name { get; init; }
    public required string Title { get; init; }
    public required Skeleton Skeleton { get; init; }
    public required MeshData Mesh { get; init; }

    /// <summary>Size against that of a grown person.</summary>
    public float Scale { get; init; } = 1;

    /// <summary>By slot name: "idle", "run", "attack1" ...</summary>
    public required IReadOnlyDictionary<string, Clip> Clips { get; init; }

    internal FigureRig Rig { get; }

    /// <summary>
    /// The clip for a slot. A figure may know fewer attacks or skills than its owner has slots: higher numbers begin
    /// again with the first. Any other clip is found by its own name, then by the name without a number: "idle0" is "idle". Null when there is none.
    /// </summary>
    public Clip? FindClip(string slot) => clipsBySlot.GetOrAdd(slot, static (name, model) => model.Find(name), this);

    /// <summary>"attack" for "attack1".</summary>
    internal static string KindOf(string slot) => slot.TrimEnd([.. "0123456789"]);

    private Clip? Find(string slot)
    {
        if (Clips.TryGetValue(slot, out var clip)) return clip;
        var kind = KindOf(slot);
        var count = 0;
        while (Clips.ContainsKey(kind + (count + 1)))
            count++;
        if (count > 0 && int.TryParse(slot.AsSpan(kind.Length), out var number) && number > 0) return Clips[kind + ((number - 1) % count + 1)].Named(slot);
        return art.FindMotion(slot) ?? (kind.Length < slot.Length ? Find(kind) : null);
    }

    /// <summary>Metres a second at which a clip carries this figure without its feet gliding; 0 for one that doesn't stride.</summary>
    public float GroundSpeed(Clip clip) => Motion(clip).GroundSpeed;

    internal FigureMotion Motion(Clip clip) => motions.GetOrAdd(clip, bind);
}
