/*
 * Works the skill screens through taps and the pages' own methods, and checks both the words shown
 * and the values behind them. Each test but the last builds a hero whose skill rows allow just the
 * steps it wants to take, then logs in and opens the screen. See and Until let the game run until
 * something appears, so they also set the order: a tap must wait for the text or button that the
 * previous one brings.
 */
namespace Tests.Skills;

using System.Text.Json.Nodes;
using Engine;
using GameClient;
using GameUI;
using static Tests.Heroes.Belongings;

/// <summary>The screens of skills, worked by hand.</summary>
[Collection("client")]
public sealed class SkillScreenTests : IDisposable
{
    private const int Lead = 8001001, Potion = 31001, Fragment = 8020000;

    private readonly GameHost game = new();

    public void Dispose() => game.Dispose();

    private static HeroInfo Hero1 => Client.Me.GetMyHero(Lead)!;

    [Fact]
    public void A_player_raises_the_skills_of_a_hero()
    {
        // A level to go, all levels of the rating used up, one for the hero's next level, one to learn.
        var hero = Hero(Lead, rating: 3, level: 20);
        // A row holds the skill's id, its rating, whether it is learnt, and its level.
        hero["Skill"] = new JsonArray(new JsonArray(800121, 1, true, 18), new JsonArray(800122, 1, true, 20), new JsonArray(800123, 2, true, 20),
            new JsonArray(800124, 1, false, 1));
        var state = Player(50_000, 200_000, [hero], (Potion, 1), (Fragment, 10));
        // The restoring starts now by the game's own clock, so no point comes back during the test
        // and the counts stay exact.
        state["SkillPoint"] = new JsonObject { ["Value"] = 1, ["RestoreStart"] = game.Time.GetUtcNow().ToUnixTimeSeconds() };
        game.Begin(state);
        game.Login();
        CharacterBoard.Show(null, 0, false);
        game.Tap("技能");
        game.See("技能点：1/20");

        game.Tap("imgUpgradeButton");
        Assert.Equal(19, Hero1.Skills[0].BaseLevel);
        game.See("横扫千军       Lv.19");
        // The last point is spent; a potion brings some.
        game.Tap("imgUpgradeButton");
        game.See("是否使用技能心得，增加10点技能点？");
        game.Tap("确定");
        game.See("技能点：10/20");
        // The potion only added its 10 points to 0; the raise that led to the question was not
        // carried out. This tap makes it, which leaves 9.
        game.Tap("imgUpgradeButton");
        Assert.Equal((20, 9), (Hero1.Skills[0].BaseLevel, Client.Hero.SkillPoint.NowValue));

        game.Tap("解锁");
        game.See("技能【将门虎子】解锁成功");
        Assert.True(Hero1.Skills[3].Unlocked);
        game.WaitForAnswers();
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void Lifting_a_rating_is_asked_for_and_needs_fragments()
    {
        var hero = Hero(Lead, level: 30);
        // Only the second skill is below the last rating, 5, so only one button and one price can
        // appear.
        hero["Skill"] = new JsonArray(new JsonArray(800121, 5, true, 30), new JsonArray(800122, 1, true, 20), new JsonArray(800123, 5, true, 30),
            new JsonArray(800124, 5, true, 30));
        game.Begin(Player(50_000, 200_000, [hero], (Fragment, 10)));
        game.Login();
        SkillListDialog.Show(Hero1);
        game.See("升阶");
        // At the last rating no price is shown.
        Assert.Single(ShownElements.Find("imgCost"));
        game.Tap("升阶");
        // The dialog's text contains non-breaking spaces, which are made plain before comparing.
        game.Until(() => ShownElements.Texts.Any(text => text.Replace('\u00A0', ' ') == "是否花费 10 个 技能残页 提升品质"));
        game.Tap("确定");
        game.See("品质已提升");
        Assert.Equal(2, Hero1.Skills[1].Rating);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void The_special_skill_rises_once_the_others_are_ready()
    {
        game.Begin(Player(50_000, 600_000, [Hero(Lead, level: 30, skillLevel: 10)], (33501, 10)));
        game.Login();
        CharacterBoard.Show(null, 1, false);
        game.Until(() => HistoryPage.instance.Exists());
        var page = HistoryPage.instance!;
        page.BtnBreak();
        // Waiting first for the effect to begin is necessary, since it is also inactive before it
        // starts and the second wait would end at once.
        game.Until(() => page.goEffect.Active);
        game.Until(() => !page.goEffect.Active);
        // The first grade costs 10,000 gold.
        Assert.Equal((1, 40_000), (Hero1.HeroSpecialSkill!.Grade, Client.Me.Gold.NowValue));
        Assert.Equal("绝学·二重", page.specialSkill.NextData.txtTitle.Value);
        Assert.Contains(">6%<", page.specialSkill.NextData.txtAtt.Value);
        // The next grade waits for higher skills.
        page.BtnBreak();
        game.See("确定");
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void A_held_buff_says_what_it_does()
    {
        game.Login();
        var icon = BuffIcon.Instantiate(UI.Dialog.Host)!;
        icon.SetData(new BuffInfo(700011) { Level = 3 });
        game.Step();
        // Several elements may bear this name; the first that a finger can reach gives the point
        // to hold.
        var point = ShownElements.Find("BuffIcon").Select(ShownElements.Reach).First(reached => reached is not null)!.Value;
        // The finger goes down and is never lifted, since the description shows only while the
        // icon is held. Hiding the icon must therefore take the description away without a
        // release.
        Input.FeedPointer(point, true);
        game.See("全体英雄基础生命提高3%");
        // The finger is still down when the icon goes.
        icon.Host.Active = false;
        game.Step();
        Assert.False(GameHost.IsShown("全体英雄基础生命提高3%"));
    }
}
