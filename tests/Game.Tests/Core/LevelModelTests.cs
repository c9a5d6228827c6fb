/*
 * Checks how experience and level move together in the level model, using a small table of totals.
 * Level, exp and the bar values derived from them must agree whichever setter was used.
 */
namespace Tests.Core;

using GameClient;

public class LevelModelTests
{
    /// <summary>
    /// The table holds the total experience at which each level ends: from level 1 on, these are
    /// 100, 250 and 450, so level 2 spans 100 to 250.
    /// </summary>
    private class Level(int level, int exp, int min = 1, params int[] ends) : LevelModel(level, exp)
    {
        private readonly int[] table = ends.Length > 0 ? ends : [100, 250, 450];
        public override int MinLevel => min;
        public override int MaxLevel => min + table.Length - 1;
        public override int GetExpByLevel(int l) => (table ?? [100, 250, 450])[l - min];
    }

    /// <summary>
    /// Reaching an end exactly already lifts the level. Above the last end the total is cut: 120 +
    /// 900 gives 450, not 1020. A loss of 50 from 120 leaves 70 without lowering the level.
    /// </summary>
    [Theory]
    [InlineData(1, 0, 120, 2, 120, 1)]
    [InlineData(1, 0, 100, 2, 100, 1)]
    [InlineData(1, 0, 99, 1, 99, 0)]
    [InlineData(1, 0, 300, 3, 300, 2)]
    [InlineData(2, 120, 900, 3, 450, 1)]
    [InlineData(3, 300, 50, 3, 350, 0)]
    [InlineData(3, 450, 50, 3, 450, 0)]
    [InlineData(2, 120, -50, 2, 70, 0)]
    public void Experience_carries_over_levels(int level, int exp, int added, int newLevel, int newExp, int gained)
    {
        var model = new Level(level, exp);
        // Starts as no change, so cases in which the event is not raised pass the same check.
        var seen = (level, level);
        model.OnLevelChange += (old, now) => seen = (old, now);
        Assert.Equal(gained, model.AddExp(added));
        Assert.Equal((newLevel, newExp), (model.Level, model.Exp));
        Assert.Equal((level, newLevel), seen);
    }

    [Fact]
    public void Setters_keep_the_total_inside_the_level()
    {
        var model = new Level(3, 100);
        // 100 lies below the start of level 3 and is raised to 250.
        Assert.Equal(250, model.Exp);
        // SetValue keeps the level and clamps the total, SetExp finds the level for the total, and
        // SetLevel goes to the level's start.
        foreach (var (set, level, exp) in new (Action, int, int)[]
        {
            (() => model.SetValue(2, 999), 2, 250), (() => model.SetValue(2, 50), 2, 100),
            (() => model.SetExp(250), 3, 250), (() => model.SetExp(99), 1, 99),
            (() => model.SetLevel(3), 3, 250), (() => model.SetLevel(1), 1, 0),
        })
        {
            set();
            Assert.Equal((level, exp), (model.Level, model.Exp));
        }
        model.SetValue(2, 130);
        // 130 - 100 = 30 of 250 - 100 = 150.
        Assert.Equal((30, 150, 250), (model.NowLevelExp, model.NowLevelMaxExp, model.NextLevelExp));
    }

    [Fact]
    public void An_endless_top_level_has_an_empty_bar_however_it_is_reached()
    {
        // Levels 0 to 2 end at 10, 30 and 0; the zero makes the top endless, which pins the total
        // at 30.
        var model = new Level(0, 0, 0, 10, 30, 0);
        Assert.Equal(2, model.AddExp(500));
        Assert.Equal((2, 30, 0, 0, true), (model.Level, model.Exp, model.NowLevelExp, model.NowLevelMaxExp, model.IsMaxExp));
        model.SetValue(2, 77);
        Assert.Equal(30, model.Exp);
    }
}
