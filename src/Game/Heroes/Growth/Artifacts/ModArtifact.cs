namespace GameClient;

public class ModArtifact : ClientModule
{
    public void Check(Action<bool>? onDone = null) { }
}
