namespace Engine;

using System.Collections.Concurrent;

/// <summary>The component of each class that was created last, for classes of which one lives at a time: screens, managers, cameras.</summary>
public static class Newest
{
    private static readonly ConcurrentDictionary<Type, Place> Places = new();

    /// <summary>One for each class, and for the whole run: who asks in every frame only reads a field.</summary>
    private sealed class Place(Place? ofBase)
    {
        internal readonly Place? OfBase = ofBase;
        internal Component? Component;
    }

    private static class PlaceOf<T> where T : Component
    {
        internal static readonly Place Its = Find(typeof(T));
    }

    /// <summary>There from before its <c>OnCreated</c> until after its <c>OnDestroyed</c>, shown or not; else null.</summary>
    public static T? Of<T>() where T : Component => (T?)PlaceOf<T>.Its.Component;

    /// <summary>For what makes itself when it is first needed, on an object of its own that outlives every scene.</summary>
    public static T OrNew<T>() where T : Component, new()
    {
        if (Of<T>() is { } live) return live;
        var host = new SceneObject($"{typeof(T).Name}(AUTO)") { SurvivesScenes = true };
        var made = host.Add<T>();
        World.Enter(host);
        return made;
    }

    private static Place Find(Type type) => Places.GetOrAdd(type, static type => new Place(type == typeof(Component) ? null : Find(type.BaseType!)));

    internal static void Add(Component c)
    {
        for (var place = Find(c.GetType()); place is not null; place = place.OfBase) place.Component = c;
    }

    /// <summary>An older one that goes doesn't take its successor with it.</summary>
    internal static void Remove(Component c)
    {
        for (var place = Find(c.GetType()); place is not null; place = place.OfBase)
            if (place.Component == c) place.Component = null;
    }

    internal static void Reset()
    {
        foreach (var place in Places.Values) place.Component = null;
    }
}
