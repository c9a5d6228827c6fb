/*
 * Works the player's card through its dialogs: renaming first, then heads, frames and titles.
 * Enter starts a game with the given items and gathers the client's requests in sent, OpenCard
 * brings up the card, and ChangeName and Choose work the dialogs that open from it. Both tests
 * need that order, since the taps look for what the card shows. They then compare what the screen
 * says, what Client.Me holds and which requests went out, so that a refusal made by the client
 * alone shows as a missing request.
 */
namespace Tests.Player;

using Engine;
using GameClient;
using GameUI;
using NorPlugin.Data.Json;
using NorPlugin.Pack;
using Tests.Heroes;

/// <summary>What a player does with his own card and with those of others.</summary>
[Collection("client")]
public sealed class ProfileTests : IDisposable
{
    private const int Gem = 102, Frame = 319001, OwnTitle = 320002, ArcherStone = 18003, Archer = 8003, ArcherHead = 500003;

    private readonly GameHost game = new();
    private readonly List<string> sent = [];

    public void Dispose() => game.Dispose();

    private void Enter(params (int Item, int Amount)[] items)
    {
        game.Begin(Belongings.Player(gold: 1000, exp: 0, [Belongings.Hero(8001001)], items));
        game.Login();
        Client.EventMgr.AddListener(EventEnum.System_PackOnRequest, (_, args) =>
        {
            // Keeps the action and the first parameter only, as in "ChangeName 云中客". Requests of
            // other modules are passed over.
            if (args[0] is PackItem { M: "Player" or "System" or "Invite" } pack) sent.Add($"{pack.A} {pack.P?.ToList(value => value.OptString())[0]}");
        });
        MainUI.Show();
        game.Play(0.5f);
        game.WaitForAnswers();
        // Login and the main screen send requests of their own, which would otherwise stand before
        // those of the test.
        sent.Clear();
    }

    private void OpenCard()
    {
        game.Tap("portrait");
        game.See("我的名帖");
        game.Play(0.4f);
    }

    [Fact]
    public void The_first_new_name_is_free_and_every_further_one_has_its_price()
    {
        Enter((Gem, 150));
        OpenCard();
        game.Tap("改名");
        Assert.Equal("请输入昵称（限8字）", ChangeName("掌柜", "昵称未更改!").txtTip.Value);
        ChangeName(" ", "请输入昵称");
        // The spaces go, also the one inside, so the name becomes 云中客. It costs nothing: the 150
        // gems stay, and only now is the price 100.
        ChangeName(" 云 中客 ", "更改昵称成功");
        Assert.Equal(("云中客", 150, 100), (Client.Me.Nickname, Client.Me.Gem.Amount, Client.Me.RenameGemCost));
        game.See("云中客");

        game.Tap("改名");
        ChangeName("山中客", "更换昵称需花费100元宝。\n是否继续？");
        game.Tap("butOK");
        game.Until(() => Client.Me.Nickname == "山中客");
        Assert.Equal(("山中客", 50), (Client.Me.Nickname, Client.Me.Gem.Amount));

        // After the second name 150 - 100 = 50 gems are left, less than the price. The third name
        // therefore leads to the shop for gems and is missing from the requests below.
        game.Tap("改名");
        ChangeName("水中客", "更换昵称需花费100元宝，您的元宝不足!\n是否充值？");
        game.Tap("butOK");
        game.Until(() => UI.Dialog.CurrentDialog == UIType.Dialog_Diamond);
        Assert.Equal(["ChangeName 云中客", "ChangeName 山中客"], sent.Where(request => request.StartsWith("ChangeName", StringComparison.Ordinal)));
        Assert.Empty(game.Errors);
    }

    /// <summary>
    /// The name dialog must be open. A refused name leaves it open, so the next call needs no new
    /// tap on 改名. The dialog is fetched before the tap, so the caller can read its texts
    /// afterwards.
    /// </summary>
    private ChangeNameDialog ChangeName(string name, string answer)
    {
        var dialog = UI.Dialog.GetBaseUI<ChangeNameDialog>(UIType.Dialog_ChangeName)!;
        game.Type("InputField", name);
        game.Tap("确定");
        game.See(answer);
        return dialog;
    }

