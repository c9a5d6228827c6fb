namespace GameUI;

using Engine;
using GameClient;
using NorPlugin.Focus;

/// <summary>An item with its amount, as an entry of a list.</summary>
public class CommonItemAmountIcon : CommonItemIcon
{
    [State] protected int amount;

    public override void OnSetItemData(int index, object obj)
    {
        itemIndex = index;
        var pair = (ItemAmount)obj;
        amount = pair.Amount;
        SetItemIconData(pair.Data, amount);
    }
}

/// <summary>An item that knows whether it is pressed.</summary>
public class CommonItemIconClick : CommonItemIcon, IPointerDown, IPointerUp
{
    [State] public bool isPress;

    protected override void OnCreated()
    {
        base.OnCreated();
        if (!FocusManager.Ins.Enable || this.Get<FocusItem>() is not { } focus) return;
        focus.OnGetFocus += () => isPress = true;
        focus.OnLoseFocus += () => isPress = false;
    }

    public void OnPointerDown(PointerEvent e) => isPress = true;
    public void OnPointerUp(PointerEvent e) => isPress = false;
}
