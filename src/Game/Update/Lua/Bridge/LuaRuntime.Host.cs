/*
 * Lets scripts call the game through one native function, Host, which picks an entry of the
 * functions list by the number in its first argument. The Lua text in Prelude runs once, from the
 * constructor; it wraps these numbers in Lua functions and hands back get, set, bind and
 * traceback. Host answers true with the results, or false with a message when the function throws,
 * and the Prelude's check then raises the error on the Lua side. Bind adds further functions to
 * the same list while the state lives.
 */
using System.Reflection;
using Engine;
using State = KeraLua.Lua;

/// <summary>What scripts may call.</summary>
internal sealed partial class LuaRuntime
{
    /// <summary>Runs before any script, takes away what leads to the machine and makes errors of what the game answers.</summary>
    private const string Prelude = """
        local host, meta, patterns = ...
        local error, type, rawget, tostring, tonumber, select, concat = error, type, rawget, tostring, tonumber, select, table.concat
        local getmeta, setmeta, pcall, load, traceback = getmetatable, setmetatable, pcall, load, debug.traceback
        local create, resume, status, close = coroutine.create, coroutine.resume, coroutine.status, coroutine.close

        local function check(ok, ...)
          if ok then return ... end
          error((...), 2)
        end
        local function bind(id) return function(...) return check(host(id, ...)) end end

        local methods = {}
        function meta.__index(o, k)
          local ok, method, value = host(0, o, k)
          if not ok then error(method, 2) end
          if not method then return value end
          methods[method] = methods[method] or bind(method)
          return methods[method]
        end
        meta.__newindex, meta.__call, meta.__eq, meta.__tostring = bind(1), bind(2), bind(3), bind(4)
        meta.__metatable = false

        function print(...)
          local texts = {}
          for i = 1, select("#", ...) do texts[i] = tostring((select(i, ...))) end
          host(5, concat(texts, "\t"))
        end

        local modules = {}
        function require(name)
          if modules[name] == nil then
            local chunk, problem = load(check(host(6, name)), "=" .. name, "t")
            if not chunk then error(problem, 2) end
            local module = chunk(name)
            if modules[name] == nil then modules[name] = module == nil or module end
          end
          return modules[name]
        end

        -- Finalisers and the handlers of errors run where no script can be ended.
        function setmetatable(t, m)
          if type(m) == "table" and rawget(m, "__gc") ~= nil then error("__gc is not available", 2) end
          return setmeta(t, m)
        end
        function getmetatable(t) return type(t) == "table" and getmeta(t) or nil end
        local function handle(handler, ok, ...)
          if ok then return ok, ... end
          return false, handler(...)
        end
        function xpcall(f, handler, ...) return handle(handler, pcall(f, ...)) end
        local function unwrap(ok, ...)
          if ok then return ... end
          error((...), 0)
        end
        function coroutine.wrap(f)
          local thread = create(f)
          return function(...) return unwrap(resume(thread, ...)) end
        end
        function coroutine.close(thread)
          if status(thread) == "suspended" then return close(thread) end
          return true
        end

        -- Lua's own functions go on to their end, so they get nothing that has none.
        for _, name in ipairs { "concat", "insert", "remove", "sort", "unpack" } do
          local own = table[name]
          table[name] = function(t, ...)
            local m = type(t) == "table" and getmeta(t)
            if m and rawget(m, "__len") ~= nil then error("a table with __len isn't taken here", 2) end
            return own(t, ...)
          end
        end
        local move, rep = table.move, string.rep
        function table.move(t, from, to, ...)
          if (tonumber(to) or 0) + 0.0 - (tonumber(from) or 0) > 1e7 then error("too many elements to move", 2) end
          return move(t, from, to, ...)
        end
        function string.rep(s, n, between)
          if s == "" and (between or "") == "" then return "" end
          return rep(s, n, between)
        end
        load(patterns, "=patterns", "t")(1e7)

        for _, name in ipairs { "io", "os", "debug", "package", "load", "loadfile", "dofile", "collectgarbage", "warn" } do _G[name] = nil end
        string.dump = nil

        -- The game finds its globals also where a script watches over them.
        local global, rawequal, rawset = _G, rawequal, rawset
        local function get(t, k)
          if rawequal(t, global) then return rawget(t, k) end
          return t[k]
        end
        local function set(t, k, v)
          if rawequal(t, global) then rawset(t, k, v) else t[k] = v end
        end
        return get, set, bind, traceback
        """;

