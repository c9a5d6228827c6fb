/*
 * Holds the finer attributes as plain floats that AttrFields treats as one row of numbers, which
 * is how the operators, rounding and counting work without naming fields. Values come from a
 * configuration row, from a list of coded numbers scaled by equipment factors, or from one number
 * for all fields. FloatPositiveAttr changes the value in place; the operators and rounding methods
 * return new ones.
 */
namespace GameClient;

using System.Runtime.InteropServices;
using NorPlugin.Data.SQLite;

/// <summary>The eight finer attributes of a fighter. Holds and combines numbers as <see cref="PrimaryAttr"/> does.</summary>
[StructLayout(LayoutKind.Sequential)]
public partial struct ExtraBuff
{
    /// <summary>
    /// Only floats may stand here, in the same order as Columns: AttrFields reads the struct's
    /// memory by index and puts column i into field i.
    /// </summary>
    public float Critical, CriticalLv, DeCritical, Vampirism, DeArmor, Hit, Dodge, DeDamage;

    /// <summary>The columns of configuration rows that hold these attributes.</summary>
    internal static string[] Columns =>
        [nameof(Critical), nameof(CriticalLv), nameof(DeCritical), nameof(Vampirism), nameof(DeArmor), nameof(Hit), nameof(Dodge), nameof(DeDamage)];

    public ExtraBuff(DbReader reader) : this() => AttrFields.Read(reader, Columns, ref this);

    /// <param name="values">As those of <see cref="PrimaryAttr"/>; one list serves both.</param>
    public ExtraBuff(List<float> values, float gradeFac, EquipType type, EquipAttrFac equipFac) : this()
    {
        foreach (var value in values)
        {
            // 4.5 splits into code 4 and factor 0.5, and a plain 4 has factor 1. Codes without a
            // case, such as 1 to 3 for PrimaryAttr, are passed over; if a code repeats, the last
            // one wins.
            var (code, factor) = AttrFields.Split(value);
            switch (code)
            {
                case 4: Critical = CacBuff(factor, gradeFac, type.OtherFac, equipFac.Critical); break;
                case 5: CriticalLv = CacBuff(factor, gradeFac, type.OtherFac, equipFac.CriticalLv); break;
                case 6: DeCritical = CacBuff(factor, gradeFac, type.OtherFac, equipFac.DeCritical); break;
                case 7: DeArmor = CacBuff(factor, gradeFac, type.OtherFac, equipFac.DeArmor); break;
                case 8: Hit = CacBuff(factor, gradeFac, type.OtherFac, equipFac.Hit); break;
                case 9: Dodge = CacBuff(factor, gradeFac, type.OtherFac, equipFac.Dodge); break;
                case 10: DeDamage = CacBuff(factor, gradeFac, type.OtherFac, equipFac.DeDamage); break;
                case 11: Vampirism = CacBuff(factor, gradeFac, type.OtherFac, equipFac.Vampirism); break;
            }
        }
    }

    /// <summary>
    /// With value 0.5, gradeFac 2, partFac 1 and equipFac 10 the result is 10; a single factor of 0
    /// makes it 0.
    /// </summary>
    public readonly float CacBuff(float value, float gradeFac, float partFac, float equipFac) => value * gradeFac * partFac * equipFac;

    public static implicit operator ExtraBuff(float value) => new()
    {
        Critical = value,
        CriticalLv = value,
        DeCritical = value,
        Vampirism = value,
        DeArmor = value,
        Hit = value,
        Dodge = value,
        DeDamage = value,
    };

    public static ExtraBuff operator +(ExtraBuff a, ExtraBuff b) => AttrFields.Combine<ExtraBuff, Plus>(a, b);
    public static ExtraBuff operator -(ExtraBuff a, ExtraBuff b) => AttrFields.Combine<ExtraBuff, Minus>(a, b);
    public static ExtraBuff operator *(ExtraBuff a, ExtraBuff b) => AttrFields.Combine<ExtraBuff, Times>(a, b);
    public static ExtraBuff operator /(ExtraBuff a, ExtraBuff b) => AttrFields.Combine<ExtraBuff, Over>(a, b);

    /// <summary>Rounded down to whole numbers, to one decimal, to two.</summary>
    public readonly ExtraBuff ToInt() => AttrFields.RoundDown(this, 1);
    /// <summary>
    /// Rounds towards the lower number, also below zero: 1.27 becomes 1.2 and -1.21 becomes -1.3.
    /// </summary>
    public readonly ExtraBuff ToFloat() => AttrFields.RoundDown(this, 10);
    public readonly ExtraBuff ToFloat2() => AttrFields.RoundDown(this, 100);

    public readonly int GetPositiveAttrCount() => AttrFields.CountPositive(this);

    /// <summary>Raises the positive fields by fractions of themselves; each takes the next of the list.</summary>
    public void FloatPositiveAttr(List<float>? floatAttr)
    {
        // Only positive fields use up an entry. With CriticalLv 20, Vampirism 10, the rest 0 and
        // the list [0.1, 0.2], they become 22 and 12.
        var next = 0;
        Raise(ref Critical);
        Raise(ref CriticalLv);
        Raise(ref DeCritical);
        Raise(ref Vampirism);
        Raise(ref DeArmor);
        // Dodge comes before Hit here, unlike in the fields; swapping the calls would give each
        // the other's entry.
        Raise(ref Dodge);
        Raise(ref Hit);
        Raise(ref DeDamage);

        void Raise(ref float field)
        {
            // With a null list the comparison is false, and once the list runs out the remaining
            // fields stay as they are.
            if (field > 0 && next < floatAttr?.Count) field += field * floatAttr[next++];
        }
    }

    public readonly List<float> ToList() => [Critical, CriticalLv, DeCritical, Vampirism, DeArmor, Hit, Dodge, DeDamage];
}
