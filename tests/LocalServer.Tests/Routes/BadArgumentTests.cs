/*
 * Searches for routes that accept bad arguments, store nonsense or pay twice. For each route and
 * player, Try sets a scene, lets FindValid guess arguments until a rehearsal accepts them, passes
 * spoiled copies to Judge, and finally sends the valid request and hands it to Repeat. Rehearsals
 * report a refusal or the records that would be rewritten, and CheckHarm and Balance work on these
 * records. Faults are collected instead of thrown, so one run reports them together with logged
 * errors and with routes that took no request.
 */
namespace Tests.Routes;

using System.Text.Json;
using System.Text.Json.Nodes;
using LocalServer;
using LocalServer.Game;
using Xunit.Abstractions;

/// <summary>
/// Three players of level 60 call every route there is, until each has taken a request. Of that request one thing after the other is spoiled,
/// and then it is sent twice. A new route is tried by itself; where that fails, <see cref="Guess"/> or <see cref="Scenes"/> needs a line for it.
/// ROUTE_ROUNDS=5 spoils every request of so many rounds, ROUTE_SEED draws others.
/// </summary>
public sealed class BadArgumentTests(ITestOutputHelper output) : ServerTest
{
    /// <summary>
    /// Guesses are drawn by the handful: 25 in all make five batches of five, each batch from one
    /// look at the player.
    /// </summary>
    private const int MostRounds = 60, Guesses = 25, Handful = 5;

    /// <summary>The short run tries so many in a hundred of the odd values.</summary>
    private const int OddShare = 15;

    /// <summary>No amount comes near it. Time stamps and the ids of rounds lie above it.</summary>
    private const long Huge = 1 << 30;

    /// <summary>These take no request from anybody.</summary>
    private static readonly string[] Closed = ["Equip.GM_GenerateEquip", "Equip.GM_SetEquipAttribute", "Maze.GM_UnlockMaze", "System.GM_ResetAll"];

    /// <summary>
    /// At 0 the run is the short one: it spoils only the first accepted request of each route and
    /// ends once each has been taken.
    /// </summary>
    private readonly int longRounds = Setting("ROUTE_ROUNDS", 0);
    private readonly Random dice = new(Setting("ROUTE_SEED", 1));
    private readonly SortedDictionary<string, string> faults = [];
    /// <summary>
    /// Holds the routes still waiting for an accepted request, each with its latest telling
    /// refusal. Try removes them, the rounds go on while any are left, and leftovers fail the test
    /// with that refusal as a hint.
    /// </summary>
    private readonly Dictionary<string, string> untaken = Catalogue.Own.Routes.Keys.Except(Closed).ToDictionary(name => name, _ => "");
    private readonly SortedDictionary<string, int> counts = [];
    private Stage stage = null!;
    private string[] players = [];

    [Fact]
    public void Every_route_refuses_bad_arguments_without_an_error_or_a_change()
    {
        Population = Population.Quiet;
        // The field serves the helpers, and the local variable sees to it that the stage is
        // disposed at the end.
        using var opened = stage = new Stage(Server, State);
        // The third player stays one level below the one named in Arena.NoCDAtVIPLevel, so that
        // waiting times are met as well.
        var (topVip, vipWhoWaits) = (stage.World.Tables["VIP"].Length - 1, stage.World.Tables.Misc.Int("Arena.NoCDAtVIPLevel") - 1);
        players = [NewPlayer(topVip), NewPlayer(topVip), NewPlayer(vipWhoWaits)];
        // Two routes need a player in a special state: one who has signed up but not begun, and
        // one without a home. Neither joins the regular players.
        var (newcomer, homeless) = (Server.SignUp().UserId, NewPlayer(topVip));
        stage.Send(newcomer, "System.Login");
        Try(Catalogue.Own.Routes["Hero.FirstUnlockHero"], newcomer);
        stage.Arrange(homeless, me => me.State.Remove("Home"));
        Try(Catalogue.Own.Routes["Home.CreateHome"], homeless);

        // The && binds first. With ROUTE_ROUNDS=5 five rounds run in any case, and after them, up
        // to 60, only while some route is untaken.
        for (int round = 0; round < longRounds || untaken.Count > 0 && round < MostRounds; round++)
        {
            var modules = Catalogue.Own.Routes.Values.GroupBy(route => route.Name.Split('.')[0]);
            // The conditions are evaluated as the loops advance. In the short run, once the first
            // player has got all routes of a module taken, the others skip it. Routes already
            // taken still come along two times in three, since they may bring about what the rest
            // need.
            foreach (var routes in modules)
                foreach (var player in players.Where(_ => round < longRounds || routes.Any(route => untaken.ContainsKey(route.Name))))
                    foreach (var route in routes.Where(route => untaken.ContainsKey(route.Name) || dice.Next(3) > 0))
                        Try(route, player);
            Count("rounds");
            // The steps are 6 and 40 minutes, 5 hours and 25 hours, the last being longer than a
            // day. The players log in again after each.
            Clock.Pass(TimeSpan.FromMinutes(dice.Pick([6, 40, 300, 1500])));
            foreach (var player in players) stage.Send(player, "System.Login");
        }

        output.WriteLine($"{Catalogue.Own.Routes.Count} routes; {string.Join(", ", counts.Select(count => $"{count.Key}: {count.Value}"))}");
        // Logged errors are cut to five lines, and those with the same text before the first "["
        // are told once.
        var errors = Log.Split("Error: ").Skip(1).Select(error => string.Join('\n', error.Split('\n').Take(5))).DistinctBy(error => error.Split('[')[0]);
        string[] all = [.. errors, .. faults.Values, .. untaken.Select(route => $"{route.Key} took no request: {route.Value}")];
        Assert.True(all.Length == 0, string.Join('\n', all));
    }

