using System.Reflection;
using Engine;

/// <summary>
/// Lets scripts replace single operations: <c>hotfix("GameClient.ModShop", "GetPrice", function(shop, count) ... end)</c>.
/// The build has given each operation its first lines, which look here for a <see cref="Replacement"/>.
/// </summary>
[ClosedToScripts]
public static class HotFix
{
    private const BindingFlags Declared =
        BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance | BindingFlags.Static | BindingFlags.DeclaredOnly;

    /// <summary>By the operation's place in its module.</summary>
    private static Dictionary<(Module, int), Replacement>? replacements;

    /// <summary>From a script: class, operation, function; without a function the operation is again as it was written.</summary>
    internal static object? Replace(object?[] arguments)
    {
        if (arguments is not [string name, string operation, ..]) throw new LuaException("hotfix needs a class, an operation and a function");
        var type = ScriptAccess.Find(name) ?? throw new LuaException($"There is no class {name}");
        var places = Places(type, operation);
        if (places.Count == 0) throw new LuaException($"{name} has no operation {operation} that can be replaced");
        foreach (var (method, place) in places)
            if (arguments.ElementAtOrDefault(2) is LuaFunction function) Put(new Replacement(method, place, function));
            else Drop(method);
        return null;
    }

    /// <summary>Calls an operation for a script. Within its own replacement it runs as it was written.</summary>
    internal static object? Call(MethodBase method, object? target, object?[]? arguments) =>
        replacements is not null && replacements.TryGetValue(KeyOf(method), out var replacement)
            ? replacement.CallWritten(method, target, arguments)
            : method.Invoke(target, arguments);

    /// <summary>With the scripts their replacements go, too.</summary>
    internal static void Clear()
    {
        foreach (var replacement in replacements?.Values.ToList() ?? []) Drop(replacement.Operation);
    }

    internal static void Drop(MethodBase method)
    {
        if (replacements?.Remove(KeyOf(method), out var dropped) == true) dropped.Place.SetValue(null, null);
    }

    private static void Put(Replacement replacement)
    {
        replacements ??= [];
        replacements[KeyOf(replacement.Operation)] = replacement;
        replacement.Place.SetValue(null, replacement);
    }

    private static (Module, int) KeyOf(MethodBase method) => (method.Module, method.MetadataToken);

    /// <summary>All operations of the name, or the property's reading, each with the field that it asks.</summary>
    private static List<(MethodInfo Method, FieldInfo Place)> Places(Type type, string operation) =>
    [
        .. from method in type.GetMethods(Declared)
           where method.Name == operation || method.Name == "get_" + operation
           let place = PlaceOf(method)
           where place is not null
           select (method, place),
    ];

    private static FieldInfo? PlaceOf(MethodInfo method)
    {
        const byte LoadStaticField = 0x7E;
        var code = method.GetMethodBody()?.GetILAsByteArray();
        if (code is not [LoadStaticField, _, _, _, _, ..]) return null;
        var field = method.Module.ResolveField(BitConverter.ToInt32(code, 1), method.DeclaringType!.GetGenericArguments(), null);
        return field?.FieldType == typeof(Replacement) ? field : null;
    }
}
