/*
 * Passes only while Statics.Breaches() comes back empty; whatever it reports fails the test.
 */
namespace Tests;

public class StaticsTests
{
    [Fact]
    public void Every_static_of_the_game_can_be_put_back() => Assert.Empty(Statics.Breaches());
}
