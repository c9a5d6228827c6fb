/*
 * Checks that the server refuses a request once a limit is reached, and that it does so with the
 * expected message. Each Case holds a small script of requests, and Play runs it for two players
 * made in the test, after Given has put the first one's state near or at the limit. Ask turns one
 * line of the script into a call of a route and gives back the refusal, or null if the request was
 * taken. Play works within Stage.Peek, which leaves nothing behind, so the cases don't depend on
 * their order.
 */
namespace Tests.Routes;

using System.Text.Json.Nodes;
using LocalServer;
using LocalServer.Game;

/// <summary>What no client may have, whatever it says: each limit is reached, and then asked for once more.</summary>
public sealed class LimitTests : ServerTest
{
    /// <summary>
    /// Lead and Second are heroes that a new player must already own, and Lead must wear a piece in
    /// the first place, which Ring reads. Stone is a material that Equip.Intensify accepts, in
    /// contrast to item 102.
    /// </summary>
    private const int Lead = 8001001, Second = 8002001, Stone = 30300;
    /// <summary>
    /// The arguments are written as JSON, since Ask puts them in brackets and parses them.
    /// </summary>
    private const string Founding = "Guild.CreateGuild \"试剑盟\",1130001,\"\"";
    /// <summary>
    /// Ends with "; " so that a case can add its own requests directly.
    /// </summary>
    private const string Gift = "other: Friend.Request me; Friend.Accept other; other: Friend.SendExp me; ";

    /// <param name="Requests">All are taken but the last. "me" asks unless "other" does; both stand for their ids, and "ring" for a worn piece.</param>
    /// <param name="Given">What makes the player one who has reached a limit.</param>
    private sealed record Case(string Refusal, string Requests, Action<Player>? Given = null);

