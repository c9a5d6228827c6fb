-- What a beginner is shown, the most pressing first. A lesson begins When its goal has come up and is over when that no longer holds, so who does it by himself
-- never sees it. Its steps lead there from wherever he is: On are the screens that have the control, At is its name or text as in docs/walks, Say one sentence
-- of the old crane, If keeps a step for its moment.
local Client, EventEnum, UIType = import "GameClient.Client", import "GameClient.EventEnum", import "GameUI.UIType"
local AdventurePlayBoard, FightPrepareBoard = import "GameUI.AdventurePlayBoard", import "GameUI.FightPrepareBoard"
local CharacterBoard, GameManager = import "GameUI.CharacterBoard", import "Game.GameManager"
local UI, FingerTip = import "GameUI.UI", import "GameUI.HelpFingerTip"

local ROAD, CITY = UIType.Menu_AdventurePlay, UIType.Dialog_MainMenu_Main
local HEROES, HERO, RAISE = UIType.Menu_HeroList, UIType.Menu_Character, UIType.Dialog_CharacterLvUp
local TASKS, TEAM, ALTARS = UIType.Dialog_Task, UIType.Menu_FightPrepare, UIType.Menu_AltarBoard
local BAG, ITEM, SEVERAL = UIType.Menu_Package, UIType.Dialog_PackageItemInfo, UIType.Dialog_UsePackageItem
local FIGHT, WON, LOST = UIType.Menu_FightBoss, UIType.Dialog_AdventureWin, UIType.Menu_Defeat

-- Shown round the button of a skill that can be called.
local SKILL_GLOW = "goCDOverLight"

-- 元神匣·一
local SPIRIT_BOX = 1010021

-- 凡尘宝鉴
local FIRST_ALTAR = 1

local TEAM_SIZE = 5

-- Seconds after which somebody who does nothing might need a hint.
local IDLE = 20

-- Seconds in which he sees what he has won, before words lie over it.
local SPOILS = 3.5

-- Seconds for which a skill glows before somebody seems not to know what it is for, and after which the fight is no longer darkened for it.
local UNTOUCHED, UNWANTED = 3, 10

local function isOpen(name)
    local func = Client.FuncMgr:GetFunc(name)
    return func and func.Unlocked
end

-- The story asks for it, and he hasn't done it yet.
local function asksFor(task)
    for now in each(Client.MainTask:NowTaskList()) do
        if now.mTaskData.ID == task then return not now.IsCompleted end
    end
    return false
end

local function hasWon(level)
    return Client.Campaign.ClearLevel >= level
end

-- Events by when they came last.
local Log, count = { Class = "Lessons" }, 0
function Log:OnEvent(event)
    count = count + 1
    Log[event] = count
end
for _, event in ipairs { EventEnum.Game_Campaign_FightBoss, EventEnum.Game_Campaign_Fail } do
    Client.Script:RegisterTrigger(event, Log)
end

local function hasCome(event, since)
    return (Log[event] or 0) > (Log[since] or 0)
end

local function isBeaten()
    return hasCome(EventEnum.Game_Campaign_Fail, EventEnum.Game_Campaign_FightBoss)
end

-- What can be done for a hero. The first three are red dots, which only those who fight have.
local function isLit(mark)
    return mark and mark.IsNotify
end

local function canRise(hero)
    return hero.Level.Level <= Client.Me.Level.Level and isLit(hero.UpgradeNotifyMark)
end

local function canDress(hero)
    return isLit(hero.CanEquipNotify)
end

local function canTrain(hero)
    return isLit(hero.SkillNotifyMark)
end

local function canInlay(hero)
    return hero.CanEquipSpiritStones.Count > 0
end

-- The first of whom something holds, by the name of his cell in any list of heroes.
local function whoever(can)
    return function()
        for hero in each(Client.Me:GetMyHeros()) do
            if can(hero) then return tostring(hero.Data.ID) end
        end
    end
end

-- Whether it holds of him whose page is open.
local function he(can)
    return function() return CharacterBoard.ShowHeroInfo and can(CharacterBoard.ShowHeroInfo) end
end

local function isHeDone()
    return not he(canRise)()
end

local function isFed()
    return not whoever(canRise)()
end

-- Who isn't in the team that is being put together, while that has room.
local idleHero = whoever(function(hero)
    local team = FightPrepareBoard.instance.TeamInfo
    return team.ActualCount < TEAM_SIZE and not team:IsInTeam(hero.Data.ID)
end)

local function isTeamWhole()
    return not idleHero()
end

local function isTeamSmall()
    return Client.Campaign.Team.ActualCount < math.min(Client.Me.MyHerosCount, TEAM_SIZE)
end

-- Nobody joins a team on its way to a boss.
local function canJoin()
    return isTeamSmall() and not Client.Campaign.IsBusyWithBoss
end

local function isBossReady()
    return AdventurePlayBoard.instance.effectFight.Active
end

local function hasMetCrane()
    return Client.MainTask.CurTaskID == "1-1"
end

local function isRewardReady()
    return Client.MainTask.CurTaskInfo.IsCompleted
end

