namespace GameClient;

public class ModGuild : ClientModule
{
    public void QueryNewRequest(Action<bool>? onDone = null) => onDone?.Invoke(true);
}
