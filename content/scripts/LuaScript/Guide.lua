-- Leads a beginner through the lessons of Lessons.lua: one control at a time, when he is on its screen and nothing else is going on. He is never held:
-- whatever he presses does what it does, and the finger goes. A lesson that he has had, or passed by twice, is gone for good.
local Client, EventEnum = import "GameClient.Client", import "GameClient.EventEnum"
local UI, UIType = import "GameUI.UI", import "GameUI.UIType"
local FingerTip, HelpParams, NoticeTip = import "GameUI.HelpFingerTip", import "GameUI.HelpParams", import "GameUI.NoticeTip"
local Vector2, Input = import "System.Numerics.Vector2", import "Engine.Input"

local Guide = { Class = "Guide" }
Game.Guide = Guide

-- Who has come that far needs no finger.
local VETERAN = 12
-- 鹤长老, whom the story's first step leads to.
local TEACHER = 8011

-- Seconds: between two looks; before a lesson begins, which leaves time for talks and for what the screens offer by themselves; before its next step;
-- and in which he is left alone when he has passed a finger by.
local LOOK, BEFORE_LESSON, BEFORE_STEP, LEFT_ALONE = 0.25, 1.5, 0.5, 20

-- Seconds in which the next step belongs to the last one.
local FOLLOWED = 10

-- Who passes a lesson by so often doesn't want it; a finger that comes so often without a pause leads to nothing.
local MOST_PASSED_BY, MOST_IN_A_ROW = 2, 10

-- The lessons that are left, the one that he follows and until when that counts, and the step that is on the screen.
local open, current, pointing = {}, nil, nil
local followedUntil, restsUntil, quiet = 0, 0, 0
local last, inARow = nil, 0

-- What lies on top, and for how many seconds.
local menu, dialog, seen = nil, nil, 0

local function isOn(step)
    for _, screen in ipairs(step.On) do
        if UI.Dialog:IsOnTop(screen) then return true end
    end
    return false
end

local function leaveOut(lesson)
    for place, other in ipairs(open) do
        if other == lesson then return table.remove(open, place) end
    end
end

local function finish(lesson)
    leaveOut(lesson)
    Client.Script:SetValue(Guide, lesson.Name, true)
end

local function stopPointing()
    pointing, quiet = nil, 0
    if UI.Help.CurrentHelp == UIType.Help_FingerTip then UI.Help:CloseUI() end
end

local function goOn()
    followedUntil = Client.System.NowTimeStamp + FOLLOWED
    stopPointing()
end

local function passBy()
    local lesson = current
    lesson.PassedBy, restsUntil = (lesson.PassedBy or 0) + 1, Client.System.NowTimeStamp + LEFT_ALONE
    stopPointing()
    if lesson.PassedBy >= MOST_PASSED_BY then finish(lesson) end
end

local function point(lesson, step, control)
    current, pointing, lesson.HasBegun = lesson, step, true
    inARow = step == last and Client.System.NowTimeStamp < followedUntil and inARow + 1 or 1
    last = step
    if inARow > MOST_IN_A_ROW then return passBy() end
    local tip = HelpParams()
    tip.HeroID, tip.Content, tip.isLeft, tip.ShowAnchor = TEACHER, step.Say, true, Vector2(0.5, 0.5)
    tip.isAutoLocation, tip.traTarget, tip.Next, tip.SkipDialog = true, control, goOn, passBy
    FingerTip.Show(tip)
end

-- The step furthest on the way whose control he could press now.
local function findStep(lesson)
    for place = #lesson, 1, -1 do
        local step = lesson[place]
        if isOn(step) and (not step.If or step.If()) then
            local name = step.At
            if type(name) == "function" then name = name() end
            local control = name and FingerTip.FindControl(name)
            if control then return step, control end
        end
    end
end

local function teach(lesson)
    if not lesson.When() then
        if lesson.HasBegun then finish(lesson) end
        return false
    end
    local isFollowed = lesson == current and Client.System.NowTimeStamp < followedUntil
    -- Who presses other things knows what he is doing, and a new screen is looked at first.
    local idle = isFollowed and quiet or math.min(quiet, seen, Input.IdleTime)
    if idle < (isFollowed and BEFORE_STEP or BEFORE_LESSON) then return false end
    local step, control = findStep(lesson)
    if not step or idle < (step.After or 0) then return false end
    point(lesson, step, control)
    return true
end

-- A lesson that fails is left out until the next login.
local function try(lesson, action)
    local isDone, result = pcall(action, lesson)
    if isDone then return result end
    leaveOut(lesson)
    stopPointing()
    error(lesson.Name .. ": " .. tostring(result), 0)
end

local function isQuiet()
    return UI.Load.CurrentLoad == UIType.None and NoticeTip.TipDatas.Count == 0 and not Client.Script.IsScriptRunning
end

local function isPointing()
    return UI.Help.CurrentHelp == UIType.Help_FingerTip and isQuiet() and isOn(pointing) and try(current, current.When)
end

local function lookAtScreen()
    local isSame = menu == UI.Dialog.CurrentMenu and dialog == UI.Dialog.CurrentDialog
    menu, dialog, seen = UI.Dialog.CurrentMenu, UI.Dialog.CurrentDialog, isSame and seen + LOOK or 0
end

local function look()
    if #open == 0 or Client.Me.Level.Level >= VETERAN then return stopPointing() end
    Client.Script:After(LOOK, look)
    lookAtScreen()
    if pointing then
        if not isPointing() then stopPointing() end
        return
    end
    quiet = UI.Help.CurrentHelp == UIType.None and isQuiet() and quiet + LOOK or 0
    if quiet == 0 or Client.System.NowTimeStamp < restsUntil then return end
    for _, lesson in ipairs({ table.unpack(open) }) do
        if try(lesson, teach) then return end
    end
end

function Guide:OnEvent()
    for _, lesson in ipairs(Game.Lessons) do
        if not Client.Script:GetValue(Guide, lesson.Name) then open[#open + 1] = lesson end
    end
    look()
end

Client.Script:RegisterTrigger(EventEnum.System_EnterGame, Guide)
