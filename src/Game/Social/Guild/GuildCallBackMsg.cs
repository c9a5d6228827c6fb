namespace GameClient;

using GameUI;

/// <summary>The words for duties, policies and refusals.</summary>
public static class GuildCallBackMsg
{
    /// <summary>Tells the player why an operation didn't happen. Of a refusal by the server he has been told already.</summary>
    public static void ShowCallBack(GuildOperationState state)
    {
        if (state == GuildOperationState.NoGem) UI.Interface.ShowNoGemTip("元宝不足，是否充值？");
        else if (state == GuildOperationState.NeedCreateGuildFunc) ShowLocked(Client.Guild.GetCreateGuildFunc()!);
        else if (Reason(state, Client.Guild.Word) is { } reason) TextTip.Show(reason);
    }

    /// <summary>Whether a state is success; any other is shown.</summary>
    public static bool Passes(GuildOperationState state)
    {
        ShowCallBack(state);
        return state == GuildOperationState.OK;
    }

    /// <summary>A completion that goes on after success, and shows any other state.</summary>
    public static Action<GuildOperationState> Then(Action next) => state =>
    {
        if (Passes(state)) next();
    };

    /// <summary>The player's guild, for a button that needs it. When he has lost it meanwhile, he is told.</summary>
    public static GuildInfo? RequireGuild()
    {
        if (Client.Me.Guild is null) ShowCallBack(GuildOperationState.NotInGuild);
        return Client.Me.Guild;
    }

    public static string GetGuildDutyName(GuildDuty duty, bool isShowInList = false) => duty switch
    {
        GuildDuty.Elder => "长老",
        GuildDuty.TempMaster => "副帮主",
        GuildDuty.Master => "帮主",
        _ => "帮众",
    };

    /// <summary>The same, but empty for what is no duty.</summary>
    public static string TitleOf(GuildDuty duty) => duty != GuildDuty.None && Enum.IsDefined(duty) ? GetGuildDutyName(duty) : "";

    public static string GetGuildJoinPolicy(GuildJoinPolicy policy) => policy switch
    {
        GuildJoinPolicy.RefuceAll => "不可加入",
        GuildJoinPolicy.NeedAccept => "需要审核",
        _ => "任何人",
    };

    private static void ShowLocked(SystemFunc func)
    {
        if (func.IsVIPFunc) NoticeTip.Show(new($"{func.Description}，是否前往充值？", DiamondDialog.Show));
        else TextTip.Show(func.Description);
    }

    private static string? Reason(GuildOperationState state, string guild) => state switch
    {
        GuildOperationState.RequireLevel => "侠士等级不足",
        GuildOperationState.NotInGuild => $"你当前不在{guild}中",
        GuildOperationState.AlreadyInGuild => $"你已经在{guild}中",
        GuildOperationState.NeedGuildInfo => $"未获得{guild}信息",
        GuildOperationState.NotMyGuild => $"此{guild}不是你所在的{guild}",
        GuildOperationState.RequireHigherDuty => "此操作需要更高权限",
        GuildOperationState.DutyTooHigh => "职位太高",
        GuildOperationState.AlreadyGotReward => "今天的俸禄已经领过了哦",
        GuildOperationState.AlreadyRequestJoin => $"已向此{guild}提交过加入申请",
        GuildOperationState.NotGuildMember => $"该侠士不是{guild}成员",
        GuildOperationState.ThisIsMe => "不能对自己进行操作",
        GuildOperationState.RequestIsDealt => "请求已处理",
        GuildOperationState.NoHigherDuty => "职位已最高",
        GuildOperationState.NoLowerDuty => "职位已最低",
        GuildOperationState.HasOtherMember => $"{guild}还有其他成员，不能解散哦",
        _ => null,
    };
}
