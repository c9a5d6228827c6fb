/*
 * Sends the player's artifact actions to the server and takes over what it answers. Breach,
 * ResetSkill and SetMain check their conditions here first and, if these aren't met, call onDone
 * at once without a request. New levels, talents and currency amounts come from the reply and are
 * not worked out here. Events go out after the reply has been applied, so listeners see the new
 * state. Data.ID and Index together tell the server which copy is meant.
 */
namespace GameClient;

using NorPlugin.Data.Json;

public enum ArtifactBreachStatus { IsMat, ExpNotFull, NoMat, OK, MaxLevel }
public enum ArtifactResetSkillStatus { IsMat, AllLocked, NoGold, NoLock, OK }

/// <summary>What the player does with an artifact of his own.</summary>
public partial class ArtifactInfo
{
    public int BreachMatAmount => Level.Data.MatAmount;

    /// <summary>The chance in per cent; it may pass 100.</summary>
    public int BreachRate(List<ItemData>? breachTicket) =>
        Level.Data.UpRate + (breachTicket?.Sum(ticket => ticket.ItemType == ItemType.ArtifactBreachTicket ? ticket.ItemParam : 0) ?? 0);

    /// <summary>
    /// The first case that applies wins, so the order decides what the player is told: a full last
    /// level reports MaxLevel even when material is short, while one that isn't full reports
    /// ExpNotFull.
    /// </summary>
    public ArtifactBreachStatus GetBreachStatus() =>
        Data.IsMat ? ArtifactBreachStatus.IsMat
        : !Level.IsMaxExp ? ArtifactBreachStatus.ExpNotFull
        : Level.IsLastLevel ? ArtifactBreachStatus.MaxLevel
        : Client.Artifact.ArtifactBreachMat.Amount < BreachMatAmount ? ArtifactBreachStatus.NoMat
        : ArtifactBreachStatus.OK;

    public bool CanBreach => GetBreachStatus() == ArtifactBreachStatus.OK;

    /// <param name="onDone">Whether the server took the attempt, and whether the dice were kind. Material and tickets go either way.</param>
    public void Breach(List<ItemData> breachTicket, Action<bool, bool>? onDone)
    {
        if (!CanBreach)
        {
            onDone?.Invoke(false, false);
            return;
        }
        Client.DataPack.RequestValue("Artifact", "Breach", [Data.ID, Index, JArray.From(breachTicket, ticket => ticket.ID)], reply =>
        {
            var isBreached = reply[0].AsBool();
            // Goes through SetLevel and not Level.SetValue, because the main skill depends on the
            // level and has to be rebuilt with it.
            SetLevel(reply[1].AsInt(), reply[2].AsInt());
            Client.Artifact.ArtifactBreachMat.SetAmount(reply[3].AsInt(), null);
            Client.Bag.ApplyItemAmount(reply[4].GetArray());
            Client.EventMgr.SendEvent(EventEnum.Artifact_Breach, Data.ID, Index, isBreached, Level.Level);
            return isBreached;
        }, onDone);
    }

    /// <summary>Gold for each talent that is drawn anew.</summary>
    public int ResetSkillCost => Data.Grade.ResetCostGold;

    /// <summary>
    /// Counts slots that are open and not locked. With slots 0 and 1 open, 2 closed and 0 locked,
    /// the result is 1. Repeated or unknown numbers in lockIndex don't change it.
    /// </summary>
    public int GetResetCount(int[] lockIndex) => Enumerable.Range(0, SKILL_COUNT).Except(lockIndex).Count(IsSkillUnlock);

