namespace GameClient;

using Engine;

/// <summary>A place on one of the maps over which the ring quest leads. Where the hero stands is only remembered on the device.</summary>
public readonly record struct RingPlace(int Map, int Index)
{
    public const int Maps = 6, PerMap = 4;

    public static RingPlace Stored
    {
        get => new(Math.Clamp(Preferences.GetInt(Key("MapIndex")), 0, Maps - 1), Math.Clamp(Preferences.GetInt(Key("StartPosIndex")), 0, PerMap - 1));
        set
        {
            Preferences.SetInt(Key("MapIndex"), value.Map);
            Preferences.SetInt(Key("StartPosIndex"), value.Index);
        }
    }

    public string Name => Client.RingTask.Places[Map * PerMap + Index].Name;
    public SpriteData Icon => Client.RingTask.Places[Map * PerMap + Index].Icon;

    /// <summary>Where a task that begins here ends: at the map's next place, or after a long journey at the first of the next map.</summary>
    public RingPlace After(RingTaskData task) => task.Time >= ModRingTask.ChangeMapTime ? new((Map + 1) % Maps, 0) : new(Map, (Index + 1) % PerMap);

    internal static string Key(string name) => Client.Me.PlayerID + name;
}
