/*
 * Turns an address into a QR code picture in a dialog. OpenPage picks Show or Links.Open by the TV
 * setting; Show opens the dialog and hands the address to SetData, which encodes it and fills the
 * image.
 */
namespace GameUI;

using Engine;
using GameClient;
using NorPlugin.UI;

/// <summary>An address for the player's phone.</summary>
public class QRCodeDialog : DialogUI
{
    public const string ITEM_NAME = "UI/Dialog/Misc/QRCodeDialog";
    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_QRCode, [UIItemName.DIALOG_BACKGROUND, ITEM_NAME]);

    public RawImage imgQRCode;

    public static void Show(string url) => UI.Dialog.ShowUI<QRCodeDialog>(ThisInfo, dialog => dialog.SetData(url));

    /// <summary>A television leaves the page to the phone.</summary>
    public static void OpenPage(string url)
    {
        if (Client.Config.IsTVMode) Show(url);
        else Links.Open(url);
    }

    public void SetData(string url) => imgQRCode.Show(QRGenerator.EncodeString(url));
}
