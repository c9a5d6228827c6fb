namespace GameUI;

using Engine;

/// <summary>Asks the player for a text.</summary>
public class TextInputDialog : DialogUI
{
    public const string ITEM_NAME = "UI/Dialog/Common/TextInputDialog";
    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_TextInput, [UIItemName.DIALOG_BACKGROUND, ITEM_NAME]);

    public InputField IpfInput;
    public Text txtTitle;

    /// <summary>The text as it is now. It isn't shown.</summary>
    [State] public string origin = "";
    private Action<string>? OnConfirm;

    /// <param name="longest">The most characters that it takes; 0 for any number.</param>
    public static void Show(string origin, Action<string>? onComfirm, string title, int longest = 0) => UI.Dialog.ShowUI<TextInputDialog>(ThisInfo, dialog =>
    {
        dialog.IpfInput.characterLimit = longest;
        dialog.SetData(origin, onComfirm, title);
    });

    public void SetData(string origin, Action<string>? onComfirm, string title)
    {
        this.origin = origin;
        OnConfirm = onComfirm;
        txtTitle.Value = title;
        IpfInput.Value = "";
    }

    public void BtnComfirm()
    {
        var (confirm, text) = (OnConfirm, IpfInput.Value);
        UI.Dialog.CloseUI();
        confirm?.Invoke(text);
    }

    public void BtnCancel() => UI.Dialog.CloseUI();
}
