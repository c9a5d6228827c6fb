/*
 * Five outcomes numbered 0 to 4 in this order, Success being the default.
 */
namespace GameClient;

public enum RewardCodeState { Success, NotExist, UsedOut, AlreadyUsed, Limited }