    [Fact]
    public void A_won_head_a_frame_and_a_title_are_new_until_the_player_has_looked_at_them()
    {
        Enter((Frame, 1), (OwnTitle, 1), (ArcherStone, 30));
        // Neither may hold: no mark is up, and the head can't be used while its hero is missing.
        Assert.False(Client.Player.NotifyMark || Client.Player[ArcherHead]!.CanUse());
        // The handbook opens some levels on.
        game.OnServer(me => me.Change("Exp", 20_000));
        // The 30 stones from Enter pay for the hero, and with him his head becomes usable and new.
        Client.Hero.CallHeroByField(Archer, null);
        game.WaitForAnswers();
        Assert.True(Client.Player[ArcherHead]!.CanUse() && Client.Player.NewIconNotify && Client.Player.NotifyMark);

        OpenCard();
        game.Play(0.5f);
        game.Tap("装扮");
        game.Play(0.5f);
        game.Tap("btnClose");
        // The page alone changes nothing; it takes a tap on the head.
        Assert.True(Client.Player.NewIconNotify);
        Choose("头像", 2);
        Assert.False(Client.Player.NewIconNotify);
        // The mark is gone right after the tap, but the new avatar has to be waited for.
        game.Until(() => Client.Me.AvatarID == ArcherHead);
        Assert.Equal(Archer, Client.Me.Role!.Data.ID);
        Choose("头像框", 1);
        game.Until(() => Client.Me.FrameID == Frame);
        // Titles can be looked at without owning them, but not worn.
        Choose("称号", 4);
        game.See("称号未获得");
        // The refused title leaves the dialog open with the entry's texts. It has to be closed
        // before Choose can start from the card again.
        Assert.Equal(("基础生命提高2%", "完成成就“步步高升·三”获得"), (HeadIconDialog.instance!.txtAttr.Value, HeadIconDialog.instance.txtGetWay.Value));
        game.Tap("btnClose");
        Choose("称号", 1);
        game.Until(() => Client.Me.TitleID == OwnTitle);
        // The title that isn't owned has left no request.
        Assert.Equal(["ChangeAvatar 500003", "ChangeFrame 319001", "ChangeTitle 320002"],
            sent.Where(request => request.StartsWith("Change", StringComparison.Ordinal)));

        // What was looked at stays so.
        game.Restart();
        game.Login();
        Assert.Equal((ArcherHead, Frame, OwnTitle), (Client.Me.AvatarID, Client.Me.FrameID, Client.Me.TitleID));
        Assert.DoesNotContain(Client.Player.GetHeadIconList(), icon => !icon.Readed);
        Assert.Contains("提高", Client.Me.TitleBuff!.GetDescription());

        // OnTitleRobed is called on the client alone, so the server still has the title. The
        // difference is announced before it arises.
        game.ExpectDifference($"item {OwnTitle}");
        Client.Me.OnTitleRobed([OwnTitle, "天外客"]);
        // Losing the title that is worn also takes it off, together with its buff.
        Assert.Equal((0, null, null), (Client.Me.TitleID, Client.Me.TitleBuff, Client.Item.Item(OwnTitle)!.MyInfo));
        Assert.Empty(game.Errors);
    }

    /// <summary>Taps an entry of a tab, and OK.</summary>
    private void Choose(string tab, int index)
    {
        // Starts from the open card. The pauses let each dialog and tab come up before the next
        // tap, and HeadIconDialog.instance is read only after them.
        game.Play(0.5f);
        game.Tap("装扮");
        game.Play(0.5f);
        game.Tap(tab);
        game.Play(0.5f);
        var dialog = HeadIconDialog.instance!;
        // Whatever is neither 头像 nor 头像框 counts as the tab of titles.
        var list = tab switch { "头像" => dialog.looplistIcon, "头像框" => dialog.looplistFrame, _ => dialog.looplistTitle };
        ((IPointerClick)list.GetItem(index)!).OnPointerClick(null!);
        game.Tap("确定");
    }
}
