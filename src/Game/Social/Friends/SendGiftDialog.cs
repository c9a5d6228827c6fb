namespace GameUI;

using Engine;

/// <summary>Sends gifts to a friend.</summary>
public class SendGiftDialog : Component
{
    public static SendGiftDialog? instance;

    public void ChangeUseAmount(int amount, bool isMax) { }
}
