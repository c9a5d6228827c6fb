/// <summary>
/// Searches that can be ended. Lua's own functions try every way to share a text out among the repeated parts of a pattern, and
/// nothing ends them meanwhile. Where that could take long, the same search runs as a script.
/// </summary>
internal static class LuaPatterns
{
    /// <summary>Takes how many tries are left to Lua's own functions.</summary>
    public const string Script = """
        local most = ...
        local find, match, gmatch, gsub, sub = string.find, string.match, string.gmatch, string.gsub, string.sub
        local type, tonumber, error, max, unpack, concat = type, tonumber, error, math.max, table.unpack, table.concat

        local function isLong(s, p)
          if type(s) ~= "string" or type(p) ~= "string" then return false end
          local _, repeated = gsub(p, "[*+?%-]", "")
          if find(p, "%b", 1, true) then repeated = repeated + 1 end
          return repeated > 0 and (#s + 1.0) ^ (repeated + 1) > most
        end

        -- Where the set ends that begins here.
        local function setEnd(p, i)
          i = i + (sub(p, i + 1, i + 1) == "^" and 2 or 1)
          repeat
            if i > #p then error("malformed pattern (missing ']')", 0) end
            i = i + (sub(p, i, i) == "%" and 2 or 1)
          until sub(p, i, i) == "]"
          return i
        end

        -- A pattern in steps. What a single step takes is still asked of Lua's own search.
        local function parse(p)
          local steps, open, captures, i = {}, {}, 0, 1
          while i <= #p do
            local c, following = sub(p, i, i), sub(p, i + 1, i + 1)
            local last, step = i, {}
            if c == "(" then
              captures = captures + 1
              if following == ")" then step.place, last = captures, i + 1
              else step.opens, open[#open + 1] = captures, captures end
            elseif c == ")" then
              step.closes = open[#open] or error("invalid pattern capture", 0)
              open[#open] = nil
            elseif c == "$" and i == #p then step.ends = true
            elseif c == "%" and find(following, "^%d") then step.again, last = tonumber(following), i + 1
            elseif c == "%" and following == "b" then step.takes, last = "^" .. sub(p, i, i + 3), i + 3
            elseif c == "%" and following == "f" and sub(p, i + 2, i + 2) == "[" then
              last = setEnd(p, i + 2)
              step.takes = "^" .. sub(p, i, last)
            else
              if c == "%" then last = i + 1 elseif c == "[" then last = setEnd(p, i) end
              -- A mark that stands alone means itself.
              step.takes = "^" .. (last == i and c ~= "." and find(c, "%p") and "%" or "") .. sub(p, i, last)
              local times = match(p, "^[*+?%-]", last + 1)
              if times then step.times, step.run, last = times, step.takes .. "*", last + 1 end
            end
            steps[#steps + 1], i = step, last + 1
          end
          if #open > 0 then error("unfinished capture", 0) end
          return steps, captures
        end

        local function prepare(s, p, isAnchored)
          local steps, captures = parse(isAnchored and sub(p, 2) or p)
          return { text = s, steps = steps, captures = captures, from = {}, to = {}, isAnchored = isAnchored }
        end

        -- The place behind the match that begins at i with step k, or nil.
        local function try(m, k, i)
          local s, step = m.text, m.steps[k]
          if not step then return i end
          local times = step.times
          if times == "-" then
            while true do
              local stop = try(m, k + 1, i)
              if stop or not find(s, step.takes, i) then return stop end
              i = i + 1
            end
          elseif times then
            local _, last = find(s, step.run, i)
            if times == "?" and last > i then last = i end
            for at = last + 1, times == "+" and i + 1 or i, -1 do
              local stop = try(m, k + 1, at)
              if stop then return stop end
            end
            return nil
          elseif step.takes then
            local _, last = find(s, step.takes, i)
            return last and try(m, k + 1, last + 1)
          elseif step.ends then return i > #s and i or nil
          elseif step.again then
            local to = m.to[step.again]
            if to == nil then error("invalid capture index", 0) end
            local text = to and sub(s, m.from[step.again], to - 1)
            return text and sub(s, i, i + #text - 1) == text and try(m, k + 1, i + #text) or nil
          elseif step.closes then
            m.to[step.closes] = i
            local stop = try(m, k + 1, i)
            if not stop then m.to[step.closes] = nil end
            return stop
          end
          local capture = step.opens or step.place
          m.from[capture], m.to[capture] = i, nil
          if step.place then m.to[capture] = false end
          return try(m, k + 1, i)
        end

        local function capture(m, c, from, stop)
          if c == 0 or c == 1 and m.captures == 0 then return sub(m.text, from, stop - 1) end
          if c > m.captures then error("invalid capture index", 0) end
          return m.to[c] and sub(m.text, m.from[c], m.to[c] - 1) or m.from[c]
        end

        local function captures(m, from, stop, least)
          local values, count = {}, max(m.captures, least)
          for c = 1, count do values[c] = capture(m, c, from, stop) end
          return unpack(values, 1, count)
        end

        local function first(s, i)
          i = i or 1
          return i < 0 and max(#s + i + 1, 1) or max(i, 1)
        end

        local function search(s, p, i)
          local m = prepare(s, p, sub(p, 1, 1) == "^")
          i = first(s, i)
          for from = i, m.isAnchored and i <= #s + 1 and i or #s + 1 do
            local stop = try(m, 1, from)
            if stop then return m, from, stop end
          end
        end

        function string.find(s, p, i, isPlain)
          if isPlain or not isLong(s, p) then return find(s, p, i, isPlain) end
          local m, from, stop = search(s, p, i)
          if not m then return nil end
          return from, stop - 1, captures(m, from, stop, 0)
        end

        function string.match(s, p, i)
          if not isLong(s, p) then return match(s, p, i) end
          local m, from, stop = search(s, p, i)
          if not m then return nil end
          return captures(m, from, stop, 1)
        end

        function string.gmatch(s, p, i)
          if not isLong(s, p) then return gmatch(s, p, i) end
          local m, at, last = prepare(s, p, false), first(s, i), nil
          return function()
            for from = at, #s + 1 do
              local stop = try(m, 1, from)
              if stop and stop ~= last then
                at, last = stop, stop
                return captures(m, from, stop, 1)
              end
            end
            at = #s + 2
          end
        end

        local kinds = { string = true, number = true, table = true, ["function"] = true }

        function string.gsub(s, p, by, most)
          if not isLong(s, p) or not kinds[type(by)] then return gsub(s, p, by, most) end
          local m, parts, i, last, count = prepare(s, p, sub(p, 1, 1) == "^"), {}, 1, nil, 0
          local function replacement(stop)
            local value
            if type(by) == "table" then value = by[capture(m, 1, i, stop)]
            elseif type(by) == "function" then value = by(captures(m, i, stop, 1))
            else
              return (gsub(by, "%%(.?)", function(c)
                if c == "%" then return c end
                return capture(m, tonumber(c) or error("invalid use of '%' in replacement string", 0), i, stop)
              end))
            end
            if not value then return sub(s, i, stop - 1) end
            return (type(value) == "string" or type(value) == "number") and value or error("invalid replacement value (a " .. type(value) .. ")", 0)
          end
          while count < (most or #s + 1) do
            local stop = try(m, 1, i)
            if stop and stop ~= last then
              count = count + 1
              parts[#parts + 1] = replacement(stop)
              i, last = stop, stop
            elseif i <= #s then
              parts[#parts + 1] = sub(s, i, i)
              i = i + 1
            else break end
            if m.isAnchored then break end
          end
          return concat(parts) .. sub(s, i), count
        end
        """;
}
