/*
 * Holds one application to a guild and answers it. Accept and Refuce share AnswerState as their
 * check and end in Settle, which records the answer here and takes the request out of the guild's
 * list. The object outlives its place in that list, so whoever holds it can still read how it was
 * answered.
 */
namespace GameClient;

using NorPlugin.Data.Json;
using static GuildOperationState;
using static ModGuild;

/// <summary>Somebody who has asked to join, as the officers see him.</summary>
public class GuildRequestJoin : PlayerInfo
{
    public required GuildInfo TargetGuild { get; init; }
    public long Time { get; private set; }

    /// <summary>Answered from this client.</summary>
    public bool IsDealt { get; private set; }
    public GuildDuty DealtDuty { get; private set; }

    /// <summary>
    /// DealtDuty is None both before an answer and after a refusal, so IsDealt has to be asked too.
    /// </summary>
    public bool IsAccepted => IsDealt && DealtDuty > GuildDuty.None;
    public bool IsRefuced => IsDealt && DealtDuty == GuildDuty.None;
    public long RequestTimeBefore => Client.System.NowTimeStamp - Time;

    private GuildOperationState AnswerState =>
        CheckOperationState((NotMyGuild, !TargetGuild.IsMyGuild), (RequestIsDealt, IsDealt), (RequireHigherDuty, TargetGuild.MyDuty < GuildDuty.Elder));

    public override void InitInfo(JObject json)
    {
        base.InitInfo(json);
        Time = json["Time"].AsLong();
    }

    public void Accept(Action<GuildOperationState>? onDone) =>
        Ask(AnswerState, "AcceptJoin", [PlayerID], reply =>
        {
            TargetGuild.AddMember(reply[0]);
            Settle(GuildDuty.Member);
        }, onDone);

    public void Refuce(Action<GuildOperationState>? onDone) => Ask(AnswerState, "RefuceJoin", [PlayerID], _ => Settle(GuildDuty.None), onDone);

    private void Settle(GuildDuty duty)
    {
        IsDealt = true;
        DealtDuty = duty;
        // By his id: the list may have been fetched again since.
        TargetGuild.RequsetList.RemoveAll(request => request.PlayerID == PlayerID);
        // Counted after the removal, so answering the last request passes false.
        Client.Guild.NoteRequests(TargetGuild.RequsetList.Count > 0);
    }
}
