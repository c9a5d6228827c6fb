/*
 * Carries out what a script does to game objects: reading, writing, calling, comparing and
 * describing. Each operation gets an array with the target first and answers an array. Index and
 * Assign settle the target in Target, look the name up with Find, and fall back to array elements
 * and indexers. Methods are registered with the runtime by Bind and known by a number; calling
 * that number lets LuaArguments choose the overload. Find keeps its results by type, static flag
 * and name.
 */
using System.Collections;
using System.Reflection;
using System.Runtime.CompilerServices;

/// <summary>Finds what a script names: fields, properties, methods, entries of a collection. Remembers what it found.</summary>
internal sealed class LuaMembers(LuaRuntime runtime)
{
    /// <summary>
    /// FlattenHierarchy adds inherited static members. Find adds Static or Instance, so a class and
    /// its objects show different members.
    /// </summary>
    private const BindingFlags Public = BindingFlags.Public | BindingFlags.FlattenHierarchy;

    /// <summary>
    /// Holds a FieldInfo, a PropertyInfo, a nested Type, the int number of a method, or null for a
    /// name that was not found. Since the number is kept, a method is registered once for each key.
    /// </summary>
    private readonly Dictionary<(Type, bool, string), object?> known = [];
    private readonly LuaArguments arguments = new();
    /// <summary>
    /// Filled when an object is first asked for a name that it lacks itself, because that means
    /// going through the exported types of two assemblies. Types both abstract and sealed are the
    /// static classes.
    /// </summary>
    private ILookup<string, MethodInfo>? extensions;

    /// <summary>Answers the number of a method, or a value.</summary>
    public object?[] Index(object?[] call)
    {
        var (target, type, isStatic) = Target(call);
        if (call[1] is string name)
            switch (Find(type, isStatic, name))
            {
                // One element means a method number; a value stands second, after a null. A field
                // that holds 5 answers [null, 5] and is not mistaken for method 5.
                case int method: return [method];
                case FieldInfo field: return [null, field.GetValue(target)];
                case PropertyInfo { GetMethod: { } reading }: return [null, HotFix.Call(reading, target, null)];
                case Type nested: return [null, new ClassReference(nested)];
            }
        // The index is used as it comes, so 0 is the first element, not 1.
        if (target is Array array && call[1] is long index) return [null, array.GetValue(index)];
        // Members go before entries: on a dictionary with string keys, "Count" reads the property,
        // while a key that names no member reaches the indexer.
        if (!isStatic && Indexer(type, call[1], out var key) is { CanRead: true } entries) return [null, entries.GetValue(target, [key])];
        throw Missing(type, call[1]);
    }

    public object?[] Assign(object?[] call)
    {
        var (target, type, isStatic) = Target(call);
        var member = call[1] is string name ? Find(type, isStatic, name) : null;
        // Constants and readonly fields fail this test and fall through the other cases, ending in
        // Missing unless an indexer takes the name.
        if (member is FieldInfo { IsInitOnly: false, IsLiteral: false } field) field.SetValue(target, arguments.Convert(call[2], field.FieldType));
        else if (member is PropertyInfo { SetMethod: { IsPublic: true } writing } property)
            HotFix.Call(writing, target, [arguments.Convert(call[2], property.PropertyType)]);
        else if (target is Array array && call[1] is long index) array.SetValue(arguments.Convert(call[2], array.GetType().GetElementType()!), index);
        else if (!isStatic && Indexer(type, call[1], out var key) is { SetMethod.IsPublic: true } entries)
            entries.SetValue(target, arguments.Convert(call[2], entries.PropertyType), [key]);
        else throw Missing(type, call[1]);
        return [];
    }

    /// <summary>Makes an object of a class, or calls what the game gave to be called.</summary>
    public object?[] Call(object?[] call) => call[0] switch
    {
        ClassReference { Type.IsAbstract: false } made when call.Length == 1 && made.Type.IsValueType => [Activator.CreateInstance(made.Type)],
        ClassReference made => arguments.Invoke([.. made.Type.GetConstructors().Where(ScriptAccess.IsOpen)], null, call.AsSpan(1), made.Type.Name),
        Delegate callback => arguments.Invoke([callback.GetType().GetMethod("Invoke")!], callback, call.AsSpan(1), "callback"),
        var other => throw new LuaException($"{other} cannot be called"),
    };

    public object? Convert(object? value, Type type) => arguments.Convert(value, type);

    /// <summary>
    /// Equals compares by value where a type defines it, so two separate boxes of equal structs are
    /// the same to a script. Two nulls are equal too.
    /// </summary>
    public static object?[] Same(object?[] call) => [Equals(call[0], call[1])];
    public static object?[] Describe(object?[] call) => [call[0]?.ToString() ?? ""];

