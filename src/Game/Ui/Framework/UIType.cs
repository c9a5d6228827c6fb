namespace GameUI;

/// <summary>Every screen by its kind. Back-stack entries, caches and <c>UI_EnterDialog</c> carry these; <c>None</c> is no screen.</summary>
public enum UIType
{
    None,

    Focus_FingerTip,

    Tip_Notice, Tip_GuildNotice, Tip_Waiting, Tip_Logo, Tip_Text, Tip_TotalPowerChanged, Tip_LoginInTip, Tip_BlackScreen,
    Tip_SystemBroadcast, Tip_TutorialSkip, Tip_Task, Tip_SmallChat, Tip_TopBoard, Tip_TeamPowerChange, Tip_SkillInfo, Tip_Trumpet,
    Tip_TVMask,

    Load_Update, Load_Login, Load_Register, Load_EnterServer, Load_UserAgreement, Load_SelectServer, Load_GameNotice, Load_ExitTip,
    Load_LoadingBar, Load_LoadingCloud, Load_WaveFX, Load_SDKLogin, Load_OrvanePass,

    Dialog_MainMenu_Main, Dialog_MoneyTree, Dialog_Player_Info, Dialog_OfficerPromotion, Dialog_OfficerJudge, Dialog_OfficerJudgeCombo,
    Dialog_GetSalary, Dialog_OfficerStamp, Dialog_Pause, Dialog_Sell, Dialog_EffectShowDialog, Dialog_HeadIcon, Dialog_ChangeName,
    Dialog_TextInput, Dialog_InviteCode, Dialog_Diamond, Dialog_SignInGet,

    Menu_ActivityNormal,

    Dialog_ChatBoard, Dialog_ButtonChatSetting,

    Menu_GetHero,

    Dialog_BuyStamina, Dialog_GuildMember, Dialog_GuildModifyAnn, Dialog_GuildLog, Dialog_GuildChangePost, Dialog_GuildApplyRecord,
    Dialog_GuildRaidsRule, Dialog_Option, Dialog_CDKeyInput, Dialog_CharacterLvUp, Dialog_GoldContinue, Dialog_HeroRankUp, Dialog_HeroChose,
    Dialog_HeroLvUp, Dialog_Task, Dialog_GetItem, Dialog_GetItemPreview, Dialog_GetCacheItem, Dialog_GetEquip, Dialog_TaskRewardList,
    Dialog_ItemInfoTip, Dialog_ItemSynthesis, Dialog_ItemBuilding, Dialog_StoreBuy, Dialog_MailInfo,

    Menu_TrialsLevel,

