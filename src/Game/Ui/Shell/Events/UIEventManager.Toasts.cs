/*
 * Turns event arguments into one line of text each and shows it through TextTip. Each handler
 * matches the event type or the shape of the untyped argument array, and whatever doesn't fit
 * yields null, which Toast drops. Names, guilds and duties pass through the small colouring
 * helpers first, and names that arrive only as an id are looked up in the guild or the friends
 * list.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>News of friends, guild, chat, home and titles, as toasts. News about somebody unknown is not shown.</summary>
public partial class UIEventManager
{
    private const int LongestChat = 20;

    public static readonly Color NameColor = Color.FromBytes(0, 255, 0), DutyColor = Color.FromBytes(255, 235, 4), GuildColor = Color.FromBytes(0, 0, 255);

    /// <summary>
    /// A null name becomes empty text, but an argument that isn't a string throws at the cast.
    /// </summary>
    private static string N(object? name) => UIData.ColorText((string?)name ?? "", NameColor);
    private static string G(object? name) => UIData.ColorText((string?)name ?? "", GuildColor);
    /// <summary>
    /// The duty is unboxed, so it must be present; a null throws here.
    /// </summary>
    private static string D(object? duty) => UIData.ColorText(GuildCallBackMsg.GetGuildDutyName((GuildDuty)duty!, false), DutyColor);

    /// <summary>What a guild is called in this game.</summary>
    private static string GuildWord => Client.Guild.Word;

    private static void Toast(string? text)
    {
        if (text is not null) TextTip.Show(text);
    }

    /// <summary>
    /// The trailing slice lets an event carry more arguments than are read, while too few or one of
    /// another type fall through to null.
    /// </summary>
    public void FriendMsg(EventEnum type, object?[] args) => Toast((type, args) switch
    {
        (EventEnum.Friend_OnRequest, [FriendRequest request, ..]) => $"“{request.Player.GetNickName()}”向你发送了好友请求",
        (EventEnum.Friend_OnNewFriend, [FriendInfo friend, ..]) => $"成功添加好友“{friend.GetNickName()}”",
        (EventEnum.Friend_OnDelete, [FriendInfo friend, ..]) => $"您与“{friend.GetNickName()}”已解除好友关系",
        (EventEnum.Friend_OnReceiveGift, [FriendInfo friend, ..]) => $"好友“{friend.Nickname}”向你赠送了一份礼物",
        (EventEnum.Friend_OnGiftGet, [FriendInfo friend, ..]) => $"好友“{friend.Nickname}”领取了你赠送的礼物",
        _ => null,
    });

    /// <summary>
    /// Positions matter: in a change of master the second argument is the new master and the fourth
    /// the old one, so “A” second and “B” fourth reads as B handing the guild to A. Where only the
    /// member's id is used, the when clause looks up the name and rejects the case if the member
    /// isn't found.
    /// </summary>
    public void GuildMsg(EventEnum type, object?[] args) => Toast((type, args) switch
    {
        (EventEnum.Guild_OnRequest, [var name, ..]) => $"{N(name)}申请加入您的{GuildWord}",
        (EventEnum.Guild_OnAccept, [_, var guild, var actor, ..]) => $"您已被{N(actor)}同意加入{GuildWord}{G(guild)}",
        (EventEnum.Guild_OnRefuse, [_, var guild, var actor, ..]) => $"您被{N(actor)}拒绝加入{GuildWord}{G(guild)}",
        (EventEnum.Guild_OnKickout, [_, var guild, var actor, ..]) => $"您被{N(actor)}踢出了{GuildWord}{N(guild)}",
        (EventEnum.Guild_OnMemberAccept, [string id, var actor, ..]) when Member(id) is { } name => $"{N(name)}被{N(actor)}同意加入{GuildWord}",
        (EventEnum.Guild_OnMemberEnter, [string id, ..]) when Member(id) is { } name => $"{N(name)}加入了{GuildWord}",
        (EventEnum.Guild_OnMemberLeave, [_, var name, ..]) => $"{N(name)}离开了{GuildWord}",
        (EventEnum.Guild_OnMemberKickout, [_, var name, var actor, ..]) => $"{N(name)}被{N(actor)}踢出了{GuildWord}",
        (EventEnum.Guild_OnMasterChange, [_, var name, _, var old, ..]) => $"{N(old)}将{GuildWord}转让给了{N(name)}",
        (EventEnum.Guild_OnDutyChange, [_, var name, var old, var now, var actor, ..]) => $"{N(name)}的职位被{N(actor)}由{D(old)}变更为{D(now)}",
        (EventEnum.Guild_OnApplyMaster, [_, _, _, var name, ..]) => $"{N(name)}成为了新任帮主",
        _ => null,
    });

    private static string? Member(string id) => Client.Me.Guild?.GetMember(id)?.Nickname;

    public void ChatMsg(EventEnum type, object?[] args)
    {
        // An existing chat board suppresses these toasts. The type needs its namespace because the
        // method of the same name hides it here.
        if (ChatBoard.instance.Exists() || args is not [GameClient.ChatMsg message, ..]) return;
        // A message with an attachment is described by its summary instead of its own text.
        var words = message.Attachment is null ? TextSharp.WithoutPictures(message.Msg) : ChatButtonMsgItem.Summary(message);
        // Exactly 20 characters stay whole; 25 are cut to 20 plus the dots, 23 in all.
        var text = words.Length > LongestChat ? words[..LongestChat] + "..." : words;
        var name = N(message.Player.Nickname);
        // Any type but the guild one is treated as private, where the player's own messages are
        // left out because the text says “to you”.
        if (type == EventEnum.Chat_OnGuildMsg) Toast($"{name}在{GuildWord}中说：{text}");
        else if (!message.Player.IsMe) Toast($"{name}对您说：{text}");
    }

    public void HomeMsg(EventEnum type, object?[] args)
    {
        // The visitor must be found in the friends list with a nickname, otherwise nothing is
        // shown.
        if (args is not [string id, int kind, ..] || Client.Friend.Item(id)?.Nickname is not { } name) return;
        // The cast doesn't check the number, so a kind without a text here ends in the null case
        // and stays silent.
        Toast((HomeLogType)kind switch
        {
            HomeLogType.Pass => $"{name}拜访了你的仙府",
            HomeLogType.Sweep => $"{name}帮助清扫了你的仙府",
            HomeLogType.ChestSpeed => $"{name}帮助加速了你的天鉴",
            HomeLogType.Watering => $"{name}浇灌了你的结缘树",
            _ => null,
        });
    }

    public void OnTitleRobed(EventEnum type, object?[] args)
    {
        // The id must lead to a known item, since the toast needs the title's name.
        if (args is [int id, string robber, ..] && Client.Item.Item(id) is { } title)
            Toast($"称号 {Red(title.Name)} 被 {Red(robber)} 抢夺");

        static string Red(string text) => UIData.StrColorRed + text + UIData.StrColorEnd;
    }
}
