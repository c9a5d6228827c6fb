/*
 * Looks up component methods by name through reflection, from the component's class upwards and
 * stopping short of Component. Those without arguments become delegates, cached by type and name;
 * those with one argument are looked up and invoked anew each time. An operation that throws is
 * logged and still counts as found.
 */
namespace Engine;

using System.Collections.Concurrent;
using System.Reflection;

/// <summary>Calls operations of components by name, for whoever only knows the name: clips, scripts, the platform.</summary>
[ClosedToScripts]
public static class Operations
{
    private const BindingFlags Any = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic;
    private static readonly ConcurrentDictionary<(Type, string), Action<Component>?> Plain = new();

    /// <summary>Calls the operation on every component of an object that has it, and says whether there was one.</summary>
    public static bool Call(SceneObject o, string operation)
    {
        bool any = false;
        for (int i = 0; i < o.components.Count; i++)
        {
            var c = o.components[i];
            // A missing operation is cached as null, so its search isn't repeated either.
            if (!c.Exists() || Plain.GetOrAdd((c.GetType(), operation), Bind) is not { } call) continue;
            any = true;
            try { call(c); }
            catch (Exception e) { Log.Exception(e, c); }
        }
        return any;
    }

    /// <summary>The same with one argument, on operations that take its type.</summary>
    public static bool Call(SceneObject o, string operation, object argument)
    {
        bool any = false;
        // Walks a copy, so the operation may add or remove components; Exists() skips those
        // destroyed on the way.
        foreach (var c in o.components.ToArray())
        {
            if (!c.Exists() || Find(c.GetType(), operation, argument.GetType()) is not { } method) continue;
            any = true;
            try { method.Invoke(c, [argument]); }
            catch (TargetInvocationException e) { Log.Exception(e.InnerException ?? e, c); }
        }
        return any;
    }

    internal static void CallNearest(SceneObject o, string operation)
    {
        // The condition does the work: it climbs until one object has the operation.
        for (var at = o; at is not null && !Call(at, operation); at = at.Parent) { }
    }

    private static MethodInfo? Find(Type type, string operation, params Type[] arguments)
    {
        // GetMethod on a subclass doesn't return private methods of its bases, so each level is
        // searched by itself; the most derived match wins.
        for (var t = type; t is not null && t != typeof(Component); t = t.BaseType)
            if (t.GetMethod(operation, Any | BindingFlags.DeclaredOnly, arguments) is { } method) return method;
        return null;
    }

    /// <summary>
    /// A method that returns a value counts as missing here.
    /// </summary>
    private static Action<Component>? Bind((Type type, string operation) key) =>
        Find(key.type, key.operation) is { } method && method.ReturnType == typeof(void)
            ? typeof(Operations).GetMethod(nameof(Open), BindingFlags.Static | BindingFlags.NonPublic)!.MakeGenericMethod(method.DeclaringType!)
                .Invoke(null, [method]) as Action<Component>
            : null;

    private static Action<Component> Open<T>(MethodInfo method) where T : Component
    {
        // The delegate takes its instance as the argument; T is the declaring class, so the cast
        // holds for its subclasses.
        var call = method.CreateDelegate<Action<T>>();
        return c => call((T)c);
    }
}
