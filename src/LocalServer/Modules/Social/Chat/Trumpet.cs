/*
 * Sells trumpets and sounds them to everyone online. AddMsg takes as many trumpets as there are
 * repeats and hands a Call to Sound, which stores it and pushes it once with its start, end and
 * interval. GetNowMsg and GetHistoryMsg both read that one list, split by time. Residents sound
 * silvery ones by habit without paying, and a mute strikes the player's calls from the list.
 */
namespace LocalServer.Modules;

using System.Text.Json.Nodes;
using LocalServer.Game;

/// <summary>
/// Clients get the number, Gold 0 and Silvery 1, so the order must stay.
/// </summary>
internal enum TrumpetKind { Gold, Silvery }

/// <summary>A message is pushed once, and every client plays its repeats.</summary>
internal sealed class Trumpet : Module, IHears<Muted>
{
    private const int Slot = 10, Interval = 20, MostRepeats = 100, MostBought = 999, KeptPast = 10, ResidentLevel = 40;

    private sealed record Call(string Player, TrumpetKind Kind, string Text, int Times, long Start)
    {
        /// <summary>
        /// Each repeat takes 10 seconds of sounding and 20 of pause: three repeats end 90 seconds
        /// after the start.
        /// </summary>
        public long End() => Start + Times * (Slot + Interval);
    }

    private sealed class Calls { public List<Call> All { get; set; } = []; }

    private List<Call> Known => World.Read<Calls>()?.All ?? [];

    public JsonArray GetNowMsg(Player me) => [Known.Where(call => call.End() > Now).ToJson(ToJson)];

    /// <summary>
    /// A call enters the history once its first 10 seconds are over, even while repeats are still
    /// to come, so it can be in both answers. The newest comes first.
    /// </summary>
    public JsonArray GetHistoryMsg(Player me) => [Known.Where(call => call.Start + Slot < Now).TakeLast(KeptPast).Reverse().ToJson(ToJson)];

    [Needs("Chat.Trumpet")]
    public JsonArray AddMsg(Player me, string text, TrumpetKind kind, int times)
    {
        Check.Range(times, 1, MostRepeats);
        new Receipt(me).Take(ItemOf(kind), times);
        Sound(new Call(me.Id, kind, me.Say(text, ChatLine.Longest), times, Now));
        return [me.Amount(ItemOf(kind))];
    }

    public JsonArray Buy(Player me, TrumpetKind kind, int amount)
    {
        Check.Range(amount, 1, MostBought);
        // Overflow.Refuse is there so that a full bag stops the purchase instead of sending the
        // trumpets elsewhere.
        var bought = new Receipt(me, Overflow.Refuse).Give(ItemOf(kind), amount).Amounts();
        if (kind == TrumpetKind.Gold)
        {
            // The cast comes before the multiplication, so the price is computed in long and can't
            // overflow an int.
            new Receipt(me).Take(ItemType.Gem, (long)amount * Misc.Int("Trumpet.BuyGoldCostGem"));
            return [bought, me.Amount(ItemType.Gem)];
        }
        new Receipt(me).Take(ItemType.Gold, (long)amount * Misc.Int("Trumpet.BuySilveryCostGold"));
        return [bought, .. me.Settled("Gold")];
    }

    public override void Plan(Agenda agenda) => agenda.Habit(seconds: 1500, _ =>
    {
        if (World.AnyResident(ResidentLevel) is { } resident) Sound(new Call(resident.Id, TrumpetKind.Silvery, World.Phrase("Trumpet"), 1, Now));
    });

    /// <summary>
    /// Nothing is pushed here: later requests no longer show the calls, but clients that have one
    /// already aren't told.
    /// </summary>
    void IHears<Muted>.Hear(Muted news) => World.Change<Calls>().All.RemoveAll(call => call.Player == news.Player);

    private static ItemType ItemOf(TrumpetKind kind) => kind == TrumpetKind.Gold ? ItemType.GoldTrumpet : ItemType.SilveryTrumpet;

    private void Sound(Call call)
    {
        var calls = World.Change<Calls>();
        // Running calls stay however many there are, and ended ones only among the last ten. Of 13
        // calls, those at index 3 to 12 stay in any case, and 0 to 2 only while they run.
        calls.All = [.. calls.All.Where((old, index) => old.End() > Now || index >= calls.All.Count - KeptPast), call];
        World.Push(World.Online, "Trumpet.OnMsg", ToJson(call));
    }

    private JsonObject ToJson(Call call) => new()
    {
        ["Player"] = World.Card(call.Player)?.ToJson(),
        ["PlayerName"] = World.Card(call.Player)?.Name,
        ["Type"] = (int)call.Kind,
        ["Msg"] = call.Text,
        ["Interval"] = Interval,
        ["StartTime"] = call.Start,
        ["EndTime"] = call.End(),
        ["PlayTimes"] = call.Times,
    };
}
