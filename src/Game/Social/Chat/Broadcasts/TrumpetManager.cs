/*
 * Buys, sends and plays trumpet messages. Pushes and GetNowMsg pass through Repeats, which makes
 * one TrumpetMsg for each time a message is played, and Queue sorts these by kind. Gold ones wait
 * in Msgs: PlayGoldMsg shows the head when PlayingMsg is null, and the band must call OnMsgPlayEnd
 * afterwards or the queue stands still. Silvery ones wait in SilveryMsgs until a half-second timer
 * finds their start time reached and sends them to the chat. Both kinds of spending go through
 * Spend.
 */
namespace GameClient;

using GameUI;
using NorPlugin.Data.Json;
using NorPlugin.Pack;

/// <summary>Paid messages to everybody. Gold ones take turns on a band over the screen; silvery ones are lines of the world when they are due.</summary>
public class TrumpetManager
{
    private const int HistoryLines = 10;

    public TrumpetManager()
    {
        Client.DataPack.RegisterRPC("Trumpet.OnMsg", push => Queue(Repeats(push)));
        Client.Timer.AddUpdateTimer(0.5f, PlaySilveryMsg);
    }

    public LinkedList<TrumpetMsg> Msgs { get; } = [];
    public List<TrumpetMsg> SilveryMsgs { get; } = [];
    public TrumpetMsg? PlayingMsg { get; private set; }

    private static long Now => Client.System.NowTimeStamp;

    public static ItemData ItemOf(TrumpetMsgType type) =>
        Client.Item.FindItemByType(type == TrumpetMsgType.Gold_Trumepet ? ItemType.GoldTrumept : ItemType.SilveryTrumept)!;

    public static int Owned(TrumpetMsgType type) => ItemOf(type).MyInfo?.Amount ?? 0;

    public void AddMsg(TrumpetMsgType type, string msg, int playTimes, Action<bool>? onDone) =>
        Spend("AddMsg", [ChatMsg.Plain(msg), (int)type, playTimes], reply =>
        {
            // The reply carries the amount that is left, so nothing is counted down here.
            ItemOf(type).SetAmount(reply[0].AsInt(), null);
            Client.EventMgr.SendEvent(EventEnum.Trumpet_Send, type, playTimes);
        }, onDone);

    public void BuyTrumpet(TrumpetMsgType type, int amount, Action<bool>? onDone) => Spend("Buy", [(int)type, amount], reply =>
    {
        // The reply's second value is the new gem balance for gold trumpets; for silvery ones, the
        // second and third together set the player's gold.
        if (type == TrumpetMsgType.Gold_Trumepet) Client.Me.Gem.SetAmount(reply[1].AsInt(), null);
        else Client.Me.Gold.SetValue(reply[1].AsLong(), reply[2].AsLong());
        Client.Bag.ApplyItemAmount(reply[0].AsArray(), [new RewardItemInfo(ItemOf(type), amount)]);
    }, onDone);

    public void GetNowMsg(Action<bool>? onDone = null) => Client.DataPack.Request("Trumpet", "GetNowMsg", null, reply =>
    {
        Msgs.Clear();
        SilveryMsgs.Clear();
        // Repeats that have already started are left out. A gold one on the band plays on, since
        // PlayingMsg is not cleared.
        Queue(Repeats(reply[0].AsArray()).Where(repeat => repeat.StartPlayTimeStamp >= Now));
    }, onDone, showWaiting: false);

    public void GetHistoryMsg(Action<bool>? onDone) => Client.DataPack.Request("Trumpet", "GetHistoryMsg", null, reply =>
    {
        // Take comes after the time filter, so future repeats do not use up the ten lines.
        foreach (var past in Repeats(reply[0].AsArray()).Where(repeat => repeat.PlayEndTimeStamp < Now).Take(HistoryLines))
            new ChatMsg(past).InsertInto(Client.Chat.PublicChat.MsgList);
    }, onDone, showWaiting: false);

    /// <summary>The band is free for the next.</summary>
    public void OnMsgPlayEnd()
    {
        // The playing message stays in Msgs until now, so that InsertInto can still mark it as
        // taken when another sender arrives, and the running band is cut short.
        if (PlayingMsg is not null) Msgs.Remove(PlayingMsg);
        PlayingMsg = null;
        PlayGoldMsg();
    }

    /// <summary>
    /// No shade lies over the screen meanwhile, so a second tap before the answer must do nothing: it would pay again. A refusal is told here, too.
    /// </summary>
    private void Spend(string action, JArray args, Action<Reply> apply, Action<bool>? onDone)
    {
        if (Client.DataPack.IsUnderWay("Trumpet", action)) return;
        Client.DataPack.AddPack(new PackItem
        {
            M = "Trumpet",
            A = action,
            P = args,
            NotShowWating = true,
            CallBack = pack =>
            {
                if (pack.Success) apply(new Reply(pack.Msg!));
                else TextTip.Show(pack.RetCode.Info);
            },
            OnDone = onDone,
        });
    }

    /// <summary>
    /// A message with PlayTimes 3, StartTime 1000 and Interval 20 gives repeats at 1000, 1030 and
    /// 1060, as each also occupies a slot of 10. Zero or negative PlayTimes gives none, and a
    /// message without a Player object is skipped.
    /// </summary>
    private static IEnumerable<TrumpetMsg> Repeats(JArray messages) => messages.Where(message => message["Player"] is JObject)
        .SelectMany(message => Enumerable.Range(0, Math.Max(0, message["PlayTimes"].OptInt())).Select(index => new TrumpetMsg(message.AsObject(), index)));

    private void Queue(IEnumerable<TrumpetMsg> repeats)
    {
        foreach (var repeat in repeats)
            if (repeat.Type == TrumpetMsgType.Gold_Trumepet) repeat.InsertInto(Msgs);
            else SilveryMsgs.Add(repeat);
        PlayGoldMsg();
    }

    private void PlayGoldMsg()
    {
        if (PlayingMsg is not null || Msgs.First is not { } head) return;
        PlayingMsg = head.Value;
        TrumpetTip.Show(PlayingMsg);
    }

    private void PlaySilveryMsg()
    {
        while (SilveryMsgs.Find(static repeat => repeat.StartPlayTimeStamp <= Now) is { } due)
        {
            // Removed before the event goes out, and searched afresh each round, so a handler may
            // change the list.
            SilveryMsgs.Remove(due);
            Client.EventMgr.SendEvent(EventEnum.Chat_OnTrumpetMsg, new ChatMsg(due));
        }
    }
}
