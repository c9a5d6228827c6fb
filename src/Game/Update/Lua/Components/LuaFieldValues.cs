/*
 * Converts field values between what lies in the Lua table, the C# type and JSON. For the typed
 * fields, LuaField<T> leads the way: Init passes the table's value through From, offers it to Read
 * as the fallback and stores the result, while Save hands From's result to Write. From must
 * therefore accept null, which it is given again when a conversion fails. LuaFieldObject stands
 * apart, as its JSON is only a number that the store resolves.
 */
using System.Drawing;
using System.Globalization;
using System.Numerics;
using Engine;
using NorPlugin.Data.Json;
using Color = Engine.Color;

public sealed class LuaFieldInt : LuaField<int>
{
    /// <summary>
    /// Halves round to the even number, so 2.5 reads as 2 and 3.5 as 4. Null gives 0; a text such
    /// as "abc" or a number beyond int throws, which Value turns into 0.
    /// </summary>
    private protected override int From(object? value) => Convert.ToInt32(value, CultureInfo.InvariantCulture);
    private protected override int Read(JToken json, int current) => json.OptInt(current);
    private protected override JToken Write(int value) => value;
}

public sealed class LuaFieldLong : LuaField<long>
{
    /// <summary>
    /// 3000000000 is kept here, but would read as 0 in an int field.
    /// </summary>
    private protected override long From(object? value) => Convert.ToInt64(value, CultureInfo.InvariantCulture);
    private protected override long Read(JToken json, long current) => json.OptLong(current);
    private protected override JToken Write(long value) => value;
}

public sealed class LuaFieldFloat : LuaField<float>
{
    private protected override float From(object? value) => Convert.ToSingle(value, CultureInfo.InvariantCulture);
    private protected override float Read(JToken json, float current) => json.OptFloat(current);
    private protected override JToken Write(float value) => value;
}

public sealed class LuaFieldDouble : LuaField<double>
{
    private protected override double From(object? value) => Convert.ToDouble(value, CultureInfo.InvariantCulture);
    private protected override double Read(JToken json, double current) => json.OptDouble(current);
    private protected override JToken Write(double value) => value;
}

public sealed class LuaFieldBool : LuaField<bool>
{
    /// <summary>
    /// The number 0 reads as false, though Lua itself counts it as true. Of texts only "true" and
    /// "false" convert, in any case of letters; others read as false.
    /// </summary>
    private protected override bool From(object? value) => Convert.ToBoolean(value, CultureInfo.InvariantCulture);
    private protected override bool Read(JToken json, bool current) => json.OptBool(current);
    private protected override JToken Write(bool value) => value;
}

public sealed class LuaFieldString : LuaField<string>
{
    private protected override string From(object? value) => Convert.ToString(value, CultureInfo.InvariantCulture) ?? "";
    private protected override string Read(JToken json, string current) => json.OptString(current);
    private protected override JToken Write(string value) => value;
}

/// <summary>Scripts see the number.</summary>
public sealed class LuaFieldEnum : LuaField<Enum>
{
    public int IntValue
    {
        get => Convert.ToInt32(Value, CultureInfo.InvariantCulture);
        // Goes past the typed setter to store a plain int. The inherited Init stores the Enum
        // itself, and From accepts both.
        set => ((LuaField)this).Value = value;
    }

    /// <summary>
    /// ToObject doesn't check that the enum declares the number, so an undeclared one is kept.
    /// </summary>
    private protected override Enum From(object? value) => (Enum)Enum.ToObject(Type!, Convert.ToInt32(value, CultureInfo.InvariantCulture));
    private protected override Enum Read(JToken json, Enum current) => From(json.OptInt(IntValue));
    private protected override JToken Write(Enum value) => IntValue;
}

/// <summary>An object of a scene, a component or an asset, kept by its number.</summary>
public sealed class LuaFieldObject : LuaField
{
    /// <summary>
    /// Unlike the value fields, this doesn't fall back on what the class gave: a number without an
    /// object, such as 0, sets the entry to null.
    /// </summary>
    public override void Init(IData data) => Value = data.GetObject(data.GetJson(Name).OptInt());
    /// <summary>
    /// An ObjectSet can hold just these three kinds, so a value of another kind is saved as no
    /// object.
    /// </summary>
    public override void Save(IData data) => data.SetJson(Name, data.SetObject(Value is SceneObject or Component or Asset ? Value : null));
}

