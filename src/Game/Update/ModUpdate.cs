namespace GameClient;

public class ModUpdate : ClientModule
{
    /// <summary>How often, and after how many seconds, a missing resource is asked for again.</summary>
    public int CheckResMaxTime = 10, CheckResInterval = 1;

    public void DoUpdate(Action<bool>? onDone = null)
    {
        Client.Config.IsInReview = false;
        onDone?.Invoke(true);
    }
}
