/*
 * Covers a hero's history, opened with fragments, and his special skill, which depends on his
 * other skills. Both tests replace the hero in the saved state with a more advanced one before the
 * login. They then go from the refusals to the success, and check the notify mark on the way.
 */
namespace Tests.Growth;

using GameClient;
using GameUI;

public class HistoryTests : GrowthTest
{
    private const int Fragment = 60175;

    [Fact]
    public void Fragments_open_a_history_which_shortens_a_cooldown()
    {
        // Four fragments are one short of the five asked for, so the first tap must be refused.
        Enter(state => state["Hero"]![$"{Lead}"] = Heroes.Belongings.Hero(Lead, level: 40, skillLevel: 33), (Fragment, 4));
        CharacterBoard.Show(Hero, 1, false);
        var cooldown = Hero.Skills[0].CDTime;
        game.Tap("传记");
        game.See("4/5");
        game.Tap("txtBtn");
        game.See("缺少需要的残卷");
        Assert.False(Hero.HistoryNotify);

        Win(Fragment, 1);
        Assert.True(Hero.HistoryNotify);
        game.Tap("txtBtn");
        game.See("已解锁：1/6");
        Assert.False(Hero.HistoryNotify);
        // The first history takes 5% off. The text below shows 9.88 seconds, which fits 10.4
        // before it: 10.4 × 0.95 = 9.88.
        Assert.Equal(cooldown * 0.95f, Hero.Skills[0].CDTime, 0.001f);
        Assert.Contains(">9.88秒<", SkillTexts.CDTime(Hero.Skills[0]));
        Assert.Equal([$"{Lead} 0"], Raised(EventEnum.Hero_UnLockHistory));
        TheServerAgrees();
    }

    [Fact]
    public void The_special_skill_waits_for_every_skill_and_then_takes_its_materials()
    {
        Enter(state => state["Hero"]![$"{Lead}"] = Heroes.Belongings.Hero(Lead, level: 20, skillLevel: 20));
        SpecialSkillBoard.Show(Hero);
        game.Tap("突破");
        game.See($"请先解锁技能 {Hero.Skills[3].Data!.Name}");

        Hero.NotifyEnabled = true;
        Hero.Skills[3].Unlocked = true;
        // The skill was unlocked in the client alone, so the host is told to expect that the
        // hero's skills differ from the server's.
        game.ExpectDifference($"hero {Lead}, skills");
        var needed = Hero.HeroSpecialSkill!.Data!.NeedItems;
        // Materials are asked for before levels.
        Hero.Skills[0].BaseLevel = 1;
        game.Tap("突破");
        game.See($"{needed[0].Data!.Name}数量不足");
        UI.Dialog.CloseUI();
        Hero.Skills[0].BaseLevel = 20;
        foreach (var need in needed) Win(need.Data!.ID, need.Amount);
        Assert.True(Hero.SpecialSkillNotifyMark!.IsNotify);
        game.Tap("突破");
        game.See("绝学精进");
        game.Until(() => !GameHost.IsShown("goLock"));
        // Grade 1 proves the breakthrough, and no help window may be left open over the board.
        Assert.Equal((1, UIType.None), (Hero.HeroSpecialSkill.Grade, UI.Help.CurrentHelp));
    }
}
