namespace LocalServer.Game;

/// <summary>What a player has reached, and what that opens to him.</summary>
internal sealed partial class Player
{
    /// <summary>How far he is in a kind of condition; null for kinds that only the client counts.</summary>
    public long? Progress(string kind, string parameter = "") => kind switch
    {
        "PlayerLevel" => LevelSoon,
        "VIPLevel" => VipLevel,
        _ => World.Modules.Select(module => module.Measure(this, kind, parameter)).FirstOrDefault(progress => progress is not null),
    };

    /// <summary>Whether he has a function of the table "SystemFunc".</summary>
    public bool IsOpen(string function)
    {
        var row = Function(function);
        return (row.Text("RequireFunc") is var before && before == "" || IsOpen(before)) && (Meets(row, 1) || Meets(row, 2));
    }

    /// <summary>Refuses when he hasn't. A whole route says so with <see cref="NeedsAttribute"/>.</summary>
    public void Require(string function) => Check.That(IsOpen(function), $"{Function(function).Text("DisplayName")}尚未开启！");

    /// <summary>How many levels he has risen since a function opened that opens with a level.</summary>
    public int LevelsSince(string function) => Math.Max(0, Level - Function(function).Int("RequireGoal_1"));

    private Row Function(string name) => Tables.Find("SystemFunc", "FuncName", name) ?? throw new KeyNotFoundException($"There is no function {name}.");

    private bool Meets(Row function, int slot) => function.Text($"RequireType_{slot}") switch
    {
        "" => true,
        "NotOpen" => false,
        var kind => (Progress(kind, function.Text($"RequireParam_{slot}")) ?? throw new NotSupportedException($"No module measures {kind}."))
            >= function.Int($"RequireGoal_{slot}"),
    };
}
