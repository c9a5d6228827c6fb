namespace GameUI;

using System.Globalization;
using Engine;
using GameClient;

/// <summary>Gems and month cards for real money, and on a second page what each VIP level grants.</summary>
public class DiamondDialog : DialogUI
{
    public const string ITEM_NAME = "UI/Dialog/Diamond/DiamondDialog";
    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_Diamond, [UIItemName.DIALOG_BACKGROUND, ITEM_NAME]);

    public static DiamondDialog? instance => Newest.Of<DiamondDialog>();

    public DiamondInfoShow showDiamond;
    public VIPInfoShow showVIP;

    /// <summary>What was paid so far, and what the next level takes.</summary>
    public Text labTitle, labPastDiamond, txtVipTip;
    public Slider proPastDiamond;
    public Image vipLevel, nextVipLevel;
    public SceneObject goDiamond, goVIP, goDiamondBtn, goVIPBtn;

    /// <summary>The level on the VIP page; below 1 the player's own.</summary>
    [State] private int _vipLevel;
    [State] private bool isFilled;

    public static void Show() => Show(false, 0);

    /// <param name="vipLevel">The level whose privileges the VIP page shows; 0 is the player's own.</param>
    public static void Show(bool isShowVIP, int vipLevel)
    {
        if (Client.IAP.GetRechargeFunc() is { Unlocked: false } func)
        {
            AudioController.Instance?.PlayUISfx(AudioName.Audio_Show_Lock_Tip);
            TextTip.Show(func.Description);
        }
        else UI.Dialog.ShowUI<DiamondDialog>(ThisInfo, dialog => dialog.SetData(isShowVIP, vipLevel));
    }

    /// <summary>A step back opens the dialog without a caller.</summary>
    public override void SetData()
    {
        base.SetData();
        if (!isFilled) SetData(false, 0);
    }

    public void SetData(bool isShowVIP, int vipLevel)
    {
        isFilled = true;
        _vipLevel = vipLevel;
        if (isShowVIP) this.Delay(ShowVIP, 0.01f);
        else ShowDiamond();
        RefreshVipData();
    }

    public void ShowDiamond()
    {
        ShowPage(isVIP: false);
        showDiamond.UpdateListData();
    }

    public void ShowVIP()
    {
        ShowPage(isVIP: true);
        showVIP.ShowVIPInfo(_vipLevel);
    }

    private void ShowPage(bool isVIP)
    {
        goVIPBtn.Active = goDiamond.Active = !isVIP;
        goDiamondBtn.Active = goVIP.Active = isVIP;
        labTitle.Value = isVIP ? "特权" : "充值";
        RefreshVipData();
    }

    /// <summary>The player's VIP level and the way to the next one.</summary>
    public void RefreshVipData()
    {
        var vip = Client.Me.VIPLevel;
        vipLevel.Sprite = LevelSprite(vip);
        nextVipLevel.Host.Active = !vip.IsMaxLevel;
        if (vip.IsMaxLevel)
        {
            labPastDiamond.Value = vip.PaidGem.ToString(CultureInfo.InvariantCulture);
            proPastDiamond.Value = 1;
            proPastDiamond.handle!.Active = false;
            txtVipTip.Value = "VIP特权等级已达最高";
            return;
        }
        nextVipLevel.Sprite = LevelSprite(vip + 1);
        labPastDiamond.Value = $"{vip.PaidGem}/{vip.NextLevelPaidGem}";
        txtVipTip.Value = $"再充值 {Red(vip.NextLevelPaidGem - vip.PaidGem)}元 即可成为 VIP{Red(vip + 1)}";
        proPastDiamond.Value = (float)vip.PaidGem / vip.NextLevelPaidGem;
        proPastDiamond.handle!.Active = vip != 0;

        static string Red(int number) => UIData.StrColorDiamondRed + number + UIData.StrColorEnd;
    }

    private static Sprite? LevelSprite(int level) => AtlasManager.GetSprite(AtlasManager.UIAtlasMenu, "Icon_level_" + level);
}
