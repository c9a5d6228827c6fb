/*
 * Changes what a guild shows and who holds which duty in it. Each public method first passes a
 * gate that returns the record for changing: Require for a duty, Edit for a duty plus a log entry,
 * Outranking for acts upon another member. A new name or new settings are followed by RenewCards,
 * since members' cards carry them. The master's post moves through HandOver, whether given or
 * bought.
 */
namespace LocalServer.Modules;

using System.Text.Json.Nodes;
using LocalServer.Game;

/// <summary>Duties, and what officers write and set.</summary>
internal sealed partial class Guild
{
    private const int LongestName = 8, LongestNotice = 60, LongestInvitation = 40;

    /// <summary>
    /// The left side runs first, so the duty is tested before the text.
    /// </summary>
    public void ChangeNotice(Player me, string notice) => Edit(me, GuildDuty.Elder, Deed.ChangeNotice).Notice = NoticeBy(me, notice);

    public void ChangeInvition(Player me, string text) => Edit(me, GuildDuty.Master, Deed.ChangeInvition).Invitation = me.Say(text, LongestInvitation);

    public JsonArray ChangeName(Player me, string name)
    {
        var guild = Edit(me, GuildDuty.Elder, Deed.ChangeName);
        // Checked before the gems are taken, so a refused name costs none.
        guild.Name = CheckName(me, name, isFirst: false);
        new Receipt(me).Take(ItemType.Gem, Misc.Int("Guild.ChangeNameCost"));
        RenewCards(guild);
        return [me.Amount(ItemType.Gem)];
    }

    public void ChangeSetting(Player me, int icon, JoinPolicy policy, int requireLevel)
    {
        var guild = Require(me, GuildDuty.Elder);
        var settings = (CheckIcon(icon), policy, Check.Range(requireLevel, Misc.Int("Guild.JoinRequireLevel"), Tables["Player"].Length));
        // Tuples compare part by part, so unchanged settings end here with no log entry and no
        // resident asked.
        if (settings == (guild.Icon, guild.Policy, guild.RequireLevel)) return;
        (guild.Icon, guild.Policy, guild.RequireLevel) = settings;
        Note(guild, new(Deed.ChangeSetting, Now, me.Name));
        RenewCards(guild);
        AttractResident(guild, inSeconds: 10);
    }

    public void ChangeDuty(Player me, Player member, GuildDuty duty)
    {
        var guild = Outranking(me, member);
        var old = guild.DutyOf(member.Id);
        // Only these two duties can be given here, and only as a change; the master's goes through
        // HandOver.
        Check.That(duty is GuildDuty.Member or GuildDuty.Elder && duty != old);
        // Outranking compared the old duty, this compares the new one. An Elder (5) outranks a
        // Member (1) but can't make him an Elder, as 5 > 5 fails; a TempMaster (9) can.
        Check.That(guild.DutyOf(me.Id) > duty, "此操作需要更高权限！");
        guild.Members[member.Id].Duty = duty;
        Note(guild, new(Deed.DutyChange, Now, me.Name, member.Name) { Duty = duty });
        World.Push(guild.Members.Keys, "Guild.OnDutyChange", member.Id, member.Name, (int)old, (int)duty, me.Name);
    }

    public void KickoutMember(Player me, Player member)
    {
        var guild = Outranking(me, member);
        Discharge(guild, member);
        Note(guild, new(Deed.KickoutMember, Now, me.Name, member.Name));
        member.Push("Guild.OnKickout", me.Name);
        // He has left Members by now, so he gets only the push above.
        World.Push(guild.Members.Keys, "Guild.OnMemberKickout", member.Id, member.Name, me.Name);
    }

    public void ChangeMaster(Player me, Player member)
    {
        // Outranking alone isn't enough: it would let an elder through over a plain member.
        Require(me, GuildDuty.Master);
        var guild = Outranking(me, member);
        Note(guild, new(Deed.ChangeMaster, Now, me.Name, member.Name));
        HandOver(guild, me, member);
    }

    /// <summary>Any member may buy the post of a master who has stayed away.</summary>
    public JsonArray GuildApplyMaster(Player me)
    {
        var guild = Require(me);
        var days = Misc.Int("Guild.NotOnline");
        // LastSeen gives Now for a master who is online, so he counts as 0 away.
        Check.That(guild.Master != me.Id && Now - LastSeen(guild, guild.Master) >= days * Calendar.Day, $"帮主连续{days}天未上线，才能申请成为帮主！");
        new Receipt(me).Take(ItemType.Gem, Misc.Int("Guild.ApplyMasterCost"));
        Note(guild, new(Deed.ApplyMaster, Now, me.Name));
        HandOver(guild, World.Find(guild.Master)!, me);
        return [me.Amount(ItemType.Gem)];
    }

    /// <summary>
    /// Both duties change before anything else reads the guild, because GuildRecord.Master needs
    /// somebody to hold the post. The old master stays on as an elder.
    /// </summary>
    private void HandOver(GuildRecord guild, Player from, Player to)
    {
        guild.Members[from.Id].Duty = GuildDuty.Elder;
        guild.Members[to.Id].Duty = GuildDuty.Master;
        World.Push(guild.Members.Keys, "Guild.OnMasterChange", to.Id, to.Name, from.Id, from.Name);
    }

    private GuildRecord Edit(Player me, GuildDuty duty, Deed deed)
    {
        var guild = Require(me, duty);
        Note(guild, new(deed, Now, me.Name));
        return guild;
    }

    /// <summary>The guild of both, in which the first has the higher duty.</summary>
    private GuildRecord Outranking(Player me, Player member)
    {
        var guild = Require(me);
        Check.That(guild.Members.ContainsKey(member.Id), "该侠士不是帮会成员！");
        Check.That(guild.DutyOf(me.Id) > guild.DutyOf(member.Id), "此操作需要更高权限！");
        return guild;
    }

    /// <summary>
    /// Callers must store the returned name, not the one they passed. The comparison is exact, so
    /// "Ab" and "ab" differ, and a guild's own present name counts as used.
    /// </summary>
    private string CheckName(Player me, string name, bool isFirst)
    {
        name = Check.Text(name, LongestName);
        Check.That(!name.Any(char.IsWhiteSpace), "内容含有非法字符！");
        me.CheckNaming(name, isFirst);
        Check.That(World.ReadAll<GuildRecord>().All(guild => guild.Name != name), "该帮会名称已被使用！");
        return name;
    }

    private static string NoticeBy(Player me, string notice) => me.Say(notice, LongestNotice, mayBeEmpty: true, hasLines: true);

    private int CheckIcon(int icon)
    {
        // An icon may come from any of three tables; the first that knows it is enough.
        var row = Tables.Find("GuildCrest", icon) ?? Tables.Find("HeroSkill", "Icon", icon) ?? Tables.Find("HeroTalent", "Icon", icon);
        Check.That(icon > 0 && row is not null);
        return icon;
    }
}
