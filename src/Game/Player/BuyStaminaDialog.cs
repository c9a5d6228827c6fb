namespace GameUI;

/// <summary>Stamina for gems.</summary>
public static class BuyStaminaDialog
{
    public static void Show() => TextTip.Show("功能暂未开放");
}
