/*
 * Numbers the kinds of items in blocks that start at explicit values, such as 201, 301 and 401.
 */
namespace GameClient;

/// <summary>What kind of thing an item is; the numbers are those of the item table and the server.</summary>
public enum ItemType
{
    /// <summary>
    /// A member without a number takes the one before it plus one: RewardGold is 101, RewardHero
    /// 202 and RewardBox 313. Inserting or removing a name therefore shifts those after it up to
    /// the next explicit number, and they would no longer match the table and the server. Give a
    /// new member its own number instead.
    /// </summary>
    RMB = 100, RewardGold, Gem, ArenaCoin, ConquestCoin, GuildCoin, GloryCoin, Score, AltarExchangeTicket, MineCoin, ArtifactBreachMat,
    RewardHonour, RewardVIPCard, DefuseValue = 114, MazeTowerTicket, RewardPlayerExp = 201, RewardHero, RewardEquip, RewardStamina,
    RewardMonthCard, RewardExtremeCard, RewardVIPLevel, RewardVIPExp, RewardGuildExp, RewardStaminaCard, RewardArtifact,
    GuildDevotionItem, HomeCoin, HeroFuseStone, SweepTicket = 301, GoldTicket, IntensifyMat, ExpPotion, StaminaPotion, TalentLock,
    CashTicket, BossBuff, RatingStone, SkillPotion, ExchangeTicket, SoulStuff, RewardBox, ArtifactBreachTicket, RingTaskLock, ProtectSign,
    ChestKey, PlayerHeadIcon, PlayerHeadFrame, PlayerHeadTitleRob, PlayerHeadTitle, DevotionItem, SpeedUpBuild, GuildDice, GuildItem,
    MeridianStone, Mantra = 326, AgentiaItem = 330, SilkBag, HolyDew, JadeSpring, RewardEquipBox, SkillScroll, SpecialHeadIcon,
    DefinedRewardEquipBox, GoldTrumept = 345, SilveryTrumept, RechargeCard = 356, SoulStone = 401, CommonStone, SpiritStone = 501,
    EquipMat = 601, BreakItem, EquipBreakItem, EquipIntensifyItem, EquipBuildItem, EquipGemItem, EquipGemPackage, EquipSkyBox,
    EquipTridhatuIron, EquipScroll, StoryItem = 701, EquipTrepaItem = 771, SkillFragment = 801,
}
