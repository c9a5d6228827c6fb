/*
 * Runs the lucky cat's screen from the press to the prize. BtnLuckyCat sets the wheels rolling and
 * asks for a draw; OnDrawn gives each wheel its digit, and Celebrate ends the roll after RollTime.
 * isRolling guards the whole way: it blocks a second press, closing by the button and the renewal
 * of the texts. Leaving the board clears it, and an answer that comes later is then ignored.
 * CatDialogNumber rolls by itself and stops after its own stoptime.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>The lucky cat. Five wheels roll from the press on, and stop one by one on what the server drew.</summary>
public class LuckyCatBoard : DrawBoard
{
    public const string ITEM_NAME = "UI/Dialog/Activity/LuckyCatBoard";

    /// <summary>Seconds from the answer to the roll's end, and from another player's win to its line.</summary>
    private const float RollTime = 5.3f, MarqueeDelay = 6;

    public static readonly BaseUIInfo ThisInfo = BaseUIInfo.Menu(UIType.Menu_LuckyCat, ITEM_NAME);

    public Text txtActivityTime, txtLeftTime, txtNeedGem, txtTotalGem, txtCanGetGem, txtVipTimes;
    public CatDialogNumber[] cats;
    public MallNotice broadcastTip;
    public UIEffect_Particle_Load EffPos;

    /// <summary>
    /// hasShield remembers that this board has opened the HelpShield, so that StopRolling closes it
    /// only then.
    /// </summary>
    [State] private bool isRolling, hasShield;

    private static LuckyCatActivity? Cat => Client.Mall.MallLuckyCat;

    public static void Show()
    {
        if (!Client.Mall.GetLuckyCatFunc().CheckUnlocked()) return;
        if (Cat is null) TextTip.Show("当前所售物品不在可购买时间内");
        else UI.Dialog.ShowUI<LuckyCatBoard>(ThisInfo);
    }

    protected override void OnEnabled()
    {
        this.ListenWhileShown(InvokeGetGem, EventEnum.LuckyCat_GetGem);
        this.ListenWhileShown(UpdateInfo, EventEnum.Player_VIPLevelUp, EventEnum.Item_AmountChange);
        this.ListenWhileShown(Present, EventEnum.System_ActivityInited);
        Present();
    }

    private void Present()
    {
        UpdateInfo();
        if (Cat is not { } cat) return;
        // Being on the board counts as having read the activity, also when a new one arrives while
        // it is open.
        cat.ActivityInfo.Read();
        broadcastTip.InitInfo(cat.ID);
    }

    protected override void OnDisabled()
    {
        // Otherwise sound and effect would still come after the board has been left.
        this.CancelDelay(nameof(Celebrate));
        StopRolling();
        foreach (var wheel in cats) wheel.Rest();
    }

    public void UpdateInfo()
    {
        // The new gem balance arrives with the answer and raises Item_AmountChange; drawing it
        // during the roll would give the result away early.
        if (isRolling || Cat is not { } cat) return;
        txtNeedGem.Value = $"{cat.NeedGem}";
        txtTotalGem.Value = CommonUtil.GetAbbreviatedNumber(Client.Me.Gem.Amount);
        txtCanGetGem.Value = $"本次最高可获得：<color=#FFFF91FF>{cat.CanGetGem}元宝</color>";
        txtActivityTime.Value = $"活动时间：{cat.ActivityInfo.GetTimeDesc(ActivityTimeType.Normal)}";
        txtVipTimes.Value = $"当前VIP【{(int)Client.Me.VIPLevel}】，剩余次数：{UIData.StrColorDarkGreen}{cat.LeftTimes}/{cat.VipTotalTimes}{UIData.StrColorEnd}";
        CountDownToEnd(txtLeftTime, cat, "永久");
    }

    public void BtnLuckyCat()
    {
        if (isRolling || Cat is not { } cat || !Client.Mall.GetLuckyCatFunc().CheckUnlocked()) return;
        switch (cat.GetBuyState())
        {
            case MallBuyState.SoldOut: TextTip.Show("次数已用完，请下次再来"); break;
            case MallBuyState.NoCurrency: UI.Interface.CheckGems(cat.NeedGem); break;
            case MallBuyState.NeedVipLevel: Shortages.TellVip("当前活动次数已用完，提升至 VIP{0} 可获得更多活动次数！", cat.NeedVip, buttons: 1); break;
            case MallBuyState.OutDate: TextTip.Show("当前所售物品不在可购买时间内"); break;
            default:
                // Set before the request, since GetLuckyGem may call back at once when it refuses,
                // and OnDrawn does nothing unless a roll is on.
                isRolling = true;
                foreach (var wheel in cats) wheel.Roll();
                cat.GetLuckyGem(OnDrawn);
                break;
        }
    }

    public void BtnClose()
    {
        if (isRolling) TextTip.Show("招财进宝中");
        else UI.Dialog.CloseUI();
    }

    public void BtnShowRule() => CommonRuleDialog.Show(Client.Mall.GetLuckyCatFunc()!);
    /// <summary>
    /// After a failed request rows is null, and ShowRanking then opens nothing.
    /// </summary>
    public void ShowRankBoard() => Cat?.GetLuckyCatRank((_, rows) => ShowRanking("招财猫排行榜", rows));

    private void OnDrawn(bool success, int won)
    {
        // Whoever has left the board has his gems all the same.
        if (!isRolling) return;
        if (!success)
        {
            // Ends the roll as leaving does, which puts the wheels back to 8.
            OnDisabled();
            return;
        }
        hasShield = true;
        HelpShield.Show();
        // Deals the digits from the last wheel to the first. With five wheels, 1234 gives 0, 1, 2,
        // 3, 4. The first takes all that is left, so 123456 gives 12, 3, 4, 5, 6 and no part is
        // lost.
        for (int i = cats.Length - 1; i >= 0; i--, won /= 10) cats[i].StopAt(i == 0 ? won : won % 10);
        this.Delay(Celebrate, RollTime);
    }

    private void Celebrate()
    {
        // Must precede UpdateInfo, which returns while isRolling is set.
        StopRolling();
        EffPos.Set(true);
        AudioController.Instance?.PlayUISfx(AudioName.Audio_Get_Reward);
        UpdateInfo();
    }

    private void StopRolling()
    {
        if (hasShield) HelpShield.Close();
        isRolling = hasShield = false;
    }

    /// <summary>
    /// The delay of 6 seconds outlasts the 5.3 of a roll, so a win told at the moment of the answer
    /// doesn't appear before the wheels stand.
    /// </summary>
    private void InvokeGetGem(EventEnum type, object?[] args) => this.Delay(() => broadcastTip.AddMsg(
        $"侠士 {UIData.StrColorRed}{args[0]}{UIData.StrColorEnd} 获得了 {UIData.StrColorGreen}{args[1]}{UIData.StrColorEnd} 元宝"), MarqueeDelay);
}

/// <summary>One digit of the cat's counter.</summary>
[UiElement]
public class CatDialogNumber : Component
{
    /// <summary>
    /// Shown while rolling; the final digit comes from StopAt and may be 0 or 9 as well.
    /// </summary>
    private static readonly string[] Digits = ["1", "2", "3", "4", "5", "6", "7", "8"];

    public Text txtNum;
    public TweenScale EffPos;

    /// <summary>Seconds from the answer until it stands.</summary>
    public float stoptime;

    [State] private bool isRolling;
    [State] private int digit;

    public void Roll() => isRolling = true;

    public void StopAt(int value)
    {
        digit = value;
        // The wheel rolls on until then. A stoptime above the board's 5.3 seconds would let it
        // stand only after Celebrate.
        this.Delay(Stop, stoptime);
    }

    public void Rest()
    {
        // A Stop still waiting would put the old digit over the 8 and play its sound.
        this.CancelDelay(nameof(Stop));
        isRolling = false;
        txtNum.Value = "8";
    }

    protected override void OnFrame()
    {
        if (isRolling) txtNum.Value = Digits[Dice.Range(0, Digits.Length)];
    }

    private void Stop()
    {
        isRolling = false;
        txtNum.Value = $"{digit}";
        OpenClose.Restart(EffPos);
        AudioController.Instance?.PlayUISfx(AudioName.Audio_Get_Item);
    }
}
