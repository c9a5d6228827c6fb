/*
 * Shows the chat dialog and chooses its tab. The static Show methods all go through Open, which
 * hands a set-up step to the board that is on screen or to a new one. ShowChat then turns on a
 * toggle, falling back to the world when the wanted tab can't be had. While shown, the board also
 * follows the player into and out of a guild.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>The chat, with a tab for each channel.</summary>
public class ChatBoard : DialogUI
{
    public const string ITEM_NAME = "UI/Dialog/Chat/ChatBoard";
    private const int WorldTab = 1, GuildTab = 2, PrivateTab = 3;

    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_ChatBoard, [UIItemName.DIALOG_BACKGROUND, ITEM_NAME]);

    public Toggle[] toggles;
    public PersonalChat personal;
    public ChatInputFiled ChatInputFiled;
    public CommonRedPoint personalRedPoint, guildRedPoint;

    public static ChatBoard? instance => Newest.Of<ChatBoard>();

    /// <param name="index">The tab: system, world, guild, private.</param>
    public static void Show(int index) => Open(board => board.ShowChat(index));

    public static void Show(PrivateChatSession session, Action? onDone = null) => Open(board =>
    {
        board.ShowChat(PrivateTab);
        board.personal.OpenChatBoard(session);
        onDone?.Invoke();
    });

    /// <summary>Opens the chat ready for a message that everybody hears.</summary>
    public static void ShowTrumpet() => Open(board =>
    {
        // The world tab comes first, because the attachment panel offers its trumpet toggle only
        // on that page.
        board.ShowChat(WorldTab);
        board.ChatInputFiled.ShowAttach(true);
        board.ChatInputFiled.panelAttach.togTrumpet.IsOn = true;
    });

    public void ShowChat(int index)
    {
        // Without a guild, index 2 leads to tab 1, and so does -1 or an index past the last
        // toggle.
        bool isThere = index >= 0 && index < toggles.Length && (index != GuildTab || Client.Me.Guild is not null);
        toggles[isThere ? index : WorldTab].IsOn = true;
    }

    public void BtnShowChatingSettingDialog() => ChatSettingDialog.Show();

    protected override void OnEnabled()
    {
        personalRedPoint.SetData(Client.Chat.PrivateChat.NotifyMark);
        guildRedPoint.SetData(Client.Chat.GuildChat.NotifyMark);
        // GuildChat sends this event after a change of guild too, even when the player now has
        // none.
        this.ListenWhileShown(FollowGuild, EventEnum.Chat_OnGuildMsg);
        FollowGuild();
    }

    private static void Open(Action<ChatBoard> setUp)
    {
        if (UI.Dialog.CurrentDialog == UIType.Dialog_ChatBoard && instance is { } board) setUp(board);
        else UI.Dialog.ShowUI(ThisInfo, setUp);
    }

    private void FollowGuild()
    {
        // The tab is left before it is hidden, or the player would stay on a page whose toggle is
        // gone.
        if (Client.Me.Guild is null && toggles[GuildTab].IsOn) ShowChat(WorldTab);
        toggles[GuildTab].Host.Active = Client.Me.Guild is not null;
    }
}
