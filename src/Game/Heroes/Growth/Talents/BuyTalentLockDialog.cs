/*
 * Keeps a static dialog reference; its ChangeBuyAmount has an empty body.
 */
namespace GameUI;

using Engine;

/// <summary>Buys talent locks.</summary>
public class BuyTalentLockDialog : Component
{
    public static BuyTalentLockDialog? instance;

    public void ChangeBuyAmount(int amount, bool isMax) { }
}
