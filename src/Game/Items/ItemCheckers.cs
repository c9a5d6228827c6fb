/*
 * Declares two CountChecker kinds, each supplying only a name and an event.
 */
namespace GameClient;

public class BagExtendRoomChecker() : CountChecker("BagExtendRoom", EventEnum.Bag_ExtendBags);

/// <summary>Skill potions count, too.</summary>
public class ItemStaPotionUseChecker() : CountChecker("ItemStaPotionUse", EventEnum.Item_StaPotion_Use);
