namespace GameUI;

using Engine;

/// <summary>Opens several boxes at once.</summary>
public class UsePackageItemDialog : Component
{
    public static UsePackageItemDialog? instance;

    public void ChangeUseAmount(int amount, bool isMax) { }
}