    private readonly LuaMembers members;
    /// <summary>
    /// The position is the number that scripts call by. The Prelude has 0 to 6 written into it, so
    /// the constructor's order must match, and Lua closures keep their number, so new entries
    /// belong at the end.
    /// </summary>
    private readonly List<Func<object?[], object?[]>> functions;

    /// <summary>Gives scripts a function of the game. What it raises is an error in the script.</summary>
    public LuaFunction Bind(Func<object?[], object?> function) => (LuaFunction)bind.Call(Add(arguments => [function(arguments)]))!;

    /// <summary>
    /// Answers the index of the new entry. The constructor fills 0 to 6, so the first function
    /// added afterwards gets 7, and the closure that Bind makes calls host(7, ...).
    /// </summary>
    internal int Add(Func<object?[], object?[]> function)
    {
        functions.Add(function);
        return functions.Count - 1;
    }

    /// <summary>The first argument says which function; the first answer says whether it went well.</summary>
    private static int Host(IntPtr pointer)
    {
        var state = State.FromIntPtr(pointer);
        // A coroutine calls with its own state, whose stack holds the arguments and takes the
        // answers. The runtime is reached through the main state that it belongs to.
        var runtime = ((MainState)state.MainThread).Runtime;
        // Frames of the game lie on top of Lua from here, so Lua must not raise its error for
        // memory until they are gone.
        runtime.memory.IsLimited = false;
        try
        {
            // Slot 1 holds the function's number. For host(7, "a", 5) the top is 3, so there are
            // two arguments, in slots 2 and 3.
            var arguments = new object?[state.GetTop() - 1];
            for (int i = 0; i < arguments.Length; i++) arguments[i] = runtime.Take(state, i + 2);
            var answers = runtime.functions[(int)state.ToInteger(1)](arguments);
            state.SetTop(0);
            state.PushBoolean(true);
            // Pushing doesn't make room by itself, so it is asked for first, with 20 slots to
            // spare. If it is refused, the catch below clears the stack again, the pushed true
            // included.
            if (!state.CheckStack(answers.Length + 20)) throw new LuaException("too many answers");
            foreach (var answer in answers) runtime.Push(state, answer);
            // One more than the answers, for the leading true.
            return answers.Length + 1;
        }
        catch (Exception e)
        {
            // Reflection wraps what an invoked method throws, and the wrapper's own message would
            // tell the script nothing.
            if (e is TargetInvocationException { InnerException: { } inner }) e = inner;
            state.SetTop(0);
            state.PushBoolean(false);
            // A LuaException already carries text meant for scripts. Others get their type in
            // front, as in "KeyNotFoundException: ...".
            state.PushString(e is LuaException ? e.Message : $"{e.GetType().Name}: {e.Message}");
            return 2;
        }
        finally
        {
            // Runs after the answers or the message are pushed, so the limit can't refuse those.
            // Finish switches the limit off when a nested script call ends, so it has to be set
            // again here on both ways out.
            runtime.memory.IsLimited = true;
        }
    }

    /// <summary>
    /// Lua calls it as __gc with the dying value in slot 1, and also for the values left when the
    /// state closes, so objects must still be usable then.
    /// </summary>
    private static int Collect(IntPtr pointer)
    {
        var state = State.FromIntPtr(pointer);
        ((MainState)state.MainThread).Runtime.objects.Forget(state);
        return 0;
    }

    private static object?[] PrintLine(object?[] arguments)
    {
        // The Prelude has already joined everything into one text, so print(1, "a") arrives as a
        // single argument with a tab in it.
        Log.Info($"[Lua] {arguments[0]}");
        return [];
    }

    /// <summary>
    /// A name that isn't text, no FindModule and a null from it all end in the same error, which
    /// Host passes on to the script. The Prelude keeps what a module returned, so a loaded name
    /// isn't asked for again.
    /// </summary>
    private object?[] Module(object?[] arguments) =>
        arguments is [string name] && FindModule?.Invoke(name) is { } text
            ? [text]
            : throw new LuaException($"module '{arguments.FirstOrDefault()}' not found");
}
