namespace GameClient;

using System.Globalization;

/// <summary>
/// A level moved by experience. <see cref="Exp"/> is a running total that never restarts; a kind supplies the total at
/// which each level ends. A total equal to a level's end belongs to the next level, unless it was set directly.
/// </summary>
public abstract class LevelModel
{
    protected LevelModel(int level, int exp)
    {
        Level = level;
        Exp = level > MinLevel ? Math.Max(exp, GetExpByLevel(level - 1)) : exp;
    }

    public int Level { get; protected set; }
    public int Exp { get; private set; }

    /// <summary>Old level, new level; both values are stored by then.</summary>
    public event Action<int, int>? OnLevelChange;

    /// <summary>The total experience at which the level ends. 0 for the top level means that it has no end.</summary>
    public abstract int GetExpByLevel(int level);

    public abstract int MaxLevel { get; }
    public virtual int MinLevel => 1;

    public bool IsMaxLevel => Level >= MaxLevel;
    public bool IsMaxExp => IsMaxLevel && NowLevelExp == NowLevelMaxExp;

    /// <summary>Experience gained inside the current level.</summary>
    public virtual int NowLevelExp => Exp - StartOf(Level);

    public virtual int NowLevelMaxExp
    {
        get
        {
            var end = GetExpByLevel(Level);
            return Level == MinLevel ? end : Level == MaxLevel && end == 0 ? 0 : end - GetExpByLevel(Level - 1);
        }
    }

    public int NextLevelExp => GetExpByLevel(Level);

    private int StartOf(int level) => level == MinLevel ? 0 : GetExpByLevel(level - 1);

    public void SetLevel(int level) => SetValue(level, level > MinLevel ? GetExpByLevel(level - 1) : 0);

    public void SetValue(LevelModel model) => SetValue(model.Level, model.Exp);

    public void SetValue(int level, int exp)
    {
        var low = level > MinLevel ? GetExpByLevel(level - 1) : 0;
        var high = GetExpByLevel(level);
        var old = Level;
        Level = level;
        Exp = exp < low || (high == 0 && level == MaxLevel) ? low : Math.Min(exp, high);
        if (old != level) OnLevelChange?.Invoke(old, level);
    }

    /// <summary>Takes a total and finds the level it belongs to.</summary>
    public void SetExp(int exp)
    {
        for (int level = MinLevel; level <= MaxLevel; level++)
        {
            if (level < MaxLevel && exp >= GetExpByLevel(level)) continue;
            SetValue(level, exp);
            return;
        }
    }

    /// <summary>Adds experience, over as many levels as it reaches, and tells how many were gained.</summary>
    public virtual int AddExp(int expAmount)
    {
        if (IsMaxExp) return 0;
        Exp += expAmount;
        var old = Level;
        var level = old;
        while (level < MaxLevel && GetExpByLevel(level) <= Exp) level++;
        if (level == MaxLevel)
        {
            var end = GetExpByLevel(level);
            Exp = end == 0 ? StartOf(level) : Math.Min(Exp, end);
        }
        if (level == old) return 0;
        Level = level;
        OnLevelChange?.Invoke(old, level);
        return Level - old;
    }

    public ExpState DumpState() =>
        new() { Level = Level, Exp = Exp, NowLevelExp = NowLevelExp, NowLevelMaxExp = NowLevelMaxExp };

    public override string ToString() => Level.ToString(CultureInfo.InvariantCulture);

    public static implicit operator int(LevelModel? model) => model?.Level ?? 0;
}