    private string NewPlayer(int vip)
    {
        var player = Server.SignUp().UserId;
        Server.Begin(TestClient.World, player, level: 60);
        stage.Arrange(player, me =>
        {
            me.Profile["VipPaidGem"] = 0;
            new Receipt(me).Give(ItemType.VipLevel, vip);
            // Leaves 20 places of each bag unopened, so that there is still room to buy. A bag
            // with 200 places at most and 50 at first gets 130 extra.
            foreach (var bag in stage.World.Tables["Bag"]) me.RoomsOf(bag)["ExtendRoom"] = bag.Int("MaxRoom") - bag.Int("BaseRoom") - 20;
        });
        stage.Send(player, "System.Login");
        return player;
    }

    private void Try(Route route, string player)
    {
        string[] companions = [.. players.Except([player])];
        var scenes = new Scenes(stage, Clock, player, companions);
        // An untaken route needs its scene each time; otherwise a scene is set in one case of
        // three, so that routes also meet whatever state earlier requests left.
        if (untaken.ContainsKey(route.Name) || route.Name == "WorldBoss.Start" || dice.Next(3) == 0) scenes.SetFor(route.Name);
        stage.Send(player, "System.TimeStamp");
        if (FindValid(route, player, companions, scenes) is not { } valid) return;
        // Remove has to stand first: it is true only at the first accepted request, and behind the
        // other condition it would be skipped in long runs, leaving the route untaken.
        if (untaken.Remove(route.Name) || longRounds > 0)
            foreach (var spoiled in new Spoiler(stage, valid, companions[0], dice).All())
                if (longRounds > 0 || spoiled.Flaw != Flaw.Odd || dice.Chance(OddShare)) Judge(spoiled);
        // The valid request is sent only after its spoiled copies, which were thus tried before it
        // could use up what it needs.
        if (stage.Send(valid).Code() == 0) Repeat(valid);
    }

    private Request? FindValid(Route route, string player, string[] companions, Scenes scenes)
    {
        // The batches are lazy: five more guesses are drawn only when the earlier ones have
        // failed. A route without parameters gets one batch, which DistinctBy reduces to a single
        // request.
        var guesses = Enumerable.Range(0, route.Parameters.Count == 0 ? 1 : Guesses / Handful)
            .SelectMany(_ => stage.Peek(player, me => Enumerable.Range(0, Handful).Select(_ => GuessFor(me)).ToList()) ?? []);
        foreach (var request in guesses.DistinctBy(Wire.Text).Select(arguments => new Request(player, route, arguments)))
        {
            var outcome = stage.Rehearse(request);
            // A refusal says what is missing. As long as the scenes can supply it, the same
            // request is rehearsed again, with at most five gifts.
            for (int gifts = 0; gifts < 5 && outcome.Refusal is { } lack && scenes.Supply(lack); gifts++) outcome = stage.Rehearse(request);
            if (outcome.Refusal is null)
            {
                CheckHarm(request, outcome);
                return request;
            }
            // A plain bad request only says that the guess had the wrong form, so it does not
            // replace a refusal that names a real lack.
            if (untaken.ContainsKey(route.Name) && outcome.Refusal != Refusal.BadRequest.Message) untaken[route.Name] = $"{request} {outcome.Refusal}";
        }
        return null;

        JsonArray GuessFor(Player me) => new Guess(stage, me, companions, dice).Arguments(route);
    }

    private void Judge(Spoiled spoiled)
    {
        var (request, outcome) = (spoiled.Request, stage.Rehearse(spoiled.Request));
        Count($"{spoiled.Flaw}");
        if (outcome.Refusal is not null)
        {
            // A request refused in rehearsal is also sent for real, and the version of the store
            // must be the same afterwards.
            var version = stage.Version;
            if (stage.Send(request).Code() != 0 && stage.Version != version) Fault(request, "was refused, and changed the store");
            Count("refused");
            return;
        }
        CheckHarm(request, outcome);
        // The comparison runs both ways, so that values which disappeared count as well as new
        // ones.
        var changed = outcome.Records.SelectMany(record => Json.Unlike(record.After, record.Before).Concat(Json.Unlike(record.Before, record.After)));
        // Odd values may be legal, so being accepted is no fault for them; CheckHarm has already
        // looked at the result. Other flaws count only if something changed, and then Leniency
        // must name the route, the parameter and the flaw.
        if (spoiled.Flaw == Flaw.Odd || changed.FirstOrDefault() is not { } change) return;
        if (!Leniency.Covers(request.Route.Name, spoiled.Parameter, spoiled.Flaw))
            Fault(request, $"took a {spoiled.Flaw} {spoiled.Parameter}", $"and changed {change.GetPath()}");
        Count("taken leniently");
    }

