namespace GameUI;

using Engine;

/// <summary>Shakes the money tree several times.</summary>
public class MoneyTreeContinueDialog : Component
{
    public static MoneyTreeContinueDialog? instance;

    public void ChangeShakeCount(int amount, bool isMax) { }
}
