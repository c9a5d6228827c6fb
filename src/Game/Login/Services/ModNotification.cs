namespace GameClient;

public class ModNotification : ClientModule
{
    public void Init() { }
}
