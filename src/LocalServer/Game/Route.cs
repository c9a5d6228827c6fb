/*
 * Binds a module's method to a request name by reflection. The constructor checks the signature
 * once, so a parameter type that can't be read fails there and not during a request. Call then
 * reads the JSON arguments by position and invokes the method on the module instance of the
 * player's own world, since a route keeps only the type. It runs inside the transaction of
 * World.Call, where a thrown Refusal drops all changes and becomes the answer.
 */
namespace LocalServer.Game;

using System.Reflection;
using System.Text.Json.Nodes;

/// <summary>One route: turns the request's arguments into the method's parameters, and refuses those of another form.</summary>
internal sealed class Route
{
    private const int LongestList = 1000;

    /// <summary>How an argument becomes a parameter; null when it has another form.</summary>
    private static readonly Dictionary<Type, Func<JsonNode?, object?>> Readers = new()
    {
        [typeof(int)] = node => Int(node),
        [typeof(long)] = node => node.AsLong(),
        [typeof(double)] = node => node.AsNumber(),
        [typeof(string)] = node => node.AsText(),
        [typeof(bool)] = node => node is JsonValue value && value.TryGetValue(out bool flag) ? flag : null,
        [typeof(Pair)] = node => node is JsonArray { Count: 2 } && Int(node[0]) is > 0 and int id && Int(node[1]) is > 0 and int amount
            ? new Pair(id, amount) : null,
        [typeof(JsonArray)] = node => node as JsonArray,
        [typeof(JsonObject)] = node => node as JsonObject,
        [typeof(JsonNode)] = node => node,
    };

    private readonly Type module;
    private readonly MethodInfo method;
    private readonly ParameterInfo[] parameters;
    private readonly string? function;

    public Route(Type module, MethodInfo method)
    {
        this.module = module;
        this.method = method;
        Name = $"{(module.Name.EndsWith("Module") ? module.Name[..^"Module".Length] : module.Name)}.{method.Name}";
        parameters = method.GetParameters();
        function = method.GetCustomAttribute<NeedsAttribute>()?.Function;
        // The first parameter is skipped because Call fills it with the asking player; a Player
        // further on is read from an id.
        if (!parameters.Skip(1).All(p => CanRead(p.ParameterType)) || method.ReturnType != typeof(void) && method.ReturnType != typeof(JsonArray))
            throw new NotSupportedException($"{Name} takes or returns what no request can. Make it internal if it is no route.");
    }

    /// <summary>"Module.Action".</summary>
    public string Name { get; }

    /// <summary>One for each argument of a request.</summary>
    public IReadOnlyList<ParameterInfo> Parameters => parameters[1..];

    public JsonArray Call(Player player, JsonArray arguments)
    {
        if (function is not null) player.Require(function);
        var values = new object?[parameters.Length];
        values[0] = player;
        // Parameter i takes argument i - 1. A missing argument is read as null, and surplus ones
        // are ignored.
        for (int i = 1; i < values.Length; i++)
            values[i] = Read(parameters[i], i <= arguments.Count ? arguments[i - 1] : null, player.World);
        // Without DoNotWrapExceptions a Refusal would arrive wrapped, and World.Run would report a
        // failure instead of the refusal. A void method yields null, which becomes an empty array.
        return (JsonArray?)method.Invoke(player.World.Get(module), BindingFlags.DoNotWrapExceptions, null, values, null) ?? [];
    }

    private static bool CanRead(Type type) =>
        type.IsArray ? CanRead(type.GetElementType()!) : type == typeof(Player) || type.IsEnum || Readers.ContainsKey(Nullable.GetUnderlyingType(type) ?? type);

    private object? Read(ParameterInfo parameter, JsonNode? node, World world)
    {
        // An explicit JSON null takes the default just as a missing argument does.
        if (node is null && parameter.HasDefaultValue) return parameter.DefaultValue;
        // Returned early because null is a valid value here, while the general path refuses it.
        if (parameter.ParameterType == typeof(JsonNode)) return node;
        try
        {
            return Read(parameter.ParameterType, node, world);
        }
        catch (Refusal)
        {
            world.Log($"{Name} refuses what it was sent as {parameter}");
            throw;
        }
    }

    private static object Read(Type type, JsonNode? node, World world)
    {
        // Find takes the player for changing, so the method may alter him too.
        if (type == typeof(Player)) return world.Find(node.AsText() ?? "") ?? throw new Refusal("玩家不存在！");
        if (type.IsEnum) return Int(node) is { } number && Enum.IsDefined(type, number) ? Enum.ToObject(type, number) : throw Refusal.BadRequest;
        if (!type.IsArray) return Readers[Nullable.GetUnderlyingType(type) ?? type](node) ?? throw Refusal.BadRequest;

        // Checked before the array is allocated. One unreadable element refuses the whole list.
        if (node is not JsonArray { Count: <= LongestList } list) throw Refusal.BadRequest;
        var array = Array.CreateInstanceFromArrayType(type, list.Count);
        for (int i = 0; i < list.Count; i++)
            array.SetValue(Read(type.GetElementType()!, list[i], world), i);
        return array;
    }

    /// <summary>
    /// The cast alters a number outside int's range, so the comparison fails: 4294967301 would
    /// become 5, and null is returned.
    /// </summary>
    private static int? Int(JsonNode? node) => node.AsLong() is { } number && number == (int)number ? (int)number : null;
}
