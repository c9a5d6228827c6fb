namespace Engine;

/// <summary>
/// Ground, buildings, light and air of a place. What may be seen through hangs below as pieces of their own, so that
/// a camera can fade each of them, and so do the landmarks, under their names.
/// </summary>
public sealed class SceneryRenderer : Renderer
{
    private static List<SceneryRenderer>? shown;

    [State] private Scenery? content;

    /// <summary>The name of a scene of the world art, such as "bamboo".</summary>
    public string scenery = "";

    public Scenery? Content => content ??= WorldArt.Shipped?.SceneOrNull(scenery);

    /// <summary>Sceneries that are shown now. The first one that a camera sees gives it its light.</summary>
    public static IReadOnlyList<SceneryRenderer> Shown => shown ??= [];

    protected internal override void OnCreated()
    {
        if (Content is not { } place) return;
        foreach (var mesh in place.Fading) Hang("Fading", mesh);
        foreach (var landmark in place.Landmarks)
            foreach (var mesh in landmark.Meshes) Hang(landmark.Name, mesh);
    }

    private void Hang(string name, MeshData mesh) => new SceneObject(name, Host) { Layer = Host.Layer }.Add<PieceRenderer>().Mesh = mesh;

    protected internal override void OnEnabled()
    {
        base.OnEnabled();
        (shown ??= []).Add(this);
    }

    protected internal override void OnDisabled()
    {
        base.OnDisabled();
        shown?.Remove(this);
    }
}
