namespace GameClient;

/// <summary>An artifact that somebody owns.</summary>
public class ArtifactInfo(ArtifactData data, int level)
{
    public ArtifactData Data { get; } = data;
    public int Level { get; } = level;
    public PrimaryAttr Attr => Data.BaseAttr + Data.PlusAttr * Level;
}
