/*
 * Records the callbacks a component receives, so that tests can check their order across objects.
 * The overrides pass a word to Note, which logs it and then runs the action a test has stored
 * under that word. The log is static and shared by the witnesses; Told returns and empties it.
 */
namespace Tests;

using Engine;

/// <summary>Writes down every callback, and does what a test asks of it inside them.</summary>
public class Witness : Component
{
    internal static readonly List<string> Seen = [];

    public string name = "";
    public Witness? friend;
    [State] internal readonly Dictionary<string, Action> does = [];

    internal static string Told()
    {
        var all = string.Join(" ", Seen);
        Seen.Clear();
        return all;
    }

    /// <summary>
    /// Logs before acting, so callbacks set off by the action appear after this one. The entry is
    /// "name.word", with the host's name if the witness has none. A stored action runs again at
    /// each such callback until it is removed.
    /// </summary>
    private void Note(string what)
    {
        Seen.Add((name.Length > 0 ? name : Host.Name) + "." + what);
        if (does.TryGetValue(what, out var action)) action();
    }

    protected internal override void OnCreated() => Note("created");
    protected internal override void OnEnabled() => Note("enabled");
    protected internal override void OnStarted() => Note("started");
    protected internal override void OnPhysicsStep() => Note("physics");
    protected internal override void OnFrame() => Note("frame");
    protected internal override void OnLateFrame() => Note("late");
    protected internal override void OnDisabled() => Note("disabled");
    protected internal override void OnDestroyed() => Note("destroyed");
}
