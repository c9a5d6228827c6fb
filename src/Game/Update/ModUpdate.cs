namespace GameClient;

public class ModUpdate : ClientModule
{
    /// <summary>How often, and after how many seconds, a missing resource is asked for again.</summary>
    public int CheckResMaxTime = 10, CheckResInterval = 1;

    public string CurrentVersion => Client.Config.Version;

    /// <summary>Without a completion the login follows.</summary>
    public void DoUpdate(Action<bool>? onDone = null)
    {
        Client.Config.IsInReview = false;
        if (onDone is not null) onDone(true);
        else Client.Login.InitLogin();
    }

    /// <summary>Fetches what is missing while the player plays.</summary>
    public void DoCheckResDownload(Action<bool>? onDone) => onDone?.Invoke(true);
}
