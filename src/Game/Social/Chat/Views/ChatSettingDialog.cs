/*
 * Lets the player switch four chat channels on or off; the toggles are set from the channels'
 * IsShow flags, and each change is written straight back and followed by a rebuild of the strip,
 * with no button to confirm.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>Which channels the strip of the main screen shows.</summary>
public class ChatSettingDialog : DialogUI
{
    public const string ITEM_NAME = "UI/Dialog/Chat/ChatSettingDialog";
    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_ButtonChatSetting, [UIItemName.DIALOG_BACKGROUND, ITEM_NAME]);

    public Toggle systemToggle, worldToggle, guildToggle, privateToggle;

    public static void Show() => UI.Dialog.ShowUI<ChatSettingDialog>(ThisInfo);

    public override void SetData()
    {
        // Set without raising, so that filling in the dialog isn't taken for the player's change,
        // which would store the flags and rebuild the strip.
        systemToggle.Set(Client.Chat.Broadcast.IsShow, raise: false);
        worldToggle.Set(Client.Chat.PublicChat.IsShow, raise: false);
        guildToggle.Set(Client.Chat.GuildChat.IsShow, raise: false);
        privateToggle.Set(Client.Chat.PrivateChat.IsShow, raise: false);
    }

    public void OnSystemChange(bool isShow) => RefreshChat(() => Client.Chat.Broadcast.IsShow = isShow);
    public void OnWorldChange(bool isShow) => RefreshChat(() => Client.Chat.PublicChat.IsShow = isShow);
    public void OnGuildChange(bool isShow) => RefreshChat(() => Client.Chat.GuildChat.IsShow = isShow);
    public void OnPrivateChange(bool isShow) => RefreshChat(() => Client.Chat.PrivateChat.IsShow = isShow);

    private static void RefreshChat(Action store)
    {
        // Stored first, so that the rebuilt history finds the new flag. Without a strip there is
        // only the flag to set.
        store();
        ChatButtonBoard.instance?.InitHistoryChat();
    }
}
