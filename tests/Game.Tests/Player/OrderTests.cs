/*
 * Checks the sorting of nine lists in a single world. The test first fills that world with
 * friends, messages, gifts and equipment that differ in the values sorted by. It then turns every
 * entry into a key that must not decrease from one row to the next.
 */
namespace Tests.Player;

using System.Text.Json.Nodes;
using GameClient;

[Collection("client")]
public class OrderTests
{
    private const int Pill = 30401;

    [Fact]
    public void What_matters_most_stands_on_top_of_each_list()
    {
        using var game = new GameHost();
        game.Begin(level: 60);
        // A piece of another grade and level, so that the equipment list has something to sort.
        game.OnServer(me => me.AddEquip(me.World.Tables["Equip"][0], grade: 6, level: 10));
        game.Login();
        OtherPlayer[] friends = [game.Join(50), game.Join(60)];
        foreach (var friend in friends)
        {
            // A minute apart, messages and gifts get different times; with equal times their order
            // could not be judged.
            game.Time.Advance(TimeSpan.FromMinutes(1));
            friend.Ask("PrivateChat.Send", game.PlayerId, new JsonObject { ["Msg"] = "在吗", ["AttachInfo"] = new JsonObject() });
            friend.Ask("Friend.Request", game.PlayerId);
            Client.DataPack.AddPack("Friend", "Accept", [friend.Id]);
            // The friendship has to be accepted before a gift is sent. The first friend gives in
            // both rounds, which makes two gifts from one friend.
            game.WaitForAnswers();
            friends[0].Ask("Friend.GiveItem", game.PlayerId, Pill, 1);
        }
        List<FriendLog> log = [];
        List<IPlayerLeader> swords = [];
        Client.Friend.GetFriendLog((_, lines) => log = lines!);
        Client.Leaderboard.GetArtifactBattlePowerRank((_, rows) => swords = [.. rows!]);
        // The callbacks fill log and swords, which are still empty before this.
        game.WaitForAnswers();

        (string List, IEnumerable<IComparable> Places)[] lists =
        [
            ("members of the guild", Client.Me.Guild!.GetMemberList().Select(member => (IComparable)(-(int)member.Duty, -(int)member.Level))),
            ("friends", Client.Friend.GetFriendList().Select(friend => (IComparable)(-(int)friend.Level))),
            ("gifts of a friend", Client.Friend.Item(friends[0].Id)!.GetGiftList().Select(gift => (IComparable)(-gift.Time))),
            ("what friends gave", log.Select(line => (IComparable)(-line.Time))),
            ("private talks", Client.Chat.PrivateChat.GetSessionList().Select(talk => (IComparable)(-talk.LastMsgTime))),
            ("swords of all players", swords.Select(row => (IComparable)(-row.Player.Artifact!.GetBattlePoint()))),
            ("recipes", Client.Equip.GetBuildDataList(60).Select(recipe => (IComparable)(-recipe.Level))),
            ("pieces of a kind", Client.Equip.GetEquipByType(-1).Select(piece => (IComparable)(-piece.HeroLevel, -piece.Grade))),
            ("heroes to be won", RewardHero.BestFirst(Client.Item.Items).Select(hero => (IComparable)(-((RewardHero)hero).Hero!.InitRank))),
        ];
        // Keys are negated, so highest first reads as ascending. A pair compares its second value
        // only when the first is equal: members by duty, then by level.
        foreach (var (list, places) in lists)
        {
            // A list whose keys are all equal would pass any order check, so it must hold at least
            // two different ones.
            Assert.True(places.Distinct().Count() > 1, list);
            Assert.True(places.SequenceEqual(places.Order()), $"{list}: {string.Join(' ', places)}");
        }
    }
}
