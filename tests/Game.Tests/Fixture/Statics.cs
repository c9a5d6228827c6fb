namespace Tests;

using System.Reflection;
using System.Runtime.CompilerServices;

/// <summary>
/// Puts every static field of the game back to its first value, since the client is one per process. That works because
/// readonly ones never change, all others start as null or as a plain value, and generic types have none.
/// </summary>
public static class Statics
{
    private static readonly Assembly Game = typeof(GameClient.Client).Assembly;
    // Filled by the static constructors of the screen classes, which run only once.
    private const string Descriptors = "BaseUIInfo.BaseUIInfos";

    private static List<(FieldInfo Field, object? First)> Changing = [];

    /// <summary>Before any test can have changed them.</summary>
    [ModuleInitializer]
    internal static void Remember() => Changing = Find();

    public static void Reset()
    {
        foreach (var (field, first) in Changing) field.SetValue(null, first);
    }

    public static IEnumerable<FieldInfo> All =>
        from type in Game.GetTypes()
        where !IsGenerated(type)
        from each in type.GetFields(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly)
        where !each.IsLiteral && !each.Name.StartsWith("<>", StringComparison.Ordinal)
        select each;

    private static bool IsGenerated(Type? type) =>
        type is not null && (type.Name.StartsWith('<') || IsGenerated(type.DeclaringType));

    private static List<(FieldInfo, object?)> Find()
    {
        var fields = All.Where(field => !field.IsInitOnly && !field.DeclaringType!.ContainsGenericParameters).ToList();
        foreach (var type in fields.Select(field => field.DeclaringType!).Distinct())
            RuntimeHelpers.RunClassConstructor(type.TypeHandle);
        return fields.ConvertAll(field => (field, field.GetValue(null)));
    }

    /// <summary>Breaches of the three rules, each with what to do about it.</summary>
    public static IEnumerable<string> Breaches()
    {
        foreach (var field in All)
        {
            var name = $"{field.DeclaringType!.Name}.{field.Name}";
            if (field.DeclaringType.ContainsGenericParameters)
                yield return $"{name}: a generic type keeps no static state; look into a table of a plain class";
            else if (field.IsInitOnly && IsCollection(field.FieldType) && name != Descriptors)
                yield return $"{name}: readonly is for what never changes; use an array or a frozen collection, or make it on first use";
        }
        foreach (var (field, first) in Changing)
            if (first is not (null or string or ValueType))
                yield return $"{field.DeclaringType!.Name}.{field.Name}: starts as {first.GetType().Name}; let it start as null and make it on first use";
    }

    private static bool IsCollection(Type type) =>
        type.Namespace is "System.Collections.Generic" or "System.Collections.Concurrent" or "System.Collections" && type.IsClass;
}
