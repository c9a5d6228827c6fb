using System.Collections;
using System.Collections.Frozen;
using System.Drawing;
using System.Globalization;
using System.Numerics;
using Engine;
using NorPlugin.Data.Json;
using Color = Engine.Color;

/// <summary>
/// One entry of a script's table that is kept with the component. A field of no known type is neither loaded nor saved.
/// </summary>
public class LuaField
{
    /// <summary>Where fields are loaded from and saved to.</summary>
    public interface IData
    {
        JToken GetJson(string name);
        void SetJson(string name, JToken token);
        object? GetObject(int index);
        int SetObject(object? obj);
    }

    private static readonly FrozenDictionary<Type, Func<LuaField>> FieldTypes = new Dictionary<Type, Func<LuaField>>
    {
        [typeof(int)] = () => new LuaFieldInt(),
        [typeof(long)] = () => new LuaFieldLong(),
        [typeof(float)] = () => new LuaFieldFloat(),
        [typeof(double)] = () => new LuaFieldDouble(),
        [typeof(bool)] = () => new LuaFieldBool(),
        [typeof(string)] = () => new LuaFieldString(),
        [typeof(Vector2)] = () => new LuaFieldVector2(),
        [typeof(Vector3)] = () => new LuaFieldVector3(),
        [typeof(Vector4)] = () => new LuaFieldVector4(),
        [typeof(RectangleF)] = () => new LuaFieldRect(),
        [typeof(Color)] = () => new LuaFieldColor(),
        [typeof(Curve)] = () => new LuaFieldCurve(),
        [typeof(IList)] = () => new LuaFieldList(),
        [typeof(object)] = () => new LuaFieldLObject(),
    }.ToFrozenDictionary();

    /// <summary>The table that holds the value.</summary>
    public LuaTable? Ins;

    /// <summary>A name, or a place in a list, from 1.</summary>
    public object? Key;
    public Type? Type;

    /// <param name="description">Name, Type and, for lists and nested objects, EType.</param>
    public static LuaField Create(LuaTable? ins, LuaTable description)
    {
        var told = description["Type"];
        if (told is ClassReference reference) told = reference.Type;
        if (told is not System.Type type)
        {
            Log.Error($"A field has no type: {told}");
            if (told is not null) Log.Error($"It is a {told.GetType().Name}");
        }
        var field = (told as Type) switch
        {
            null => new LuaField(),
            { } t when IsEngineObject(t) => new LuaFieldObject(),
            { IsEnum: true } => new LuaFieldEnum(),
            { } t => FieldTypes.GetValueOrDefault(t)?.Invoke() ?? new LuaField(),
        };
        field.Ins = ins;
        field.Key = description["Name"];
        field.Type = told as Type;
        field.Read(description);
        return field;
    }

    private static bool IsEngineObject(Type type) =>
        type == typeof(SceneObject) || type.IsAssignableTo(typeof(Component)) || type.IsAssignableTo(typeof(Asset));

    private protected virtual void Read(LuaTable description) { }

    public virtual string Name => Key as string ?? Index.ToString(CultureInfo.InvariantCulture);
    public virtual int Index => Key is null or string ? 0 : Convert.ToInt32(Key);

    private object Place => Key is string ? Name : Index;

    /// <summary>As it lies in the table. The class library marks what has no value yet by two texts.</summary>
    public virtual object? Value
    {
        get => Ins?[Place] is var value && value is "null" or "LField" ? null : value;
        set
        {
            if (Ins is not null) Ins[Place] = value;
        }
    }

    public virtual void Init(IData data) { }
    public virtual void Save(IData data) { }
}

/// <summary>A field whose value has a type and a form in JSON.</summary>
public abstract class LuaField<T> : LuaField
{
    /// <summary>A value of the wrong kind reads as none.</summary>
    public new T Value
    {
        get
        {
            try
            {
                return From(base.Value);
            }
            catch (Exception e) when (e is FormatException or InvalidCastException or OverflowException)
            {
                return From(null);
            }
        }
        set => base.Value = value;
    }

    private protected abstract T From(object? value);

    /// <summary>What cannot be read leaves the value that the class gave.</summary>
    private protected abstract T Read(JToken json, T current);
    private protected abstract JToken Write(T value);

    public override void Init(IData data) => Value = Read(data.GetJson(Name), Value);
    public override void Save(IData data) => data.SetJson(Name, Write(Value));
}