/// <summary>A value that JSON holds as a row of numbers.</summary>
public abstract class LuaFieldNumbers<T> : LuaField<T> where T : struct
{
    /// <summary>
    /// Must equal the count that Split returns, or a saved value would not load again.
    /// </summary>
    private protected abstract int Length { get; }
    private protected virtual bool MayBeLonger => false;
    private protected abstract T Make(float[] numbers);
    private protected abstract float[] Split(T value);

    private protected override T From(object? value) => value is T known ? known : default;

    /// <summary>
    /// A row of the wrong length is ignored whole: three numbers leave a Vector4 as it was. A
    /// colour accepts more than its four and drops the surplus.
    /// </summary>
    private protected override T Read(JToken json, T current) =>
        json is JArray array && (array.Count == Length || MayBeLonger && array.Count > Length)
            ? Make([.. array.Take(Length).Select(n => n.OptFloat())])
            : current;

    private protected override JToken Write(T value) => new JArray(Split(value));
}

public sealed class LuaFieldVector2 : LuaFieldNumbers<Vector2>
{
    private protected override int Length => 2;
    private protected override Vector2 Make(float[] n) => new(n);
    private protected override float[] Split(Vector2 v) => [v.X, v.Y];
}

public sealed class LuaFieldVector3 : LuaFieldNumbers<Vector3>
{
    private protected override int Length => 3;
    private protected override Vector3 Make(float[] n) => new(n);
    private protected override float[] Split(Vector3 v) => [v.X, v.Y, v.Z];
}

public sealed class LuaFieldVector4 : LuaFieldNumbers<Vector4>
{
    private protected override int Length => 4;
    private protected override Vector4 Make(float[] n) => new(n);
    private protected override float[] Split(Vector4 v) => [v.X, v.Y, v.Z, v.W];
}

public sealed class LuaFieldRect : LuaFieldNumbers<RectangleF>
{
    private protected override int Length => 4;
    /// <summary>
    /// The last two are width and height, not the opposite corner.
    /// </summary>
    private protected override RectangleF Make(float[] n) => new(n[0], n[1], n[2], n[3]);
    private protected override float[] Split(RectangleF r) => [r.X, r.Y, r.Width, r.Height];
}

public sealed class LuaFieldColor : LuaFieldNumbers<Color>
{
    private protected override int Length => 4;
    private protected override bool MayBeLonger => true;
    private protected override Color Make(float[] n) => new(n[0], n[1], n[2], n[3]);
    private protected override float[] Split(Color c) => [c.R, c.G, c.B, c.A];
}

/// <summary>Two numbers for what comes before and after the keys, then the keys: time, value, slope before, slope after.</summary>
public sealed class LuaFieldCurve : LuaField<Curve>
{
    private protected override Curve From(object? value) => value as Curve ?? new Curve();

    private protected override Curve Read(JToken json, Curve current)
    {
        if (json is not JArray { Count: >= 2 } array) return current;
        // OfType passes over the two leading numbers, and rows without exactly four entries are
        // dropped. Saved order doesn't matter: keys at times 1 and 0 come out as 0 and 1.
        var keys = array.OfType<JArray>().Where(k => k.Count == 4)
            .Select(k => new CurveKey(k[0].OptFloat(), k[1].OptFloat(), k[2].OptFloat(), k[3].OptFloat()));
        return new Curve([.. keys.OrderBy(k => k.Time)]) { Before = (CurveWrap)array[0].OptInt(), After = (CurveWrap)array[1].OptInt() };
    }

    private protected override JToken Write(Curve curve)
    {
        JArray json = [(int)curve.Before, (int)curve.After];
        // The order within a row must stay that of the CurveKey arguments in Read.
        foreach (var key in curve.Keys) json.Add(new JArray(new[] { key.Time, key.Value, key.InSlope, key.OutSlope }));
        return json;
    }
}