local glowsSince
local function isSkillLeft()
    if not UI.Dialog:IsOnTop(FIGHT) or GameManager.ins.NotInBattle or not FingerTip.FindControl(SKILL_GLOW) then
        glowsSince = nil
        return false
    end
    glowsSince = glowsSince or Client.System.NowTimeStamp
    local seconds = Client.System.NowTimeStamp - glowsSince
    return seconds >= UNTOUCHED and seconds < UNWANTED
end

-- The next level is beyond the team, and somebody in it could be stronger.
local function needsGrowth()
    local next = Client.Campaign:GetNowHookCampaign().NextCampaign
    if not isBeaten() and not (next and hasWon(Client.Campaign.NowHook) and not next.CanEnter) then return false end
    return not isFed()
end

-- The boss can be fought, or the next level entered, if need be after a warning.
local function isRoadOpen()
    return isBossReady() or hasWon(Client.Campaign.NowHook) and not Client.Campaign.IsBusyWithBoss
end

-- The pills that the story has just given him come before the next level.
local function hasGrown()
    return not asksFor "1-3"
end

local function isCallFree()
    return Client.Altar:Item(FIRST_ALTAR).CanFreeCall
end

local function hasBox()
    return Client.Item:Item(SPIRIT_BOX).NowAmount > 0
end

local hasSpirit = whoever(canInlay)

local function hasAdvanced()
    for hero in each(Client.Me:GetMyHeros()) do
        if hero.Rating.Rating > 0 or hero.SpiritStones[0].Equiped then return true end
    end
    return false
end

