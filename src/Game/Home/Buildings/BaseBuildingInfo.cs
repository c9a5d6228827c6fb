/*
 * Keeps the level and the upgrade clock of a mansion building, while subclasses supply the table
 * rows, the top level and the owner's other work. InitInfo loads the start time, Upgrade asks the
 * server to begin, and the reply to FinishUpgrade leads to OnSuccess, which raises the level.
 * States and remaining times are computed on reading from Level, StartTime, the clock and the bag,
 * so nothing has to be refreshed as time passes.
 */
namespace GameClient;

using NorPlugin.Data.Json;
using NorPlugin.Pack;

public enum UpgradeState { CanUpgrade, IsInUpgradeing, ItemNotEnough, NeedHighLevel, AtMaxLevel }

/// <summary>A building's level and its upgrade: paid, waited for, then finished by the owner's tap.</summary>
public abstract class BaseBuildingInfo(HomeInfo home, int buildingID, string upgradeMethod, string finishUpgradeMethod)
{
    public HomeInfo Home => home;
    public HomeBuildingData Building => Client.Home.Buildings[buildingID];
    public bool IsMy => home.IsMy;

    /// <summary>0 before it is built.</summary>
    public int Level { get; protected set; }

    /// <summary>When the running upgrade began; 0 for none.</summary>
    public long StartTime { get; private set; }

    public abstract int MaxLevel { get; }
    public HomeBuildingLvlData BaseData => RowOf(Level);
    public HomeBuildingLvlData? NextData => IsAtTop ? null : RowOf(Level + 1);

    public bool IsInUpgrade => StartTime != 0;
    /// <summary>
    /// The wait is taken from the row of the level being left: begun at 1000 with 7200 to wait,
    /// 3600 are left at 4600. It is also 0 when no upgrade runs, hence the extra test in IsDue.
    /// </summary>
    public long LeftTime => Math.Max(0, StartTime + BaseData.UpgradeTime - Client.System.NowTimeStamp);
    public bool IsAtTop => Level >= MaxLevel;
    public bool IsDue => IsInUpgrade && LeftTime == 0;

    /// <summary>An upgrade can begin, or there is work for the owner. An upgrade that is due has no mark.</summary>
    public bool IsNotify => UpgradeState == UpgradeState.CanUpgrade || (Level > 0 && HasWork);

    /// <summary>
    /// The first obstacle found is the one reported, so a missing building level hides a missing
    /// item.
    /// </summary>
    public UpgradeState UpgradeState =>
        IsInUpgrade ? UpgradeState.IsInUpgradeing
        : IsAtTop ? UpgradeState.AtMaxLevel
        : !BaseData.UpgradeLimit.IsRight ? UpgradeState.NeedHighLevel
        : BaseData.NeedItem.IsHeld() ? UpgradeState.CanUpgrade : UpgradeState.ItemNotEnough;

    protected abstract bool HasWork { get; }

    public virtual void InitInfo(JObject json) => StartTime = json["BuildStamp"].OptLong();

    /// <summary>
    /// A refusal reaches onDone at once with its reason; CanUpgrade together with false means that
    /// the request failed.
    /// </summary>
    public void Upgrade(Action<UpgradeState, bool>? onDone)
    {
        if (UpgradeState != UpgradeState.CanUpgrade)
        {
            onDone?.Invoke(UpgradeState, false);
            return;
        }
        Client.DataPack.Request("Home", upgradeMethod, [], reply =>
        {
            StartTime = reply[0].AsLong();
            Client.Bag.ApplyItemAmount(reply[1].GetArray());
            Client.EventMgr.SendEvent(EventEnum.Home_UpgradeBuild);
        }, success => onDone?.Invoke(UpgradeState.CanUpgrade, success));
    }

    public void FinishUpgrade(Action<bool>? onDone) => Client.DataPack.Request("Home", finishUpgradeMethod, null, _ => OnSuccess(), onDone);

    protected abstract HomeBuildingLvlData RowOf(int level);

    protected virtual void OnSuccess()
    {
        // Both values change before the event, so its listeners see the new level with no upgrade
        // running.
        StartTime = 0;
        Level += 1;
        Client.EventMgr.SendEvent(EventEnum.Home_UpgradeBuild);
    }
}
