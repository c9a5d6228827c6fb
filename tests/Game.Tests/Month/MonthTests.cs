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
    }
}
