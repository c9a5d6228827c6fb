namespace GameClient;

public class ModLua : ClientModule
{
    public void DoHotFix() { }
}
