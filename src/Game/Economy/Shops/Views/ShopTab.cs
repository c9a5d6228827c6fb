/*
 * Draws one shop's tab and calls back when the player chooses it.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>The tab of one shop among several.</summary>
[UiElement]
public class ShopTab : Component
{
    [Own] public Toggle toggle;
    public CommonRedPoint redPoint;

    [State] private Action? onChosen;

    public void Show(string title, NotifyMark mark, bool isChosen, Action chosen)
    {
        onChosen = chosen;
        foreach (var label in Host.AllBelow<Text>(hiddenToo: true)) label.Value = title;
        toggle.SetGroup(this.GetAbove<ToggleGroup>());
        // Set without raising the event: Choose would otherwise call onChosen, which redraws the
        // tabs in the midst of drawing them.
        toggle.Set(isChosen, raise: false);
        redPoint.SetData(mark);
    }

    public void Choose(bool isOn)
    {
        if (isOn) onChosen?.Invoke();
    }
}
