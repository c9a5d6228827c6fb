namespace Engine;

using System.Numerics;
using System.Xml.Linq;

/// <summary>An operation that is called when a clip passes a time, in seconds.</summary>
public readonly record struct ClipEvent(float Time, string Operation);

/// <summary>A motion by bone names, which any figure can play; what its body lacks is left out.</summary>
public sealed class Clip
{
    /// <summary>Tracks that belong to no bone: the shift of the whole figure and the directions of the weapons.</summary>
    internal const string Move = "move", AimRight = "aimR", AimLeft = "aimL";

    private readonly Dictionary<string, ClipTrack> tracks;

    private Clip(string name, Clip other)
    {
        Name = name;
        Length = other.Length;
        IsLooping = other.IsLooping;
        IsLoose = other.IsLoose;
        IsTwoHanded = other.IsTwoHanded;
        Events = other.Events;
        tracks = other.tracks;
        Strides = other.Strides;
    }

    /// <param name="keys">Holds the motion: the clip itself, or the one that it is like.</param>
    internal Clip(XElement element, XElement keys, Clip? stand)
    {
        Name = element.Required("name");
        Length = element.Number("length", 1);
        if (Length <= 0)
            throw element.Fault("length to be more than 0 seconds");
        IsLooping = element.Flag("loop");
        Strides = keys.Flag("strides");
        IsLoose = keys.Flag("loose");
        IsTwoHanded = keys.Flag("two");
        tracks = ReadTracks(keys, stand);
        Events = [.. element.Elements("event")
            .Select(e => new ClipEvent(Share(e) * Length, e.Required("call")))
            .OrderBy(e => e.Time)];
    }

    /// <summary>The slot that the clip fills on its figure, such as "idle" or "attack1"; slots count from 1.</summary>
    public string Name { get; }

    /// <summary>Seconds</summary>
    public float Length { get; }

    public bool IsLooping { get; }
    public IReadOnlyList<ClipEvent> Events { get; }

    /// <summary>Its feet push the ground away, so it has a speed of its own.</summary>
    public bool Strides { get; }

    /// <summary>The arms keep the way the figure carries its weapon and only sway with the clip.</summary>
    internal bool IsLoose { get; }

    /// <summary>The left hand grips the shaft too.</summary>
    internal bool IsTwoHanded { get; }

    internal ClipTrack? Track(string bone) => tracks.GetValueOrDefault(bone);

    internal Clip Named(string name) => new(name, this);

    /// <summary>The time within the clip at which a figure stands after playing for <paramref name="time"/> seconds.</summary>
    internal float Wrap(float time) => IsLooping ? time - MathF.Floor(time / Length) * Length : Math.Clamp(time, 0, Length);

    private static float Share(XElement element) =>
        element.Number("t", 0) is >= 0 and <= 1 and var share ? share : throw element.Fault("t to be a share of the length, 0 to 1");

    private Dictionary<string, ClipTrack> ReadTracks(XElement element, Clip? stand)
    {
        var keys = new Dictionary<string, List<(float Time, Vector3 Value)>>();
        foreach (var key in element.Elements("key"))
            foreach (var value in key.Attributes())
            {
                var bone = value.Name.LocalName;
                if (bone == "t") continue;
                if (!keys.TryGetValue(bone, out var list))
                    keys[bone] = list = [];
                var time = Share(key) * Length;
                if (list.Count > 0 && list[^1].Time >= time)
                    throw key.Fault($"t to be later than in the key before for {bone}");
                list.Add((time, ArtReader.Angles(key, bone, value.Value)));
            }
        foreach (var (bone, list) in keys)
            // A motion that starts without a key for a bone takes it from where it stands.
            if (!IsLooping && list[0].Time > 0 && bone is not (AimRight or AimLeft))
                list.Insert(0, (0, stand?.Track(bone)?.First ?? Vector3.Zero));
        return keys.ToDictionary(pair => pair.Key, pair => new ClipTrack(pair.Value, IsLooping ? Length : 0));
    }
}
