/*
 * Merges the channels' latest lines into one short list, ordered by time, for the main screen. An
 * event with a line adds that line; one without arguments replaces the channel's entries by its
 * latest history. Either way the line passes through ChatButtonMsgItem.Of, which applies the
 * player's channel settings and makes the text. Changes only set isStale, and OnFrame draws the
 * list.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>The strip of the main screen: the last lines of the channels that the player has chosen.</summary>
public class ChatButtonBoard : Component
{
    private const int MsgCountLimit = 20, HistoryLines = 5;

    public ScrollView scroll;
    public SceneObject msgContentParent;
    public ChatButtonItem item;
    public CommonRedPoint redPoint;

    [State] private readonly LinkedList<ChatButtonMsgItem> MsgList = [];
    [State] private bool isStale;

    public static ChatButtonBoard? instance => Newest.Of<ChatButtonBoard>();

    /// <summary>The events by which the channels tell of a line or, without arguments, of a whole history.</summary>
    internal static EventEnum[] News => [EventEnum.BroadCast_OnMsg, EventEnum.Chat_OnPublicMsg, EventEnum.Chat_OnGuildMsg, EventEnum.Chat_OnPrivateMsg];

    public void Show() => Host.Active = true;
    public void BtnShowChatBoard() => ChatBoard.Show(0);
    public void BtnShowChatingSettingDialog() => ChatSettingDialog.Show();

    public void InitHistoryChat()
    {
        // This drops private lines as well, and ShowHistory doesn't bring them back.
        MsgList.Clear();
        foreach (var channel in News) ShowHistory(channel);
    }

    protected override void OnCreated()
    {
        this.ListenWhileAlive(ShowNewMsg, News);
        redPoint.SetData(Client.Chat.NotifyMark);
        InitHistoryChat();
    }

    protected override void OnFrame()
    {
        // However many lines arrive between two frames, the list is drawn once.
        if (!isStale) return;
        isStale = false;
        msgContentParent.ShowCopies(item, MsgList, (view, entry) => view.InitData(entry));
        scroll.Position = default;
    }

    private void ShowNewMsg(EventEnum channel, object?[] args)
    {
        if (args is [{ } line, ..]) Add(channel, line);
        else ShowHistory(channel);
    }

    /// <summary>Takes a channel's last lines in place of those that are here. What was said in private is shown only when it comes.</summary>
    private void ShowHistory(EventEnum channel)
    {
        IEnumerable<object>? newestFirst = channel switch
        {
            EventEnum.BroadCast_OnMsg => Client.Chat.Broadcast.GetLatestMsg(HistoryLines),
            EventEnum.Chat_OnPublicMsg => Client.Chat.PublicChat.GetLatestMsg(HistoryLines),
            EventEnum.Chat_OnGuildMsg => Client.Chat.GuildChat.GetLatestMsg(HistoryLines),
            _ => null,
        };
        if (newestFirst is null) return;
        // Copied by ToList first, since a linked list can't be changed while it is being
        // enumerated.
        foreach (var old in MsgList.Where(entry => entry.Source == channel).ToList()) MsgList.Remove(old);
        // Set here as well as in Add, because the new history may be empty or wholly filtered out,
        // and the removed lines must still vanish.
        isStale = true;
        // Added oldest first, because InsertByTime puts an entry behind those of the same time.
        foreach (var line in newestFirst.Reverse()) Add(channel, line);
    }

    private void Add(EventEnum channel, object line)
    {
        // Filtered before the limit is applied, so a line that the strip leaves out pushes nothing
        // off it.
        if (ChatButtonMsgItem.Of(channel, line) is not { } entry) return;
        // At 20 the oldest goes and the new one makes 20 again; since entries come one at a time,
        // the list never grows past that.
        if (MsgList.Count == MsgCountLimit) MsgList.RemoveFirst();
        MsgList.InsertByTime(entry, static kept => kept.Time);
        isStale = true;
    }
}

/// <summary>A line as the strip shows it.</summary>
public record ChatButtonMsgItem(EventEnum Source, string Channel, string Text, long Time)
{
    /// <summary>Null for what the strip leaves out.</summary>
    public static ChatButtonMsgItem? Of(EventEnum channel, object line) => (channel, line) switch
    {
        (_, BroadCastMsg entry) when Client.Chat.Broadcast.IsShow => new(channel, UIData.ColorText("【系统】", "FF7252"), entry.Msg, entry.Time),
        (EventEnum.Chat_OnPublicMsg, ChatMsg { Type: ChatMsgType.Normal } said) when Client.Chat.PublicChat.IsShow => Said(channel, "【世界】", "FFD700", said),
        (EventEnum.Chat_OnGuildMsg, ChatMsg said) when Client.Chat.GuildChat.IsShow => Said(channel, "【帮会】", "5DC40D", said),
        (EventEnum.Chat_OnPrivateMsg, ChatMsg said) when Client.Chat.PrivateChat.IsShow => Said(channel, "【私聊】", "f21eeb", said),
        _ => null,
    };

    /// <summary>
    /// Only a link whose meaning was decoded gets a tag; with none, or one that this client doesn't
    /// know, Attachment is null and the words are shown. A trumpet keeps its words behind the tag.
    /// </summary>
    public static string Summary(ChatMsg line) => line.Attachment switch
    {
        EquipInfo => "[装备]",
        EmojiInfo => "[表情]",
        HeroInfo => "[英雄]",
        TrumpetMsg => $"{UIData.StrColorLightRed}[喇叭]{UIData.StrColorEnd}{ChatMsg.Plain(line.Msg)}",
        _ => TextSharp.WithoutPictures(line.Msg),
    };

    /// <summary>
    /// A time ahead of the clock is cut to now: a line stamped 1300 and shown at 1000 is filed
    /// under 1000, so that one of 1010 still comes after it. The nickname goes through Plain
    /// because the label reads tags.
    /// </summary>
    private static ChatButtonMsgItem Said(EventEnum source, string channel, string color, ChatMsg line) => new(source, UIData.ColorText(channel, color),
        $"{UIData.StrColorSkyBlue}[{ChatMsg.Plain(line.Player.GetNickName())}]{UIData.StrColorEnd}{Summary(line)}",
        Math.Min(line.Time, Client.System.NowTimeStamp));
}

public class ChatButtonItem : Component
{
    [Own] public Text MsgText;

    /// <summary>
    /// Both parts carry their colour tags already, so they are joined as they stand.
    /// </summary>
    public void InitData(ChatButtonMsgItem entry) => MsgText.Value = entry.Channel + entry.Text;
}
