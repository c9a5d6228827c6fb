namespace GameClient;

public class ModAnchor : ClientModule
{
    public bool IsAnchorEnable => SDKManager.IsSupport("Anchor");
}
