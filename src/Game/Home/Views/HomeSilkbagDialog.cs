namespace GameUI;

using GameClient;

/// <summary>The thanks for helping in a friend's mansion.</summary>
public class HomeSilkbagDialog : DialogUI
{
    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_HomeSilkbagDialog, [UIItemName.DIALOG_BACKGROUND, "UI/Dialog/Home/HomeSilkbagDialog"]);

    public CommonItemIcon commonItem;

    public static void Show(ItemAmount item) =>
        UI.Dialog.ShowWith<HomeSilkbagDialog>(ThisInfo, dialog => dialog.commonItem.SetItemIconData(item.Data, item.Amount));

    /// <summary>The completion of any help: draws the helper's screen anew, then shows the reward if there is one.</summary>
    public static Action<bool, List<ItemAmount>?> After(Action redraw) => (_, thanks) =>
    {
        redraw();
        if (thanks is [var first, ..]) Show(first);
    };
}
