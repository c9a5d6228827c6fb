namespace NorPlugin.Focus;

using Engine;
using GameUI;

/// <summary>
/// Makes every screen usable with a remote control: what can be clicked gets a focus component when it comes alive, unless
/// its template has given it one.
/// </summary>
internal static class FocusFitter
{
    internal static void Fit(SceneObject root)
    {
        foreach (var component in root.AllBelow<Component>(hiddenToo: true))
            switch (component)
            {
                case DialogCloseButton when component.Get<FocusCancelItem>() is null:
                    component.Host.Add<FocusCancelItem>();
                    break;
                case InputField when component.Get<FocusItem>() is null:
                    component.Host.Add<FocusInputItem>();
                    break;
                case Button or Toggle or BaseLoopListItem and IPointerClick when component.Get<FocusItem>() is null:
                    Add(component.Host);
                    break;
            }
    }

    private static void Add(SceneObject o)
    {
        if (o.GetAbove<BaseLoopListItem>() is not { } row)
        {
            // A row of a plain scroll view says so itself.
            if (o.GetAbove<FocusScrollViewItem>() is null) o.Add<FocusItem>();
            else o.Add<FocusScrollViewButton>();
            return;
        }
        row.Host.GetOrAdd<FocusScrollViewItem>();
        o.Add<FocusScrollViewButton>();
    }
}
