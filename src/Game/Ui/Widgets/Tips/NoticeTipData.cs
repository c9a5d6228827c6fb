namespace GameUI;

/// <summary>One question to the player.</summary>
public class NoticeTipData
{
    public string Content = "";

    /// <summary>1 shows only the confirm button.</summary>
    public int ButtonCount = 2;
    public string OkText = "确定", NoText = "取消";
    public Action? OkAction, NoAction;

    /// <summary>With a remote control, the cancel button has the first focus.</summary>
    public bool IsFocusNo;

    public NoticeTipData() { }

    public NoticeTipData(string content, int buttonCount, string okText, string noText, Action? okAction, Action? noAction = null)
        : this(content, okAction, noAction)
    {
        ButtonCount = buttonCount;
        OkText = okText;
        NoText = noText;
    }

    public NoticeTipData(string content, int buttonCount, string okText, Action? okAction) : this(content, okAction)
    {
        ButtonCount = buttonCount;
        OkText = okText;
    }

    public NoticeTipData(string content, Action? okAction, Action? noAction = null)
    {
        Content = content;
        OkAction = okAction;
        NoAction = noAction;
    }
}
