using System.Diagnostics.CodeAnalysis;
using Engine;

/// <summary>
/// Base of a scene's managers: the last one created is <see cref="Ins"/>. It never makes itself. Where none may be
/// live, ask <c>Ins.Exists()</c>.
/// </summary>
public abstract class Singleton<T> : Component where T : Singleton<T>
{
    [NotNull]
    public static T? Ins => Singletons.Find(typeof(T)) as T ?? null!;

    protected override void OnCreated() => Singletons.Add(typeof(T), (T)this);
    protected override void OnDestroyed() => Singletons.Remove(typeof(T), this);
}

internal static class Singletons
{
    private static Dictionary<Type, Component>? live;

    public static Component? Find(Type type) => live?.GetValueOrDefault(type);
    public static void Add(Type type, Component instance) => (live ??= [])[type] = instance;

    /// <summary>An older one that goes must not take its successor with it.</summary>
    public static void Remove(Type type, Component instance)
    {
        if (Find(type) == instance) live!.Remove(type);
    }
}
