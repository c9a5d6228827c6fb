/*
 * Gives a client the rows of the Broadcast table followed by the stored news. Hear adds each
 * announcement to the Ticker, which keeps the newest 15 texts, and pushes it to everyone online. A
 * player who comes later finds the same texts through GetMsg.
 */
namespace LocalServer.Modules;

using System.Text.Json.Nodes;
using LocalServer.Game;

/// <summary>The standing notices of a table, and the news that other modules announce.</summary>
internal sealed class Broadcast : Module, IHears<Announcement>
{
    private const int Scheduled = 1, Once = 2, Kept = 15;
    private const long Year = 365 * Calendar.Day;

    private sealed class Ticker { public List<string> News { get; set; } = []; }

    public JsonArray GetMsg(Player me) =>
        [Tables["Broadcast"].Select(Standing).Concat((World.Read<Ticker>()?.News ?? []).Select(Entry)).ToJson(entry => entry)];

    void IHears<Announcement>.Hear(Announcement news)
    {
        var ticker = World.Change<Ticker>();
        ticker.News = [.. ticker.News.Append(news.Text).TakeLast(Kept)];
        World.Push(World.Online, "Broadcast.OnMsg", Entry(news.Text));
    }

    public override void Populate() => World.Raise(new Announcement("云起山河，群侠毕至。欢迎少侠踏入江湖！"));

    private static JsonObject Entry(string text) => new() { ["Type"] = Once, ["Msg"] = text };

    /// <summary>
    /// The period is computed afresh on each request and runs 365 days from that moment, so a row
    /// never reaches a client already expired.
    /// </summary>
    private JsonObject Standing(Row row) => new()
    {
        ["Type"] = Scheduled,
        ["ID"] = row.Id,
        ["Msg"] = row.Text("Text"),
        ["Interval"] = row.Int("Interval"),
        ["StartTime"] = Now,
        ["EndTime"] = Now + Year,
    };
}
