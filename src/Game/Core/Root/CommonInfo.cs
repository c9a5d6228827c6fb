namespace GameClient;

using Engine;

/// <summary>Folders of the player's device.</summary>
public static class CommonInfo
{
    public static string UpdatePath => Storage.DataFolder + "/update/";
    public static string CachePath => Storage.DataFolder + "/cache/";
}
