/// <summary>What the game asks of the scripts' class library.</summary>
public static class LuaTableExt
{
    public static LuaTable? New(LuaTable classTable) => (classTable["new"] as LuaFunction)?.Call(classTable) as LuaTable;

    /// <summary>The declared fields of an instance, in their order.</summary>
    public static List<LuaField> GetLFields(LuaTable? instance)
    {
        var fields = new List<LuaField>();
        if ((instance?["GetLFields"] as LuaFunction)?.Call(instance) is not LuaTable declared) return fields;
        for (int i = 1; declared[i] is { } entry; i++)
            if (entry is LuaTable description) fields.Add(LuaField.Create(instance, description));
        return fields;
    }

    public static int GetListSize(LuaTable list) => Convert.ToInt32((list["GetListSize"] as LuaFunction)?.Call(list));

    public static void SetListSize(LuaTable? list, int size, LuaFunction? def) => (LuaApp.Ins.Global?["SetListSize"] as LuaFunction)?.Call(list, size, def);
}
