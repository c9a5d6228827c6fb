namespace LocalServer.Modules;

using LocalServer.Game;

/// <summary>The residents' guilds, and what residents do in a player's.</summary>
internal sealed partial class Guild
{
    /// <summary>An account that begins at this level or above has found a guild already.</summary>
    private const int SettledLevel = 30;

    /// <summary>Residents come to a player's guild until it has so many members and requests.</summary>
    private const int Crowd = 9;

    /// <summary>With so many members, a master names a deputy.</summary>
    private const int Large = 8;

    public override void Populate()
    {
        // Every fifth stays free, to apply to the players' guilds.
        var free = World.ResidentCards.Where((_, i) => i % 5 != 4).OrderByDescending(card => card.Level).ToList();
        var rows = Tables["ResidentGuild"];
        var masters = free.Take(rows.Length * 3).Where((_, i) => i % 3 == 0).ToList();
        free.RemoveAll(masters.Contains);
        foreach (var (row, master) in rows.Zip(masters))
        {
            var members = Dice.Some(free.Where(card => card.Level >= row.Int("RequireLevel")), row.Int("Members") - 1);
            free.RemoveAll(members.Contains);
            Settle(row, master, [.. members.OrderByDescending(card => card.Level)]);
        }
    }

    public override void Furnish(Player me)
    {
        if (me.IsResident || me.Level < SettledLevel) return;
        if (Ranking().Find(guild => guild.Policy == JoinPolicy.Open && Obstacle(guild, me.Level) is null) is { } open) RequestJoinGuild(me, open.Id);
    }

    public override void Plan(Agenda agenda)
    {
        agenda.Habit(seconds: 60, ApplyToOfficer);
        agenda.Habit(seconds: 120, DevoteBeside);
        agenda.Habit(seconds: 1800, LeaveMaster);
    }

    /// <summary>A guild with a past: its members came one after the other, and some were here in the last hours.</summary>
    private void Settle(Row row, Card master, List<Card> members)
    {
        var time = Now - (members.Count + row.Int("AwayDays") + 2) * Calendar.Day;
        var guild = Found(World.Find(master.Id)!, row.Text("Name"), row.Int("Icon"), row.Text("Notice"), time);
        guild.Policy = (JoinPolicy)row.Int("JoinPolicy");
        guild.RequireLevel = row.Int("RequireLevel");
        guild.Level = row.Int("Level");
        guild.Exp = Dice.Next(Tables.Find("GuildLevel", "Level", guild.Level - 1)?.Int("Exp") ?? 0, LevelRow(guild).Int("Exp")) / 10 * 10;
        if (row.Int("AwayDays") is > 0 and var away) guild.Members[master.Id].LastLogin = Now - away * Calendar.Day;
        foreach (var (i, member) in members.Index())
        {
            time += Dice.Next(Calendar.Day);
            var duty = i == 0 && members.Count >= Large ? GuildDuty.TempMaster : i < (members.Count + 3) / 5 ? GuildDuty.Elder : GuildDuty.Member;
            Enlist(guild, World.Find(member.Id)!, duty, time);
            Note(guild, new(Deed.MemberEnter, time, member.Name));
            if (duty >= GuildDuty.Elder) Note(guild, new(Deed.DutyChange, time + Calendar.Minute, master.Name, member.Name) { Duty = duty });
            var deed = Dice.Chance(60) ? Deed.AddExp : Deed.GetReward;
            Note(guild, new(deed, LastSeen(guild, member.Id), member.Name) { Exp = deed == Deed.AddExp ? 10 * Dice.Next(1, 16) : 0 });
        }
    }

    /// <summary>Where no player has a say, an officer answers. He turns away who has only just reached the level that is asked for.</summary>
    private void LetResidentAnswer(GuildRecord guild, Player applicant)
    {
        if (!guild.Officers.All(Residents.IsResident) || guild.Officers.FirstOrDefault(id => guild.Members[id].LastLogin is null) is not { } officer) return;
        var isWelcome = applicant.Level >= guild.RequireLevel + 3;
        World.Agenda.Ask(officer, inSeconds: Dice.Next(8, 16), isWelcome ? "Guild.AcceptJoin" : "Guild.RefuceJoin", applicant.Id);
    }

    private void AttractResident(GuildRecord guild, int inSeconds)
    {
        if (guild.Members.Count + guild.Requests.Count >= Crowd) return;
        var free = World.ResidentCards.Where(card => card.Shown["Guild"] is null && !guild.Requests.ContainsKey(card.Id)
            && Obstacle(guild, card.Level) is null);
        foreach (var resident in Dice.Some(free, 1)) World.Agenda.Ask(resident.Id, inSeconds, "Guild.RequestJoinGuild", guild.Id);
    }

    private void ApplyToOfficer(Player me)
    {
        if (Of(me) is { } guild && guild.DutyOf(me.Id) >= GuildDuty.Elder) AttractResident(guild, inSeconds: 0);
    }

    /// <summary>Each fellow member draws his salary and devotes once a day. He finds the goods somewhere.</summary>
    private void DevoteBeside(Player me)
    {
        if (Fellow(me, _ => true) is not { } fellow || fellow.Today.Bool("GetGuildReward")) return;
        GetDailyReward(fellow);
        Pair group = new(Dice.Pick(Tables["GuildDevote"]).Id, Misc.Int("Guild.DevotionGroupCount"));
        Pair[] groups = [.. Enumerable.Repeat(group, Dice.Next(1, 4))];
        new Receipt(fellow).Give(groups);
        Devote(fellow, groups);
    }

    private void LeaveMaster(Player me)
    {
        if (Of(me) is { Members.Count: >= Crowd } guild && guild.Master == me.Id && Fellow(me, member => member.Duty == GuildDuty.Member) is { } fellow)
            LeaveGuild(fellow);
    }

    /// <summary>One of the residents who look into a player's guild every day.</summary>
    private Player? Fellow(Player me, Func<GuildMember, bool> fits) =>
        Dice.Some(Of(me)?.Members.Where(member => member.Value.LastLogin is null && fits(member.Value)) ?? [], 1) is [var chosen]
            ? World.Find(chosen.Key)
            : null;
}
