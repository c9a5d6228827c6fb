namespace GameClient;

using NorPlugin.Data.Json;

/// <summary>
/// Where analytics reports end: a journal on the device, for want of a service. Whoever connects one replaces the bodies here;
/// nobody else knows of it.
/// </summary>
public static class AnalyticsMgr
{
    private static AnalyticsJournal? journal;

    private static AnalyticsJournal Journal => journal ??= new AnalyticsJournal();

    public static void OnStart() => Journal.Write(nameof(OnStart));
    public static void OnUpdate() => Journal.Flush();

    public static void OnEnd()
    {
        Journal.Write(nameof(OnEnd));
        Journal.Flush(isLast: true);
    }

    public static void SetAccountID(string id) => Journal.Write(nameof(SetAccountID), id);

    /// <summary>Left out: a login name belongs in no plain file.</summary>
    public static void SetAccountName(string name) { }

    public static void SetServer(string server) => Journal.Write(nameof(SetServer), server);
    public static void SetLevel(int level) => Journal.Write(nameof(SetLevel), level);

    /// <param name="currency">The gems that the order grants.</param>
    public static void Pay(string iapID, double price, double currency) => Journal.Write(nameof(Pay), iapID, price, currency);

    /// <summary>Gems that cost nothing.</summary>
    public static void Reward(double amount, string reason) => Journal.Write(nameof(Reward), amount, reason);

    /// <summary>Gems spent.</summary>
    public static void Purchase(string item, int amount, double price) => Journal.Write(nameof(Purchase), item, amount, price);
    public static void Use(string item, int amount) => Journal.Write(nameof(Use), item, amount);
    public static void MissionStart(string gameID) => Journal.Write(nameof(MissionStart), gameID);
    public static void MissionComplete(string gameID) => Journal.Write(nameof(MissionComplete), gameID);
    public static void MissionFail(string gameID, string reason) => Journal.Write(nameof(MissionFail), gameID, reason);

    /// <param name="args">Texts and numbers.</param>
    public static void Event(string eventID, Dictionary<string, object?>? args) => Journal.Write(nameof(Event), eventID, ToJson(args));
    public static void Event(string eventID, Dictionary<string, object?>? args, double number) => Journal.Write(nameof(Event), eventID, ToJson(args), number);

    private static JObject? ToJson(Dictionary<string, object?>? args)
    {
        if (args is null) return null;
        var json = new JObject();
        foreach (var (key, value) in args) json[key] = JToken.Create(value);
        return json;
    }
}
