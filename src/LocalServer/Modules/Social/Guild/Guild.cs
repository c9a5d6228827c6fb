namespace LocalServer.Modules;

using System.Text.Json.Nodes;
using LocalServer.Game;

/// <summary>Guilds: what other modules and a member read of them, and what every member does.</summary>
internal sealed partial class Guild : Module
{
    private const int BoardLength = 50;

    /// <summary>A player's guild, for reading.</summary>
    internal GuildRecord? Of(Player player) => player.Private.Text("Guild") is { Length: > 0 } id ? World.Read<GuildRecord>(id) : null;

    /// <summary>The same for changing; refused when he has none, or too low a duty in it.</summary>
    internal GuildRecord Require(Player me, GuildDuty duty = GuildDuty.Member)
    {
        var guild = Of(me) ?? throw new Refusal("你当前不在帮会中！");
        Check.That(guild.DutyOf(me.Id) >= duty, "此操作需要更高权限！");
        return World.Change<GuildRecord>(guild.Id);
    }

    /// <summary>Its row of the table "GuildLevel".</summary>
    internal Row LevelRow(GuildRecord guild) => Tables.Find("GuildLevel", "Level", guild.Level)!;

    /// <summary>The most experienced first.</summary>
    internal List<GuildRecord> Ranking() => [.. World.ReadAll<GuildRecord>().OrderByDescending(guild => guild.Exp)];

    public JsonArray GetMyGuildInfo(Player me)
    {
        if (Of(me) is not { } guild) return [null];
        var json = Summary(guild, Ranking());
        if (guild.Invitation is not null) json["Invition"] = guild.Invitation;
        json["Members"] = new JsonObject(guild.Members.Keys.Select(id => KeyValuePair.Create<string, JsonNode?>(id, MemberJson(guild, id))));
        return [json, HasRequestsFor(me)];
    }

    public JsonArray GetLeaderBoard(Player me)
    {
        var ranking = Ranking();
        return [ranking.Take(BoardLength).ToJson(guild => Summary(guild, ranking)), Of(me) is { } mine ? ranking.IndexOf(mine) + 1 : null];
    }

    /// <summary>Once a day for a player, in whatever guild.</summary>
    public JsonArray GetDailyReward(Player me)
    {
        var guild = Require(me);
        Check.That(!me.Today.Bool("GetGuildReward"), "今天的俸禄已经领过了哦");
        me.Today["GetGuildReward"] = true;
        Note(guild, new(Deed.GetReward, Now, me.Name));
        return [new Receipt(me, Overflow.Refuse).Give(LevelRow(guild).Pairs()).Amounts()];
    }

    public JsonArray Devote(Player me, Pair[] groups)
    {
        var guild = Require(me);
        Check.That(groups.Length > 0 && groups.All(group => group.Amount == Misc.Int("Guild.DevotionGroupCount")));
        me.CountToday("Guild_Devoted", LevelRow(guild).Int("DevoteCount"), groups.Length);
        var rows = groups.Select(group => Tables.Get("GuildDevote", group.Id)).ToList();
        var receipt = new Receipt(me).Take(groups).Give(ItemType.GuildCoin, rows.Sum(row => row.Int("GuildDevotion")));
        AddExp(me, rows.Sum(row => row.Int("GuildExp")));
        return [guild.Level, guild.Exp, me.Amount(ItemType.GuildCoin), receipt.Amounts()];
    }

    /// <summary>Adds to the experience of a player's guild, as far as the table goes. False when he has none.</summary>
    internal bool AddExp(Player me, long amount)
    {
        if (Of(me) is null) return false;
        var guild = Require(me);
        var levels = Tables["GuildLevel"];
        guild.Exp = (int)Math.Min(guild.Exp + amount, levels[^1].Int("Exp"));
        Note(guild, new(Deed.AddExp, Now, me.Name) { Exp = amount });
        var level = 1 + levels.SkipLast(1).Count(row => row.Int("Exp") <= guild.Exp);
        if (level == guild.Level) return true;
        guild.Level = level;
        Note(guild, new(Deed.LevelUp, Now) { Build = MainHall, Level = level });
        RenewCards(guild);
        return true;
    }

    public override void OnLogin(Player me)
    {
        if (Of(me) is not null) Require(me).Members[me.Id].LastLogin = Now;
    }

    /// <summary>Enough to name his guild and his duty, and to ask to join it.</summary>
    public override void AddToCard(Player me, Card card)
    {
        if (Of(me) is not { } guild) return;
        JsonObject himself = new() { ["ID"] = me.Id, ["Nickname"] = card.Name, ["Level"] = card.Level, ["Duty"] = (int)guild.DutyOf(me.Id) };
        var json = Brief(guild);
        json["Members"] = new JsonObject { [me.Id] = himself };
        card.Shown["Guild"] = json;
    }

    public override long? Measure(Player me, string kind, string parameter) => kind switch
    {
        "GuildPosition" => (int)(Of(me)?.DutyOf(me.Id) ?? GuildDuty.None),
        _ => null,
    };

    /// <summary>After a change of what <see cref="Brief"/> tells.</summary>
    private void RenewCards(GuildRecord guild)
    {
        foreach (var id in guild.Members.Keys) World.Find(id);
    }

    private static JsonObject Brief(GuildRecord guild) =>
        new() { ["ID"] = guild.Id, ["Name"] = guild.Name, ["Level"] = guild.Level, ["RequireLevel"] = guild.RequireLevel };

    private static JsonObject Summary(GuildRecord guild, List<GuildRecord> ranking)
    {
        var json = Brief(guild);
        json["Notice"] = guild.Notice;
        json["Exp"] = guild.Exp;
        json["IconID"] = guild.Icon;
        json["JoinPolicy"] = (int)guild.Policy;
        json["CurrentMembers"] = guild.Members.Count;
        json["Ranking"] = ranking.IndexOf(guild) + 1;
        return json;
    }

    private JsonObject MemberJson(GuildRecord guild, string id)
    {
        var json = World.Card(id)!.ToJson();
        json.Remove("Guild");
        json["Duty"] = (int)guild.DutyOf(id);
        json["Time"] = guild.Members[id].Joined;
        json["LoginTime"] = LastSeen(guild, id);
        return json;
    }

    private long LastSeen(GuildRecord guild, string id)
    {
        if (World.IsOnline(id)) return Now;
        if (guild.Members[id].LastLogin is { } login) return login;
        // Each resident has an hour of his own, and was here for whatever the log tells of him.
        long hour = Now - (Now + long.Parse(id) * 7919) % Calendar.Day;
        return Math.Max(hour, LastDeed(guild, World.Card(id)!.Name));
    }
}
