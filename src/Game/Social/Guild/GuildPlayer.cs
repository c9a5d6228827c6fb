/*
 * Holds a guild member's duty and times, and lets the player promote him, demote him, make him
 * master or remove him. Each of these actions has a Can method that gives a state; Check puts the
 * conditions they share ahead of the action's own, and Ask takes the state together with the local
 * change to make on the reply. Duties are compared by their numbers, from Member 1 to Master 10.
 */
namespace GameClient;

using NorPlugin.Data.Json;
using static GuildOperationState;
using static ModGuild;

/// <summary>A member of a guild, with what its officers can do to him. They must outrank him, and the duty they give him.</summary>
public class GuildPlayer : PlayerInfo
{
    public long LoginTime { get; private set; }
    public GuildDuty Duty { get; set; }
    public long JoinTime { get; private set; }

    public long LoginTimeBefore => Client.System.NowTimeStamp - LoginTime;

    /// <summary>
    /// TempMaster is passed over: an Elder's next step is Master.
    /// </summary>
    public GuildDuty HigherDuty => Duty switch
    {
        GuildDuty.Member => GuildDuty.Elder,
        GuildDuty.Elder or GuildDuty.TempMaster => GuildDuty.Master,
        _ => GuildDuty.None,
    };

    public GuildDuty LowerDuty => Duty switch
    {
        GuildDuty.Elder => GuildDuty.Member,
        GuildDuty.TempMaster or GuildDuty.Master => GuildDuty.Elder,
        _ => GuildDuty.None,
    };

    private GuildDuty MyDuty => Guild?.MyDuty ?? GuildDuty.None;

    public override void InitInfo(JObject json)
    {
        base.InitInfo(json);
        Duty = (GuildDuty)json["Duty"].AsInt();
        LoginTime = json["LoginTime"].OptLong();
        JoinTime = json["Time"].OptLong();
    }

    /// <summary>
    /// The player must outrank the duty he gives: a Master (10) can make a Member an Elder (5), but
    /// not an Elder a Master, as 10 &lt;= 10 holds. That is left to SetAsMaster.
    /// </summary>
    public GuildOperationState CanSetHigherDuty() => Check((NoHigherDuty, HigherDuty == GuildDuty.None), (RequireHigherDuty, MyDuty <= HigherDuty));
    public GuildOperationState CanSetLowerDuty() => Check((NoLowerDuty, LowerDuty == GuildDuty.None), (RequireHigherDuty, MyDuty <= Duty));
    public GuildOperationState CanSetAsMaster() => Check((RequireHigherDuty, MyDuty <= Duty || MyDuty < GuildDuty.Master));
    public GuildOperationState CanKickout() => Check((RequireHigherDuty, MyDuty <= Duty));

    public void SetHigherDuty(Action<GuildOperationState>? onDone) => ChangeDuty(CanSetHigherDuty(), HigherDuty, onDone);
    public void SetLowerDuty(Action<GuildOperationState>? onDone) => ChangeDuty(CanSetLowerDuty(), LowerDuty, onDone);

    public void SetAsMaster(Action<GuildOperationState>? onDone) => Ask(CanSetAsMaster(), "ChangeMaster", [PlayerID], _ =>
    {
        // The post changes hands, so the player steps down to Elder himself.
        Client.Me.Guild?.MyDuty = GuildDuty.Elder;
        Duty = GuildDuty.Master;
    }, onDone);

    /// <summary>
    /// Check refuses a member without a guild, so Guild is set when this is sent.
    /// </summary>
    public void Kickout(Action<GuildOperationState>? onDone) => Ask(CanKickout(), "KickoutMember", [PlayerID], _ => Guild!.RemoveMember(PlayerID), onDone);

    private void ChangeDuty(GuildOperationState state, GuildDuty duty, Action<GuildOperationState>? onDone) =>
        Ask(state, "ChangeDuty", [PlayerID, (int)duty], _ => Duty = duty, onDone);

    private GuildOperationState Check(params ReadOnlySpan<(GuildOperationState, bool)> further) => CheckOperationState(
        [(ThisIsMe, IsMe), (NotGuildMember, Guild is null || Duty == GuildDuty.None), (NotMyGuild, Guild is not { IsMyGuild: true }), .. further]);
}
