/*
 * Checks how heroes are given up for materials, alone or many at once, and what the hero pages
 * show meanwhile. HeroListTests.Begin starts a game with just the heroes that a test needs, and
 * the test finds its way to the page by taps. Afterwards it compares cells, face, mail or open
 * dialog with what the client holds. The last test is about the tip of a held hero icon instead.
 */
namespace Tests.HeroViews;

using Engine;
using GameClient;
using GameUI;
using Tests.Heroes;

[Collection("client")]
public class DefuseTests
{
    [Fact]
    public void Those_who_look_picked_are_given_up_also_after_scrolling()
    {
        // Enough of one grade that their cells are used again.
        var copies = Enumerable.Range(8003001, 50).Select(id => Belongings.Hero(id));
        using var game = HeroListTests.Begin([Belongings.Hero(8001001), Belongings.Hero(8011001, rank: 4, level: 30), .. copies]);
        // The face is set in the stored state and in the client alike, so that its loss can be
        // seen at the end, when hero 8011 has gone.
        game.Edit(state => state["Player"]!["AvatarID"] = 8011);
        Client.Me.AvatarID = 8011;
        game.Tap("英雄");
        game.Tap("批量分解");
        game.Tap("btnDefuse");
        game.See("未选择英雄");

        var page = HeroDefusePage.instance!;
        Assert.Equal(HeroListBoard.instance!.gradeItems.Select(grade => grade.imgName!.Sprite), page.gradeItemList.Select(grade => grade.imgName.Sprite));
        // Ranks start at 1 and the list at 0. The click picks all 50 copies of the grade at once.
        UiInput.Click(page.gradeItemList[Client.Hero.GetBaseData(8003)!.InitRank - 1].Host);
        game.Play(1);
        // The first click adds a hero, the second takes out one that the grade had picked, and the
        // third is refused because he is the starting hero.
        foreach (var id in (string[])["8011001", "8003001", "8001001"]) UiInput.Click(CellOf(id));
        game.See("初始英雄无法分解");
        // Looks at both ends of the list. A cell that is used again must show the state of its new
        // hero and not of the one before.
        foreach (var place in (float[])[0, 1])
        {
            page.looplistDefuse.BarValue = place;
            game.Play(0.5f);
            Assert.All(page.looplistDefuse.GetItemList().Cast<HeroDefuseItem>(),
                cell => Assert.Equal(cell.Host.Name is not ("8001001" or "8003001"), cell.goSelected.Active));
        }

        game.Tap("btnDefuse");
        game.Tap("确定");
        game.See("分解返还");
        // Of 52 heroes 50 are gone: 49 copies and 8011001.
        Assert.Equal([8001001, 8003001], Client.Me.GetMyHeros().Select(hero => hero.Data.ID).Order());
        game.Until(() => Client.Me.AvatarID != 8011);

        // The list has cells only for what is near the view, so this scrolls in quarters from 0 to
        // 1 until the hero turns up. It leaves the list there, so the click that follows meets the
        // right cell.
        SceneObject CellOf(string id)
        {
            for (float place = 0; place <= 1; place += 0.25f)
            {
                page.looplistDefuse.BarValue = place;
                game.Play(0.2f);
                if (page.looplistDefuse.GetItemList().FirstOrDefault(cell => cell.Host.Name == id) is { } found) return found.Host;
            }
            throw new KeyNotFoundException(id);
        }
    }

    [Fact]
    public void A_face_is_worn_until_the_last_copy_of_its_hero_has_left()
    {
        using var game = HeroListTests.Begin(
            [Belongings.Hero(8001001), Belongings.Hero(8011001, rank: 4, level: 30), Belongings.Hero(8004001), Belongings.Hero(8004002)]);
        // A face is stored as the ID of the hero's icon and not of the hero.
        int FaceOf(int hero) => Client.Hero.GetBaseData(hero)!.Icon.Content.ID;
        Client.Me.ChangeAvatar(FaceOf(8004), null);
        game.Tap("英雄");
        // After the first turn a copy of 8004 is left and the face stays. The second turn takes
        // the last one by the other way, and the face changes to that of 8011.
        foreach (var (way, copy, face) in ((string, string, int)[])[("批量分解", "8004002", FaceOf(8004)), ("分解英雄", "8004001", FaceOf(8011))])
        {
            game.Tap(way);
            game.Tap(copy);
            game.Tap("分解");
            game.Until(() => UI.Dialog.IsOnTop(GetItemDialog.ThisInfo.Type));
            game.WaitForAnswers();
            Assert.Equal(face, Client.Me.AvatarID);
            while (UI.Dialog.CurrentDialog != UIType.None) UI.Dialog.CloseUI();
        }
    }

    [Fact]
    public void What_is_left_of_a_hero_comes_by_mail_when_the_bags_are_full()
    {
        using var game = HeroListTests.Begin([Belongings.Hero(8001001), Belongings.Hero(8004001)], (30300, 1), (31401, 1));
        game.FillBags();
        // The client starts anew after the bags were filled, before anything is given up.
        game.Restart();
        game.Login();
        MainUI.Show();
        game.Tap("英雄");
        game.Tap("分解英雄");
        game.Tap("8004001");
        game.Tap("分解");
        game.See("分解获得");
        Client.Mailbox.FetchMailList(null);
        game.WaitForAnswers();
        var sent = Client.Mailbox.GetMailList().Single(mail => mail.Title == "背包已满").Attachment;
        // The hero's soul stone must be the only thing in the mail.
        Assert.Equal(Client.Hero.GetBaseData(8004)!.SoulStone!.ID, Assert.Single(sent).Data!.ID);
    }

    [Fact]
    public void Who_trains_in_the_pond_is_refused_before_the_server_is_asked()
    {
        using var game = HeroListTests.Begin([Belongings.Hero(8001001), Belongings.Hero(8004001), Belongings.Hero(8004002)]);
        // Only the client is told of the training, so the refusal can't come from the server.
        Client.Me.GetMyHero(8004001)!.isPractic = true;
        game.Tap("英雄");
        game.Tap("批量分解");
        game.Tap("8004001");
        game.See("英雄正在修炼中");
        Assert.False(HeroDefusePage.instance!.Contains(Client.Me.GetMyHero(8004001)!));
    }

    [Fact]
    public void A_held_icon_tells_of_its_hero_and_closes_only_its_own_tip()
    {
        using var game = HeroListTests.Begin([Belongings.Hero(8001001)]);
        UI.Dialog.ShowUI<Gallery>(Gallery.ThisInfo);
        game.Tap("图标");
        game.Until(() => ShownElements.Reach("held") is not null);
        var point = ShownElements.Reach("held")!.Value;
        // In the first turn letting go closes the tip and leaves no dialog. In the second another
        // dialog comes while the icon is held; letting go must then leave that one open.
        foreach (var isCovered in (bool[])[false, true])
        {
            Input.FeedPointer(point, true);
            game.See(Client.Hero.GetBaseData(8009)!.Story);
            if (isCovered) EthincRuleDialog.Show();
            Input.FeedPointer(point, false);
            game.Play(0.3f);
            Assert.Equal(isCovered ? UIType.Dialog_EthincRule : UIType.None, UI.Dialog.CurrentDialog);
        }
    }
}
