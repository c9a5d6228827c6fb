/*
 * Founds guilds and moves players in and out of them. Each way in ends in Enlist and each way out
 * in Discharge, and this pair keeps a guild's Members and the player's own "Guild" entry in step.
 * Where a guild isn't open, a request waits in guild.Requests until an officer answers it through
 * TakeRequest or Enlist brings the applicant into some guild. Log entries and pushes follow the
 * change, so a push to Members goes to those who belong now.
 */
namespace LocalServer.Modules;

using System.Text.Json.Nodes;
using LocalServer.Game;

/// <summary>How players come and go.</summary>
internal sealed partial class Guild
{
    private const int FirstId = 1000, MostRequests = 30;

    [Needs("Guild.Create")]
    public JsonArray CreateGuild(Player me, string name, int icon, string notice)
    {
        Check.That(Of(me) is null, "你已经在帮会中！");
        Check.That(me.LevelSoon >= Misc.Int("Guild.CreateRequireLevel"), "侠士等级不足！");
        new Receipt(me).Take(ItemType.Gem, Misc.Int("Guild.CreateGemCost"));
        // The arguments are worked out before Found runs, so a bad name or icon is refused before
        // a record exists. A muted founder gets an empty notice instead of a refusal.
        var guild = Found(me, CheckName(me, name, isFirst: true), CheckIcon(icon), World.IsMuted(me.Id) ? "" : NoticeBy(me, notice), Now);
        World.Raise(Announcement.About(me, $"创建了帮会“{guild.Name}”"));
        // A new guild's policy is Open, the zero of its enum, so a resident who asks is in at
        // once.
        AttractResident(guild, inSeconds: 15);
        return [me.Amount(ItemType.Gem), guild.Id];
    }

    /// <summary>Those first that would take him.</summary>
    [Needs("Guild")]
    public JsonArray FindGuildList(Player me) => Offers(me, _ => true);

    /// <param name="text">A guild's number, or a piece of its name.</param>
    [Needs("Guild")]
    public JsonArray FindGuild(Player me, string text) =>
        Offers(me, guild => text.Trim() is { Length: > 0 } sought && (guild.Id == sought || guild.Name.Contains(sought)));

    /// <returns>Whether he is in at once.</returns>
    [Needs("Guild")]
    public JsonArray RequestJoinGuild(Player me, string id)
    {
        Check.That(Of(me) is null, "你已经在帮会中！");
        Check.That(World.Read<GuildRecord>(id) is not null, "该帮会不存在！");
        var guild = World.Change<GuildRecord>(id);
        if (Obstacle(guild, me.LevelSoon) is { } obstacle) throw new Refusal(obstacle);
        if (guild.Policy == JoinPolicy.Open)
        {
            Enlist(guild, me, GuildDuty.Member, Now);
            Note(guild, new(Deed.MemberEnter, Now, me.Name));
            World.Push(guild.Members.Keys.Except([me.Id]), "Guild.OnMemberEnter", MemberJson(guild, me.Id));
            return [true];
        }
        // TryAdd keeps the first time when somebody asks twice; AcceptAllJoin goes by that time.
        Check.That(guild.Requests.TryAdd(me.Id, Now), "已向此帮会提交过加入申请！");
        // The request just added is counted too: the 30th passes, the 31st is refused.
        Check.That(guild.Requests.Count <= MostRequests, "该帮会的申请已满，请稍后再试！");
        World.Push(guild.Officers, "Guild.OnRequest", me.Name);
        LetResidentAnswer(guild, me);
        return [false];
    }

    public JsonArray IsNewRequest(Player me) => [HasRequestsFor(me)];

    public JsonArray GetRequestJoinList(Player me) => [Require(me, GuildDuty.Elder).Requests.ToJson(request =>
    {
        var json = World.Card(request.Key)!.ToJson();
        json["Time"] = request.Value;
        return json;
    })];

    public JsonArray AcceptJoin(Player me, Player applicant)
    {
        // This comes first because it tests the officer's duty and that the request still stands.
        var guild = TakeRequest(me, applicant.Id);
        // Others may have filled the guild since he asked, so room is tested again.
        Check.That(!IsFull(guild), "帮会满员");
        Enlist(guild, applicant, GuildDuty.Member, Now);
        Note(guild, new(Deed.AcceptMember, Now, me.Name, applicant.Name));
        var member = MemberJson(guild, applicant.Id);
        applicant.Push("Guild.OnAccept", guild.Id, guild.Name, me.Name);
        World.Push(guild.Members.Keys.Except([applicant.Id]), "Guild.OnMemberAccept", member, me.Name);
        return [member];
    }

    /// <summary>
    /// LetResidentAnswer asks for this method by its name in a string, so both must keep the same
    /// spelling.
    /// </summary>
    public void RefuceJoin(Player me, string applicant)
    {
        var guild = TakeRequest(me, applicant);
        World.Push([applicant], "Guild.OnRefuse", int.Parse(guild.Id), guild.Name, me.Name);
    }

