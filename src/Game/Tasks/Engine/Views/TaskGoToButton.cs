namespace GameUI;

using System.Globalization;
using Engine;
using GameClient;

/// <summary>Takes the player to where a task, a notice or a function points: a screen, a link or a payment.</summary>
public class TaskGoToButton : Component, IPointerClick
{
    public Text? txtBtn;
    [State] public string strGotoViewName = "", strGotoViewArgs = "";
    [State] private TaskChecker? checker;

    public void SetData(string? strName, string? strArgs, string? strBtnText)
    {
        strGotoViewName = strName ?? "";
        strGotoViewArgs = strArgs ?? "";
        txtBtn.SetText(string.IsNullOrEmpty(strBtnText) ? "前往" : strBtnText);
    }

    /// <summary>The condition behind the button, which decides what "Pay" buys.</summary>
    public void SetChecker(TaskChecker? checker) => this.checker = checker;

    public void OnPointerClick(PointerEvent e)
    {
        if (IsEnabled) GoTo(strGotoViewName, strGotoViewArgs, checker);
    }

    /// <param name="viewArgs">Empty, or numbers with "|" between them; for "url" the link.</param>
    public static void GoTo(string viewName, string viewArgs, TaskChecker? checker = null)
    {
        if (viewName.Length == 0) return;
        if (viewName == "url") QRCodeDialog.OpenPage(viewArgs);
        else if (viewArgs.Length == 0) Open(viewName);
        else if (viewName == "Pay" && checker is not null) (checker as GrowthFundChecker)?.Buy();
        else GotoViewRegistry.Find(viewName, LeadingNumbers(viewArgs))?.Invoke();
    }

    private static void Open(string viewName)
    {
        if (GotoViewRegistry.Find(viewName.Trim()) is { } show) show();
        else Log.Error("NotFindTypeOf " + viewName);
    }

    private static List<int> LeadingNumbers(string viewArgs)
    {
        List<int> numbers = [];
        foreach (var part in viewArgs.Split('|'))
        {
            if (!int.TryParse(part, CultureInfo.InvariantCulture, out int number)) break;
            numbers.Add(number);
        }
        return numbers;
    }
}
