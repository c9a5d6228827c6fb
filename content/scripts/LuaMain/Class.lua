-- Classes for components that are written in scripts:
--
--   Game.Lantern = Class("Game.Lantern", { { Name = "speed", Type = typeof "System.Single", Value = 10 } })
--   function Game.Lantern:Update() ... end
--
-- A template then holds <LuaComponent Class="Game.Lantern" LuaAsm="LuaScript"/>. The declared fields are kept with it:
-- Type is a type of the game; a list has the type System.Collections.IList and tells of its elements in EType, whose
-- function Def makes a new one; another instance has the type System.Object and its class in EType.

local List = {}
List.__index = List

function List:GetListSize() return #self end

function SetListSize(list, size, def)
    if not list then return end
    for i = #list, size + 1, -1 do list[i] = nil end
    for i = #list + 1, size do list[i] = def and def() or "null" end
end

function NewList(...) return setmetatable({ ... }, List) end

function Class(name, fields)
    local class = { Class = name, Assembly = CurrentAssembly }
    class.__index = class

    function class.new(self)
        local made = setmetatable({}, self)
        for _, field in ipairs(fields or {}) do
            if field.EType and not field.EType.new then made[field.Name] = NewList()
            else made[field.Name] = field.Value end
        end
        return made
    end

    function class:GetLFields() return fields or {} end
    return class
end

-- Goes through a collection of the game: for hero in each(list) do ... end
function each(collection)
    local steps = collection:GetEnumerator()
    return function()
        if steps:MoveNext() then return steps.Current end
    end
end
