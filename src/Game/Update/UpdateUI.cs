namespace GameUI;

using Engine;
using GameClient;

/// <summary>The steps of the update: a line and a bar. Whoever reviews the game for a store sees only that it waits.</summary>
public class UpdateUI : LoadUI
{
    public const string ITEM_NAME = "UI/Load/Update";
    public static readonly BaseUIInfo ThisInfo = new(UIType.Load_Update, [ITEM_NAME]);

    public Text labTip;
    public Slider bar;
    [State] private bool isInReview = true;

    /// <param name="bValue">From 0 to 1.</param>
    public static void Show(string text, float bValue)
    {
        if (Client.Config.IsInReview) text = "登录服务器中，请稍后...";
        UI.Load.ShowUI<UpdateUI>(ThisInfo, ui => ui.SetData(text, bValue));
    }

    public void SetData(string text, float bValue)
    {
        labTip.Value = text;
        bar.Value = bValue;
        bar.Host.Active = !Client.Config.IsInReview;
        if (isInReview == Client.Config.IsInReview) return;
        isInReview = !isInReview;
        if (isInReview) Client.Network.ShowWaiting();
        else Client.Network.CloseWaiting();
    }

    protected override void OnEnabled()
    {
        if (isInReview) Client.Network.ShowWaiting();
    }

    protected override void OnDisabled()
    {
        // The end of the program hides it, too.
        if (isInReview && !World.IsQuitting && UI.Ins.Exists()) Client.Network.CloseWaiting();
    }
}

/// <summary>A message with one button.</summary>
public class ErrorTip : LoadUI
{
    public const string ITEM_NAME = "UI/Load/ErrorTip";
    public static readonly BaseUIInfo ThisInfo = new(UIType.Load_ExitTip, [ITEM_NAME]);

    public Text txtTip, txtButton;
    private Action? action;

    public static void Show(string tipText, string buttonText, Action? action) =>
        UI.Load.ShowUI<ErrorTip>(ThisInfo, ui => ui.SetData(tipText, buttonText, action));

    public void SetData(string tipText, string buttonText, Action? action)
    {
        txtTip.Value = tipText;
        txtButton.Value = buttonText;
        this.action = action;
    }

    public void LoadAction() => action?.Invoke();
}
