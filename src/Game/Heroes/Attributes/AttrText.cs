/*
 * Turns attribute structs into text, one line per attribute, from tables that pair a name with a
 * getter. The public methods of PrimaryAttr and ExtraBuff choose a table and a rule for numbers;
 * Write, WriteBoth and Compare decide which lines appear, Fill puts the name and numbers into the
 * caller's format, and Join strings the lines together. The order of a table is the order on
 * screen.
 */
namespace GameClient;

using System.Globalization;
using System.Text;
using Engine;
using GameUI;

/// <summary>Writes attributes as lines, one for each that is worth showing. Every number goes through the caller's format.</summary>
internal static class AttrText
{
    /// <summary>
    /// Both round: 12.64 becomes "13" with Whole and "12.6" with Decimal, while 12 is "12" in both,
    /// without a trailing point.
    /// </summary>
    public const string Whole = "0.", Decimal = "0.#";

    /// <summary>An attribute as texts show it: its name, and its digits where decimals are wanted.</summary>
    public readonly record struct Line<T>(string Name, Func<T, float> Of, string Digits = Decimal);

    /// <summary>Smaller bonuses than this aren't worth a number.</summary>
    private const float LeastBonus = 0.01f;

    /// <summary>
    /// The invariant culture keeps the decimal point the same whatever the language of the device.
    /// </summary>
    public static string Number(float value, string digits = Whole) => value.ToString(digits, CultureInfo.InvariantCulture);

    /// <summary>The number of what is there, and nothing for what isn't.</summary>
    public static string IfPositive(float value) => value > 0 ? Number(value) : "";
    public static string IfNoticeable(float value) => value >= LeastBonus ? Number(value) : "";
    /// <summary>
    /// Negative values come out empty too, so a loss never appears here: 5.2 gives "+5", -5 gives
    /// nothing.
    /// </summary>
    public static string Bonus(float value) => value >= LeastBonus ? "+" + Number(value) : "";

    /// <summary>
    /// The callback leaves a line out by returning null; an empty string would still add a blank
    /// line.
    /// </summary>
    public static string Join<T>(ReadOnlySpan<Line<T>> lines, Func<Line<T>, string?> write)
    {
        var text = new StringBuilder();
        foreach (var line in lines)
            if (write(line) is { } written) text.Append(written).Append('\n');
        // Each line, the last included, ends with a line break; with no lines the result is an
        // empty string.
        return text.ToString();
    }

    /// <summary>
    /// A format may leave out {2}, as unused arguments are ignored, but {3} or higher throws a
    /// FormatException.
    /// </summary>
    public static string Fill(string format, string name, string first, string second = "") =>
        string.Format(CultureInfo.InvariantCulture, format, name, first, second);

    /// <summary>
    /// Zero and negative values get no line. With isExact each line uses its own Digits, otherwise
    /// all are whole numbers.
    /// </summary>
    public static string Write<T>(string format, ReadOnlySpan<Line<T>> lines, T value, bool isExact = false) =>
        Join(lines, line => line.Of(value) is > 0 and var number ? Fill(format, line.Name, Number(number, isExact ? line.Digits : Whole)) : null);

    /// <summary>Two values side by side; a line shows when either has something.</summary>
    public static string WriteBoth<T>(string format, ReadOnlySpan<Line<T>> lines, T one, T other, Func<float, string> first, Func<float, string> second) =>
        Join(lines, line => line.Of(one) > 0 || line.Of(other) > 0 ? Fill(format, line.Name, first(line.Of(one)), second(line.Of(other))) : null);

    /// <summary>
    /// Colours go by the unrounded values: 10.4 against 10.2 gets moreColor though both read "10".
    /// Equal values get lessColor, and an attribute that only the other has gets no line.
    /// </summary>
    public static string Compare<T>(string format, ReadOnlySpan<Line<T>> lines, T value, T other, Color moreColor, Color lessColor) =>
        Join(lines, line => line.Of(value) is > 0 and var number
            ? Fill(format, line.Name, UIData.ColorText(Number(number), number > line.Of(other) ? moreColor : lessColor)) : null);
}

public partial struct PrimaryAttr
{
    /// <summary>
    /// Not in the order of the struct's fields: armor comes before attack here. SimpleLines relies
    /// on the first three entries.
    /// </summary>
    private static readonly AttrText.Line<PrimaryAttr>[] Lines =
    [
        new("生命：", a => a.Life), new("护甲：", a => a.Armor), new("攻击：", a => a.Attack), new("速度：", a => a.MoveSpeed), new("攻速：", a => a.AttackRate),
    ];

    /// <summary>
    /// Life, armor and attack by position, so an entry inserted or moved among the first three
    /// changes the short texts.
    /// </summary>
    private static ReadOnlySpan<AttrText.Line<PrimaryAttr>> SimpleLines => Lines.AsSpan(0, 3);

