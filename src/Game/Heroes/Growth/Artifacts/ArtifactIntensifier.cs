/*
 * Works out and carries out the feeding of one artifact with others. AddMat and RemoveMat change
 * MatList and, through Preview, bring NowLevel in line with it, so TotalGold follows the current
 * picks. Intensify checks the state, sends the picks to the server and applies the reply to the
 * target, the gold and the eaten copies. MatList and NowLevel have to change together, or the cost
 * no longer fits the picks.
 */
namespace GameClient;

using NorPlugin.Data.Json;

public enum ArtifactIntensifyState { TargetIsMat, AlreadyMaxLevel, NoMat, MatAlreadyUse, MatNotUsed, MatCanNotUse, ExpFull, NoGold, OK, Fail }

/// <summary>Artifacts picked to be eaten by another, and what they would make of it. Nothing is eaten until the server has answered.</summary>
public class ArtifactIntensifier(ArtifactInfo target)
{
    /// <summary>The target's level as it would be; what doesn't fit into it is lost.</summary>
    public ArtifactLevel NowLevel { get; } = new(target.Level, target.Level.Exp);
    public List<ArtifactInfo> MatList { get; } = [];

    /// <summary>Only the experience that fits is paid for.</summary>
    public int TotalGold => Client.System.GetMiscValue<int>("Artifact.GoldConvert") * (NowLevel.Exp - target.Level.Exp);

    public int GetTotalExp() => target.Level.Exp + MatList.Sum(mat => mat.ExpConvert);

    public ArtifactIntensifyState GetInitState() =>
        target.Data.IsMat ? ArtifactIntensifyState.TargetIsMat
        : target.Level.IsMaxExp ? ArtifactIntensifyState.AlreadyMaxLevel
        : ArtifactIntensifyState.OK;

    /// <summary>
    /// The first reason that applies is returned, so an empty list is told before a lack of gold.
    /// Gold equal to the cost is enough.
    /// </summary>
    public ArtifactIntensifyState GetIntensifyState() =>
        GetInitState() is not ArtifactIntensifyState.OK and var state ? state
        : MatList.Count == 0 ? ArtifactIntensifyState.NoMat
        : Client.Me.Gold.NowValue < TotalGold ? ArtifactIntensifyState.NoGold
        : ArtifactIntensifyState.OK;

    public ArtifactIntensifyState AddMat(ArtifactInfo mat)
    {
        // NowLevel is tested before the new pick counts, so the pick that fills the level is still
        // taken and the next one is refused.
        if (NowLevel.IsMaxExp) return ArtifactIntensifyState.ExpFull;
        if (MatList.Contains(mat)) return ArtifactIntensifyState.MatAlreadyUse;
        // Copies of one artifact share Data, so the number has to match too; another copy of the
        // target can be eaten.
        if (mat.Data == target.Data && mat.Index == target.Index) return ArtifactIntensifyState.MatCanNotUse;
        MatList.Add(mat);
        return Preview();
    }

    public ArtifactIntensifyState RemoveMat(ArtifactInfo mat) => MatList.Remove(mat) ? Preview() : ArtifactIntensifyState.MatNotUsed;

    private ArtifactIntensifyState Preview()
    {
        NowLevel.SetValue(target.Level, GetTotalExp());
        return ArtifactIntensifyState.OK;
    }

    public void Intensify(Action<ArtifactIntensifyState>? onDone)
    {
        if (GetIntensifyState() is not ArtifactIntensifyState.OK and var state)
        {
            onDone?.Invoke(state);
            return;
        }
        // The picks may change while the answer is on its way.
        var eaten = MatList.ToList();
        var pairs = JArray.From(eaten, mat => new JArray { mat.Data.ID, mat.Index });
        Client.DataPack.Request("Artifact", "Intensify", [target.Data.ID, target.Index, pairs], reply =>
        {
            // Taken as a number before SetLevel, so that the event below goes out only when the
            // level has changed.
            int old = target.Level;
            target.SetLevel(reply[0].AsInt(), reply[1].AsInt());
            Client.Me.Gold.SetValue(reply[2].AsLong(), reply[3].AsLong());
            foreach (var mat in eaten) mat.Remove();
            MatList.Clear();
            // With the list empty this brings NowLevel to the target's new level, and TotalGold
            // back to 0.
            Preview();
            if (target.Level != old) Client.EventMgr.SendEvent(EventEnum.Artifact_Intensify, target.Data.ID, target.Index, old, target.Level.Level);
        }, success => onDone?.Invoke(success ? ArtifactIntensifyState.OK : ArtifactIntensifyState.Fail));
    }
}
