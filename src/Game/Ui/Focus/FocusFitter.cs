namespace NorPlugin.Focus;

using Engine;
using GameUI;

/// <summary>
/// Makes every screen usable with a remote control: what can be clicked gets a focus component when it comes alive, unless
/// its template has given it one. Where the template doesn't say where the focus begins, it is on the main button.
/// </summary>
internal static class FocusFitter
{
    internal static void Fit(SceneObject root)
    {
        bool namesFirst = root.AllBelow<FocusItem>(hiddenToo: true).Any(static item => item.FirstFocus || item.ForceFirstFocus);
        foreach (var component in root.AllBelow<Component>(hiddenToo: true))
            switch (component)
            {
                case DialogCloseButton when component.Get<FocusCancelItem>() is null:
                    component.Host.Add<FocusCancelItem>();
                    break;
                case InputField when component.Get<FocusItem>() is null:
                    component.Host.Add<FocusInputItem>();
                    break;
                case Button or Toggle or DropDownList or ShowItemInfoTipButton or BaseLoopListItem and IPointerClick when component.Get<FocusItem>() is null:
                    Add(component.Host).FirstFocus = !namesFirst && IsMainButton(component.Host);
                    break;
            }
    }

    private static bool IsMainButton(SceneObject o) =>
        o.Get<Image>()?.Sprite?.Name is "btn-primary" or "btn-gold" && o.GetAbove<BaseLoopListItem>() is null && !HasPrice(o);

    /// <summary>One press too many would pay.</summary>
    private static bool HasPrice(SceneObject o) =>
        o.AllBelow<Image>(hiddenToo: true).Any(static part => part.Sprite?.Name.StartsWith("cur-", StringComparison.Ordinal) == true);

    private static FocusItem Add(SceneObject o)
    {
        if (o.Components.Any(static part => part is AmountButton or HoldButton or MeridianUpgradeButton)) return o.Add<FocusItemPress>();
        if (o.GetAbove<BaseLoopListItem>() is not { } row)
        {
            // In a plain scroll view the template marks what is a row.
            return o.GetAbove<FocusScrollViewItem>() is null ? o.Add<FocusItem>() : o.Add<FocusScrollViewButton>();
        }
        row.Host.GetOrAdd<FocusScrollViewItem>();
        return o.Add<FocusScrollViewButton>();
    }
}
