namespace Engine;

using System.Reflection;

/// <summary>Component classes by name, as templates and scripts write them.</summary>
public static class ComponentTypes
{
    private static Dictionary<string, List<Type>>? byName;
    private static HashSet<Assembly>? assemblies;

    /// <summary>Makes the component classes of an assembly known. One inside another class goes by its full name only.</summary>
    public static void Register(Assembly assembly)
    {
        if (byName is null)
        {
            byName = [];
            Register(typeof(Component).Assembly);
        }
        if (!(assemblies ??= []).Add(assembly)) return;
        foreach (var type in assembly.GetTypes())
        {
            if (type.IsAbstract || type.ContainsGenericParameters || !type.IsAssignableTo(typeof(Component))) continue;
            if (!type.IsNested) Enter(type.Name, type);
            if (type.FullName is { } full && full != type.Name) Enter(full.Replace('+', '.'), type);
        }
    }

    private static void Enter(string name, Type type)
    {
        if (!byName!.TryGetValue(name, out var list)) byName[name] = list = [];
        list.Add(type);
    }

    /// <summary>Null when no class has the name; a name that several share must be written with its namespace.</summary>
    public static Type? Find(string name)
    {
        if (byName is null) Register(typeof(Component).Assembly);
        if (!byName!.TryGetValue(name, out var found)) return null;
        return found.Count == 1
            ? found[0]
            : throw new FormatException($"several classes are called {name}: write {string.Join(" or ", found.Select(t => t.FullName))}");
    }
}
