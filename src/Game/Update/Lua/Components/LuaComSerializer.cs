using Engine;
using NorPlugin.Data.Json;

/// <summary>What a component's fields are loaded from and saved to: its JSON text and its numbered objects.</summary>
public sealed class LuaComSerializer : LuaField.IData
{
    /// <summary>An object that the JSON names by its number.</summary>
    [Record]
    public sealed class ObjectSet
    {
        public int index;

        // One of them is set. Templates fill fields of these kinds, and copies of a template point into themselves.
        public SceneObject? node;
        public Component? component;
        public Asset? asset;

        [State] public bool used;

        public object? obj
        {
            get => (object?)node ?? (object?)component ?? asset;
            init
            {
                node = value as SceneObject;
                component = value as Component;
                asset = value as Asset;
            }
        }
    }

    private readonly LuaComponent luaCom;
    private readonly JObject root;
    private readonly List<ObjectSet> objList;

    public LuaComSerializer(LuaComponent com)
    {
        luaCom = com;
        root = JObject.OptParse(com._json);
        objList = com._objects ?? [];
    }

    public JToken GetJson(string name) => root[name];

    public void SetJson(string name, JToken token)
    {
        if (token.IsNone) root.Remove(name);
        else root[name] = token;
    }

    public object? GetObject(int index)
    {
        if (index <= 0 || objList.Find(set => set.index == index) is not { } found) return null;
        found.used = true;
        return found.obj;
    }

    public int SetObject(object? obj)
    {
        if (!obj.Exists()) return 0;
        var found = objList.Find(set => ReferenceEquals(set.obj, obj));
        if (found is null)
        {
            found = new ObjectSet { index = objList.Count > 0 ? objList[^1].index + 1 : 1, obj = obj };
            objList.Add(found);
        }
        found.used = true;
        return found.index;
    }

    public void Flush()
    {
        luaCom._json = root.ToString();
        luaCom._objects = objList;
    }

    /// <summary>Before a save; <see cref="CleanObjList"/> after it drops what the save didn't use.</summary>
    public void ResetUsedFlag() => objList.ForEach(set => set.used = false);
    public int CleanObjList() => objList.RemoveAll(set => !set.used);
}
