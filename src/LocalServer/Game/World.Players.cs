namespace LocalServer.Game;

using System.Text.Json;
using System.Text.Json.Nodes;
using LocalServer.Records;

/// <summary>The players, and the cards that stand for them in lists.</summary>
internal sealed partial class World
{
    private const string PlayerKind = "Player", CardKind = "Card";
    private const int MaxName = 16, BoardLength = 100;

    private readonly Dictionary<string, Player> players = [];
    private readonly SortedDictionary<string, Card> cards = new(StringComparer.Ordinal);

    /// <summary>Everybody who has a name, as of the last commit.</summary>
    public IEnumerable<Card> Cards => cards.Values.Where(card => card.Name != "");

    public IEnumerable<Card> ResidentCards => cards.Values.Where(card => card.IsResident);

    /// <summary>A player for changing, connected or not.</summary>
    public Player? Find(string id) => Take(id, forChange: true);

    /// <summary>A player for reading, where his card doesn't tell enough.</summary>
    public Player? Look(string id) => Take(id, forChange: false);

    /// <summary>A player's card, with what this transaction has changed.</summary>
    public Card? Card(string id) => players.GetValueOrDefault(id) is { IsForChange: true } player ? player.MakeCard() : cards.GetValueOrDefault(id);

    /// <summary>The card as of the last commit; it needs no transaction.</summary>
    public Card? StoredCard(string id) => cards.GetValueOrDefault(id);

    /// <summary>A player for changing, an empty one at his first visit.</summary>
    public Player Enter(string id) => Find(id) ?? Replace(id, []);

    public Player Replace(string id, JsonObject state)
    {
        Records.Put(PlayerKind, id, state);
        return players[id] = new Player(id, state, this) { IsForChange = true };
    }

    /// <summary>Everybody whose score is above 0, the best first. Equal scores stand in the order of the ids.</summary>
    public List<Card> Ranking(Func<Card, long> score) =>
        [.. Cards.Select(card => players.ContainsKey(card.Id) ? Card(card.Id)! : card).Where(card => score(card) > 0).OrderByDescending(score)];

    /// <summary>The best hundred as player objects, each with its "Ranking" from 1.</summary>
    /// <param name="scoreName">The member under which a row carries its score.</param>
    public JsonArray Board(Func<Card, long> score, string? scoreName = null) =>
        Board(score, scoreName is null ? null : (card, row) => row[scoreName] = score(card));

    /// <param name="add">Adds what else a row carries.</param>
    public JsonArray Board(Func<Card, long> score, Action<Card, JsonObject>? add)
    {
        JsonArray rows = [];
        foreach (var card in Ranking(score).Take(BoardLength))
        {
            var row = card.ToJson();
            row["Ranking"] = rows.Count + 1;
            add?.Invoke(card, row);
            rows.Add(row);
        }
        return rows;
    }

    /// <summary>The cleaned form of a name that a player wants to have; refused when it is unfit or taken.</summary>
    public string CheckName(Player player, string name)
    {
        name = new([.. name.Where(c => !char.IsWhiteSpace(c) && !char.IsControl(c))]);
        Check.That(name.Length is > 0 and <= MaxName && !name.Contains('<'), $"昵称应为1至{MaxName}个字，且不能含有“<”！");
        player.CheckNaming(name, isFirst: player.Name == "");
        Check.That(!Cards.Any(card => card.Id != player.Id && card.Name == name), "该昵称已被使用！");
        return name;
    }

    private Player? Take(string id, bool forChange)
    {
        if (Records.Find<JsonObject>(PlayerKind, id, forChange) is not { } state) return null;
        if (!players.TryGetValue(id, out var player)) players[id] = player = new Player(id, state, this);
        player.IsForChange |= forChange;
        return player;
    }

    private void WriteCards()
    {
        foreach (var player in players.Values.Where(player => player.IsForChange).ToList())
            Records.Put(CardKind, player.Id, player.MakeCard());
    }

    private void NoteCards(IEnumerable<Change> changes)
    {
        foreach (var change in changes.Where(change => change.Kind == CardKind))
            cards[change.Id] = JsonSerializer.Deserialize<Card>(change.Json!, Transaction.Format)!;
    }
}
