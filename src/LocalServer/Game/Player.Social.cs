namespace LocalServer.Game;

using System.Text.Json.Nodes;

internal sealed partial class Player
{
    private const int MaxMails = 100;
    private const int MailDays = 30;

    /// <summary>Puts a mail into the player's box and tells him when he is there.</summary>
    public void SendMail(string title, string content, params JsonArray[] attachment)
    {
        var mails = Private.Array("Mails");
        while (mails.Count >= MaxMails)
            mails.RemoveAt(0);
        mails.Add(new JsonObject
        {
            ["ID"] = Private.Increase("NextMail", 1),
            ["Title"] = title,
            ["Content"] = content,
            ["Sender"] = "系统",
            ["SendTime"] = World.Now,
            ["ValidTime"] = World.Now + MailDays * 86400,
            ["AutoDestroy"] = true,
            ["IsRead"] = false,
            ["Attachment"] = new JsonArray([.. attachment]),
        });
        World.Push(this, "Mail", "OnNewMail", []);
    }

    /// <summary>A team for others to see: whole heroes in place of the ids that only their owner can look up.</summary>
    public JsonArray Team(JsonArray ids) =>
        [.. ids.Select(id => id is null ? null : State.Object("Hero")[id.ToString()]?.DeepClone())];

    /// <summary>The ids of a team of own heroes; anything else leaves its place empty.</summary>
    public JsonArray OwnTeam(JsonArray ids, int places = 5)
    {
        var heroes = State.Object("Hero");
        HashSet<long> seen = [];
        return [.. ids.Take(places).Select(id => id.AsLong() is { } hero && heroes.ContainsKey(hero.ToString()) && seen.Add(hero) ? (JsonNode?)hero : null)];
    }

    public bool IsPaid(string order) => Private.Object("Orders")[order] is JsonObject known && known.Bool("IsPaid");

    /// <summary>False for an order that this player doesn't have.</summary>
    public bool MarkPaid(string order)
    {
        if (Private.Object("Orders")[order] is not JsonObject known)
            return false;
        known["IsPaid"] = true;
        return true;
    }
}
