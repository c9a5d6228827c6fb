/*
 * Sends the player's guild actions to the server and mirrors the results in this object. An
 * operation works out a state with CheckOperationState, from pairs of a state and the condition
 * that raises it, and hands it to Ask or AskList with the remote name, the arguments, a handler
 * for the reply and onDone. Local data changes in the reply handlers, not when the request is
 * sent. Devote stands apart: it goes straight to DataPack and completes with a bool.
 */
namespace GameClient;

using NorPlugin.Data.Json;
using static ModGuild;
using State = GuildOperationState;

/// <summary>What can be done with a guild. Each operation checks first, and completes with the failed check when it sends nothing.</summary>
public partial class GuildInfo
{
    public State ApplyMasterState => CheckOperationState(
        (State.NotMyGuild, !IsMyGuild),
        (State.AlreadyMaster, MyDuty == GuildDuty.Master),
        (State.NoGem, Client.Me.Gem.Amount < Client.Guild.ApplyMasterCost));

    /// <summary>
    /// Passes only for a master who is alone: 1 member passes, 2 give HasOtherMember.
    /// </summary>
    public State GetDismissState() => CheckOperationState(
        (State.NotMyGuild, !IsMyGuild),
        (State.RequireHigherDuty, MyDuty < GuildDuty.Master),
        (State.HasOtherMember, CurrentMembers >= 2));

    /// <summary>Afterwards this is the player's guild, or <see cref="AlreadyRequestJoin"/> holds.</summary>
    public void RequestJoin(Action<State>? onDone)
    {
        var state = CheckOperationState(
            (State.AlreadyInGuild, Client.Me.Guild is not null),
            (State.RequireLevel, Client.Me.Level < RequireLevel),
            (State.AlreadyRequestJoin, AlreadyRequestJoin));
        Ask(state, "RequestJoinGuild", [ID], reply =>
        {
            // True means that the guild let him in at once; otherwise the request now waits for an
            // answer.
            if (reply[0].OptBool()) Client.Guild.SetMyGuild(this);
            else AlreadyRequestJoin = true;
        }, onDone);
    }

    public void GetEventLog(Action<State, List<GuildLog>?>? onDone) =>
        AskList(Requires(GuildDuty.None), "GetEventLog", [], reply => reply[0].OptArray().ToList(entry => new GuildLog(entry.GetObject())), onDone);

    public void GetDailyReward(Action<State, List<RewardItemInfo>?>? onDone) =>
        AskList(CheckOperationState((State.NotMyGuild, !IsMyGuild), (State.AlreadyGotReward, TodayGetGuildReward)), "GetDailyReward", [], reply =>
        {
            // Set before the notice check and the event, so that what they trigger already finds
            // the reward taken.
            TodayGetGuildReward = true;
            List<RewardItemInfo> lines = [.. LevelData.DailyReward.Select(reward => new RewardItemInfo(reward))];
            Client.Bag.ApplyItemAmount(reply[0].GetArray(), lines);
            Client.Guild.CheckNotify();
            Client.EventMgr.SendEvent(EventEnum.Guild_GetDailyReward);
            return lines;
        }, onDone);

    /// <summary>
    /// Only Master ranks above TempMaster, so every other member may leave; a master has Dismiss,
    /// once he is alone.
    /// </summary>
    public void Leave(Action<State>? onDone) => Ask(CheckOperationState((State.NotMyGuild, !IsMyGuild), (State.DutyTooHigh, MyDuty > GuildDuty.TempMaster)),
        "LeaveGuild", [], _ => Client.Guild.LoseGuild(), onDone);

    public void Dismiss(Action<State>? onDone) => Ask(GetDismissState(), "DismissGuild", [], _ => Client.Guild.LoseGuild(), onDone);

    public void ChangeNotice(string notice, Action<State>? onDone) => Ask(Requires(GuildDuty.Elder), "ChangeNotice", [notice], _ =>
    {
        Notice = notice;
        Client.EventMgr.SendEvent(EventEnum.Guild_ChangeNotice, notice);
    }, onDone);

    public void ChangeName(string name, Action<State>? onDone) => Ask(Requires(GuildDuty.Elder), "ChangeName", [name], reply =>
    {
        Client.Me.Gem.SetAmount(reply[0].AsInt(), null);
        Name = name;
    }, onDone);

