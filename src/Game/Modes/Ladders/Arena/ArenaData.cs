namespace GameClient;

using System.Globalization;
using System.Numerics;
using NorPlugin.Data.SQLite;

/// <summary>A ground of the arena, and from where its fights are seen.</summary>
public class ArenaData : MapData
{
    /// <summary>From the first hero to the camera.</summary>
    public Vector3 CamPosOffset { get; }
    public Vector3 CamRotOffset { get; }

    public ArenaData(DbReader row)
    {
        MapID = (int)row.GetValue("ID");
        SceneName = row.OptValue("SceneName", "");
        BgMusic = row.OptValue("BgMusic", "");
        CamPosOffset = Read("CameraPos");
        CamRotOffset = Read("CameraRot");

        Vector3 Read(string column) =>
            new(Array.ConvertAll(((string)row.GetValue(column)).Split('|'), part => float.Parse(part, CultureInfo.InvariantCulture)));
    }
}
