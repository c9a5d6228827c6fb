namespace Tests.Economy;

using GameClient;
using GameUI;
using LocalServer;
using LocalServer.Game;

/// <summary>A player who has come far and has something to spend. It is Tuesday, 14 May 2030, at noon.</summary>
public abstract class Customer : IDisposable
{
    protected const int Gold = 101, Gem = 102, Score = 107;

    protected GameHost Game { get; } = new();

    protected static int Gems => Client.Me.Gem.Amount;

    public void Dispose() => Game.Dispose();

    protected static int Amount(int item) => Client.Item.Item(item)!.NowAmount;

    protected void Enter(int level = 60, Population population = Population.None)
    {
        Game.Begin(level, population);
        LogIn();
    }

    protected void ComeBack()
    {
        Settle();
        Game.Restart();
        LogIn();
    }

    /// <summary>Until all requests are answered and dialogs stand still.</summary>
    protected void Settle()
    {
        Game.WaitForAnswers();
        Game.Play(0.4f);
        Game.WaitForAnswers();
    }

    protected void Tap(params string[] names)
    {
        foreach (var name in names)
        {
            Settle();
            Game.Tap(name);
        }
        Settle();
    }

    protected void Skip(double hours)
    {
        Game.Time.Advance(TimeSpan.FromHours(hours));
        Game.Play(3, step: 0.5f);
        Settle();
    }

    /// <summary>What he owns is what a new login says.</summary>
    protected void TheServerAgrees()
    {
        // A minute's income must not fall into the seconds of the login.
        Game.Until(() => Client.Me.Gold is not { IsRestoring: true, RestoreNextTime: <= 12 }, step: 1);
        Settle();
        var before = Belongings();
        ComeBack();
        Assert.Equal(before, Belongings());
    }

    /// <summary>An order of a route is paid, and the client never hears of it, as when the program ends at that moment.</summary>
    internal void PayUnheard(Func<Player, System.Text.Json.Nodes.JsonArray> order) => Game.OnServer(me => me.FindOrder((string)order(me)[1]!)!.IsPaid = true);

    private void LogIn()
    {
        Game.Login();
        Client.EventMgr.OnGetNewHero += UI.Interface.GetNewHero;
        MainUI.Show();
        Settle();
    }

    protected static string Belongings() => $"{Client.Me.Gold.NowValue} VIP {Client.Me.VIPLevel.PaidGem} "
        + string.Join(' ', Client.Item.Items.Where(item => item.MyInfo is { Amount: > 0 }).Select(item => $"{item.ID}x{item.NowAmount}"));
}