    public override readonly string ToString() => ToString("{0} {1}", this);

    /// <param name="format">{0} is the name, {1} the number, {2} a second number where there is one.</param>
    public readonly string ToString(string format) => ToString(format, this);
    public readonly string ToString1(string format) => ToString1(format, this);

    public readonly string ToStringWithColor(Color name, Color value) => ToStringWithColor("{0} {1}", this, name, value);

    /// <summary>Coloured by whether a value is more than the other's.</summary>
    public readonly string ToStringWithCompare(string format, PrimaryAttr otherAttr, Color moreColor, Color lessColor) =>
        AttrText.Compare(format, Lines, this, otherAttr, moreColor, lessColor);

    public static string ToString(string format, PrimaryAttr attr) => AttrText.Write(format, Lines, attr);

    /// <summary>With up to one decimal.</summary>
    public static string ToString1(string format, PrimaryAttr attr) => AttrText.Write(format, Lines, attr, isExact: true);

    /// <summary>Without the two speeds.</summary>
    public static string ToStringSimple(string format, PrimaryAttr attr) => AttrText.Write(format, SimpleLines, attr);

    /// <summary>
    /// The first number is written even when it is 0: 0 with a bonus of 5 gives "0" and "+5", while
    /// 100 without a bonus gives "100" and an empty {2}.
    /// </summary>
    public static string ToString(string format, PrimaryAttr attr, PrimaryAttr plus) =>
        AttrText.WriteBoth(format, Lines, attr, plus, first: value => AttrText.Number(value), AttrText.Bonus);

    public static string ToStringSimple(string format, PrimaryAttr attr, PrimaryAttr plus) =>
        AttrText.WriteBoth(format, SimpleLines, attr, plus, first: value => AttrText.Number(value), AttrText.Bonus);

    /// <summary>
    /// Both ends are written in full, so a range from 0 to 8 shows "0" and "8".
    /// </summary>
    public static string ToStringWithRange(string format, PrimaryAttr minAttr, PrimaryAttr maxAttr) =>
        AttrText.WriteBoth(format, Lines, minAttr, maxAttr, first: value => AttrText.Number(value), second: value => AttrText.Number(value));

    /// <summary>
    /// Name and number reach the format already wrapped in their colours.
    /// </summary>
    public static string ToStringWithColor(string format, PrimaryAttr attr, Color nameColor, Color valueColor) =>
        AttrText.Join(Lines, line => line.Of(attr) is > 0 and var number
            ? AttrText.Fill(format, UIData.ColorText(line.Name, nameColor), UIData.ColorText(AttrText.Number(number), valueColor)) : null);
}

public partial struct ExtraBuff
{
    /// <summary>
    /// Hit, dodge and damage reduction ask for whole digits, so they stay whole even in ToString1:
    /// 12.6 is "13" for them and "12.6" for critical.
    /// </summary>
    private static readonly AttrText.Line<ExtraBuff>[] Lines =
    [
        new("暴击：", b => b.Critical), new("暴效：", b => b.CriticalLv), new("免爆：", b => b.DeCritical), new("吸血：", b => b.Vampirism),
        new("破防：", b => b.DeArmor), new("命中：", b => b.Hit, AttrText.Whole), new("闪避：", b => b.Dodge, AttrText.Whole),
        new("减伤：", b => b.DeDamage, AttrText.Whole),
    ];

    public override readonly string ToString() => ToString("{0}+{1}", this);
    public readonly string ToString(string format) => ToString(format, this);
    public readonly string ToString1(string format) => ToString1(format, this);

    public readonly string ToStringWithCompare(string format, ExtraBuff otherBuff, Color moreColor, Color lessColor) =>
        AttrText.Compare(format, Lines, this, otherBuff, moreColor, lessColor);

    public static string ToString(string format, ExtraBuff attr) => AttrText.Write(format, Lines, attr);
    public static string ToString1(string format, ExtraBuff attr) => AttrText.Write(format, Lines, attr, isExact: true);

    /// <summary>
    /// Unlike in PrimaryAttr, a first value of 0 is left blank: with a bonus of 5 the line has only
    /// "+5".
    /// </summary>
    public static string ToString(string format, ExtraBuff attr, ExtraBuff plus) =>
        AttrText.WriteBoth(format, Lines, attr, plus, AttrText.IfPositive, AttrText.Bonus);

    /// <summary>
    /// An end with nothing in it is left blank instead of showing "0".
    /// </summary>
    public static string ToStringWithRange(string format, ExtraBuff minBuff, ExtraBuff maxBuff) =>
        AttrText.WriteBoth(format, Lines, minBuff, maxBuff, AttrText.IfPositive, AttrText.IfNoticeable);
}
