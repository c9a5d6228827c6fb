namespace Engine;

/// <summary>Scenes by name. A scene is a template below "Scenes/", or one held by an open resource pack.</summary>
public static class Scenes
{
    private static string? wanted;
    private static Action? whenLoaded;
    private static List<Func<string, SceneObject?>>? sources;

    public static string Current { get; private set; } = "";

    /// <summary>Asked before the built-in scenes, newest first: scenes from downloaded packs.</summary>
    public static void AddSource(Func<string, SceneObject?> source) => (sources ??= []).Insert(0, source);

    public static bool CanLoad(string name) => Template(name) is not null;

    private static SceneObject? Template(string name)
    {
        foreach (var source in sources ?? [])
            if (source(name) is { } scene) return scene;
        return Resources.Load<SceneObject>("Scenes/" + name);
    }

    /// <summary>
    /// Changes the scene at the start of the next frame: the old scene's objects are gone before the new ones are made.
    /// The call that comes last wins.
    /// </summary>
    public static void Load(string name, Action? onLoaded = null)
    {
        wanted = name;
        whenLoaded = onLoaded;
    }

    internal static void ChangeIfAsked()
    {
        if (wanted is not { } name) return;
        var done = whenLoaded;
        wanted = null;
        whenLoaded = null;

        var template = Template(name);
        if (template is null)
        {
            Log.Error($"There is no scene {name}");
            return;
        }
        World.DestroyRoots(static o => !o.SurvivesScenes);

        Clock.SceneChanged();
        Current = name;
        var scene = Templates.Copy(template);
        World.Enter(scene);
        World.RaiseSceneLoaded(name);
        done?.Invoke();
    }

    internal static void Reset()
    {
        wanted = null;
        whenLoaded = null;
        sources = null;
        Current = "";
    }
}
