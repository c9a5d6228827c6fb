namespace Engine;

using System.Collections.Concurrent;

/// <summary>The running scene and the frame. Whoever owns the window (or the test) steps it from outside.</summary>
public static class World
{
    internal static readonly List<SceneObject> roots = [];
    private static readonly List<SceneObject> doomedObjects = [];
    private static readonly List<Component> doomedComponents = [];
    private static readonly ConcurrentQueue<Action> finished = new();
    private static double physicsDebt;

    public static IReadOnlyList<SceneObject> Roots => roots;

    /// <summary>Raised after a scene change, when the new scene's objects stand and before their first runs.</summary>
    public static event Action<string>? SceneLoaded;

    /// <summary>Raised for everything that is about to come alive, with its parent set and nothing run yet. Here components can be added.</summary>
    public static event Action<SceneObject>? Entering;

    /// <summary>Raised when the program ends, before anything is taken down.</summary>
    public static event Action? Quitting;

    /// <summary>The program leaves (true) or regains (false) the player's attention: minimised, restored.</summary>
    public static event Action<bool>? Paused;

    /// <summary>The player has turned to another window. This one can still be seen, and runs on.</summary>
    public static event Action? FocusLost;

    public static bool IsQuitting { get; private set; }

    /// <summary>The engine's version.</summary>
    public static string Version => typeof(World).Assembly.GetName().Version!.ToString(3);

    /// <summary>Puts an object with all below it into the running scene, which runs its creation steps.</summary>
    public static SceneObject Enter(SceneObject o, SceneObject? parent = null)
    {
        if (parent is not null) o.SetParent(parent, keepWorld: false);
        if (!o.IsLive) o.EnterScene();
        return o;
    }

    /// <summary>An object of the scene by its name; of several the one nearest to the top.</summary>
    public static SceneObject? Find(string name, bool hiddenToo = false)
    {
        return Among(roots);

        SceneObject? Among(List<SceneObject> objects)
        {
            foreach (var o in objects)
                if (o.Name == name && (hiddenToo || o.Active)) return o;
            foreach (var o in objects)
                if ((hiddenToo || o.Active) && Among(o.children) is { } below) return below;
            return null;
        }
    }

    /// <summary>The first component of a class on any object that is shown.</summary>
    public static T? Find<T>() where T : class
    {
        foreach (var o in roots)
            if (o.GetBelow<T>() is { } found) return found;
        return null;
    }

    /// <summary>Runs an action on the main thread at the start of the next frame. Other threads may call only this and <c>Resources.Load</c>.</summary>
    public static void OnMainThread(Action action) => finished.Enqueue(action);

    public static void Tick(float seconds)
    {
        Clock.Advance(seconds);

        for (int left = finished.Count; left > 0 && finished.TryDequeue(out var action); left--) Guard(action);
        Guard(Scenes.ChangeIfAsked);

        Guard(UiInput.Dispatch);
        Lifecycle.RunStarts();

        physicsDebt += Clock.Delta;
        while (physicsDebt >= Clock.PhysicsStep)
        {
            physicsDebt -= Clock.PhysicsStep;
            Lifecycle.Physics.Run(static c => c.OnPhysicsStep());
            Guard(Contacts.Step);
        }
        Guard(NavAgents.Step);

        Lifecycle.Frame.Run(static c => c.OnFrame());
        Routines.Run(frameEnd: false);
        Delays.Run();
        Guard(Animators.Step);
        Lifecycle.Late.Run(static c => c.OnLateFrame());
        Guard(CameraShake.Step);
        Routines.Run(frameEnd: true);
        Guard(Sketches.Collect);
        Sweep();
    }

    private static void Guard(Action step)
    {
        try { step(); }
        catch (Exception e) { Log.Exception(e); }
    }

    internal static void DestroyLater(SceneObject o)
    {
        if (o.IsDestroyed) return;
        if (o.IsLive) doomedObjects.Add(o);
        else o.DestroyNow();
    }

    internal static void DestroyLater(Component c)
    {
        if (c.Exists()) doomedComponents.Add(c);
    }

    private static void Sweep()
    {
        for (int i = 0; i < doomedObjects.Count; i++) doomedObjects[i].DestroyNow();
        doomedObjects.Clear();
        for (int i = 0; i < doomedComponents.Count; i++)
            if (doomedComponents[i].Exists()) doomedComponents[i].Host.Remove(doomedComponents[i]);
        doomedComponents.Clear();
    }

    /// <summary>Destroys objects at the top, and those that others leave behind while they go.</summary>
    internal static void DestroyRoots(Func<SceneObject, bool> which)
    {
        // An object that leaves a new one behind each time would never let this end.
        for (int round = 0; round < 8 && roots.Exists(o => which(o)); round++)
            foreach (var o in roots.ToArray())
                if (which(o)) o.DestroyNow();
    }

    internal static void RaiseEntering(SceneObject o) => Handlers.Call(Entering, o);

    internal static void RaiseSceneLoaded(string name)
    {
        physicsDebt = 0;
        Handlers.Call(SceneLoaded, name);
    }

    public static void RaisePaused(bool paused) => Handlers.Call(Paused, paused);
    public static void RaiseFocusLost() => Handlers.Call(FocusLost);

    /// <summary>Ends the program after this frame.</summary>
    public static void Quit()
    {
        if (IsQuitting) return;
        IsQuitting = true;
        Handlers.Call(Quitting);
    }

    /// <summary>Takes everything down and forgets it, so that a test starts from nothing.</summary>
    public static void Reset()
    {
        DestroyRoots(static _ => true);
        doomedObjects.Clear();
        doomedComponents.Clear();
        finished.Clear();
        physicsDebt = 0;
        Entering = null;
        SceneLoaded = null;
        Quitting = null;
        Paused = null;
        FocusLost = null;
        IsQuitting = false;
        Lifecycle.Reset();
        Routines.Reset();
        Delays.Reset();
        Scenes.Reset();
        UiInput.Reset();
        Contacts.Reset();
        NavAgents.Reset();
        Animators.Reset();
        CameraShake.Reset();
        Sketches.Reset();
        AudioListener.Reset();
        Clock.Reset();
        Templates.Reset();
        Resources.Reset();
        Preferences.Reset();
        Storage.Reset();
        Sprites.Update = null;
        Links.Reset();
        Reminders.Reset();
        Log.Reset();
    }
}
