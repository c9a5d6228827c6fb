namespace GameUI;

using Engine;

/// <summary>Gives items for devotion points.</summary>
public class UseDevotionDialog : Component
{
    public static UseDevotionDialog? instance;

    public void ChangeUseAmount(int amount, bool isMax) { }
}