    /// <summary>
    /// What the last request needs must be brought about by Given or by the requests before it, for
    /// an earlier refusal makes the case fail. The two cases with ComeNearLimitOfExp differ in
    /// order alone: experience from a friend and from a mail count towards one limit, whichever
    /// comes first. Guild 1001 is the one that the other player has just founded in the same case.
    /// </summary>
    private static readonly Case[] Cases =
    [
        new("不能添加自己为好友", "Friend.Request me"),
        new("对方已在好友列表中", "other: Friend.Request me; Friend.Accept other; Friend.Request other"),
        new("从黑名单中移除", "Friend.AddBlackList other; Friend.Request other"),
        new("对方拒绝了你的申请", "Friend.AddBlackList other; other: Friend.Request me"),
        new("该申请已失效！", "other: Friend.Request me; Friend.Refuse other; Friend.Accept other"),
        new("没有可以领取的经验！", "other: Friend.Request me; Friend.Accept other; Friend.GetExp other"),
        new("该物品不能赠送！", "other: Friend.Request me; Friend.Accept other; Friend.GiveItem other,102,1"),
        new("今日领取已达上限！", Gift + "Friend.GetExp other; Mail.GetAttachment 1", ComeNearLimitOfExp),
        new("今日领取已达上限！", Gift + "Mail.GetAttachment 1; Friend.GetExp other", ComeNearLimitOfExp),

        new("你已经在帮会中！", Founding + "; " + Founding),
        new("你已经在帮会中！", $"other: {Founding}; {Founding.Replace('试', '论')}; Guild.RequestJoinGuild 1001"),
        new("已向此帮会提交过加入申请！", $"other: {Founding}; other: Guild.ChangeSetting 1130001,1,40; Guild.RequestJoinGuild 1001; Guild.RequestJoinGuild 1001"),

        new("达到最高官职啦！", "Officer.Promotion", me => me.State.Object("Officer")["OfficerLevel"] = me.World.Tables["Officer"].Length),
        new("不满足晋升条件", "Officer.Promotion", me => me.Change("Gold", -me.Gold)),
        new("当前官职等级不足", "Officer.ActivateStamp 4"),
        new("该官印已激活", "Officer.ActivateStamp 1; Officer.ActivateStamp 1"),

        new("英雄等级不足！", $"Hero.RobEquip {Second},{Lead},0", me => me.Hero(Second)["Level"] = 1),
        new("英雄等级不足！", $"Hero.EquipSpirit {Second},[0]", me => me.Hero(Second)["Level"] = 1),
        new("技能等级已达上限！", $"Hero.UpgradeSkill {Lead},0,800121", me => me.Hero(Lead)["Level"] = 1),
        new("当前天赋已是最高级！", $"Hero.UpgradeTalent {Lead},0", me => me.Hero(Lead)["Talent"]![0]!["Level"] = 99),
        new("英雄已达最高等阶！", $"Hero.UpgradeRating {Lead}", me => me.Hero(Lead)["Rating"] = me.World.Tables["HeroRating"].Length - 1),
        new("英雄已达最高星级！", $"Hero.UpRank {Lead},[]", me => me.Hero(Lead)["Rank"] = 7),
        new("绝学已达最高境界！", $"Hero.UpgradeSpecialSkill {Lead}", me => me.Hero(Lead)["SpecSkill"] = 99),
        new("英雄正在修炼中", $"Hero.Defuse [{Second}]",
            me => me.State.Object("Home").Object("PracticePond").Object("Grids").Object("1")["HeroID"] = Second),
        new("英雄经验已满！", $"Bag.UseExpPotion 30401,{Lead},1", me => me.Hero(Lead)["Exp"] = int.MaxValue),

        new("活力已达上限！", "Bag.UseStaPotion 30501", FillStamina),
        new("活力已达上限！", "Stamina.BuyStamina", FillStamina),
        new("探索次数已达上限！", "AdventureValue.BuyAdventureValue", me => me.State.Object("AutoRestore").Object("AdventureValue")["Value"] = 999),
        new("只能用元宝扩充！", "Bag.ExtendBags [[1,1]],101"),
        new("该物品无法出售！", "Bag.SellItem 102,1"),

        new("装备已强化至满级！", $"Equip.Intensify ring,0,[[{Stone},1]],{Lead}", me => Ring(me)["IntensifyLevel"] = 99),
        new("该物品无法用于强化！", $"Equip.Intensify ring,0,[[102,1]],{Lead}"),
        new("该物品无法为此装备开孔！", $"Equip.Trepan ring,0,0,77101,{Lead}", me => Ring(me)["HeroLevel"] = 99),
        new("该孔位状态错误！", $"Equip.Inlay ring,0,0,60601,{Lead}"),

        new("请先通关上个关卡", "Trial.Start 3002", me => me.State.Remove("Trial")),
        new("战斗尚未开始！", "Trial.GetReward 3001,0,1"),
        new("当前层数不可进入", $"Conquest.GetState; Conquest.Start 1,[{Lead}]; Conquest.Win 1,[]; Conquest.Start 1,[{Lead}]"),
        new("英雄等级需达到20级", $"Conquest.GetState; Conquest.Start 1,[{Lead}]", me => me.Hero(Lead)["Level"] = 1),
        new("战斗尚未开始！", $"Conquest.GetState; Conquest.Start 1,[{Lead}]; Conquest.Win 2,[]"),
        new("请先进入该关卡！", "Campaign.FightBoss 1001"),
        new("战斗尚未开始！", "Campaign.Start 1001; Campaign.FightBoss 1001; Campaign.GameWin 1002,3"),
        new("太古邪神已被封印！", "WorldBoss.Start 1,[]"),
        new("请先设置出战阵容！", "Arena.SetTeam [null]"),
        new("使用次数达到上限", "Mine.Start 81,true; Mine.Occupy 81; Mine.UseProtect 81,99"),
        new("请先丢弃现有的资源位！", "Mine.Start 81,true; Mine.Occupy 81; Mine.Start 82,true"),

        new("已达最高等级", "Home.UpgradeFamily", me => me.State.Object("Home").Object("Family")["Level"] = me.World.Tables["Family"][^1].Int("Level")),
        new("已达最大清洁度", "Home.ClearMySelf", me => me.State.Object("Home")["CleanValue"] = 100),
        new("今日浇水次数已达最大", "Home.WaterMyItem 0", me => me.Today.Object("Home")["WaterNum"] = 99),
        new("没有可以领取的奖励！", "Ad.EndWatch; Ad.GetAdCoin; Ad.GetAdCoin"),
        new("请稍后再试！", "Ad.EndWatch; Ad.EndWatch"),
    ];

