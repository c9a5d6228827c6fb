/*
 * Follows the go-to links that the game's tables hold, by calling TaskGoToButton.GoTo with a view
 * name and its arguments and then looking at the screen. One test checks which tab is open, the
 * other that no link but the exempted ones leaves the player on the main screen.
 */
namespace Tests.Tasks;

using Engine;
using GameClient;
using GameUI;

[Collection("client")]
public class GoToTests
{
    [Theory]
    [InlineData("装备强化", "强化")]
    [InlineData("宝石镶嵌", "宝石")]
    public void Advice_after_a_defeat_leads_to_the_page_that_it_names(string advice, string tab)
    {
        using var game = TaskPlay.LoggedIn(level: 80);
        var guide = Client.Guide.GuideList.Find(guide => guide.Name == advice)!;
        TaskGoToButton.GoTo(guide.GotoViewName, guide.GotoViewArgs);
        game.See(tab);
        // The tab's text may be shown in several places, so it is enough that one of them lies
        // under a switched-on Toggle.
        Assert.Contains(ShownElements.Find(tab), element => element.GetAbove<Toggle>() is { IsOn: true });
    }

    [Fact]
    public void Every_go_to_of_the_tables_leaves_the_main_screen()
    {
        using var game = new GameHost();
        game.Begin(level: 80);
        game.Login();
        List<(string View, string Args)> ways = [];
        game.OnServer(me => ways.AddRange(
            from table in new[] { "Task", "RingTask", "LimitTime", "Guide", "ActivityTask", "CarnivalTask", "SystemFunc" }
            from row in me.World.Tables[table]
            where row.Text("GotoViewName") != ""
            select (row.Text("GotoViewName"), row.Text("GotoViewArgs"))));
        Client.Campaign.EnterDefaultHook();

        // A payment opens no screen of the game.
        Assert.Empty(ways.Distinct().Where(way => way.View is not (nameof(MainUI) or "Pay") && !Arrives(way.View, way.Args)).ToList());

        bool Arrives(string view, string args)
        {
            while (UI.Dialog.CurrentDialog != UIType.None) UI.Dialog.CloseUI();
            // Each way starts from the bare main screen; a dialog left by the one before would
            // count as an arrival.
            MainUI.Show();
            game.Play(1);
            TaskGoToButton.GoTo(view, args);
            game.WaitForAnswers();
            game.Play(1);
            return !UI.Dialog.IsOnTop(UIType.Dialog_MainMenu_Main);
        }
    }
}
