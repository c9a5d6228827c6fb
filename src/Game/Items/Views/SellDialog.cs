/*
 * Keeps a settable static reference, while ChangeSellAmount changes nothing.
 */
namespace GameUI;

using Engine;

/// <summary>Sells items.</summary>
public class SellDialog : Component
{
    public static SellDialog? instance;

    public void ChangeSellAmount(int amount, bool isMax) { }
}
