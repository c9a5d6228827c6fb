-- What a new player sees before he chooses his name: the battle to come on the peak, as his master's scrap of the map shows it to him.
local Client, EventEnum, GameMode = import "GameClient.Client", import "GameClient.EventEnum", import "GameClient.GameMode"
local HeroInfo, TeamInfo, EnemyDef = import "GameClient.HeroInfo", import "GameClient.TeamInfo", import "GameClient.EnemyDef"
local HelpMapInfo, MapData, BossType = import "GameClient.HelpMapInfo", import "GameClient.MapData", import "GameClient.BossType"
local UI, HelpParams, Board = import "GameUI.UI", import "GameUI.HelpParams", import "GameUI.PlainFightBoard"
local StoryDialog, GuideDialog = import "GameUI.StoryDialog", import "GameUI.StoryGuideDialog"
local SkipTip, SkipType, ChooseHeroBoard = import "GameUI.TutorialSkipTip", import "GameUI.SkipTutotialType", import "GameUI.ChooseHeroBoard"
local Audio, AudioName = import "AudioController", import "AudioName"
local Tutorial, GameManager = import "Game.GameModeTutorial", import "Game.GameManager"
local Fight, Hero, Enemy, Camera = import "GameLuaInterface", import "Hero", import "Enemy", import "BrsCamera"
local Vector2, Vector3, Angles3 = import "System.Numerics.Vector2", import "System.Numerics.Vector3", import "Engine.Angles3"

local Prologue = { Class = "Prologue" }
Game.Prologue = Prologue

local LEVEL, NOBODY, DEMON_KING = 60, 0, 9005
local DRUMMER, ARCHER, SAGE, HEALER, SHADOW = 8005, 8003, 8004, 8006, 8007
-- As large as a skill's button, which is smaller on television.
local FINGER_SIZE = Client.Config.IsTVMode and 130 or 200
local TEAM = { DRUMMER, ARCHER, SHADOW, SAGE, HEALER }
local MINIONS = { 9043, 9045, 9043, 9044, 9043, 9045 }

local function makeInfo(id)
    local info = HeroInfo(id, 3, 3, LEVEL, 0, 0, 0, 1, nil)
    for skill in each(info.Skills) do skill.Unlocked, skill.BaseLevel = true, 20 end
    info:CalcProperty()
    return info
end

local function line(speaker, words, goOn)
    local step = HelpParams()
    step.HeroID, step.Content, step.isLeft, step.Next = speaker, words, speaker ~= DEMON_KING, goOn
    return step
end

-- Pairs of a speaker and his words. The fight stands meanwhile.
local function talk(...)
    local lines = { ... }
    Board.instance:ShowPlayUi(false)
    for i = 1, #lines, 2 do
        AppMain:Await(function(goOn) StoryDialog.Show(line(lines[i], lines[i + 1], goOn)) end)
    end
    UI.Help:CloseUI()
end

-- Points at the drummer's skill, and casts it when the player taps there.
local function askForTheDrum(speaker, words)
    Board.instance:ShowPlayUi(true)
    Fight.HoldAllHeros()
    Fight.HoldAllEnemies()
    Tutorial.Ins:ClearAllCD(Hero.HeroList[0])
    AppMain:Wait(0.2)
    local button = Board.instance.team.buttons[0]
    AppMain:Await(function(goOn)
        local step = line(speaker, words, goOn)
        step.isAutoLocation, step.traTarget, step.FingerSize, step.ShowAnchor = true, button.Host, FINGER_SIZE, Vector2(0.5, 0.37)
        GuideDialog.Show(step)
    end)
    UI.Help:CloseUI()
    Fight.UnHoldAllHeros()
    Fight.UnHoldAllEnemies()
    return button
end

local function summon(id, place, kind)
    local def = EnemyDef(makeInfo(id))
    def.BossType = kind
    return Enemy.CreateEnemy(place, Angles3.ToRotation(Vector3(0, 180, 0)), def)
end

local function setBlows(share)
    for slot = 0, #TEAM - 1 do Fight.OpenHeroDirectDamage(slot, share) end
end

local function enterThePeak()
    local game, team = Client.Game, TeamInfo()
    for slot, id in ipairs(TEAM) do team.Heros[slot - 1] = makeInfo(id * 1000 + 1) end
    game.Mode, game.MapInfo, game.GameInfo.Team = GameMode.Tutorial, HelpMapInfo(MapData()), team
    UI.Dialog:ClearUI()
    Board.Show()
    Board.instance:ShowPlayUi(false)
    UI.HUD:ShowUI()
    game:StartTutorialGame("peak")
    AppMain:WaitUntil(function() return Tutorial.Ins and GameManager.ins.gameStarted end)
    return Tutorial.Ins
end

