/*
 * Turns a typed gift code into a reward or a tip. CheckCDKey cleans the text and hands it to
 * Client.System together with OnDone, which later opens the item dialog or names the reason for a
 * refusal. RewardCodeName ties the same dialog to the function that can lock it.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>Takes a gift code and shows what it brought.</summary>
public class CDKeyInputDialog : DialogUI
{
    public const string ITEM_NAME = "UI/Dialog/Player/CDKeyInputDialog";
    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_CDKeyInput, [UIItemName.DIALOG_BACKGROUND, ITEM_NAME]);

    public InputField inputField;

    public static void Show() => UI.Dialog.ShowUI<CDKeyInputDialog>(ThisInfo);

    public override void SetData()
    {
        base.SetData();
        inputField.Value = "";
    }

    public void CheckCDKey()
    {
        // The cleaned text goes back into the field, so the player sees exactly what is sent. A
        // code of nothing but removed characters ends up empty and gets the hint instead of a
        // request.
        var code = inputField.Value = UIInputRegex.IgnoreSpecialCharacters(inputField.Value);
        if (code.Length == 0) TextTip.Show("请输入兑换码");
        else Client.System.UseRewardCode(code, OnDone);
    }

    private static void OnDone(bool success, RewardCodeState state, List<RewardItemInfo>? items)
    {
        // A call without success ends here, before the state is read, so it shows no tip.
        if (!success) return;
        switch (state)
        {
            // A success whose list is null matches no case and opens nothing.
            case RewardCodeState.Success when items is not null: GetItemDialog.Show("成功兑换", items, null, true); break;
            case RewardCodeState.NotExist: TextTip.Show("兑换码不存在或已过期"); break;
            case RewardCodeState.UsedOut: TextTip.Show("兑换码已用完"); break;
            case RewardCodeState.AlreadyUsed: TextTip.Show("已使用过该兑换码"); break;
            case RewardCodeState.Limited: TextTip.Show("您已使用过此类型兑换码，不能再次使用"); break;
        }
    }
}

/// <summary>The entry of gift codes.</summary>
public class RewardCodeName : FunctionName
{
    public override SystemFunc? GetSystemFunc() => Client.System.GetRewardCodeFunc();
    public override NotifyMark? GetNotifyMark() => null;
    public void Show() => CDKeyInputDialog.Show();
}
