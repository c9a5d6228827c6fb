namespace LocalServer.Game;

/// <summary>The kinds of item that the server treats in a way of their own; everything else lies in the bag.</summary>
enum ItemType
{
    Gold = 101,
    Gem = 102,
    Honour = 111,
    VipCard = 112,
    PlayerExp = 201,
    Hero = 202,
    Equip = 203,
    Stamina = 204,
    MonthCard = 205,
    ExtremeCard = 206,
    VipLevel = 207,
    VipExp = 208,
    GuildExp = 209,
    StaminaCard = 210,
    Artifact = 211,
    HeroFuseStone = 214,
    SweepTicket = 301,
    ExpPotion = 304,
    StaminaPotion = 305,
    TalentLock = 306,
    CashTicket = 307,
    SoulStuff = 312,
    PlayerHeadIcon = 318,
    MeridianStone = 326,
    RechargeCard = 356,
    SoulStone = 401,
    CommonStone = 402,
    BreakItem = 602,
}