    Dialog_ArenaLog, Dialog_ArenaRule, Dialog_HeroInfoTip, Dialog_HeroInfoDetails, Dialog_NextSystemFuncTip, Dialog_ChatPlayerInfo,
    Dialog_ArenaChampign, Dialog_TeamInfo, Dialog_GuildInfo, Dialog_SellGoldItem, Dialog_RatingUp, Dialog_VipUp, Dialog_TimeUp,
    Dialog_ArenaBestRanking, Dialog_Feedback, Dialog_NewFuncTip, Dialog_TeamUp, Dialog_Damage, Dialog_AdventurePoem,
    Dialog_AddMeridianChipDialog, Dialog_SoulStonePowder, Dialog_BuyTalentLock, Dialog_ResetTalentNotice, Dialog_FirstRecharge,
    Dialog_MallOneRecharge, Dialog_MallPackageInfo, Dialog_CommonRanking, Dialog_DamageRankingPlayerInfo, Dialog_MoneyTreeContinue,
    Dialog_UsePackageItem, Dialog_EquipInfoTip, Dialog_EquipInfoList, Dialog_EquipCompare, Dialog_EquipToHero, Dialog_EquipUnInlayList,
    Dialog_HeroAttrDetail, Dialog_HeroHistoryInfo, Dialog_HeroHistoryList, Dialog_Notice, Dialog_ComboSkills, Dialog_SkillList,
    Dialog_GiftPackageInfo, Dialog_SendGift, Dialog_GetGift, Dialog_FriendLog, Dialog_FieldCall, Dialog_Mantra, Dialog_MantraLvUp,
    Dialog_CommonRule, Dialog_MineInfo, Dialog_MineLog, Dialog_MineProtectSign, Dialog_ArtifactResult, Dialog_ArtifactBreach,
    Dialog_ArtifactIntensifier, Dialog_ArtifactDetails, Dialog_DiscardedTalent, Dialog_ExchangeTalentNotice, Dialog_RingTaskRule,
    Dialog_DevoteItem, Dialog_RingTaskFinishNow, Dialog_RingTaskDetails, Dialog_PackageItemInfo, Dialog_PackageExtend, Dialog_OnlineReward,
    Dialog_AdventureWin, Dialog_MazeWin, Dialog_TrialFinish, Dialog_HookReward, Dialog_ChestItem, Dialog_CallItem, Dialog_ChestItemList,
    Dialog_AltarRewardList, Dialog_UseSpeedUp, Dialog_UseSweep, Dialog_SelectEquip, Dialog_DevotionReward, Dialog_SignIn,
    Dialog_UseDevotion, Dialog_CommonAcrossPlayerInfo, Dialog_QRCode, Dialog_CampaignList, Dialog_CommonAmountInput, Dialog_GuildIcon,
    Dialog_ReportPlayer, Dialog_EnableAutoFight, Dialog_GetWayActivityList, Dialog_HeroGuideDetails, Dialog_SkillTip, Dialog_StaminaUp,
    Dialog_BuyAdvValue, Dialog_LimitTimeTask, Dialog_HomeSilkbagDialog, Dialog_HomeBuildUpgrade, Dialog_HomeBuildFinishUpgrade,
    Dialog_HomeFinishPractic, Dialog_HomeFateTreeItems, Dialog_HomePracticeHero, Dialog_HomePracticeItems, Dialog_HomeLog,
    Dialog_GuildInvitionNotice, Dialog_LimitRankRewardDialog, Dialog_BuyTrumpetDialog, Dialog_ChooseIntensify, Dialog_GemStoneCompose,
    Dialog_CommonChoose, Dialog_SelectItem, Dialog_HeroFuse, Dialog_MazeTask, Dialog_WorldBossRule, Dialog_WorldBossRewardTip,
    Dialog_WorldBossBuff, Dialog_WorldBossEnd, Dialog_GloryRule, Dialog_GloryLog, Dialog_ChooseHeroFuse, Dialog_BuySkillPoint,
    Dialog_LevelUpReward, Dialog_GuildDevotion, Dialog_CustomAmountSelectItem, Dialog_EthincRule,

    Menu_Adventure, Menu_AdventureWorld, Menu_AdventureLevel, Menu_FightPrepare, Menu_AdventurePlay, Menu_WorldBossPlay, Menu_HeroList,
    Menu_Official, Menu_Character, Menu_Package, Menu_Maze, Menu_Store, Menu_Friend, Menu_Mail, Menu_Helper, Menu_ActivityShop, Menu_Arena,
    Menu_Conquest, Menu_Defeat, Menu_ArenaPlay, Menu_ArenaVictory, Menu_ConquestPlay, Menu_ChooseHero, Menu_LimitHero, Menu_Book,
    Menu_Trial, Menu_Mine, Menu_Artifact, Menu_Chest, Menu_RingTask, Menu_TrialsPlay, Menu_MazePlay, Menu_Ranking, Menu_CarnivalActivity,
    Menu_MallPackageShop, Menu_Activity, Menu_LuckyCat, Menu_TurnTable, Menu_LuckyOne, Menu_Equip, Menu_DevotionValue, Menu_ImmortalTask,
    Menu_GuildStation, Menu_GuildJoinBoard, Menu_GuildManager, Menu_Guild, Menu_Home, Menu_HomeFamily, Menu_HomeAdmireStar,
    Menu_HomePracticePond, Menu_HomeFateTree, Menu_HomeFriend, Menu_HomeMineBoard, Menu_SpecialSkill, Menu_AltarBoard, Menu_FightBoss,
    Menu_HeroGuideField, Menu_MazeTower, Menu_WorldBoss, Menu_WorldBossTeam, Menu_WorldBossInfo, Menu_BossName, Menu_Glory,
    Menu_GuildMember,

    Help_Story, Help_MainStory, Help_StoryGuide, Help_Sheild, Help_FingerTip,

    Menu_RaidVictory,

    Tip_BlackScreen_Tutorial, Tip_BlackScreenFade_Tutorial,

    /// <summary>The way into the maze tower; a step back must not open another dialog in its place.</summary>
    Dialog_MazeTowerStart,

    /// <summary>Gives up heroes by the grade.</summary>
    Dialog_HeroDefuse,

    /// <summary>Lines of news.</summary>
    Tip_Msg,

    Menu_PlainFight,

    /// <summary>Every part of the interface, for developers.</summary>
    Menu_Gallery,
    Menu_GalleryStage, Menu_GalleryFight,
    Dialog_Gallery,
}