    /// <summary>Those first who asked first, as many as find room.</summary>
    public JsonArray AcceptAllJoin(Player me)
    {
        var guild = Require(me, GuildDuty.Elder);
        Check.That(!IsFull(guild), "帮会满员");
        // Chosen before the first is let in, since AcceptJoin changes both Requests and Room. With
        // room for 2 and 5 waiting, the two oldest requests are taken and 3 stay.
        var accepted = guild.Requests.OrderBy(request => request.Value).Take(Room(guild)).ToList();
        // A JSON node can have only one parent, and this one still belongs to the array that
        // AcceptJoin returned.
        return [accepted.ToJson(request => AcceptJoin(me, World.Find(request.Key)!)[0]!.Copy())];
    }

    public void RefuseAllJoin(Player me)
    {
        // A copy of the keys, because RefuceJoin removes from Requests.
        foreach (var applicant in Require(me, GuildDuty.Elder).Requests.Keys.ToList()) RefuceJoin(me, applicant);
    }

    public void LeaveGuild(Player me)
    {
        var guild = Require(me);
        // GuildRecord.Master throws when nobody holds that duty, so he must hand over or dismiss
        // the guild.
        Check.That(guild.Master != me.Id, "帮主不能退出帮会！");
        Discharge(guild, me);
        Note(guild, new(Deed.MemberLeave, Now, me.Name));
        World.Push(guild.Members.Keys, "Guild.OnMemberLeave", me.Id, me.Name);
    }

    public void DismissGuild(Player me)
    {
        var guild = Require(me, GuildDuty.Master);
        Check.That(guild.Members.Count == 1, "帮会还有其他成员，不能解散哦");
        // Must come before Discharge: Require finds the guild through his "Guild" entry and needs
        // his duty in it.
        RefuseAllJoin(me);
        Discharge(guild, me);
        World.Remove<GuildRecord>(guild.Id);
        World.Remove<Chronicle>(guild.Id);
    }

    /// <summary>
    /// The time is a parameter because Settle founds the residents' guilds in the past.
    /// </summary>
    private GuildRecord Found(Player master, string name, int icon, string notice, long time)
    {
        var id = $"{FirstId + World.NextNumber("Guild")}";
        var guild = World.Put(id, new GuildRecord { Id = id, Name = name, Icon = icon, Notice = notice, RequireLevel = Misc.Int("Guild.JoinRequireLevel") });
        Enlist(guild, master, GuildDuty.Master, time);
        Note(guild, new(Deed.Create, time, master.Name));
        return guild;
    }

    /// <summary>His requests to other guilds are void from now on.</summary>
    private void Enlist(GuildRecord guild, Player player, GuildDuty duty, long time)
    {
        player.Private["Guild"] = guild.Id;
        // A null LastLogin marks the resident who looks in daily; LastSeen then works out a time
        // for him.
        guild.Members[player.Id] = new GuildMember { Duty = duty, Joined = time, LastLogin = player.IsResident ? null : time };
        foreach (var asked in World.ReadAll<GuildRecord>().Where(other => other.Requests.ContainsKey(player.Id)))
            World.Change<GuildRecord>(asked.Id).Requests.Remove(player.Id);
    }

    /// <summary>
    /// Undoes both halves of Enlist. With the entry left behind, Of would still find a guild in
    /// which he has no duty.
    /// </summary>
    private static void Discharge(GuildRecord guild, Player player)
    {
        guild.Members.Remove(player.Id);
        player.Private.Remove("Guild");
    }

    private GuildRecord TakeRequest(Player me, string applicant)
    {
        var guild = Require(me, GuildDuty.Elder);
        // Remove tests and takes in one step, so a second officer answering the same request is
        // refused.
        Check.That(guild.Requests.Remove(applicant), "该申请已失效！");
        return guild;
    }

    private JsonArray Offers(Player me, Func<GuildRecord, bool> matches)
    {
        var (ranking, level) = (Ranking(), me.LevelSoon);
        // False sorts before true and the sort is stable: guilds he can join come first, and both
        // groups stay ordered by experience. Summary gets the whole ranking, so the 7th guild
        // shows as 7th even when a search finds it alone.
        return [ranking.Where(matches).OrderBy(guild => Obstacle(guild, level) is not null).Take(BoardLength).ToJson(guild =>
        {
            var json = Summary(guild, ranking);
            json["Apply"] = guild.Requests.ContainsKey(me.Id);
            return json;
        })];
    }

    /// <summary>Why a player of this level can't join.</summary>
    internal string? Obstacle(GuildRecord guild, int level) =>
        guild.Policy == JoinPolicy.Closed ? "该帮会不接受加入！" : level < guild.RequireLevel ? "侠士等级不足！" : IsFull(guild) ? "帮会满员" : null;

    private int Room(GuildRecord guild) => LevelRow(guild).Int("MemberLimit") - guild.Members.Count;
    private bool IsFull(GuildRecord guild) => Room(guild) <= 0;
    /// <summary>
    /// Answers false to a player with no guild or too low a duty, where Require would refuse him.
    /// </summary>
    private bool HasRequestsFor(Player me) => Of(me) is { Requests.Count: > 0 } guild && guild.DutyOf(me.Id) >= GuildDuty.Elder;
}
