/*
 * Runs the chores of a mansion as chains of dialog, request and redraw. It keeps no state: each
 * method is given the house or mansion it works on, and sweeping and the notice call onChange once
 * the request is answered, for the caller to redraw. Founding and renaming leave the name dialog
 * open until the request succeeds, so a refused name can be changed.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>Founding a mansion, and what its board and the main house both offer: sweeping, renaming and the notice.</summary>
internal static class Housekeeping
{
    /// <summary>In characters.</summary>
    private const int LongestNotice = 50;

    private const int LongestName = 11;

    public static void Found() => ChangeNameDialog.Show("", name => Client.Home.CreateHome(name, Completion.OnSuccess(() =>
    {
        UI.Dialog.CloseIfOnTop(UIType.Dialog_ChangeName);
        HomeBoard.Show();
    })), "输入仙府名字，新建仙府", false, $"{Client.Me.GetNickName()}的仙府", LongestName);

    /// <summary>Red when it keeps the owner out of a building.</summary>
    public static string Cleanliness(HomeInfo home) =>
        home is { IsMy: true, IsTooDirty: true } ? UIData.StrColorDarkRed + home.CleanValue + UIData.StrColorEnd : $"{home.CleanValue}";

    /// <summary>
    /// A refusal gives its reason and, for a missing item, the item's details. A friend's house is
    /// swept at once and may bring a reward. One's own is swept at once if the cost is absent or 0,
    /// while a cost of 5 asks first.
    /// </summary>
    public static void Sweep(FamilyInfo house, Action onChange)
    {
        var state = house.GetSweepState;
        if (state != OperateState.CanDo)
        {
            TextTip.Show(house.GetTipByState(state));
            if (state == OperateState.ItemNotEnough) ItemInfoTipDialog.Show(house.ItemCost!.Data);
        }
        else if (!house.IsMy) house.ClearFriend(HomeSilkbagDialog.After(onChange));
        else if (house.ItemCost is not { Amount: > 0 } cost) SweepOwn();
        else NoticeTip.Show(new($"是否花费 {UIData.StrColorDarkGreen}{cost.Amount}{UIData.StrColorEnd} {cost.Data?.Name}清扫仙府？", SweepOwn));

        void SweepOwn() => house.ClearMySelf((success, rise) =>
        {
            if (success) TextTip.Show($"清扫成功清洁值 {UIData.StrColorGreen}+{rise}{UIData.StrColorEnd}");
            // Runs after a failure, too.
            onChange();
        });
    }

    public static void ShowSweepCost(FamilyInfo house, Image icon, Text label, Func<ItemAmount, string> format)
    {
        label.Host.Parent!.Active = house is { IsMy: true, ItemCost: not null };
        // Without a cost the parent was just hidden; a cost whose item is unknown leaves icon and
        // label as they were.
        if (house.ItemCost is not { Data: { } item } cost) return;
        icon.Host.Active = house.IsSweepCost;
        icon.Show(item.Icon.Content);
        label.ShowCost(cost.Amount, item.NowAmount, house.IsSweepCost ? format(cost) : "（免费）");
    }

    public static void SetNotice(FamilyInfo house, Action onChange) =>
        TextInputDialog.Show(house.Message, text => house.SetNotice(text, _ => onChange()), "修改仙府留言", LongestNotice);

    /// <summary>
    /// The checks run when a name is confirmed, not when the dialog opens. If CanRename holds, a
    /// cost of 0 sends the name at once, and 100 asks first.
    /// </summary>
    public static void Rename(HomeInfo home) => ChangeNameDialog.Show(home.Name, name =>
    {
        if (!home.CanRename) NoticeTip.Show(new($"更换名称需花费{home.RenameGemCost}元宝，您的元宝不足!\n是否充值？", Recharge) { OkText = "充值" });
        else if (home.RenameGemCost < 1) Send(home, name);
        else NoticeTip.Show(new($"更换名称需花费{home.RenameGemCost}元宝。\n是否继续？", () => Send(home, name)));
    }, "修改仙府名称", false, "", LongestName);

    private static void Send(HomeInfo home, string name) => home.ChangeName(name, Completion.OnSuccess(() =>
    {
        UI.Dialog.CloseIfOnTop(UIType.Dialog_ChangeName);
        TextTip.Show("更改名称成功");
    }));

    private static void Recharge()
    {
        // The name dialog has to go first: with DiamondDialog on top, CloseIfOnTop would not reach
        // it.
        UI.Dialog.CloseIfOnTop(UIType.Dialog_ChangeName);
        DiamondDialog.Show();
    }
}
