namespace Tests.Routes;

using System.Text.RegularExpressions;

/// <summary>Where the server takes on purpose what it refuses elsewhere. Nothing senseless may be stored there either.</summary>
internal static class Leniency
{
    /// <summary>
    /// Several a day, or the several boxes of one drop, bring something for free, so the second may pay as well. Of two talents that change places
    /// to and fro, one way pays less than the other costs.
    /// </summary>
    public static readonly string[] Allowances = ["Gold.Shake_Free", "Maze.Sweep", "Mall.GetLuckyGem", "Campaign.GetDropReward", "Hero.ExchangeTalent"];

    /// <summary>The client sends these, and the server goes by what it knows itself. A worn piece is found by its wearer, not by its number.</summary>
    private const string Unread = """
        Ad.GetRewards amount, (Arena|Mine).SetTeam power, Campaign.Start task, Campaign.GetDropReward time, Glory.(Win|Fail) (season|grade),
        Pay.RechargeCardCost price, WorldBoss.LeaveRoom field, Bag.SellItem units, Equip.(Intensify|Trepan|Inlay|UnInlay|GemUpdate) number
        """;

    /// <summary>What only the client can know is cut to its bounds: refusing the report would cost the player the fight.</summary>
    private const string Reports = """
        Arena.(Win|Fail) (dealt|taken), Conquest.(Win|Fail) (wounds|guardDamage), Campaign.SaveOnlineProgress (time|kills),
        BulletScreen.Insert second, ActivityShop.QueryShop held, System.SetScriptValue value
        """;

    private static readonly Dictionary<Flaw, string> Others = new()
    {
        // Cut to what he has, or to what can be true.
        [Flaw.Huge] = @"Hero.PutStone count, \w+.(\w+Power|GetBattlePowerBoard|SyncInfo) power, \w+.Set\w+Stat value, "
            + "WorldBoss.(ReportDamage|BattleOver) amount",
        // Each line is paid for.
        [Flaw.Repeated] = "Artifact.Breach tickets, Bag.ExtendBags bags, Bag.SellItems items, Bag.GetCacheItem items, Guild.Devote groups, "
            + "Hero.GetSophia stones, Hero.MantraIntensify potions",
        // These are meant for strangers.
        [Flaw.Foreign] = "Friend.(Request|AddBlackList) other, PrivateChat.Send partner, System.ReportPlayer other",
    };

    public static bool Covers(string route, string parameter, Flaw flaw) =>
        $"{Unread},{Reports},{Others.GetValueOrDefault(flaw)}".Split(',').Any(pattern => Regex.IsMatch($"{route} {parameter}", $"^{pattern.Trim()}$"));

    /// <summary>Whether a number that is negative or huge makes sense at a place in a record.</summary>
    public static bool MayHold(string place, double number) =>
        // A locked hole, and no stamp.
        number == -1 && Regex.IsMatch(place, @"\.Gems\[|\.HrefInfo\[|\.StampID$")
        // A defeat costs points and places.
        || number is < 0 and > -1000 && place.EndsWith(".Change")
        // When a growing value is full at the latest, the id of a round, and what the client adds up.
        || number is > 0 and < 1e12 && Regex.IsMatch(place, @"^Player\.Restore\.\w+\.End$|^Appointment\.Arguments|\.Damage$|\.Stat[.[]")
        || place.StartsWith("Player.ScriptValue.");
}
