using System.Runtime.InteropServices;
using KeraLua;
using State = KeraLua.Lua;

/// <summary>The game's objects that scripts hold. A script sees one object as one value for as long as it holds it.</summary>
internal sealed class LuaObjects
{
    private readonly Dictionary<int, object> objects = [];
    private readonly Dictionary<object, int> ids = new(ReferenceEqualityComparer.Instance);
    private readonly int metaTable, seen;
    private int lastId;

    public LuaObjects(State state, KeraLua.LuaFunction collect)
    {
        state.NewTable();
        state.PushCFunction(collect);
        state.SetField(-2, "__gc");
        metaTable = state.Ref(LuaRegistry.Index);

        // Weak, so that it keeps nothing alive itself.
        state.NewTable();
        state.NewTable();
        state.PushString("v");
        state.SetField(-2, "__mode");
        state.SetMetaTable(-2);
        seen = state.Ref(LuaRegistry.Index);
    }

    public void PushMetaTable(State state) => state.RawGetInteger(LuaRegistry.Index, metaTable);

    public void Push(State state, object value)
    {
        state.RawGetInteger(LuaRegistry.Index, seen);
        if (ids.TryGetValue(value, out var id))
        {
            if (state.RawGetInteger(-1, id) != LuaType.Nil)
            {
                state.Remove(-2);
                return;
            }
            state.Pop(1);
        }
        id = ++lastId;
        objects[id] = value;
        ids[value] = id;
        Marshal.WriteInt32(state.NewUserData(sizeof(int)), id);
        PushMetaTable(state);
        state.SetMetaTable(-2);
        state.PushCopy(-1);
        state.RawSetInteger(-3, id);
        state.Remove(-2);
    }

    public object? Take(State state, int index) => objects.GetValueOrDefault(Marshal.ReadInt32(state.ToUserData(index)));

    public void Forget(State state)
    {
        var id = Marshal.ReadInt32(state.ToUserData(1));
        // The object may have been handed out anew since.
        if (objects.Remove(id, out var value) && ids.TryGetValue(value, out var current) && current == id) ids.Remove(value);
    }
}
