namespace LocalServer.Game;

using System.Reflection;
using System.Text.Json.Nodes;

/// <summary>
/// A module of the game server. Every public method that takes a <see cref="Player"/> first is a route:
/// the request "Bag"/"Sell" calls <c>Sell</c> of the class <c>Bag</c> with the request's arguments,
/// and gets back the returned values. A class may end in "Module" where its plain name is taken.
/// </summary>
internal abstract class Module
{
    public World World { get; set; } = null!;

    /// <summary>Every route of every module, by "Module.Action".</summary>
    public static Dictionary<string, Route> Routes(World world)
    {
        Dictionary<string, Route> routes = [];
        foreach (var type in typeof(Module).Assembly.GetTypes().Where(t => t.IsSubclassOf(typeof(Module))))
        {
            var module = (Module)Activator.CreateInstance(type)!;
            module.World = world;
            var name = type.Name.EndsWith("Module") ? type.Name[..^"Module".Length] : type.Name;
            foreach (var method in type.GetMethods(BindingFlags.Public | BindingFlags.Instance | BindingFlags.DeclaredOnly))
                if (method.GetParameters() is [{ ParameterType: var first }, ..] && first == typeof(Player))
                {
                    Route route = new(module, method);
                    if (!route.IsCallable)
                        throw new NotSupportedException($"{name}.{method.Name} takes what no request can give.");
                    routes.Add($"{name}.{method.Name}", route);
                }
        }
        return routes;
    }
}

/// <summary>One route: turns the request's arguments into the method's parameters.</summary>
internal sealed class Route(Module module, MethodInfo method)
{
    /// <summary>How an argument becomes a parameter; none when it has another form.</summary>
    private static readonly Dictionary<Type, Func<JsonNode?, object?>> readers = new()
    {
        [typeof(int)] = node => node.AsLong() is { } number && number == (int)number ? (int)number : null,
        [typeof(long)] = node => node.AsLong(),
        [typeof(string)] = node => node.AsText(),
        [typeof(bool)] = node => node is JsonValue value && value.TryGetValue(out bool flag) ? flag : null,
        [typeof(JsonArray)] = node => node as JsonArray,
        [typeof(JsonObject)] = node => node as JsonObject,
        [typeof(JsonNode)] = node => node,
    };

    private readonly ParameterInfo[] parameters = method.GetParameters();

    /// <summary>False when some parameter has a type that no argument can become.</summary>
    public bool IsCallable => parameters.Skip(1).All(p => readers.ContainsKey(p.ParameterType));

    public JsonArray Call(Player player, JsonArray arguments)
    {
        var values = new object?[parameters.Length];
        values[0] = player;
        for (var i = 1; i < values.Length; i++)
            values[i] = Read(parameters[i], i <= arguments.Count ? arguments[i - 1] : null);
        return (JsonArray?)method.Invoke(module, BindingFlags.DoNotWrapExceptions, null, values, null) ?? [];
    }

    private static object? Read(ParameterInfo parameter, JsonNode? node)
    {
        var value = readers[parameter.ParameterType](node);
        if (value is not null || parameter.ParameterType == typeof(JsonNode))
            return value;
        return parameter.HasDefaultValue ? parameter.DefaultValue : throw new Refusal("请求参数错误！");
    }
}
