/*
 * Measures friends, offices and chat in two ways. Plain checkers read the present state from the
 * client's modules whenever progress is asked for, so their value can fall again. The count
 * checkers instead pass a counter key and an event to their base class, which does the counting.
 * The event lists say which events concern a condition.
 */
namespace GameClient;

// Conditions about friends, offices and the chat.

public class FriendOwnChecker : TaskChecker
{
    public override int TaskProgress => Client.Friend.GetFriendList().Count;
    /// <summary>
    /// Deleting a friend is not listed here, though it lowers the count; ModTask listens for it and
    /// checks its claimable tasks again.
    /// </summary>
    public override EventEnum[] EventEnums => [EventEnum.Friend_OnNewFriend, EventEnum.Friend_OnInitInfo];
}

public class FriendDeleteChecker() : CountChecker("FriendDelete", EventEnum.Friend_OnDelete);
public class FriendReceiveExpChecker() : CountChecker("FriendReceiveExp", EventEnum.Friend_OnReceiveExp);
public class FriendReceiveGiftChecker() : CountChecker("FriendReceiveGift", EventEnum.Friend_OnReceiveGift);
public class FriendSendExpChecker() : CountChecker("FriendSendExp", EventEnum.Friend_OnSendExp);
public class FriendSendGiftChecker() : CountChecker("FriendSendGift", EventEnum.Friend_SendGift);

/// <summary>The level of the player's rank of office.</summary>
public class OfficeChecker : TaskChecker
{
    /// <summary>
    /// A player without an office counts as level 0.
    /// </summary>
    public override int TaskProgress => Client.Officer.GetNowOfficer()?.Level ?? 0;
    public override EventEnum[] EventEnums => [EventEnum.Office_Promotion];
    public override string FuncName => "Official";
}

/// <summary>How often one stamp was taken up.</summary>
public class OfficeActiveStampChecker() : NumberCountChecker("OfficeActiveStamp", EventEnum.Office_ActiveStamp)
{
    public override string FuncName => "Official";
}

public class OfficeGetSalaryChecker() : CountChecker("OfficeGetSalary", EventEnum.Office_GetSalary)
{
    public override string FuncName => "Official";
}

/// <summary>
/// Counts promotion events under its own key, whereas OfficeChecker reads the rank's level on the
/// same event.
/// </summary>
public class OfficePromotionChecker() : CountChecker("OfficePromotion", EventEnum.Office_Promotion)
{
    public override string FuncName => "Official";
}

/// <summary>Lines in one channel. Only the world's, 0, tells of them.</summary>
public class SendChatMsgChecker() : NumberCountChecker("SendChatMsg", EventEnum.Chat_SendMsg);