Game.Lessons = {
    {
        Name = "Claim",
        When = function() return Client.MainTask.CurTaskID == "0-1" or Client.MainTask.CurTaskID == "1-1" end,
        { On = { CITY }, At = "goMainTask", Say = "小友，办成了事便有赏，点开看看。", If = isRewardReady },
        { On = { ROAD }, At = "goDone", Say = "小友，盘缠要收好，点一下便是。" },
        { On = { ROAD }, At = "goDone", Say = "老夫也备了份见面礼，一并收下罢。", If = hasMetCrane },
        { On = { TASKS }, At = "领取", Say = "点“领取”，便都归你了。", If = isRewardReady },
    },
    {
        Name = "SecondHero",
        When = function() return isTeamSmall() and Client.Campaign.Team.ActualCount == 1 end,
        { On = { CITY }, At = "出征", Say = "你的同伴还闲着呢，一道出征罢。" },
        { On = { ROAD }, At = "更换阵容", Say = "独木难支。点开阵容，叫上同伴罢。", If = canJoin },
        { On = { ROAD }, At = "goNoHero", Say = "独木难支。这里还空着一位，叫同伴一道上阵罢。", If = canJoin },
        { On = { TEAM }, At = "save", Say = "人齐了，出发！", If = isTeamWhole },
        { On = { TEAM }, At = idleHero, Say = "点一下，便站到阵里来。" },
    },
    {
        Name = "Defeat",
        When = isBeaten,
        { On = { LOST }, At = "英雄升级", Say = "胜败乃兵家常事。先给英雄升升级，再来会他不迟。", If = whoever(canRise) },
        { On = { HEROES, HERO }, At = "闯荡", Say = "气力足了，回去再会那大妖！", If = isFed },
        { On = { ROAD }, At = "imgFightButton", Say = "再来一回，这次轮到他吃亏了。", If = isBossReady },
        { On = { ROAD }, At = "英雄", Say = "差一口气罢了。给英雄升几级再来。", If = whoever(canRise) },
        { On = { HEROES }, At = whoever(canRise), Say = "点开这一位，本事还能长进。" },
        { On = { HERO }, At = whoever(canRise), Say = "这一位的本事，也还能长进。", If = isHeDone },
        { On = { HERO }, At = "imgLevelUp", Say = "行囊里的丹药，正是这时候用的。", If = he(canRise) },
        { On = { RAISE }, At = "btnClose", Say = "气色好多了。" },
        { On = { RAISE }, At = "btnUpgrade", Say = "服下一颗，力气便涨一分。", If = he(canRise) },
    },
    {
        Name = "Boss",
        When = function() return asksFor "1-2" end,
        { On = { ROAD }, At = "imgFightButton", Say = "守关的大妖就在前头，去会会他！", If = isBossReady },
    },
    {
        Name = "Cast",
        When = function() return not hasWon(1003) and isSkillLeft() end,
        { On = { FIGHT }, At = SKILL_GLOW, Say = "招式亮了！点它一下，便使得出来。" },
    },
    {
        Name = "Victory",
        When = function() return hasWon(1001) and not hasWon(1002) and Client.Campaign.NowHook == 1001 end,
        { On = { WON }, At = "goNextButton", Say = "赢得漂亮！领了赏，前面还有路。", After = SPOILS },
        { On = { ROAD }, At = "imgFightButton", Say = "山脚已经太平，往下一关去罢。", If = hasGrown },
        { On = { ROAD }, At = "imgFightButton", Say = "打赢了就有赏，先收进行囊里。", If = isRewardReady },
    },
    {
        Name = "Level",
        When = function() return asksFor "1-3" end,
        { On = { ROAD, CITY }, At = "英雄", Say = "妖怪一日强过一日，去看看英雄罢。", If = whoever(canRise) },
        { On = { HEROES, HERO }, At = whoever(canRise), Say = "点开这一位，老夫教你怎么长本事。" },
        { On = { HERO }, At = "imgLevelUp", Say = "行囊里有丹药，点“升级”便能服下。", If = he(canRise) },
        { On = { RAISE }, At = "btnUpgrade", Say = "再点一下，药力便化开了。", If = he(canRise) },
    },
    {
        Name = "Equipment",
        When = function() return asksFor "1-6" end,
        { On = { ROAD, CITY }, At = "英雄", Say = "赤手空拳走不远，给英雄挑身行头。", If = whoever(canDress) },
        { On = { HEROES, HERO }, At = whoever(canDress), Say = "点开这一位，看看身上还缺什么。" },
        { On = { HERO }, At = "一键装备", Say = "点“一键装备”，最好的便都穿上身。", If = he(canDress) },
    },
    {
        Name = "Summon",
        When = function() return asksFor "1-8" end,
        { On = { ROAD }, At = "主城", Say = "城里有面宝鉴，能照见天下英雄。回城去看看。" },
        { On = { CITY }, At = "召唤", Say = "就是那座宝鉴，走近些。" },
        { On = { ALTARS }, At = "历练一次", Say = "眼下没有免费的，花些金币也能召。" },
        { On = { ALTARS }, At = "历练一次", Say = "每天都有几次免费机会，试试手气！", If = isCallFree },
    },
    {
        Name = "Skill",
        When = function() return isOpen "Hero.UpgradeSkill" and asksFor "1-102" end,
        { On = { ROAD, CITY }, At = "英雄", Say = "招式也要勤练，老夫带你看看。", If = whoever(canTrain) },
        { On = { HEROES, HERO }, At = whoever(canTrain), Say = "先点开这一位英雄。" },
        { On = { HERO }, At = "技能", Say = "招式都记在“技能”里。", If = he(canTrain) },
        { On = { HERO }, At = "imgUpgradeButton", Say = "花一点技能点，这一招便更上一层。", If = he(canTrain) },
    },
    {
        Name = "Spirit",
        When = function() return isOpen "Hero.Rating" and not hasAdvanced() and (hasSpirit() or hasBox()) end,
        { On = { ROAD, CITY, HEROES, HERO }, At = "背包", Say = "路上捡的匣子，里头可有好东西。" },
        { On = { BAG }, At = tostring(SPIRIT_BOX), Say = "这是元神匣，点它一下。" },
        { On = { ITEM }, At = "goUseButton", Say = "打开看看，是哪一枚元神石。" },
        { On = { ITEM }, At = "btnClose", Say = "得了一枚元神石！先收好。", If = hasSpirit },
        { On = { SEVERAL }, At = "使用", Say = "再点一下，匣子便开了。" },
        { On = { ROAD, CITY, BAG }, At = "英雄", Say = "元神石要镶在英雄身上，去试试。", If = hasSpirit },
        { On = { HEROES, HERO }, At = whoever(canInlay), Say = "先点开这一位英雄。" },
        { On = { HERO }, At = "进阶", Say = "元神石就镶在“进阶”这一页。", If = he(canInlay) },
        { On = { HERO }, At = "一键镶嵌", Say = "镶满六枚便能进阶，境界随之提升，高深的招式也就学得成了。", If = he(canInlay) },
    },
    {
        -- For who stands about in the first chapter.
        Name = "Onward",
        When = function() return Client.MainTask.CurTaskID:sub(1, 2) == "1-" end,
        { On = { CITY, HEROES, HERO, ALTARS, BAG }, At = "闯荡", Say = "歇够了么？前头的路还长着呢。", After = IDLE },
        { On = { ROAD }, At = "imgFightButton", Say = "看准了就别犹豫，往前去罢。", After = IDLE, If = isRoadOpen },
        { On = { ROAD }, At = "英雄", Say = "前头妖怪更凶，先让英雄长长本事。", After = IDLE, If = needsGrowth },
        { On = { ROAD }, At = "goDone", Say = "事情办成了，领了赏再走。", After = IDLE, If = isRewardReady },
        { On = { ROAD }, At = "更换阵容", Say = "又多了一位同伴，一道叫上罢。", After = IDLE, If = canJoin },
        { On = { TEAM }, At = "save", Say = "人齐了，出发！", If = isTeamWhole },
        { On = { TEAM }, At = idleHero, Say = "点一下，便站到阵里来。" },
        { On = { HEROES }, At = whoever(canRise), Say = "这一位还能长进。", If = needsGrowth },
        { On = { HERO }, At = "imgLevelUp", Say = "服几颗丹药再走。", If = he(canRise) },
        { On = { RAISE }, At = "btnClose", Say = "够了够了，药吃多了也伤身。" },
        { On = { RAISE }, At = "btnUpgrade", Say = "再来一颗！", If = he(canRise) },
    },
}
