/*
 * Claims one story step whose reward also causes a level-up, a team window and a new hero, and
 * checks that these windows come one by one before the next talk starts. The saved state is
 * prepared first and read by a new login; then a listener records the window stack at every show.
 * Each window must be on top before it is confirmed, and the records are judged at the end.
 */
namespace Tests.Tasks;

using System.Text.Json.Nodes;
using Engine;
using GameClient;
using GameUI;
using static TaskPlay;

/// <summary>What one claim brings, as the player gets to see it.</summary>
[Collection("client")]
public class NewsTests
{
    private const int BulwarkId = 8013;

    [Fact]
    public void A_claim_shows_one_window_after_the_other_the_new_hero_last_and_only_then_somebody_talks()
    {
        using var game = LoggedIn(level: 1);
        game.Clear(1006);
        game.Edit(state =>
        {
            state["MainTask"] = new JsonObject { ["TaskId"] = "1-7" };
            // Leaves the player 100 experience short, so that the claim itself lifts him to the
            // level 7 checked below.
            state["Restore"]!["Exp"]!["Value"] = PlayerLevel.GetExpByLevel(6) - 100;
        });
        game.LoginAgain();
        UIInfo.RegisterPlayerUpgrade();
        UI.EventMgr.RegisterListener();
        List<UIStack> windows = [];
        UI.Dialog.OnShow += (_, now) => windows.Add(now);
        game.Tap("【穿林打叶】");
        game.Tap("穿林打叶 > 领取");

        // The new level comes while the rewards are up, and brings a reward itself.
        game.Until(() => UI.Dialog.IsOnTop(GetItemDialog.ThisInfo.Type));
        game.Play(2);
        Assert.Equal(7, Client.Me.Level.NowLevel);
        game.Tap("确定");
        game.Until(() => UI.Dialog.IsOnTop(TeamUpDialog.ThisInfo.Type));
        game.Play(1);
        game.Tap("确定");
        game.Until(() => UI.Dialog.IsOnTop(LevelUpDialog.ThisInfo.Type));
        game.Play(1);
        game.Tap("确定");
        game.Until(() => UI.Dialog.IsOnTop(GetHeroBoard.ThisInfo.Type));
        // Leaves the talk time to start too early. It may only come once the hero's window is
        // confirmed.
        game.Play(6);
        Assert.True(Client.Me.HasHeroInClass(BulwarkId));
        Assert.Equal(UIType.None, UI.Help.CurrentHelp);
        game.Tap("确定");
        game.Until(() => UI.Help.CurrentHelp == UIType.Help_MainStory);
        // None of the recorded stacks may hold two windows that wait for a turn. Windows whose
        // Turn is None aren't counted.
        Assert.All(windows, static window => Assert.InRange(window.GetTypeList().Count(static type => BaseUIInfo.Get(type) is { Turn: not NewsTurn.None }), 0, 1));
    }
}
