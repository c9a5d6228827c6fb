namespace GameUI;

using Engine;

/// <summary>Buys shares of the lucky draw.</summary>
public class MallOneRechargeDialog : Component
{
    public static MallOneRechargeDialog? instance;

    public void ChangeBuyAmount(int amount, bool isMax) { }
}
