namespace LocalServer.Modules;

using System.Text.Json.Nodes;
using LocalServer.Game;

/// <summary>The packages and draws of the mall, and what is told of other players' luck in them.</summary>
internal sealed partial class Mall : Module
{
    private const int KeptBroadcasts = 30;

    internal enum MallType { Privilege = 1, LuckyCat, One, Package }

    private sealed record MallBroadcast(long Time, string Nickname, int Amount);

    private sealed class MallNews
    {
        public List<MallBroadcast> Lines { get; set; } = [];
    }

    /// <summary>Whoever has asked is told of later wins as they happen.</summary>
    public JsonArray GetMallBroadcast(Player me, MallType type, int activity, long since)
    {
        World.EnterRoom(me, RoomOf(type));
        var lines = World.Read<MallNews>($"{type}")?.Lines.FindAll(line => line.Time > since) ?? [];
        return [lines.ToJson(line => new JsonObject { ["Time"] = line.Time, ["Nickname"] = line.Nickname, ["Amount"] = line.Amount })];
    }

    public override void Populate()
    {
        SeedLuckyCat();
        OpenLottery(World.Change<Lottery>());
    }

    public override void Plan(Agenda agenda)
    {
        agenda.Habit(90, LetResidentFeedCat);
        agenda.Habit(120, LetResidentBuyShares);
        agenda.Habit(900, LetResidentBuyPackage);
    }

    private static string RoomOf(MallType type) => $"Mall.{type}";

    private void Broadcast(MallType type, string name, int amount)
    {
        var news = World.Change<MallNews>($"{type}");
        news.Lines = [.. news.Lines.Append(new MallBroadcast(Now, name, amount)).TakeLast(KeptBroadcasts)];
    }

    /// <summary>So many residents, of those who have come far enough for the mall.</summary>
    private List<Card> SomeCustomers(int count) => Dice.Some(World.ResidentCards.Where(card => card.Level >= 20), count);
}
