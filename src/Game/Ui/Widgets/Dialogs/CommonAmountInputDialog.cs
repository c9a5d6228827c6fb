/*
 * Asks for an amount and hands it to a callback. Show opens the dialog and SetData stores limits,
 * callback and first amount; from then on Value holds the choice. Typing and the plus and minus
 * steps both go through SetValue, which limits the amount and rewrites the field. Confirming
 * passes Value on, cancelling only closes.
 */
namespace GameUI;

using System.Globalization;
using Engine;

/// <summary>Asks for an amount between two limits, typed or stepped.</summary>
public class CommonAmountInputDialog : DialogUI
{
    public const string ITEM_NAME = "UI/Dialog/Common/CommonAmountInputDialog";
    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_CommonAmountInput, [UIItemName.DIALOG_BACKGROUND_NOCLICK, ITEM_NAME]);

    public InputField iptfAmount;
    private Action<int>? OnConfirm;

    [State] public int MinAmount { get; set; }
    [State] public int MaxAmount { get; set; }

    /// <summary>The first amount. One on a limit starts at the lower limit.</summary>
    [State] public int DefuseAmount { get; set; }
    [State] public int Value { get; set; }

    public static void Show(int minAmount, int maxAmount, Action<int>? onConfirm, int defuseAmount) =>
        UI.Dialog.ShowUI<CommonAmountInputDialog>(ThisInfo, dialog => dialog.SetData(minAmount, maxAmount, onConfirm, defuseAmount));

    public void SetData(int minAmount, int maxAmount, Action<int>? onConfirm, int defuseAmount)
    {
        MinAmount = minAmount;
        MaxAmount = maxAmount;
        OnConfirm = onConfirm;
        DefuseAmount = defuseAmount;
        // Both comparisons are strict, so with limits 1 and 10 a first amount of 5 stays 5, while
        // 10 and 12 both become 1, not 10.
        Value = minAmount < defuseAmount && defuseAmount < maxAmount ? defuseAmount : minAmount;
        ShowValue();
    }

    /// <summary>What is no number leaves the amount as it was.</summary>
    public void OnValueChange(string text)
    {
        if (long.TryParse(text, CultureInfo.InvariantCulture, out long typed)) SetValue(typed);
        else ShowValue();
    }

    /// <summary>
    /// Takes a long so that a step up from the largest int, or a typed number beyond it, is
    /// compared before it is narrowed; the cast is reached only between the limits. With 1 to 10,
    /// 25 gives 10 and 0 gives 1.
    /// </summary>
    private void SetValue(long wanted)
    {
        Value = wanted > MaxAmount ? MaxAmount : wanted < MinAmount ? MinAmount : (int)wanted;
        ShowValue();
    }

    private void ShowValue() => iptfAmount.Value = Value.ToString(CultureInfo.InvariantCulture);

    public void OnClickAdd() => SetValue(Value + 1L);
    public void OnClickReduce() => SetValue(Value - 1L);
    public void OnClickCancel() => UI.Dialog.CloseUI();

    public void OnClickConfig()
    {
        UI.Dialog.CloseUI();
        OnConfirm?.Invoke(Value);
    }
}
