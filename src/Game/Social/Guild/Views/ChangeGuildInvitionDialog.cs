/*
 * Edits the line that invites others to the player's guild. SetData fills the field with the
 * present line, and the button reads it back and hands it to the guild's ChangeInvition only when
 * it differs.
 */
namespace GameUI;

using Engine;
using GameClient;
using static GameClient.GuildCallBackMsg;

/// <summary>The master words the line with which officers invite others in the world chat.</summary>
public class ChangeGuildInvitionDialog : DialogUI
{
    public const string ITEM_NAME = "UI/Dialog/Guild/ChangeGuildInvitionDialog";
    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_GuildInvitionNotice, [UIItemName.DIALOG_BACKGROUND, ITEM_NAME]);

    public InputField InputField;

    public static void Show() => UI.Dialog.ShowUI<ChangeGuildInvitionDialog>(ThisInfo);

    public override void SetData() => InputField.Value = Client.Me.Guild?.Invition ?? "";

    public void BtnChangeInvition()
    {
        // Without a guild, or when ReadLine gives null for the text, nothing happens and the
        // dialog stays open.
        if (RequireGuild() is not { } guild || GuildTexts.ReadLine(InputField, "邀请", ifEmpty: "请输入邀请") is not { } text) return;
        if (text == guild.Invition) TextTip.Show("邀请未更改!");
        else guild.ChangeInvition(text, _ => CloseIfOnTop());
    }
}
