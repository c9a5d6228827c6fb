namespace GameClient;

using NorPlugin.Data.Json;

/// <summary>What others do to the player's guild. Each push becomes an event; one that doesn't fit his state is ignored.</summary>
public partial class ModGuild
{
    private void RegisterPushes()
    {
        Client.DataPack.RegisterRPC("Guild.OnAccept", OnAccept);
        Client.DataPack.RegisterRPC("Guild.OnRefuse", OnRefuse);
        AsMember("Guild.OnRequest", OnRequest);
        AsMember("Guild.OnMemberAccept", OnMemberAccept);
        AsMember("Guild.OnMemberEnter", OnMemberEnter);
        AsMember("Guild.OnMemberLeave", OnMemberLeave);
        AsMember("Guild.OnKickout", OnKickout);
        AsMember("Guild.OnMemberKickout", OnMemberKickout);
        AsMember("Guild.OnMasterChange", OnMasterChange);
        AsMember("Guild.OnDutyChange", OnDutyChange);
        // Pushes are lost while the connection is.
        Listen(() => GetMyGuildInfo(null, showWaiting: false), EventEnum.System_WsClientConnected);

        static void AsMember(string name, Action<GuildInfo, JArray> handler) => Client.DataPack.RegisterRPC(name, args =>
        {
            if (Client.Me.Guild is { } guild) handler(guild, args);
        });
    }

    /// <param name="args">[guild, its name, who accepted]</param>
    private void OnAccept(JArray args)
    {
        if (Client.Me.Guild is not null) return;
        SetMyGuild(new GuildInfo { ID = args[0].AsString(), Name = args[1].AsString() });
        Client.EventMgr.SendEvent(EventEnum.Guild_OnAccept, args[0].AsString(), args[1].AsString(), args[2].AsString());
        GetMyGuildInfo(null, showWaiting: false);
    }

    /// <param name="args">[guild, its name, who refused]</param>
    private static void OnRefuse(JArray args) => Client.EventMgr.SendEvent(EventEnum.Guild_OnRefuse, args[0].OptInt(), args[1].AsString(), args[2].AsString());

    /// <param name="args">[the applicant's name]</param>
    private void OnRequest(GuildInfo guild, JArray args)
    {
        NoteRequests(true);
        Client.EventMgr.SendEvent(EventEnum.Guild_OnRequest, args[0].AsString());
    }

    /// <param name="args">[the member, who accepted]</param>
    private static void OnMemberAccept(GuildInfo guild, JArray args) =>
        Client.EventMgr.SendEvent(EventEnum.Guild_OnMemberAccept, guild.AddMember(args[0]).PlayerID, args[1].AsString());

    private static void OnMemberEnter(GuildInfo guild, JArray args) =>
        Client.EventMgr.SendEvent(EventEnum.Guild_OnMemberEnter, guild.AddMember(args[0]).PlayerID);

    /// <param name="args">[the member, his name]</param>
    private static void OnMemberLeave(GuildInfo guild, JArray args)
    {
        guild.RemoveMember(args[0].AsString());
        Client.EventMgr.SendEvent(EventEnum.Guild_OnMemberLeave, args[0].AsString(), args[1].AsString());
    }

    /// <param name="args">[who did it]</param>
    private void OnKickout(GuildInfo guild, JArray args)
    {
        LoseGuild();
        Client.EventMgr.SendEvent(EventEnum.Guild_OnKickout, guild.ID, guild.Name, args[0].AsString());
    }

    /// <param name="args">[the member, his name, who did it]</param>
    private static void OnMemberKickout(GuildInfo guild, JArray args)
    {
        guild.RemoveMember(args[0].AsString());
        Client.EventMgr.SendEvent(EventEnum.Guild_OnMemberKickout, args[0].AsString(), args[1].AsString(), args[2].AsString());
    }

    /// <param name="args">[the new master, his name, the old one, his name]</param>
    private void OnMasterChange(GuildInfo guild, JArray args)
    {
        SetDuty(guild, args[0].AsString(), GuildDuty.Master);
        SetDuty(guild, args[2].AsString(), GuildDuty.Elder);
        Client.EventMgr.SendEvent(EventEnum.Guild_OnMasterChange, args[0].AsString(), args[1].AsString(), args[2].AsString(), args[3].AsString());
    }

    /// <param name="args">[the member, his name, old duty, new duty, who changed it]</param>
    private void OnDutyChange(GuildInfo guild, JArray args)
    {
        var (old, now) = ((GuildDuty)args[2].AsInt(), (GuildDuty)args[3].AsInt());
        SetDuty(guild, args[0].AsString(), now);
        Client.EventMgr.SendEvent(EventEnum.Guild_OnDutyChange, args[0].AsString(), args[1].AsString(), old, now, args[4].AsString());
    }

    private void SetDuty(GuildInfo guild, string playerID, GuildDuty duty)
    {
        guild.GetMember(playerID)?.Duty = duty;
        // Requests are an officer's business only.
        if (playerID == Client.Me.PlayerID) QueryNewRequest();
    }

    internal void LoseGuild()
    {
        SetMyGuild(null);
        // The guild's name stands with his own.
        Client.EventMgr.SendEvent(EventEnum.Player_ChangeName);
    }
}
