namespace GameUI;

using Engine;
using GameClient;

/// <summary>Asks for a name: the player's own or that of something else.</summary>
public class ChangeNameDialog : DialogUI
{
    public const string ITEM_NAME = "UI/Dialog/Player/ChangeNameDialog";
    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_ChangeName, [UIItemName.DIALOG_BACKGROUND, ITEM_NAME]);

    public InputField InputField;
    public Text txtTitle, txtTip;
    public Button btnRandom;

    private Action<string>? OnDone;

    /// <summary>The name so far.</summary>
    [State] public string strOrigin { get; private set; } = "";

    /// <param name="onChange">Gets a fit name. The dialog stays until its opener closes it.</param>
    /// <param name="defStr">What the field begins with.</param>
    public static void Show(string origin, Action<string> onChange, string title, bool haveRandom, string defStr, int charactLimit) =>
        UI.Dialog.ShowUI<ChangeNameDialog>(ThisInfo, dialog =>
        {
            dialog.strOrigin = origin;
            dialog.OnDone = onChange;
            dialog.txtTitle.Value = title;
            dialog.btnRandom.Host.Active = haveRandom;
            dialog.InputField.characterLimit = charactLimit;
            dialog.InputField.Value = defStr;
            dialog.txtTip.Value = $"请输入昵称（限{charactLimit}字）";
        });

    public override void SetData()
    {
        base.SetData();
        Client.Words.InitRandomNickName();
    }

    public void SetRandomName() => InputField.Value = Client.Words.GetFilteredNickName();

    public void ChangeName()
    {
        string name = InputField.Value = UIInputRegex.IgnoreSpecialCharacters(InputField.Value);
        bool isSensitive = false;
        Client.Words.Filter(name, ref isSensitive);
        if (isSensitive) TextTip.Show("您输入的昵称中包含敏感字符，请检查");
        else if (name.Length == 0) TextTip.Show("请输入昵称");
        else if (name == strOrigin) TextTip.Show("昵称未更改!");
        else OnDone?.Invoke(name);
    }

    /// <summary>Nobody goes without a name.</summary>
    public void CancelChange()
    {
        if (string.IsNullOrEmpty(Client.Me.Nickname)) TextTip.Show("请先设置昵称");
        else UI.Dialog.CloseUI();
    }
}
