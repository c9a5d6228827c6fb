namespace GameClient;

using NorPlugin.Data.SQLite;

/// <summary>An artifact as a reward.</summary>
public class RewardArtifact(DbReader row) : ItemData(row)
{
    public ArtifactData? Artifact => Client.Artifact.Item(ItemParam);

    public override string GetDescription() => Artifact?.Description ?? Description;
}
