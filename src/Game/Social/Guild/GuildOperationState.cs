namespace GameClient;

/// <summary>How an operation on a guild ended: it worked, the server refused it, or the named precondition failed and nothing was sent.</summary>
public enum GuildOperationState
{
    OK, NetError, RequireLevel, NoGem, NotInGuild, AlreadyInGuild, NeedGuildInfo, NotMyGuild, RequireHigherDuty, DutyTooHigh, AlreadyGotReward,
    AlreadyRequestJoin, NotGuildMember, ThisIsMe, RequestIsDealt, NoHigherDuty, NoLowerDuty, HasOtherMember, AlreadyMaster, MasterIsActive,
    ItemNotEnough, SpeedItemCheck, AlreadySpeed, NotInUpgrade, IsInUpgradeing, AlreadyMaxLevel, AllNotInUpgrade, CountNotEnough, NotInWorld,
    AlreadyInWorld, CannotDonate, NotYetPartyTime, DevoteNotEnough, NeedCreateGuildFunc,

    /// <summary>There was nothing to do.</summary>
    None,
}
