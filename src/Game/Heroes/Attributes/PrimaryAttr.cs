namespace GameClient;

using System.Runtime.InteropServices;
using NorPlugin.Data.SQLite;

/// <summary>
/// The five attributes that every fighter has. Whether a value holds amounts, per cent or factors, its owner knows.
/// A plain number stands for that number in every field.
/// </summary>
[StructLayout(LayoutKind.Sequential)]
public partial struct PrimaryAttr
{
    public float Life, Attack, Armor, MoveSpeed, AttackRate;

    /// <summary>The columns of configuration rows that hold all of these attributes.</summary>
    internal static string[] Columns => [nameof(Life), nameof(Attack), nameof(Armor), nameof(MoveSpeed), nameof(AttackRate)];

    /// <summary>From the columns "Life", "Armor" and "Attack" of a configuration row.</summary>
    public PrimaryAttr(DbReader reader) : this()
    {
        Life = AttrFields.Read(reader, "Life");
        Armor = AttrFields.Read(reader, "Armor");
        Attack = AttrFields.Read(reader, "Attack");
    }

    /// <param name="values">Attribute numbers, each with its own factor behind the point; 2.35 is 35 % of an attack.</param>
    public PrimaryAttr(List<float> values, float gradeFac, EquipType type, EquipAttrFac equipFac) : this()
    {
        foreach (var value in values)
        {
            var (code, factor) = AttrFields.Split(value);
            switch (code)
            {
                case 1: Life = CacAttr(factor, gradeFac, type.LifeFac, equipFac.Life); break;
                case 2: Attack = CacAttr(factor, gradeFac, type.AttackFac, equipFac.Attack); break;
                case 3: Armor = CacAttr(factor, gradeFac, type.ArmorFac, equipFac.Armor); break;
            }
        }
    }

    public readonly float CacAttr(float value, float gradeFac, float partFac, float equipFac) => value * gradeFac * partFac * equipFac;

    public static implicit operator PrimaryAttr(float value) =>
        new() { Life = value, Attack = value, Armor = value, MoveSpeed = value, AttackRate = value };

    public static PrimaryAttr operator +(PrimaryAttr a, PrimaryAttr b) => AttrFields.Combine<PrimaryAttr, Plus>(a, b);
    public static PrimaryAttr operator -(PrimaryAttr a, PrimaryAttr b) => AttrFields.Combine<PrimaryAttr, Minus>(a, b);
    public static PrimaryAttr operator *(PrimaryAttr a, PrimaryAttr b) => AttrFields.Combine<PrimaryAttr, Times>(a, b);
    public static PrimaryAttr operator /(PrimaryAttr a, PrimaryAttr b) => AttrFields.Combine<PrimaryAttr, Over>(a, b);

    /// <summary>Rounded down to whole numbers, to one decimal, to two.</summary>
    public readonly PrimaryAttr ToInt() => AttrFields.RoundDown(this, 1);
    public readonly PrimaryAttr ToFloat() => AttrFields.RoundDown(this, 10);
    public readonly PrimaryAttr ToFloat2() => AttrFields.RoundDown(this, 100);

    public readonly int GetPositiveAttrCount() => AttrFields.CountPositive(this);

    /// <summary>Raises the positive fields by fractions of themselves. Each field has its place in the list.</summary>
    public void FloatPositiveAttr(List<float>? floatAttr)
    {
        Raise(ref Life, 0);
        Raise(ref Armor, 1);
        Raise(ref Attack, 3);
        Raise(ref MoveSpeed, 5);
        Raise(ref AttackRate, 6);

        void Raise(ref float field, int place)
        {
            if (field > 0 && place < floatAttr?.Count) field += field * floatAttr[place];
        }
    }

    public readonly List<float> ToList() => [Life, Armor, Attack, MoveSpeed, AttackRate];
}
