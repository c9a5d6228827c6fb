namespace GameUI;

using Engine;

/// <summary>The way to more gold.</summary>
public class AddGoldButton : Component, IPointerClick
{
    public void OnPointerClick(PointerEvent e) => MoneyTreeDialog.Show();
}