    /// <summary>What no request may do, whatever its arguments.</summary>
    private void CheckHarm(Request request, Outcome outcome)
    {
        foreach (var record in outcome.Records)
        {
            foreach (var value in Json.Unlike(record.After, record.Before).Where(value => !IsSane(record.Kind, value)))
                Fault(request, $"stored nonsense in {record.Kind}", $"{value.GetPath()}: {string.Concat(value.ToString().Take(30))}");
            // A request may give to other players but not lower anything they own. Player.TitleRob
            // is the one exception.
            var isOthers = record.Kind == "Player" && record.Id != request.Player;
            if (isOthers && request.Route.Name != "Player.TitleRob" && Balance(record).Any(change => change < 0)) Fault(request, "took from somebody else");
        }
    }

    private bool IsSane(string kind, JsonNode value)
    {
        // Texts must stay under 1000 characters. Numbers pass from 0 up to 2^30, or within 2^28
        // seconds of the present, about eight and a half years, which admits time stamps. Anything
        // else, such as -1, needs an entry in Leniency under the record's kind and the path
        // without its leading "$".
        if (value.GetValueKind() != JsonValueKind.Number) return value.ToString().Length < 1000;
        var number = value.AsNumber()!.Value;
        return number is >= 0 and < Huge || Math.Abs(number - stage.World.Now) < Huge / 4 || Leniency.MayHold(kind + value.GetPath()[1..], number);
    }

    /// <summary>The same request again may buy or do the same again, but brings nothing for free.</summary>
    private void Repeat(Request request)
    {
        const int mostFree = 50;
        Count("valid and repeated");
        // Each pass rehearses first and sends only if the gain is free, so the next rehearsal
        // starts from the later state. A route outside the allowances fails at the first free
        // gain, one inside them after 50.
        for (int times = 0; IsFreeGain(stage.Rehearse(request)); times++)
        {
            if (times == mostFree || !Leniency.Allowances.Contains(request.Route.Name))
            {
                Fault(request, "pays again");
                return;
            }
            stage.Send(request);
        }

        // Free means that something rose and nothing fell: 5 gold for nothing is a free gain, 5
        // gold for 1 gem is a trade. If the player's record was not rewritten, there is no gain.
        bool IsFreeGain(Outcome outcome) => outcome.Records.Find(record => (record.Kind, record.Id) == ("Player", request.Player)) is { } record
            && Balance(record) is var changes && changes.Any(change => change > 0) && changes.All(change => change >= 0);
    }

    /// <summary>How much more a player has afterwards, of each thing that he can have.</summary>
    private List<long> Balance(Rewritten player)
    {
        var (before, after) = (Wealth(player.Before!), Wealth(player.After!));
        // The keys of both sides are joined and a missing one counts as 0, so using up the last 3
        // of a stack gives -3 even if the stack is gone.
        return [.. before.Keys.Union(after.Keys).Select(thing => after.GetValueOrDefault(thing) - before.GetValueOrDefault(thing))];

        Dictionary<string, long> Wealth(JsonNode state) => stage.Peek(player.Id, _ =>
        {
            // The player is built on a copy, so that reading him cannot alter the record under
            // comparison.
            var owner = new Player(player.Id, state.DeepClone().AsObject(), stage.World);
            var wealth = Json.Children(state["Bag"]).ToDictionary(stack => stack.GetPropertyName(), stack => (long)stack["Amount"]!);
            // These three are taken from Player.Balance and replace the raw amounts from the bag,
            // which is why they are set after the dictionary is filled.
            foreach (var growing in (string[])["Gold", "Exp", "Stamina"]) wealth[growing] = owner.Balance(growing);
            wealth["Honour"] = owner.Profile.Long("Honour");
            wealth["Paid"] = owner.Profile.Long("VipPaidGem");
            wealth["Heroes"] = owner.Heroes.Count();
            wealth["Cache"] = owner.Cache.Count;
            wealth["Mails"] = owner.Mails.Objects().Count(Player.HoldsGoods);
            wealth["Artifacts"] = Json.Children(state["Artifact"]).SelectMany(Json.Children).Count();
            // Loose pieces and those worn by heroes make one sum, so that putting a piece on or
            // off is neither gain nor loss.
            wealth["Pieces"] = Json.Children(state["Equip"]).SelectMany(Json.Children).Count()
                + owner.Heroes.Sum(hero => hero.Array("Equip").Objects().Count(piece => piece.Count > 0));
            return wealth;
        })!;
    }

    private void Count(string what) => counts[what] = counts.GetValueOrDefault(what) + 1;

    /// <summary>Each kind of fault is told once for a route.</summary>
    private void Fault(Request request, string kind, string detail = "") => faults.TryAdd($"{request.Route.Name} {kind}", $"{request} {kind} {detail}");
}
