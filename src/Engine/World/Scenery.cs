namespace Engine;

using System.Numerics;

/// <summary>A scene as it stands: meshes to draw, light and air, and the places that the rules ask for.</summary>
public sealed class Scenery
{
    public required string Name { get; init; }

    /// <summary>All but the landmarks, cut into cells, so that those out of view can be left out.</summary>
    public required IReadOnlyList<MeshData> Meshes { get; init; }

    /// <summary>Meshes of their own that may be drawn see-through, last, when someone stands behind them.</summary>
    public required IReadOnlyList<MeshData> Fading { get; init; }

    public required SceneLight Light { get; init; }
    public required SceneAir Air { get; init; }
    public SceneView? View { get; init; }

    /// <summary>Outlines in x and z inside which one may walk.</summary>
    public required IReadOnlyList<Vector2[]> Walkable { get; init; }

    /// <summary>Where feet stand on walkable ground.</summary>
    public float GroundHeight { get; init; }

    public required IReadOnlyList<SceneBlock> Blocks { get; init; }
    public required IReadOnlyList<SceneSpawn> Spawns { get; init; }

    /// <summary>Named groups of the scene, such as the buildings of a city.</summary>
    public required IReadOnlyList<Landmark> Landmarks { get; init; }
}

/// <summary>Colours are ready to use, with their power worked in.</summary>
/// <param name="Direction">Points towards the sun.</param>
/// <param name="Bounce">Light that comes up from the ground.</param>
/// <param name="Rim">Brightens edges that face away from the eye.</param>
public sealed record SceneLight(Vector3 Direction, Vector3 Sun, Vector3 Sky, Vector3 Bounce, Vector3 Rim);

/// <summary>Fog by distance from the eye, and the sky behind everything.</summary>
public sealed record SceneAir(Vector3 Fog, float FogNear, float FogFar, Vector3 SkyTop, Vector3 SkyLow);

/// <summary>A camera that looks at a place from a distance; angles in degrees.</summary>
public sealed record SceneView(Vector3 At, float Pitch, float Yaw, float Distance, float FieldOfView);

/// <summary>A rectangle in x and z that stops walkers: "wall" always, "door" until it opens.</summary>
public sealed record SceneBlock(string Kind, Vector2 Min, Vector2 Max);

/// <param name="Yaw">Where someone who appears here looks, in degrees.</param>
/// <param name="Radius">How far around the place several may be spread.</param>
public sealed record SceneSpawn(string Name, Vector3 At, float Yaw, float Radius);

public sealed record Landmark(string Name, IReadOnlyList<MeshData> Meshes)
{
    public Vector3 Min => Meshes.Aggregate(new Vector3(float.MaxValue), (min, mesh) => Vector3.Min(min, mesh.Min));
    public Vector3 Max => Meshes.Aggregate(new Vector3(float.MinValue), (max, mesh) => Vector3.Max(max, mesh.Max));
}
