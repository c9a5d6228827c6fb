namespace GameClient;

public class ModUpdate : ClientModule
{
    public void DoUpdate(Action<bool>? onDone = null)
    {
        Client.Config.IsInReview = false;
        onDone?.Invoke(true);
    }
}
