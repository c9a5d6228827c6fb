/*
 * Prepares a trumpet message and offers the choice of kind and number that sending and buying
 * share. TrumpetSetting checks stock and text and then gives the result to the caller's send
 * action; it sends nothing itself. TrumpetChoice keeps its state in the toggles and the input
 * field, from which Type and Count are read anew each time, and reports changes through OnChange.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>Where a trumpet's message is prepared.</summary>
public class TrumpetSetting : Component
{
    public TrumpetChoice choice;
    public InputField inputContent;

    public void OnBuyClick() => BuyTrumpetDialog.Show(1, choice.Type);

    /// <summary>Tells the player what is wrong, or hands on kind, text and repeats.</summary>
    public void OnSendClick(Action<TrumpetMsgType, string, int> send)
    {
        // An empty field counts as one. Wanting 3 and owning 1 leaves 2 missing, which the buying
        // dialog then proposes.
        int times = Math.Max(1, choice.Count), missing = times - TrumpetManager.Owned(choice.Type);
        if (missing > 0)
        {
            TextTip.Show("喇叭数量不足，先去前往购买吧！");
            BuyTrumpetDialog.Show(missing, choice.Type);
            return;
        }
        // Written back to the field, so the player sees the text as it will be sent, without
        // spaces and on one line.
        string text = inputContent.Value = ChatMsg.OnOneLine(inputContent.Value.Replace(" ", ""));
        bool isImproper = false;
        // Only the flag is used: an improper text is refused here, not masked.
        Client.Words.Filter(text, ref isImproper);
        if (text.Length == 0) TextTip.Show("喇叭内容不能为空");
        else if (isImproper) TextTip.Show("您输入的文字中包含敏感字符，请检查");
        else send(choice.Type, text, times);
    }
}

/// <summary>A kind of trumpet and a number of them, for sending and for buying.</summary>
public class TrumpetChoice : Component
{
    private const int Many = 100;

    public CommonItemIcon goldIcon, silveryIcon;
    public Toggle togGold, togSlivery;
    public InputField inputAmount;
    public int most = Many;

    /// <summary>Where the minus button stops.</summary>
    public int least = 1;

    [State] public Action? OnChange { get; set; }

    public TrumpetMsgType Type => togSlivery.IsOn ? TrumpetMsgType.Silvery_Trumepet : TrumpetMsgType.Gold_Trumepet;

    /// <summary>0 while the field is empty.</summary>
    public int Count => int.TryParse(inputAmount.Value, out int count) ? Math.Clamp(count, least, most) : 0;

    public void Set(TrumpetMsgType type, int count)
    {
        (type == TrumpetMsgType.Gold_Trumepet ? togGold : togSlivery).IsOn = true;
        SetCount(count);
    }

    /// <summary>
    /// An empty field counts as 0, so plus one gives 1; SetCount stops the minus button at least.
    /// </summary>
    public void BtnChangeAmount(int delta) => SetCount(Count + delta);
    /// <summary>
    /// Asks for 100, or keeps a higher count; SetCount then limits it to most.
    /// </summary>
    public void BtnMaxNum() => SetCount(Math.Max(Count, Many));

    protected override void OnCreated()
    {
        inputAmount.Value = "1";
        inputAmount.change.Add(_ => OnChange?.Invoke());
        // The field may be empty while the player types. When editing ends, an empty or unreadable
        // number becomes 1.
        inputAmount.end.Add(_ => SetCount(Math.Max(1, Count)));
        togGold.change.Add(_ => OnChange?.Invoke());
        togSlivery.change.Add(_ => OnChange?.Invoke());
    }

    protected override void OnEnabled()
    {
        this.ListenWhileShown(RefreshItems, EventEnum.Trumpet_Buy, EventEnum.Trumpet_Send);
        RefreshItems();
    }

    private void SetCount(int count)
    {
        inputAmount.Value = Math.Clamp(count, least, most).ToString();
        // Called directly, so listeners also hear of it when the number stays the same.
        OnChange?.Invoke();
    }

    private void RefreshItems()
    {
        Show(goldIcon, TrumpetMsgType.Gold_Trumepet);
        Show(silveryIcon, TrumpetMsgType.Silvery_Trumepet);

        static void Show(CommonItemIcon icon, TrumpetMsgType type) => icon.SetItemIconData(TrumpetManager.ItemOf(type), TrumpetManager.Owned(type));
    }
}
