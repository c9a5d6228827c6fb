namespace Tests.Month;

[Collection("client")]
public class MonthTests
{
    [Fact]
    public void A_new_player_plays_two_days()
    {
        using var play = new Playthrough();
        play.PlayDay();
        play.PlayDay();
        Assert.All(play.Judge(), target => Assert.True(target.Holds, target.Finding));
        Assert.True(play.Chronicle.Evenings is [var first, var second] && second.ClearLevel > first.ClearLevel, "The second day brings no new boss");
    }
}