    private Stage stage = null!;
    /// <summary>
    /// Ids of the two players. The lambdas in Cases have a parameter of the same name, which is the
    /// Player and not the id.
    /// </summary>
    private string me = "", other = "";

    [Fact]
    public void Whoever_has_reached_a_limit_gets_no_further()
    {
        // Monday noon is the hour of the world's boss.
        Clock.Pass(TimeSpan.FromHours(1));
        // The stage must stand before NewPlayer is called, which sends through it. The local
        // variable closes it at the end of the test, while the field lets the helpers reach it.
        using var opened = stage = new Stage(Server, State);
        me = NewPlayer();
        other = NewPlayer();
        // The query is lazy, so Any and Join each play the cases again. That works because a case
        // leaves no trace. The end of the answer is compared, as a line from the log has more in
        // front of the message.
        var wrong = Cases.Select(each => (each.Requests, each.Refusal, Answer: Play(each))).Where(each => !each.Answer.EndsWith(each.Refusal));
        Assert.True(!wrong.Any(), string.Join('\n', wrong));
    }

    /// <summary>
    /// Signs up a player, starts him in the world at level 60 and logs him in, in this order, since
    /// the login needs the player to exist there.
    /// </summary>
    private string NewPlayer()
    {
        var id = Server.SignUp().UserId;
        Server.Begin(TestClient.World, id, level: 60);
        stage.Send(id, "System.Login");
        return id;
    }

    /// <summary>With what the last request is refused. Afterwards nothing has happened.</summary>
    private string Play(Case each) => stage.Peek(me, player =>
    {
        each.Given?.Invoke(player);
        var requests = each.Requests.Split("; ");
        // Stops at the first request that is refused too early and names it, so that a broken
        // preparation isn't mistaken for the limit. This text doesn't end with the expected
        // refusal, so the case is reported.
        if (requests[..^1].FirstOrDefault(request => Ask(request) is not null) is { } early) return $"{early} was refused";
        return Ask(requests[^1]) ?? "It was taken.";
    }) ?? Log.Split('\n').Last(line => line.StartsWith("Error"));

    /// <summary>
    /// Null means that the request was taken. Exceptions other than a Refusal are not caught here.
    /// </summary>
    private string? Ask(string request)
    {
        var (player, words) = request.StartsWith("other: ") ? (other, request["other: ".Length..]) : (me, request);
        // Split at the first space alone, so arguments may contain spaces. A request without any,
        // such as Officer.Promotion, gets an empty list.
        var (route, arguments) = words.Split(' ', 2) is [var name, var values] ? (name, values) : (words, "");
        // Plain text replacement: "me", "other" and "ring" are replaced wherever they occur, so no
        // other argument may contain these letters. Ring is looked up even if the request doesn't
        // mention it, so Lead must have his piece in every case.
        var named = arguments.Replace("me", $"\"{me}\"").Replace("other", $"\"{other}\"").Replace("ring", $"{Ring(stage.World.Enter(me))["ID"]}");
        try
        {
            stage.World.Catalogue.Routes[route].Call(stage.World.Enter(player), Wire.ParseArray($"[{named}]")!);
            return null;
        }
        catch (Refusal refusal)
        {
            return refusal.Message;
        }
    }

    /// <summary>
    /// Ten times the limit on top of what he has, so that he is over it whatever he had before.
    /// </summary>
    private static void FillStamina(Player me) => me.Change("Stamina", 10 * me.World.Tables.Misc.Int("Stamina.LimitValue"));

    /// <summary>What one friend gives is left for today. As much waits in a mail.</summary>
    private static void ComeNearLimitOfExp(Player me)
    {
        var (misc, exp) = (me.World.Tables.Misc, me.World.Tables.Misc.Int("Friend.SendExpAmount"));
        // If the limit were 100 and a gift 10, this would set 90: the first gift is taken and
        // brings 100, and the second is refused.
        me.Today.Object("Friend")["GotExp"] = misc.Int("Friend.DailyGetExpLimit") - exp;
        me.SendMail("故友的心意", "", new Pair(misc.Int("Friend.SendExpID"), exp))["FriendExp"] = exp;
    }

    /// <summary>
    /// The node itself and not a copy, as cases set its levels through it.
    /// </summary>
    private static JsonNode Ring(Player me) => me.Hero(Lead)["Equip"]![0]!;
}
