namespace Engine;

/// <summary>The component of each class that was created last, for classes of which one lives at a time: screens, managers, cameras.</summary>
public static class Newest
{
    private static readonly Dictionary<Type, Component> ByClass = [];

    /// <summary>There from before its <c>OnCreated</c> until after its <c>OnDestroyed</c>, shown or not; else null.</summary>
    public static T? Of<T>() where T : Component => (T?)ByClass.GetValueOrDefault(typeof(T));

    internal static void Add(Component c)
    {
        for (var type = c.GetType(); type != typeof(Component); type = type.BaseType!) ByClass[type] = c;
    }

    /// <summary>An older one that goes doesn't take its successor with it.</summary>
    internal static void Remove(Component c)
    {
        for (var type = c.GetType(); type != typeof(Component); type = type.BaseType!)
            if (ByClass.GetValueOrDefault(type) == c) ByClass.Remove(type);
    }

    internal static void Reset() => ByClass.Clear();
}
