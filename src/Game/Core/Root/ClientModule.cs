namespace GameClient;

using Engine;
using NorPlugin.Data.Json;
using NorPlugin.Data.SQLite;

/// <summary>
/// Base of every feature module: a component beside <see cref="Client"/> that lives as long as the program. The client
/// calls the stages; a module overrides those it needs.
/// </summary>
public abstract class ClientModule : Component
{
    private Action? stopListening;

    /// <summary>Reads the module's configuration tables. Every module has its tables before any reads the snapshot.</summary>
    public virtual void InitData(DbAccess db) { }

    /// <summary>Reads the module's part of the login snapshot, which holds the whole state of the player.</summary>
    public virtual void InitInfo(JObject json) { }

    /// <summary>The last step, when every module has its tables and its part of the snapshot.</summary>
    public virtual void InitEnd() { }

    /// <summary>Forgets what <see cref="InitData"/> built.</summary>
    public virtual void ResetData() { }

    /// <summary>Forgets what <see cref="InitInfo"/> built.</summary>
    public virtual void ResetInfo() { }

    /// <summary>Called in <see cref="InitInfo"/>; ends with the snapshot: when another takes its place, and at logout.</summary>
    protected void Listen(Action<EventEnum, object?[]> listener, params EventEnum[] types) => stopListening += Listening.Start(listener, types);

    /// <inheritdoc cref="Listen(Action{EventEnum, object?[]}, EventEnum[])"/>
    protected void Listen(Action listener, params EventEnum[] types) => Listen((_, _) => listener(), types);

    internal void StopListening()
    {
        stopListening?.Invoke();
        stopListening = null;
    }

    protected static void Note(string text) => Client.Note(text);
}
