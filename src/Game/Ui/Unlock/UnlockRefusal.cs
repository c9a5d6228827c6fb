namespace GameUI;

using GameClient;

public static class UnlockRefusal
{
    /// <summary>Whether the player may go on. If not, he hears a refusal and reads what it takes.</summary>
    public static bool CheckUnlocked(this SystemFunc? func)
    {
        if (func is null or { Unlocked: true }) return true;
        AudioController.Instance?.PlayUISfx(AudioName.Audio_Show_Lock_Tip);
        TextTip.Show(func.Description);
        return false;
    }
}