    public void ChangeSetting(int iconID, GuildJoinPolicy joinPolicy, int requireLevel, Action<State>? onDone) =>
        Ask(Requires(GuildDuty.Elder), "ChangeSetting", [iconID, (int)joinPolicy, requireLevel],
            _ =>
            {
                IconID = iconID;
                JoinPolicy = joinPolicy;
                RequireLevel = requireLevel;
            }, onDone);

    public void ChangeInvition(string invition, Action<State>? onDone) =>
        Ask(Requires(GuildDuty.Master), "ChangeInvition", [invition], _ => Invition = invition, onDone);

    /// <summary>Takes the post of a master who has stayed away; whether he has, only the server knows.</summary>
    public void ApplytoMaster(Action<State>? onDone) =>
        Ask(ApplyMasterState, "GuildApplyMaster", [], reply => Client.Me.Gem.SetAmount(reply[0].AsInt(), null), state =>
        {
            // Only the gems are taken from the reply. The new duties come with the guild fetched
            // anew, so onDone passes to that fetch and gets its result.
            if (state == State.OK) Client.Guild.GetMyGuildInfo(onDone);
            else onDone?.Invoke(state);
        });

    /// <summary>Completes with <see cref="RequsetList"/> itself.</summary>
    public void GetRequestJoinList(Action<State, List<GuildRequestJoin>?>? onDone) => AskList(Requires(GuildDuty.Elder), "GetRequestJoinList", [], reply =>
    {
        // Refilled in place, so whoever kept the list from an earlier call sees the new requests.
        RequsetList.Clear();
        foreach (var json in reply[0].OptArray())
        {
            var request = new GuildRequestJoin { TargetGuild = this };
            request.InitInfo(json.AsObject());
            RequsetList.Add(request);
        }
        Client.Guild.NoteRequests(RequsetList.Count > 0);
        return RequsetList;
    }, onDone);

    /// <summary>Those who find no room go on waiting, so the list is fetched again.</summary>
    public void AcceptAllJoin(Action<State>? onDone) => Ask(AnswerAllState, "AcceptAllJoin", [], reply =>
    {
        foreach (var json in reply[0].OptArray())
        {
            // The reply names those let in; each becomes a member, and his request goes, matched
            // by player ID.
            var member = AddMember(json);
            RequsetList.RemoveAll(request => request.PlayerID == member.PlayerID);
        }
        Client.Guild.NoteRequests(RequsetList.Count > 0);
    }, state =>
    {
        // The fetch's own outcome is ignored: the accepting has worked, so onDone gets OK even
        // when the list can't be renewed.
        if (state == State.OK) GetRequestJoinList((_, _) => onDone?.Invoke(state));
        else onDone?.Invoke(state);
    });

    public void RefuseAllJoin(Action<State>? onDone) => Ask(AnswerAllState, "RefuseAllJoin", [], _ =>
    {
        RequsetList.Clear();
        Client.Guild.NoteRequests(false);
    }, onDone);

    /// <param name="listCost">A group of an item each; each counts as one of the day's devotions.</param>
    public void Devote(List<ItemAmount> listCost, Action<bool>? onDone)
    {
        // No request goes out for an empty list, so false doesn't have to mean that the server
        // refused.
        if (listCost.Count == 0)
        {
            onDone?.Invoke(false);
            return;
        }
        Client.DataPack.Request("Guild", "Devote", [JArray.From(listCost, group => group.ToArray())], reply =>
        {
            // Level, experience and coins are set from the reply as new totals. Only the day's
            // count is added up here: 3 groups add 3, however many items they hold.
            Level.SetValue(reply[0].AsInt(), reply[1].AsInt());
            Client.Me.GuildCoin.SetAmount(reply[2].AsInt(), null);
            Client.Bag.ApplyItemAmount(reply[3].GetArray());
            TodayDevoteTimes += listCost.Count;
            Client.EventMgr.SendEvent(EventEnum.Guild_Devote, listCost.Count);
        }, onDone);
    }

    /// <summary>
    /// An empty list gives None, so no request is sent when nobody waits.
    /// </summary>
    private State AnswerAllState =>
        CheckOperationState((State.NotMyGuild, !IsMyGuild), (State.RequireHigherDuty, MyDuty < GuildDuty.Elder), (State.None, RequsetList.Count == 0));

    /// <summary>
    /// Membership plus a least duty. Elder (5) lets in TempMaster (9) and Master (10) and stops
    /// Member (1); None (0) asks for membership alone, as no duty is lower.
    /// </summary>
    private State Requires(GuildDuty duty) => CheckOperationState((State.NotMyGuild, !IsMyGuild), (State.RequireHigherDuty, MyDuty < duty));
}
