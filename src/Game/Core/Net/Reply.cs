namespace GameClient;

using NorPlugin.Data.Json;

/// <summary>The values of an answer, by their places. A server may leave the last ones out: they read as none.</summary>
public readonly struct Reply(JArray values)
{
    public JToken this[int place] => values.Opt(place);
}
