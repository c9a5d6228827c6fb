namespace GameClient;

using System.Globalization;
using System.Runtime.InteropServices;
using NorPlugin.Data.SQLite;

/// <summary>Arithmetic that the compiler knows by type, since every reading of a hero does a good deal of it.</summary>
internal interface IOperation
{
    static abstract float Apply(float x, float y);
}

internal readonly struct Plus : IOperation { public static float Apply(float x, float y) => x + y; }
internal readonly struct Minus : IOperation { public static float Apply(float x, float y) => x - y; }
internal readonly struct Times : IOperation { public static float Apply(float x, float y) => x * y; }
internal readonly struct Over : IOperation { public static float Apply(float x, float y) => x / y; }

/// <summary>What the attribute types have in common: each is nothing but a row of numbers.</summary>
internal static class AttrFields
{
    private static Span<float> Of<T>(ref T value) where T : struct => MemoryMarshal.Cast<T, float>(new Span<T>(ref value));

    public static T Combine<T, TOperation>(T left, T right) where T : struct where TOperation : IOperation
    {
        Span<float> to = Of(ref left), from = Of(ref right);
        for (int i = 0; i < to.Length; i++) to[i] = TOperation.Apply(to[i], from[i]);
        return left;
    }

    /// <summary>Adds something for each step to every field that isn't 0.</summary>
    public static T Grow<T>(T value, T growth, int steps) where T : struct
    {
        Span<float> to = Of(ref value), by = Of(ref growth);
        for (int i = 0; i < to.Length; i++)
            if (to[i] != 0) to[i] += by[i] * steps;
        return value;
    }

    public static T RoundDown<T>(T value, float parts) where T : struct
    {
        foreach (ref var field in Of(ref value)) field = MathF.Floor(field * parts) / parts;
        return value;
    }

    public static int CountPositive<T>(T value) where T : struct
    {
        var count = 0;
        foreach (var field in Of(ref value))
            if (field > 0) count++;
        return count;
    }

    /// <summary>The number before the first "|" of a text cell; 0 for an empty one.</summary>
    public static float Read(DbReader reader, string column) =>
        reader.GetNullableString(column) is { } text ? Number(text.Split('|', 2)[0]) : 0;

    public static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);

    /// <param name="columns">In the order of the fields.</param>
    public static void Read<T>(DbReader reader, string[] columns, ref T values) where T : struct
    {
        var to = Of(ref values);
        for (int i = 0; i < columns.Length; i++) to[i] = Read(reader, columns[i]);
    }

    /// <summary>From cells "value|kind": kind 0 is an amount, kind 1 is per cent. Anything else leaves both alone.</summary>
    public static void ReadPairs<T>(DbReader reader, string[] columns, ref T amounts, ref T percents) where T : struct
    {
        for (int i = 0; i < columns.Length; i++)
        {
            if (reader.GetNullableString(columns[i])?.Split('|') is not [var value, var kind]) continue;
            switch (int.Parse(kind, CultureInfo.InvariantCulture))
            {
                case 0: Of(ref amounts)[i] = Number(value); break;
                case 1: Of(ref percents)[i] = Number(value); break;
            }
        }
    }

    /// <summary>Takes an attribute's number and its factor apart; a whole number has the factor 1.</summary>
    public static (int Code, float Factor) Split(float value)
    {
        var code = (int)value;
        var factor = value - code;
        return (code, factor == 0 ? 1 : factor);
    }
}
