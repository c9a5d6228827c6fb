namespace GameClient;

public static class GuildCallBackMsg
{
    public static string GetGuildDutyName(GuildDuty duty, bool isShowInList) => duty switch
    {
        GuildDuty.Elder => "长老",
        GuildDuty.TempMaster => "副帮主",
        GuildDuty.Master => "帮主",
        _ => "帮众",
    };
}
