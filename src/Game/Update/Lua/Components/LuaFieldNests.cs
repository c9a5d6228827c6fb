/*
 * Loads and saves the fields that hold other fields: lists and nested script instances. Each wraps
 * the store it is given in a private DataImpl, so that inner fields use their own name or place
 * while the JSON lands under the outer field's name. Inner fields can be of these kinds again, and
 * their stores then stack.
 */
using System.Globalization;
using NorPlugin.Data.Json;

/// <summary>A list of the class library. Its elements have no names of their own but all one description.</summary>
public sealed class LuaFieldList : LuaField
{
    /// <summary>The owner's JSON, seen from an element.</summary>
    private sealed class DataImpl(LuaFieldList field, IData idata) : IData
    {
        /// <summary>
        /// An element's name is its place from 1 as text, so "3" becomes 2 in the array.
        /// </summary>
        private static int PlaceOf(string name) => int.Parse(name, CultureInfo.InvariantCulture) - 1;

        public JToken GetJson(string name) =>
            idata.GetJson(field.Name) is JArray array && PlaceOf(name) is >= 0 and var place && place < array.Count ? array[place] : new JNone();

        public void SetJson(string name, JToken token)
        {
            if (idata.GetJson(field.Name) is not JArray array)
            {
                array = [];
                idata.SetJson(field.Name, array);
            }
            while (array.Count < PlaceOf(name) + 1) array.Add(new JNull());
            // The nulls fill places not yet written: "3" on an empty array adds three, and the
            // last is replaced here.
            array[PlaceOf(name)] = token;
        }

        public object? GetObject(int index) => idata.GetObject(index);
        public int SetObject(object? obj) => idata.SetObject(obj);
    }

    public LuaTable? EType;
    public LuaField? Field;

    private protected override void Read(LuaTable description)
    {
        EType = description["EType"] as LuaTable;
        if (EType is not null) Field = Create(null, EType);
    }

    public new LuaTable? Value
    {
        get => base.Value as LuaTable;
        set => base.Value = value;
    }

    public int Count
    {
        get => Value is { } list ? LuaTableExt.GetListSize(list) : 0;
        set => LuaTableExt.SetListSize(Value, value, EType?["Def"] as LuaFunction);
    }

    public override void Init(IData data)
    {
        var count = (data.GetJson(Name) as JArray)?.Count ?? 0;
        // Elements are written first and the size is set last. Without a saved array the size
        // becomes 0, whatever the class had put in the list.
        Each(count, new DataImpl(this, data), static (field, store) => field.Init(store));
        Count = count;
    }

    public override void Save(IData data) => Each(Count, new DataImpl(this, data), static (field, store) => field.Save(store));

    private void Each(int count, IData store, Action<LuaField, IData> step)
    {
        if (Field is null) return;
        Field.Ins = Value;
        for (int i = 1; i <= count; i++)
        {
            // The same Field serves the elements in turn, so DataImpl must ask for names at each
            // call and not keep them.
            Field.Key = i;
            step(Field, store);
        }
    }
}

/// <summary>An instance of another script class, with fields of its own.</summary>
public sealed class LuaFieldLObject : LuaField
{
    private sealed class DataImpl(LuaFieldLObject field, IData idata) : IData
    {
        public JToken GetJson(string name) => idata.GetJson(field.Name).OptObject()[name];

        public void SetJson(string name, JToken token)
        {
            if (idata.GetJson(field.Name) is not JObject json)
            {
                json = new JObject();
                idata.SetJson(field.Name, json);
            }
            json[name] = token;
        }

        public object? GetObject(int index) => idata.GetObject(index);
        public int SetObject(object? obj) => idata.SetObject(obj);
    }

    /// <summary>
    /// The class table to make an instance of, whereas a list's EType is the description of an
    /// element.
    /// </summary>
    public LuaTable? EType;
    public List<LuaField> Fields = [];

    private protected override void Read(LuaTable description) => EType = description["EType"] as LuaTable;

    public new LuaTable? Value
    {
        get => base.Value as LuaTable;
        set => base.Value = value;
    }

    public void InitFields() => Fields = LuaTableExt.GetLFields(Value);

    /// <summary>Always begins with a new instance, whatever the entry held.</summary>
    public override void Init(IData data)
    {
        // The instance must lie in the table before InitFields, which reads it back and binds the
        // inner fields to it.
        Value = EType is null ? null : LuaTableExt.New(EType);
        InitFields();
        var store = new DataImpl(this, data);
        foreach (var field in Fields) field.Init(store);
    }

    public override void Save(IData data)
    {
        // Bound again, since a script may have put another instance here. Without an instance
        // nothing is written, yet the next Init makes one.
        InitFields();
        var store = new DataImpl(this, data);
        foreach (var field in Fields) field.Save(store);
    }
}