    private static (object? Target, Type Type, bool IsStatic) Target(object?[] call)
    {
        if (call[0] is ClassReference reference) return (null, reference.Type, true);
        var target = call[0] ?? throw new LuaException("The object is gone");
        var type = target.GetType();
        // An object of an internal class is used as the public class that it derives from.
        while (!type.IsVisible && type.BaseType is { } above && above != typeof(object)) type = above;
        // An iterator's hidden class has no public base but object, so the loop above leaves it as
        // it is. It is then used through its interface; one that is both enumerator and enumerable
        // counts as an enumerator.
        if (!type.IsVisible && target is IEnumerator) type = typeof(IEnumerator);
        else if (!type.IsVisible && target is IEnumerable) type = typeof(IEnumerable);
        return ScriptAccess.IsOpen(type) ? (target, type, false) : throw new LuaException($"{type.Name} is closed to scripts");
    }

    private static LuaException Missing(Type type, object? name) => new($"{type.Name} has no member {name}");

    private object? Find(Type type, bool isStatic, string name)
    {
        if (known.TryGetValue((type, isStatic, name), out var member)) return member;
        var found = type.GetMember(name, Public | (isStatic ? BindingFlags.Static : BindingFlags.Instance)).Where(ScriptAccess.IsOpen).ToArray();
        // Properties with index parameters are left out here; Indexer deals with them.
        member = found.FirstOrDefault(m => m is FieldInfo || m is PropertyInfo p && p.GetIndexParameters().Length == 0);
        if (member is null)
        {
            MethodBase[] methods = [.. found.OfType<MethodInfo>()];
            // Extensions are looked up only when the type has no open method of this name, so its
            // own methods hide them. An unknown name gives an empty group, not an error.
            if (methods.Length == 0 && !isStatic) methods = [.. Extensions[name].Where(m => m.GetParameters()[0].ParameterType.IsAssignableFrom(type))];
            if (methods.Length > 0) member = Bind(methods, name);
            else if (isStatic) member = type.GetNestedType(name) is { } nested && ScriptAccess.IsOpen(nested) ? nested : null;
        }
        // A miss is stored as null, and the next lookup returns it without searching again.
        return known[(type, isStatic, name)] = member;
    }

    /// <summary>
    /// Returns the number under which the runtime keeps the call. The methods are all static or all
    /// instance, since Find searches for one sort at a time, so the first speaks for the rest.
    /// </summary>
    private int Bind(MethodBase[] methods, string name)
    {
        MethodBase[] plain = [.. methods.Where(method => !method.ContainsGenericParameters)];
        MethodInfo[] generic = [.. methods.OfType<MethodInfo>().Where(method => method.IsGenericMethodDefinition)];
        return runtime.Add(call =>
        {
            // An instance method takes the object from the first value. For a static one,
            // extensions included, nothing is set apart and all values count as arguments.
            int own = methods[0].IsStatic ? 0 : 1;
            if (own > 0 && (call.Length == 0 || !methods[0].DeclaringType!.IsInstanceOfType(call[0]))) throw new LuaException($"{name} is called with a colon");
            object? target = own > 0 ? call[0] : null;
            // Generic methods are tried first. For an instance method with one type parameter, the
            // call holds the object, the class and then the arguments, which therefore start at 1
            // + 1 = 2.
            foreach (var method in generic)
                if (Closed(method, call.AsSpan(own)) is { } closed)
                    return arguments.Invoke([closed], target, call.AsSpan(own + closed.GetGenericArguments().Length), name);
            return arguments.Invoke(plain, target, call.AsSpan(own), name);
        });
    }

    /// <summary>A generic operation takes its classes before its arguments.</summary>
    private static MethodInfo? Closed(MethodInfo method, ReadOnlySpan<object?> values)
    {
        // Null tells Bind to try the next method. There must be one leading class for each type
        // parameter, in their order.
        var types = new Type[method.GetGenericArguments().Length];
        if (values.Length < types.Length) return null;
        for (int i = 0; i < types.Length; i++)
        {
            if (values[i] is not ClassReference { Type: var type }) return null;
            types[i] = type;
        }
        try
        {
            return method.MakeGenericMethod(types);
        }
        catch (ArgumentException)
        {
            // The class isn't of the kind that the operation asks for.
            return null;
        }
    }

    /// <summary>Much of the engine is offered as extensions.</summary>
    private ILookup<string, MethodInfo> Extensions => extensions ??= (
        from assembly in new[] { typeof(LuaMembers).Assembly, typeof(Engine.Component).Assembly }
        from type in assembly.GetExportedTypes()
        where type.IsAbstract && type.IsSealed && ScriptAccess.IsOpen(type)
        from method in type.GetMethods(BindingFlags.Public | BindingFlags.Static)
        where method.IsDefined(typeof(ExtensionAttribute), false) && ScriptAccess.IsOpen((MemberInfo)method)
        select method).ToLookup(method => method.Name);

    /// <summary>
    /// Takes the first open indexer with a single parameter that accepts the key, whatever the
    /// conversion costs. The converted key is handed out for the access: a list gets the script's
    /// long 2 as the int 2.
    /// </summary>
    private PropertyInfo? Indexer(Type type, object? key, out object? converted)
    {
        foreach (var member in type.GetDefaultMembers())
            if (member is PropertyInfo property && ScriptAccess.IsOpen(member) && property.GetIndexParameters() is [var parameter]
                && arguments.TryConvert(key, parameter.ParameterType, out converted, out _)) return property;
        converted = null;
        return null;
    }
}
