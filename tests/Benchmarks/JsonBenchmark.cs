/*
 * Builds a JSON text just over two million characters long and times JToken.Parse against JsonNode
 * twice, as JsonNode makes its children only when they are asked for. The first ratio makes it
 * build them all through Visit, the second leaves them unbuilt.
 */
namespace Benchmarks;

using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;
using NorPlugin.Data.Json;

/// <summary>Reads a login snapshot of 2 MB with our tree and with the platform's.</summary>
internal class JsonBenchmark : IBenchmark
{
    public void Run()
    {
        var text = Snapshot();
        var whole = Measure.Ratio(() => JToken.Parse(text), () => Visit(JsonNode.Parse(text)));
        var lazy = Measure.Ratio(() => JToken.Parse(text), () => JsonNode.Parse(text));
        Console.WriteLine($"json: reading {text.Length / 1e6:0.0} MB takes {whole:0.00} of JsonNode's time (at most 0.7)"
            + $" and {lazy:0.00} of the time before its nodes exist");
    }

    /// <summary>
    /// The sum itself means nothing; it forces every node into being. A JSON null arrives as a null
    /// node and adds 0.
    /// </summary>
    private static int Visit(JsonNode? node) => node switch
    {
        JsonObject o => o.Sum(member => Visit(member.Value)),
        JsonArray a => a.Sum(Visit),
        JsonValue v => (int)v.GetValueKind(),
        _ => 0,
    };

    private static string Snapshot()
    {
        var text = new StringBuilder("{\"Heros\":[");
        // The length is checked before each hero, so the last one is whole and the text ends
        // slightly beyond the limit.
        for (int i = 0; text.Length < 2_000_000; i++)
            text.Append(i == 0 ? "" : ",").Append($$"""
                {"ID":{{8000 + i}},"Level":{{i % 100}},"Exp":{{i * 131L}},"Name":"Hero number {{i}}","Locked":false,"Rate":{{i % 7}}.25,"Equips":[{{i}},{{i + 1}},0,0,12,{{i}}],"Skills":{"1":[3,120],"2":[1,0]},"Talent":null}
                """);
        return text.Append("]}").ToString();
    }
}
