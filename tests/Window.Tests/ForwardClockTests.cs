/*
 * Checks that a ForwardClock follows its machine's clock forwards and stands still when that is
 * set back.
 */
namespace Tests;

using Desktop;

public sealed class ForwardClockTests
{
    private sealed class Machine : TimeProvider
    {
        public DateTimeOffset Time { get; set; } = new(2030, 5, 14, 12, 0, 0, TimeSpan.Zero);

        public override DateTimeOffset GetUtcNow() => Time;
    }

    [Fact]
    public void The_games_time_goes_on_while_the_machines_is_put_right()
    {
        var machine = new Machine();
        var clock = new ForwardClock(machine);
        var start = clock.GetUtcNow();
        // After 60 s the machine falls back a day and the clock stays at 60; the next 30 s count
        // from there, giving 90.
        foreach (var (passed, expected) in new[] { (60, 60), (-86400, 60), (30, 90), (-10, 90), (3600, 3690) })
        {
            machine.Time += TimeSpan.FromSeconds(passed);
            Assert.Equal(expected, (clock.GetUtcNow() - start).TotalSeconds);
        }
    }
}
