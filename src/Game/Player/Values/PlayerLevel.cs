namespace GameClient;

using System.Globalization;
using Engine;
using NorPlugin.Data.Json;

/// <summary>
/// The local player's experience, which grows while the team fights by itself, and the level that follows from it.
/// Of other players nothing but the level is known.
/// </summary>
public class PlayerLevel : HookRestoreValue
{
    public const int MinLevel = 1;
    public static int MaxLevel => Client.Player.MaxLevel;

    // Experience also grows while nobody counts, such as on a sleeping device, so what was told is remembered.
    private int announced;
    private bool hasExp;

    public PlayerLevel(int level)
    {
        Level = announced = level;
        OnChange += _OnChange;
        OnRestoreChange += _OnRestoreChange;
    }

    public override void Init(JObject? json, int restoreValue)
    {
        hasExp = true;
        base.Init(json, restoreValue);
        announced = NowLevel;
    }

    /// <summary>The level when it was last worked out.</summary>
    public int Level { get; private set; }

    /// <summary>The level before and now; once for all levels that are gained together.</summary>
    public event Action<int, int>? OnLevelChange;

    public override bool CanOverflow => false;
    public override long MaxValue => GetExpByLevel(MaxLevel);

    public int NowLevel
    {
        get
        {
            if (hasExp) Level = GetLevelByExp(NowValue);
            return Level;
        }
    }

    public PlayerLevelData Data => Client.Player.Levels[NowLevel];
    public bool IsMaxLevel => NowLevel >= MaxLevel;
    public bool IsMaxExp => IsMaxLevel && NowLevelExp == NowLevelMaxExp;

    /// <summary>The total at which a level ends.</summary>
    public static long GetExpByLevel(int level)
    {
        if (Client.Player.Levels.TryGetValue(level, out var row)) return row.Exp;
        Log.Error($"Player level {level} not exist!");
        return 0;
    }

    public static int GetLevelByExp(long exp)
    {
        int level = MinLevel;
        while (level < MaxLevel && exp >= GetExpByLevel(level)) level++;
        return level;
    }

    private static long StartOf(int level) => level > MinLevel ? GetExpByLevel(level - 1) : 0;

    /// <summary>What was gained within the level.</summary>
    public long NowLevelExp => hasExp ? NowValue - StartOf(NowLevel) : 0;

    /// <summary>What the level takes in all.</summary>
    public long NowLevelMaxExp => GetExpByLevel(NowLevel) is var end and > 0 ? end - StartOf(Level) : 0;

    public void SetLevel(int level, long restoreStart)
    {
        hasExp = true;
        SetValue(StartOf(level), restoreStart);
    }

    public ExpState DumpState() => new() { Level = Level, Exp = NowValue, NowLevelExp = NowLevelExp, NowLevelMaxExp = NowLevelMaxExp };

    private void _OnChange(long old, long now)
    {
        Level = GetLevelByExp(now);
        int before = announced;
        announced = Level;
        if (before != Level) OnLevelChange?.Invoke(before, Level);
        Client.EventMgr.SendEvent(EventEnum.Player_ExpChange, old, now);
    }

    private static void _OnRestoreChange(long old, long now) => Client.EventMgr.SendEvent(EventEnum.Player_ExpRestore, old, now);

    public override string ToString() => Level.ToString(CultureInfo.InvariantCulture);

    public static implicit operator int(PlayerLevel? level) => level?.Level ?? 0;
}
