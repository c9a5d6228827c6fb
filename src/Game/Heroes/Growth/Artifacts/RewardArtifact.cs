/*
 * Turns a reward item into copies of the artifact that its ItemParam names: Sync adds those the
 * server lists to the player's own, and GetDescription tells what one is worth.
 */
namespace GameClient;

using Engine;
using NorPlugin.Data.Json;
using NorPlugin.Data.SQLite;

/// <summary>An artifact as a reward.</summary>
public class RewardArtifact(DbReader row) : ItemData(row)
{
    public ArtifactData? Artifact => Client.Artifact.Item(ItemParam);

    public override string GetDescription()
    {
        // Materials and unknown artifacts fail the pattern and show plain text instead of values.
        if (Artifact is not { IsMat: false, BaseAttr: var attr }) return Artifact?.Description ?? Description;
        var (life, attack, armor) = (Number(attr.Life), Number(attr.Attack), Number(attr.Armor));
        return $"生命值+{life}\n物理攻击+{attack}\n法术攻击+{attack}\n物理护甲+{armor}\n法术护甲+{armor}";

        static string Number(float value) => AttrText.Number(value, AttrText.Decimal);
    }

    /// <param name="arr">[item, amount, [copy, …]]</param>
    public override void Sync(JArray arr, List<RewardItemInfo> items)
    {
        if (Artifact is null)
        {
            Log.Error($"RewardArtifact::Sync() artifact {ItemParam} not exsit !");
            return;
        }
        // AddInfo numbers a copy whose Index is 0: with 1 and 3 taken, it becomes 2.
        foreach (var copy in arr[2].OptArray()) Client.Artifact.AddInfo(new ArtifactInfo(copy.AsObject(), copy["Index"].OptInt()));
    }
}
