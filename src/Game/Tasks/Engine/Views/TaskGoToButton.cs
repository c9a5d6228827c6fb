namespace GameUI;

using Engine;

/// <summary>Takes the player to the screen that a task or a function names.</summary>
public class TaskGoToButton : Component, IPointerClick
{
    public Text? txtBtn;
    [State] public string strGotoViewName = "", strGotoViewArgs = "";

    public void SetData(string strName, string strArgs, string? strBtnText)
    {
        (strGotoViewName, strGotoViewArgs) = (strName, strArgs);
        if (txtBtn.Exists()) txtBtn.Value = string.IsNullOrEmpty(strBtnText) ? "前往" : strBtnText;
    }

    public void OnPointerClick(PointerEvent e) => GoTo(strGotoViewName, strGotoViewArgs);

    public static void GoTo(string viewName, string viewArgs)
    {
        if (viewName.Length == 0) return;
        if (GotoViewRegistry.Find(viewName.Trim()) is { } show) show();
        else Log.Error("NotFindTypeOf " + viewName);
    }
}
