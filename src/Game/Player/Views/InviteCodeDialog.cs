/*
 * Shows the player's own invite code and takes one typed in. SetData asks Client.Invite for the
 * state and fills in the code with the answer; SendCode refuses an empty field.
 */
namespace GameUI;

using Engine;
using GameClient;

public class InviteCodeDialog : DialogUI
{
    public const string ITEM_NAME = "UI/Dialog/Player/InviteCodeDialog";
    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_InviteCode, [UIItemName.DIALOG_BACKGROUND, ITEM_NAME]);

    /// <summary>A field, so that the player can copy it.</summary>
    public InputField myCode;
    public InputField inputCode;

    public static void Show() => UI.Dialog.ShowUI<InviteCodeDialog>(ThisInfo);

    public override void SetData()
    {
        base.SetData();
        Client.Invite.GetState(_ =>
        {
            // The dialog may be gone when the answer arrives. A missing code shows as empty.
            if (this.Exists()) myCode.Value = Client.Invite.MyInviteCode ?? "";
        });
    }

    public void SendCode()
    {
        if (inputCode.Value.Length == 0) TextTip.Show("请输入邀请码");
        else
            Client.Invite.UseInviteCode(inputCode.Value, success =>
            {
                if (success) TextTip.Show("成功兑换邀请码");
            });
    }
}
