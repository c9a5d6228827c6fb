-- Shows the player what has opened for him, when he is next on the main screen with nothing else going on: a function with an entry
-- flies to it, the others are announced.
local Client, EventEnum = import "GameClient.Client", import "GameClient.EventEnum"
local UI, UIType = import "GameUI.UI", import "GameUI.UIType"
local Flight, Announcement = import "GameUI.UnlockFuncAnimation", import "GameUI.NewFuncTipDialog"

local NewFunctions = { Class = "NewFunctions" }
Game.NewFunctions = NewFunctions

-- The player can do nothing during a flight, so of many functions at once only the first few fly.
local MOST_FLIGHTS, SECONDS_BETWEEN_LOOKS = 2, 0.4

local waiting = {}

local function isQuiet()
    return UI.Dialog:IsOnTop(UIType.Dialog_MainMenu_Main) and UI.Help.CurrentHelp == UIType.None and UI.Load.CurrentLoad == UIType.None
        and not Client.Script.IsScriptRunning
end

local function present()
    local opened, flights = waiting, 0
    waiting = {}
    for _, func in ipairs(opened) do
        if flights < MOST_FLIGHTS and Flight.instance and Flight.instance:HasEntry(func.FuncName) then
            flights = flights + 1
            Flight.instance:SetData(func.FuncName)
            AppMain:WaitUntil(function() return not (Flight.instance and Flight.instance.IsFlying) end)
        else
            Announcement.ShowNewFuncList:Add(func)
        end
    end
    if flights > 0 then Flight.Release() end
    if Announcement.ShowNewFuncList.Count > 0 then Announcement.Show() end
end

-- Twice in a row, so that a dialog which follows another comes first.
local function look(wasQuiet)
    local quiet = isQuiet()
    if quiet and wasQuiet then AppMain:Start(present)
    else Client.Script:After(SECONDS_BETWEEN_LOOKS, function() look(quiet) end) end
end

function NewFunctions:OnEvent(event, args)
    if event == EventEnum.System_EnterGame then
        Client.Script:RegisterTrigger(EventEnum.System_NewFuncUnlocked, self)
    else
        waiting[#waiting + 1] = args[0]
        if #waiting == 1 then look(false) end
    end
end

Client.Script:RegisterTrigger(EventEnum.System_EnterGame, NewFunctions)
