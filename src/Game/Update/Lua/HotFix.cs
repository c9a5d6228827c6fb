using System.Reflection;
using System.Runtime.CompilerServices;
using Engine;

/// <summary>
/// Lets scripts replace single operations. An operation offers it with one line at its beginning:
/// <code>if (HotFix.IsOn() &amp;&amp; HotFix.Replaces(this, [count], out int price)) return price;</code>
/// A script then says <c>hotfix("GameClient.ModShop", "GetPrice", function(shop, count) ... end)</c>. What it calls in there is
/// the operation as it was written.
/// </summary>
[ClosedToScripts]
public static class HotFix
{
    private sealed class Replacement(Type type, LuaFunction function)
    {
        public readonly Type Type = type;
        public readonly LuaFunction Function = function;
        public bool IsRunning;
    }

    private static Dictionary<string, List<Replacement>>? replacements;

    /// <summary>Asked first, so that an operation packs its arguments only when a script wants them.</summary>
    public static bool IsOn([CallerMemberName] string operation = "") => replacements is not null && replacements.ContainsKey(operation);

    /// <param name="target">The object, or the class of a static operation.</param>
    public static bool Replaces(object target, object?[] arguments, [CallerMemberName] string operation = "") => Run(target, arguments, operation, out _);

    public static bool Replaces<T>(object target, object?[] arguments, out T result, [CallerMemberName] string operation = "")
    {
        result = default!;
        if (!Run(target, arguments, operation, out var answer, typeof(T))) return false;
        result = (T)answer!;
        return true;
    }

    /// <summary>A replacement that fails leaves the operation as it was written.</summary>
    private static bool Run(object target, object?[] arguments, string operation, out object? answer, Type? result = null)
    {
        answer = null;
        if (Find(target, operation) is not { IsRunning: false } found) return false;
        found.IsRunning = true;
        try
        {
            answer = target is Type ? found.Function.Call(arguments) : found.Function.Call([target, .. arguments]);
            if (result is not null) answer = found.Function.Runtime.Convert(answer, result);
            return true;
        }
        catch (LuaException e)
        {
            Log.Exception(e, $"{found.Type.Name}.{operation}");
            return false;
        }
        finally
        {
            found.IsRunning = false;
        }
    }

    private static Replacement? Find(object target, string operation)
    {
        // Some operations are asked every frame, so nothing is allocated here.
        if (replacements is null || !replacements.TryGetValue(operation, out var list)) return null;
        foreach (var replacement in list)
            if (target is Type type ? type == replacement.Type : replacement.Type.IsInstanceOfType(target)) return replacement;
        return null;
    }

    /// <summary>From a script: class, operation, function; without a function the operation is again as it was written.</summary>
    internal static object? Replace(object?[] arguments)
    {
        if (arguments is not [string name, string operation, ..]) throw new LuaException("hotfix needs a class, an operation and a function");
        var type = ScriptAccess.Find(name) ?? throw new LuaException($"There is no class {name}");
        if (!Offers(type, operation)) throw new LuaException($"{name}.{operation} cannot be replaced");
        replacements ??= [];
        var list = replacements.Opt(operation);
        list.RemoveAll(r => r.Type == type);
        if (arguments.ElementAtOrDefault(2) is LuaFunction function) list.Add(new Replacement(type, function));
        return null;
    }

    /// <summary>With the scripts their replacements go, too.</summary>
    internal static void Clear() => replacements = null;

    /// <summary>Whether an operation has the line.</summary>
    internal static bool Offers(Type type, string operation) =>
        type.GetMethods(BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance | BindingFlags.Static | BindingFlags.DeclaredOnly)
            .Any(method => (method.Name == operation || method.Name == "get_" + operation) && CallsUs(method));

    private static bool CallsUs(MethodInfo method)
    {
        const byte call = 0x28;
        var code = method.GetMethodBody()?.GetILAsByteArray() ?? [];
        var own = typeof(HotFix).GetMethod(nameof(IsOn))!.MetadataToken;
        for (var i = 0; i + 5 <= code.Length; i++)
            if (code[i] == call && BitConverter.ToInt32(code, i + 1) == own) return true;
        return false;
    }
}
