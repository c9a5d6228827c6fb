namespace GameClient;

// Conditions about the player's guild.

public abstract class GuildCountChecker(string key, params EventEnum[] types) : CountChecker(key, types)
{
    public override string FuncName => "Guild";
}

/// <summary>Listed for members only.</summary>
public abstract class MemberCountChecker(string key, EventEnum type) : GuildCountChecker(key, type)
{
    public override bool IsShow(TaskInfo taskInfo) => base.IsShow(taskInfo) && Client.Me.Guild is not null;
}

public class CreateGuildChecker() : GuildCountChecker("CreateGuild", EventEnum.Guild_Create);
public class GetGuildDailyRewardChecker() : MemberCountChecker("GetGuildDailyReward", EventEnum.Guild_GetDailyReward);

/// <summary>Another name for <see cref="GetGuildDailyRewardChecker"/>, with the same counter.</summary>
public class GetDailyRewardChecker() : MemberCountChecker("GetGuildDailyReward", EventEnum.Guild_GetDailyReward);
public class GetGuildWelfareChecker() : GuildCountChecker("GetGuildWelfare", EventEnum.Guild_GetDailyReward);
public class GuildChangeNoticeChecker() : GuildCountChecker("GuildChangeNotice", EventEnum.Guild_ChangeNotice);
public class GuildMemberEnterChecker() : GuildCountChecker("GuildMemberEnter", EventEnum.Guild_OnMemberAccept, EventEnum.Guild_OnMemberEnter);
public class GuildMemberKickoutChecker() : GuildCountChecker("GuildMemberKickout", EventEnum.Guild_OnMemberKickout);
public class GuildPrayChecker() : MemberCountChecker("GuildPray", EventEnum.Guild_Pray);

public class GuildDevoteChecker() : GuildCountChecker("GuildDevote", EventEnum.Guild_Devote)
{
    protected override long Count(EventEnum type, object?[] args) => args is [int devotions, ..] ? devotions : 0;
}

/// <summary>The goal is the number of a <see cref="GuildDuty"/>, which higher ones meet, too.</summary>
public class GuildPositionChecker : TaskChecker
{
    public override int TaskProgress => (int)(Client.Me.Guild?.MyDuty ?? GuildDuty.None);
    public override EventEnum[] EventEnums => [EventEnum.Guild_OnDutyChange, EventEnum.Guild_OnMasterChange, EventEnum.Guild_OnInitInfo];
    public override string FuncName => "Guild";
}

/// <summary>Every way into a guild ends with fetching it. The check that follows notes it, and from then on it holds for good.</summary>
public class JoinGuildChecker() : GuildCountChecker("JoinGuild", EventEnum.Guild_OnInitInfo)
{
    protected override long Count(EventEnum type, object?[] args) => 0;

    public override int TaskProgress
    {
        get
        {
            if (Client.Me.Guild is null) return base.TaskProgress;
            if (base.TaskProgress < 1) SetStat(Key, 1);
            return 1;
        }
    }
}
