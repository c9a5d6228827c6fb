using System.Globalization;

/// <summary>A number in a skill's template: fixed (<c>12</c>) or one of the cast's parameters (<c>arg 0</c>).</summary>
public readonly struct SkillArg : IParsable<SkillArg>
{
    // Counted from 1, so that a field that was left out is a fixed 0.
    private readonly int number;

    private SkillArg(int argIndex, float manualValue)
    {
        number = argIndex + 1;
        this.manualValue = manualValue;
    }

    /// <summary>-1 for a fixed number.</summary>
    public int argIndex => number - 1;
    public float manualValue { get; }

    public static implicit operator SkillArg(float value) => new(-1, value);

    /// <summary>A parameter that the cast doesn't carry is logged and counts as -1.</summary>
    public float Value(SkillBase skill)
    {
        if (number == 0) return manualValue;
        if (skill.skillInfo.args is { } args && number <= args.Length && args[argIndex] is { } value) return value;
        skill.LogError("英雄：{0}，技能：{1}，参数号：{2}，值为NULL，请检查", skill.skillInfo.user, skill.Host.Name, number);
        return -1;
    }

    /// <summary>Raises this parameter in a slot by a share of itself, for all its later casts.</summary>
    public void Raise(CharacterSkillSlot? slot, float share)
    {
        if (number > 0 && slot?.args is { } args && number <= args.Length) args[argIndex] *= 1 + share;
    }

    public static SkillArg Parse(string s, IFormatProvider? provider) =>
        TryParse(s, provider, out var arg) ? arg : throw new FormatException("write a number or \"arg 0\"");

    public static bool TryParse(string? s, IFormatProvider? provider, out SkillArg result)
    {
        var (index, value) = (-1, 0f);
        bool isRead = s?.StartsWith("arg ") == true
            ? int.TryParse(s.AsSpan(4), NumberStyles.None, provider, out index)
            : float.TryParse(s, NumberStyles.Float, provider, out value);
        result = new(index, value);
        return isRead;
    }
}
