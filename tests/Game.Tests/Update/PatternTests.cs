/*
 * Compares the game's script version of the Lua pattern functions with the library's own, on 30000
 * random draws. The Lua code first copies the string table into own, then runs the text it gets as
 * its argument, and from then on string is the tested side. Both sides run under pcall with the
 * same subject, pattern, start and replacement. C# sees a single string: "equal", the first
 * difference, or a note that too few draws matched.
 */
namespace Tests.Update;

using System.Text;

public sealed class PatternTests
{
    /// <summary>Draws patterns and texts, and compares what Lua's own functions and ours find.</summary>
    private const string Comparison = """
        local ours, own = ..., {}
        for name, f in pairs(string) do own[name] = f end
        load(ours)(0)
        local parts = { "a", "b", "%a", ".", "[ab]", "[^a]", "[]a]", "[%w_]", "%(", "(", "(", ")", ")", "()", "%1", "%b()", "%f[%w]", "^", "$", "*", "+", "-", "?", "*", "+", "%" }
        local by = { "<%0>", "%1%%", { a = "x", b = 7 }, function(a, b) return b or a end }
        local function draw(from, most)
          local drawn = {}
          for i = 1, math.random(0, most) do drawn[i] = from[math.random(#from)] end
          return table.concat(drawn)
        end
        local function all(gmatch, ...)
          local found = {}
          for a, b in gmatch(...) do found[#found + 1] = tostring(a) .. "," .. tostring(b) end
          return table.concat(found, ";")
        end
        local function told(...)
          local values = { ... }
          for i = 1, select("#", ...) do values[i] = math.type(values[i]) == nil and tostring(values[i]) or "#" .. values[i] end
          return table.concat(values, "|")
        end
        math.randomseed(5)
        local matches = 0
        for i = 1, 30000 do
          local s, p, i, r = draw({ "a", "b", "_", "(", ")", " ", "ab" }, 8), draw(parts, 6), math.random(-3, 5), by[math.random(#by)]
          for name, call in pairs {
            find = function(f) return told(f.find(s, p, i)) end, match = function(f) return told(f.match(s, p, i)) end,
            gmatch = function(f) return all(f.gmatch, s, p, i) end, gsub = function(f) return told(f.gsub(s, p, r, i > 0 and i or nil)) end,
          } do
            local isRight, expected = pcall(call, own)
            local ok, found = pcall(call, string)
            local isFound = isRight and expected ~= "nil" and expected ~= "" and not (name == "gsub" and expected:sub(-2) == "#0")
            if isFound then matches = matches + 1 end
            -- A broken pattern may be noticed by one of them only.
            if isFound and not ok and found ~= "unfinished capture" or isRight and ok and expected ~= found then
              return ("%s(%q, %q, %d): %s, not %s"):format(name, s, p, i, found, expected)
            end
          end
        end
        return matches > 20000 and "equal" or "too few matches: " .. matches
        """;

    /// <summary>
    /// A draw on which the library itself fails passes whatever the other side does. The count of
    /// real finds must exceed 20000, or patterns that rarely match would make the comparison pass
    /// without testing much.
    /// </summary>
    [Fact]
    public void Searches_that_can_be_ended_find_what_Luas_own_find()
    {
        using var lua = new KeraLua.Lua { Encoding = Encoding.UTF8 };
        // LoadString compiles the chunk and leaves it on the stack without running it, so a syntax
        // error shows here.
        Assert.Equal(KeraLua.LuaStatus.OK, lua.LoadString(Comparison));
        // Pushed above the chunk, this becomes its argument, read there as "...".
        lua.PushString(LuaPatterns.Script);
        // One argument, one result, no message handler. The status can be ignored: after an error
        // the message lies on top of the stack and fails the comparison below with its own text.
        lua.PCall(1, 1, 0);
        Assert.Equal("equal", lua.ToString(-1));
    }
}
