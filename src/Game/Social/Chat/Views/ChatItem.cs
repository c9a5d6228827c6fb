/*
 * Draws one chat message as a row and sets the row's height to fit. ChatItem.SetData chooses
 * between the system label and the two bubbles, and gives the message to the invitation button as
 * well. ChatBubble.Show fills in the speaker, then either the text or a card copied from a
 * template, and returns the height it takes. A bubble may be given one message after another, so
 * it keeps its card for the next of the same kind and destroys it otherwise.
 */
namespace GameUI;

using System.Numerics;
using Engine;
using GameClient;

/// <summary>A line of the chat: one's own on the right, another's on the left, the system's across.</summary>
public class ChatItem : Component
{
    private const float SystemMargin = 36;

    public ChatBubble widMe, widOther;
    public SceneObject widSystem;
    public Text labSystem;
    public ChatOtherButton btnInfo;

    [State] public ChatMsg? chatMsg { get; private set; }

    public void SetData(ChatMsg msg)
    {
        chatMsg = msg;
        bool isSystem = msg.Type == ChatMsgType.System, isOwn = msg.Player.IsMe;
        widSystem.Active = isSystem;
        // The system type wins over the sender, so a system line never shows a bubble, even when
        // its player is oneself.
        widMe.Host.Active = !isSystem && isOwn;
        widOther.Host.Active = !isSystem && !isOwn;
        btnInfo.SetDate(msg);
        // Only what has no sender may carry tags.
        labSystem.Value = !isSystem ? "" : msg.Player.PlayerID.Length == 0 ? msg.Msg : ChatMsg.Plain(msg.Msg);
        // Comes last, because the system label is measured with its new text. For the others, Show
        // both fills the bubble and tells its height.
        Host.Rect!.Height = isSystem ? labSystem.PreferredHeight + SystemMargin : (isOwn ? widMe : widOther).Show(msg);
    }
}

/// <summary>A speaker and what he said, or what he linked.</summary>
public class ChatBubble : Component
{
    private const float WidestText = 520, NameHeight = 46, LeastHeight = 136;

    public CommonPlayerIcon icon;
    public Text labSpeaker;
    public SceneObject bubble, place, bannerPlace;
    public TextSharp labContent;

    /// <summary>
    /// Kept after drawing, for a tap on the speaker and for redrawing him when an office changes.
    /// Null until the first Show.
    /// </summary>
    [State] private ChatMsg? line;
    [State] private Component? extGo;

    /// <returns>The height that it needs.</returns>
    public float Show(ChatMsg msg)
    {
        line = msg;
        RefreshPlayerInfo();
        labContent.Value = msg.Attachment is null ? msg.Msg : "";
        var view = ShowAttachment(msg.Attachment);
        // Only a line without a card gets here with an old one left over; a card of another kind
        // has already been replaced in View.
        if (view is null && extGo is not null)
        {
            extGo.Host.DestroyNow();
            extGo = null;
        }
        var size = view?.Host.Rect!.Size ?? labContent.Measure(WidestText);
        bubble.Active = view is not TrumpetMsgItem;
        // Adds the padding and keeps a least size. A text of 200 by 30 becomes 272 by 66, then 272
        // by 80; with the name that makes 46 + 80 = 126, so the row gets the least height, 136. A
        // trumpet banner hides the bubble and counts with its own height.
        bubble.Rect!.Size = Vector2.Max(size + new Vector2(72, 36), new Vector2(120, 80));
        return Math.Max(LeastHeight, NameHeight + (bubble.Active ? bubble.Rect.Height : size.Y));
    }

    public void ShowSpeaker()
    {
        if (line is not null) ChatPlayerInfoDialog.Show(line.Player, line.Msg);
    }

    protected override void OnEnabled() => this.ListenWhileShown(RefreshPlayerInfo, EventEnum.Office_Promotion);

    private void RefreshPlayerInfo()
    {
        if (line is null) return;
        // One's own lines are drawn from Client.Me rather than from the player stored in the
        // message.
        var player = line.Player.IsMe ? Client.Me : line.Player;
        icon.SetData(player);
        labSpeaker.Value = ChatMsg.Plain(player.GetNickName()) + player.GetOfficerDesc;
    }

    private Component? ShowAttachment(object? attachment) => attachment switch
    {
        EquipInfo piece => View<ChatEquipCard>("ChatEquipCard", place, card => card.SetData(piece)),
        HeroInfo hero => View<ChatHeroCard>("ChatHeroCard", place, card => card.SetData(hero)),
        EmojiInfo emoji => View<ChatEmoji>("ChatEmojiItem", place, face => face.SetData(emoji.Data)),
        TrumpetMsg trumpet => View<TrumpetMsgItem>("TrumpetMsgItem", bannerPlace, banner => banner.SetData(trumpet)),
        _ => null,
    };

    private T View<T>(string template, SceneObject parent, Action<T> fill) where T : Component
    {
        // The parent matters only when a new view is made. Reuse is right because each view type
        // has one template and one parent in ShowAttachment; a type used under two parents would
        // stay where it was first put.
        if (extGo is not T view)
        {
            extGo?.Host.DestroyNow();
            extGo = view = Templates.CopyInto(UResources.Load<SceneObject>("UI/Item/" + template)!, parent).Get<T>()!;
        }
        fill(view);
        return view;
    }
}

/// <summary>Follows another's invitation into his guild.</summary>
public class ChatOtherButton : Component
{
    [State] private ChatMsg? msg;

    public void SetDate(ChatMsg msg)
    {
        this.msg = msg;
        Host.Active = msg is { Type: ChatMsgType.GuildInvite, Player.IsMe: false };
    }

    /// <summary>
    /// Checks run from one's own side to the other's: the function must be unlocked, one must have
    /// no guild, and the sender must still have one.
    /// </summary>
    public void Join()
    {
        var func = Client.Guild.GetFunc();
        if (msg is null || !func.CheckUnlocked()) return;
        string word = func!.DisplayName;
        if (Client.Me.Guild is not null) TextTip.Show("已有帮会，无法加入");
        else if (msg.Player.Guild is not { } guild) TextTip.Show($"无法加入该{word}，该{word}可能已解散");
        else
            guild.RequestJoin(GuildCallBackMsg.Then(() =>
            {
                // Client.Me.Guild is read again in the reply. Still null means that the request is
                // waiting; otherwise one has joined, and the guild's data is fetched before its
                // board opens.
                TextTip.Show($"{(Client.Me.Guild is null ? "已申请加入" : "成功加入")}{word}“{guild.Name}”");
                if (Client.Me.Guild is not null) Client.Guild.GetMyGuildInfo(GuildCallBackMsg.Then(GoToGuild));
            }));
    }

    private static void GoToGuild()
    {
        UI.Dialog.CloseUI();
        GuildBoard.Show();
    }
}
