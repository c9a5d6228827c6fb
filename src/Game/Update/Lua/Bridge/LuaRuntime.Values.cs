/*
 * Turns values of the game into Lua values and back. Push and Take do the work for arguments,
 * results and table entries alike; plain values are copied, while tables, functions and coroutines
 * stay in Lua and are held through a reference in its registry. Get and Set go through Lua
 * functions from the Prelude, and Entries reads the table directly on the main stack, which it
 * leaves as it found it.
 */
using KeraLua;
using State = KeraLua.Lua;

/// <summary>Values on their way between the game and its scripts.</summary>
internal sealed partial class LuaRuntime
{
    private readonly LuaObjects objects;
    private readonly LuaFunction get, set, bind;

    /// <summary>Enumerations cross as numbers, objects as themselves.</summary>
    private void Push(State state, object? value)
    {
        switch (value)
        {
            case null: state.PushNil(); break;
            case bool flag: state.PushBoolean(flag); break;
            case string text: state.PushString(text); break;
            case char letter: state.PushString(letter.ToString()); break;
            case float or double or decimal: state.PushNumber(System.Convert.ToDouble(value)); break;
            // Lua's whole numbers are signed, so values above long.MaxValue wrap: ulong.MaxValue
            // arrives as -1.
            case ulong number: state.PushInteger(unchecked((long)number)); break;
            case Enum or sbyte or byte or short or ushort or int or uint or long: state.PushInteger(System.Convert.ToInt64(value)); break;
            // Both cases for references must stay above the default, which would wrap them as
            // objects of the game.
            case LuaReference own when own.Runtime == this: state.RawGetInteger(LuaRegistry.Index, own.Reference); break;
            // It belongs to a state that was closed.
            case LuaReference: state.PushNil(); break;
            default: objects.Push(state, value); break;
        }
    }

    /// <summary>
    /// Leaves the stack as it was. Each table, function or coroutine taken gets a new reference,
    /// even if it was taken before; its finaliser queues the number, and Sweep frees it. Nil comes
    /// out as null.
    /// </summary>
    private object? Take(State state, int index) => state.Type(index) switch
    {
        LuaType.Boolean => state.ToBoolean(index),
        LuaType.Number => state.IsInteger(index) ? (object)state.ToInteger(index) : state.ToNumber(index),
        LuaType.String => state.ToString(index, false),
        LuaType.UserData => objects.Take(state, index),
        LuaType.Table => new LuaTable(this, Refer(state, index)),
        LuaType.Function => new LuaFunction(this, Refer(state, index)),
        LuaType.Thread => new LuaReference(this, Refer(state, index)),
        _ => null,
    };

    public object? Convert(object? value, Type type) => members.Convert(value, type);

    private static int Refer(State state, int index)
    {
        // Ref pops what it stores, so it is given a copy.
        state.PushCopy(index);
        return state.Ref(LuaRegistry.Index);
    }

    /// <summary>A table may run code when it is asked, so both go the protected way.</summary>
    internal object? Get(LuaTable table, object key) => First(Call(get, [table, key]));
    internal void Set(LuaTable table, object key, object? value) => Call(set, [table, key, value]);

    /// <summary>
    /// Also covers a closing state, for which Call answers an empty array.
    /// </summary>
    internal static object? First(object?[] results) => results.Length > 0 ? results[0] : null;

    /// <summary>The entries as they lie in the table.</summary>
    internal List<KeyValuePair<object, object?>> Entries(LuaTable table)
    {
        var entries = new List<KeyValuePair<object, object?>>();
        if (isClosing) return entries;
        var top = main.GetTop();
        Push(main, table);
        main.PushNil();
        // Next takes the key off the stack and pushes the following key and its value, or nothing
        // at the end. Popping just the value leaves the key for the next round. No metamethod
        // runs, so no protected call is needed.
        while (main.Next(top + 1))
        {
            entries.Add(new(Take(main, -2)!, Take(main, -1)));
            main.Pop(1);
        }
        main.SetTop(top);
        return entries;
    }

    public LuaTable NewTable()
    {
        main.NewTable();
        var table = (LuaTable)Take(main, -1)!;
        // The registry reference keeps the table alive from here.
        main.Pop(1);
        return table;
    }
}