    /// <summary>
    /// The cost is multiplied as long, so that it can't overflow int: two slots at 1000 gold need
    /// 2000. Gold is checked before locks, so NoGold is reported when both are short.
    /// </summary>
    public ArtifactResetSkillStatus GetResetSkillStatus(int[] lockIndex) =>
        Data.IsMat ? ArtifactResetSkillStatus.IsMat
        : GetResetCount(lockIndex) == 0 ? ArtifactResetSkillStatus.AllLocked
        : Client.Me.Gold.NowValue < (long)GetResetCount(lockIndex) * ResetSkillCost ? ArtifactResetSkillStatus.NoGold
        : Client.Me.TalentLock.Amount < lockIndex.Length ? ArtifactResetSkillStatus.NoLock
        : ArtifactResetSkillStatus.OK;

    /// <summary>Draws new talents for the open slots.</summary>
    /// <param name="lockIndex">The slots that keep theirs, for a lock each.</param>
    public void ResetSkill(int[] lockIndex, Action<bool>? onDone)
    {
        if (GetResetSkillStatus(lockIndex) != ArtifactResetSkillStatus.OK)
        {
            onDone?.Invoke(false);
            return;
        }
        Client.DataPack.Request("Artifact", "ResetSkill", [Data.ID, Index, new JArray(lockIndex)], reply =>
        {
            LoadSkill(reply[0].AsArray());
            Client.Me.Gold.SetValue(reply[1].AsLong(), reply[2].AsLong());
            Client.Me.TalentLock.SetAmount(reply[3].AsInt(), null);
            Client.EventMgr.SendEvent(EventEnum.Artifact_ResetSkill, Data.ID, Index, lockIndex);
        }, onDone);
    }

    /// <summary>Fetches <see cref="DiscardedTalents"/>.</summary>
    public void GetReuseSkill(Action<bool>? onDone) =>
        Client.DataPack.Request("Artifact", "GetReuseSkill", [Data.ID, Index], reply => LoadDiscarded(reply[0].AsArray()), onDone);

    /// <summary>
    /// The server expects the slot before the discarded place, the reverse of this method's
    /// parameters. Both lists are reloaded from the reply, since the swap changes each of them.
    /// </summary>
    public void ExchangeTalents(int discardedIndex, int nowIndex, Action<bool>? onDone) =>
        Client.DataPack.Request("Artifact", "ExchangeSkill", [Data.ID, Index, nowIndex, discardedIndex], reply =>
        {
            LoadSkill(reply[0].AsArray());
            LoadDiscarded(reply[1].AsArray());
            Client.Me.Gem.SetAmount(reply[2].AsInt(), null);
            Client.EventMgr.SendEvent(EventEnum.Artifact_ExchangeSkill, Data.ID, Index, nowIndex, discardedIndex);
        }, onDone);

    /// <summary>
    /// Each talent's index is its place in the server's list. The whole list is replaced, so
    /// entries kept from an earlier one may have outdated places.
    /// </summary>
    private void LoadDiscarded(JArray ids) => DiscardedTalents = [.. ids.Select((id, i) => new DiscardArtifactData(i, Client.Artifact.Skills[id.AsInt()]))];

    public void SetMain(Action<bool>? onDone)
    {
        // Without a request, onDone gets true if this is the main artifact already, and false for
        // one that is mere material.
        if (IsMain || Data.IsMat)
        {
            onDone?.Invoke(IsMain);
            return;
        }
        Client.DataPack.Request("Artifact", "SetMain", [Data.ID, Index], _ =>
        {
            Client.Me.Artifact = this;
            Client.EventMgr.SendEvent(EventEnum.Artifact_SetMain, Data.ID, Index);
            // Comes after the main artifact has been switched, and its outcome doesn't affect
            // onDone.
            SyncBattlePower(null);
        }, onDone);
    }

    /// <summary>
    /// Sends just the points of this artifact, without its ID or index, and shows no waiting sign.
    /// </summary>
    public void SyncBattlePower(Action<bool>? onDone) => Client.DataPack.Request("Artifact", "SyncBattlePower", [GetBattlePoint()],
        _ => Client.EventMgr.SendEvent(EventEnum.Artifact_SyncInfo, Data.ID, Index), onDone, showWaiting: false);
}