local function descend(mode)
    mode:FadeIn(1.5)
    Audio.Instance:PlayBGM(AudioName.Music_Tutorial, true)
    local seconds = mode:AnimateCamera("camera/Prologue")
    local places = { Vector3(0, 0, -1.5), Vector3(-2, 0, -3), Vector3(2, 0, -3), Vector3(-1, 0, -5), Vector3(1.5, 0, -5.5) }
    local heroes = {}
    for slot, place in ipairs(places) do
        heroes[slot] = mode:CreateHero(Client.Game.GameInfo.Team.Heros[slot - 1], place, Vector3(0, 0, 0))
        heroes[slot].Host.LocalScale = Vector3(1.1, 1.1, 1.1)
        mode:MakeHeroNotDie(heroes[slot], true)
        AppMain:Wait(0.25)
    end
    for slot, hero in ipairs(heroes) do Hero.HeroList[slot - 1], hero.index = hero, slot - 1 end
    AppMain:Wait(seconds - 0.25 * #heroes)
    mode:StopAnimateCamera()
    Audio.Instance:PlayBGM(AudioName.Music_TutorialFight, true)
    -- An upright picture has no room for a view from the side.
    mode:SetPlayCameraAngle()
    local camera = Camera.Instance
    camera.Height, camera.Distance, camera.FollowOffset, camera.RotOffset = 11, 11, -2, Vector3(45, -8, 0)
    mode:SetControlTarget(DRUMMER)
    mode:SetTarget(DRUMMER)
end

local function beatTheMinions(mode)
    mode:RegisterSpawnEffect(true)
    for i, id in ipairs(MINIONS) do
        summon(id, Vector3(i % 3 * 1.8 - 1.8, 0, 1 + (i - 1) // 3 * 1.6), BossType.Normal):ActiveSelf()
        AppMain:Wait(0.15)
        Fight.HoldAllEnemies()
    end
    mode:RegisterSpawnEffect(false)
    GameManager.ins.NotInBattle = false
    setBlows(0.4)
    askForTheDrum(DRUMMER, "来得好！点这里，听我一通震天鼓！"):ReleaseSkill()
    AppMain:Wait(1)
    GameManager.ins.AutoFindPath = true
    Fight.OpenEnemyAutoFindPath(true)
    AppMain:WaitUntil(function() return Enemy.enemies.Count == 0 end)
    AppMain:Wait(1)
end

local function meetTheKing(mode)
    local ahead = Hero.HeroList[0].Host.Position
    local king = summon(DEMON_KING, Vector3(0, 0, math.min(ahead.Z + 4, 6)), BossType.Elite)
    mode:ScreenColorMulti(3)
    mode:CameraShake(8, Vector3(1, 1, 1), Vector3(1, 1, 1), 0.3, 50, 0.1)
    mode:StartRoutine(mode:ShowBossEffect(king))
    AppMain:Wait(1.1)
    king:ActiveSelf()
    Fight.MakeHeroNotDie(king, true)
    AppMain:Wait(0)
    GameManager.ins:HoldGame()
    AppMain:Wait(1)
    talk(DEMON_KING, "三百年了。那张破图都碎成了十片，就凭你们五个，也想拦住本王？",
        SAGE, "地上泛红之处，便是他刀锋所落。诸位，各显神通罢！")
    return king
end

local function fellTheKing(mode, king)
    Board.instance:ShowPlayUi(true)
    mode:DealWithBoss()
    Camera.Instance.FollowOffset = 0
    GameManager.ins:ResumeHoldGame()
    GameManager.ins.AutoUseSkill = true
    Fight.OpenEnemyAutoFindPath(true)
    Fight.SetDodge(king, 0)
    mode:ClearAllCD(king)
    mode:ClearCDTime()
    setBlows(0.011)
    local health, patience = king.characterHealth, 14
    while patience > 0 and health.HP > 0.15 * health.HPMax do
        AppMain:Wait(0.25)
        patience = patience - 0.25
    end
    GameManager.ins.AutoUseSkill = false
    local button = askForTheDrum(HEALER, "他撑不住了！雷大哥，就是现在！")
    Fight.MakeHeroNotDie(king, false)
    Fight.RegisterSkillAction(0, 0, 1)
    button:ReleaseSkill()
    Camera.Instance:SetTarget(king, true)
    AppMain:Wait(1.2)
    -- Whatever may have cut the drummer's stroke short, the story goes on.
    if health.isAlive then health:Suicide() end
    mode:StartRoutine(mode:AfterStoryGameWin(king))
    AppMain:Wait(2)
end

local function leaveThePeak()
    UI.Help:CloseUI()
    UI.HUD:CloseUI()
    UI.Dialog:ClearUI()
    Client.Game:CloseGame("xuanren")
end

local function play()
    -- The client goes on to ask for the scene of the choice; the last one asked for is loaded.
    AppMain:Wait(0)
    local mode = enterThePeak()
    SkipTip.Show(SkipType.SkipTurial)
    descend(mode)
    talk(NOBODY, "那一夜，师父捎来的残图忽然亮了。图里是云起峰，和五个你还不认得的人。")
    beatTheMinions(mode)
    fellTheKing(mode, meetTheKing(mode))
    talk(NOBODY, "图上的光灭了。那是将来的事，还是师父的嘱托？天亮时，你已收拾好了行囊。")
    mode:FadeOut(1)
    AppMain:Wait(1)
    leaveThePeak()
    mode:ShowBlackScreen()
    mode:FadeIn(0.5)
    AppMain:WaitUntil(function() return ChooseHeroBoard.Ins and ChooseHeroBoard.Ins.GoThis.Active end)
    SkipTip.Close()
end

function Prologue:OnEvent(event)
    if event == EventEnum.CG_SkipTutorial and self.sequence then
        AppMain:Stop(self.sequence)
        self.sequence = nil
        leaveThePeak()
        Fight.FadeIn(0.5)
        ChooseHeroBoard.Show(false)
    elseif event == EventEnum.System_EnterGame and Client.Me:GetMyHeros().Count == 0 and not Client.Script:GetValue(self, "Seen") then
        Client.Script:SetValue(self, "Seen", true)
        self.sequence = AppMain:Start(play)
    end
end

Client.Script:RegisterTrigger(EventEnum.System_EnterGame, Prologue)
Client.Script:RegisterTrigger(EventEnum.CG_SkipTutorial, Prologue)
