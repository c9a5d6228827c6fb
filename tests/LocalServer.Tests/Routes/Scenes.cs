/*
 * Prepares a player's state so that a given route has something to work on. SetFor picks a scene
 * by module and action and either edits state directly, through Arrange and Edit, or plays the
 * steps before it, by sending requests as the player and his companions. Some scenes also move the
 * test clock, which everything on the same stage then sees. Supply answers a refusal for want of
 * an item by giving that item, and tells whether it could, so that a caller knows if another try
 * makes sense.
 */
namespace Tests.Routes;

using System.Text.Json.Nodes;
using LocalServer;
using LocalServer.Game;
using LocalServer.Modules;

/// <summary>Brings about what a route needs before it takes any request, where playing the other routes at random would seldom do.</summary>
/// <param name="companions">The other real players.</param>
internal sealed class Scenes(Stage stage, TestClock clock, string player, string[] companions)
{
    /// <summary>
    /// Base for the amounts in Supply: 2000 of stamina or honour, 2,000,000 gold, and up to 20,000
    /// of another item.
    /// </summary>
    private const int Plenty = 2000;

    /// <summary>A spot of the mine for level 60 that no resident holds.</summary>
    private const int FreeSpot = 82;

    private World World => stage.World;

    /// <summary>Gives him the item that a refusal says he lacks.</summary>
    public bool Supply(string refusal)
    {
        // Compares the whole message with each item's name followed by the same ending. Several
        // items may share a name, and then he gets them all, since the message doesn't tell which
        // was meant. Any other refusal gives false and changes nothing.
        if (World.Tables["Item"].Where(row => refusal == $"{row.Text("Name")}不足！").ToList() is not [_, ..] items) return false;
        Arrange(me =>
        {
            foreach (var item in items)
                if (item.Is(ItemType.Gold)) me.Change("Gold", 1000 * Plenty);
                else if (item.Is(ItemType.Stamina) || item.Is(ItemType.Honour)) new Receipt(me).Give(item.Id, Plenty);
                else me.ChangeStack(item, Math.Min(10 * Plenty, item.Int("MaxAmount")));
        });
        return true;
    }

    /// <summary>
    /// Routes without a case need no scene and pass through unchanged. It is to be called before
    /// the arguments are guessed, because guesses read the state and records that it changes.
    /// </summary>
    public void SetFor(string route)
    {
        // The first match wins, so a special action must stand above the general case of its
        // module.
        switch (route.Split('.'))
        {
            // Must come before the next case, which would dissolve the guild and found a new one
            // instead of letting the errands on the board finish.
            case ["Immortal", "GetReward"]: Edit("Immortal.Board", board => Backdate(board, "Start")); break;
            case ["Guild" or "GuildChat" or "Immortal", var action]: InGuild(action); break;
            case ["Friend", "Accept" or "Refuse"]: Befriend(isAccepted: false); break;
            case ["Friend", "SendExp" or "GiveItem" or "Delete"] or ["Home", "VisitFriend"]: Befriend(isAccepted: true); break;
            // Without this the general Home case below would write into a home that is yet to be
            // created.
            case ["Home", "CreateHome"]: break;
            case ["Home", var action] when action.StartsWith("Finish"): Arrange(me => Backdate(me.State["Home"], "BuildStamp")); break;
            // Something must be left to clean, for at 100 the action is refused.
            case ["Home", "ClearMySelf"]: Arrange(me => me.State.Object("Home")["CleanValue"] = 50); break;
            case ["Home", _]:
                Arrange(me => me.State.Object("Home")["CleanValue"] = 99);
                Arrange(me => me.State.Object("Home")["LastUpdateTime"] = World.Now);
                break;
            case ["Hero", "UpgradeSpecialSkill" or "UpRatingSkill"]:
                EachHero(hero => Skills(hero).ForEach(skill => skill[1] = 1));
                EachHero(hero => Skills(hero).ForEach(skill => skill[3] = 100));
                break;
            case ["Hero", "UpgradeSkill"]: EachHero(hero => Skills(hero).ForEach(skill => skill[3] = 1)); break;
            // Locks the last skill alone, so that there is one to unlock. Each hero must have at
            // least one skill.
            case ["Hero", "UnlockSkill"]: EachHero(hero => Skills(hero)[^1][2] = false); break;
            case ["Hero", "UpgradeRating"]: EachHero(hero => hero["Spirit"] = Enumerable.Repeat(true, 6).ToJson(isWorn => isWorn)); break;
            case ["Hero", "UpMeridianRank"]: Arrange(FillMeridians); break;
            case ["Artifact", "Breach"]: Arrange(FillArtifacts); break;
            case ["Bag", "GetCacheItem"]: Arrange(me => me.Cache.Add(new Pair(World.Tables.Item(ItemType.Gem).Id, 5).ToJson())); break;
            // Takes away exactly what he has, leaving none, because potions and purchases are
            // refused when stamina is full. The next two cases do the same for skill points and
            // energy.
            case ["Bag", "UseStaPotion"] or ["Stamina", _]: Arrange(me => me.Change("Stamina", -me.Balance("Stamina"))); break;
            case ["Bag", "UseSkillPotion"] or ["Hero", "BuySkillPoint"]: Arrange(me => me.SkillPoints(-me.SkillPoints().Value)); break;
            case ["AdventureValue", _]: Arrange(me => me.Energy(-me.Energy().Value)); break;
            case ["Mail", _]: Arrange(me => me.SendMail("礼", "薄礼", new Pair(World.Tables.Item(ItemType.Gem).Id, 5))); break;
            case ["Ad", "GetRewards" or "GetAdCoin"]: Arrange(me => me.Private["AdReward"] = true); break;
            // With the day's free plays used up, a ticket has a purpose.
            case ["Arena", "BuyTicket"]: Arrange(me => me.Today["Arena_Played"] = World.Tables.Misc.Int("Arena.PlayLimit")); break;
            case ["Glory", "BuyTicket"]: Arrange(me => me.Today["Glory_Played"] = World.Tables.Misc.Int("Glory.PlayLimit")); break;
            case ["Arena", "ResetCD"]: Edit("Arena.ArenaStanding", standing => standing?["LastTime"] = World.Now); break;
            case ["Campaign", "OnlineReward"]: Arrange(me => Backdate(me.State["Campaign"], "OnlineStartTime")); break;
            // The age of the account decides what is open: eight days for the main reward, six for
            // everything else.
            case ["Carnival", var action]: Arrange(me => me.Profile["CreateAt"] = World.Now - (action == "GetMainReward" ? 8 : 6) * Calendar.Day); break;
            case ["Turn", "RequestOrder"]: Arrange(me => me.Today["Turn"] = World.Tables["TurntableCost"].Length - 1); break;
            // Leaves one level unrewarded: at level 60 he counts as rewarded up to 59.
            case ["Player", "GetLevelUpReward"]: Arrange(me => me.Private["RewardedLevel"] = me.Level - 1); break;
            // One more than the strongest card, so that nobody's power equals or exceeds his.
            case ["Player", "TitleRob"]: Arrange(me => me.Power = World.Cards.Max(card => card.Power) + 1); break;
            case ["WorldBoss", "Start"]: AwaitBoss(); break;
            case ["WorldBoss", "ReportDamage" or "BattleOver"]: FightBoss(); break;
            // FightBoss is an argument and so runs first: the fight begins, and then BattleOver
            // ends it in the field that was returned.
            case ["WorldBoss", "GemRevive"]: stage.Send(player, "WorldBoss.BattleOver", FightBoss(), 0); break;
            case ["Mine", "UseProtect"]:
                // Start must come before Occupy, which takes the spot won in that fight. Only then
                // is there something to protect.
                stage.Send(player, "Mine.Start", FreeSpot, true);
                stage.Send(player, "Mine.Occupy", FreeSpot);
                break;
            case ["BulletScreen", "SendWorldBossMsg"]: Array.ForEach(["Enter", "EnterRoom"], step => stage.Send(player, "WorldBoss." + step, 1)); break;
        }
        // The store has taken the money for whatever he has ordered.
        if (route.EndsWith("Reward", StringComparison.Ordinal))
            foreach (var order in Json.Children(stage.Stored("Player.OrderBook", player)?["Open"]))
                Arrange(me => me.FindOrder((string)order["Number"]!)!.IsPaid = true);
    }

    private void Arrange(Action<Player> act) => stage.Arrange(player, act);
    /// <summary>
    /// The record is fetched for change within Try, so that the edit is kept. It is null if the
    /// player has none of that kind, which the callers must bear.
    /// </summary>
    private void Edit(string kind, Action<JsonObject?> edit) => World.Try(kind, () => edit(World.Records.Find<JsonObject>(kind, player, forChange: true)));
    private void EachHero(Action<JsonObject> act) => Arrange(me => me.Heroes.ToList().ForEach(act));
    private static List<JsonNode> Skills(JsonObject hero) => [.. Json.Children(hero["Skill"])];

    /// <summary>What has begun has begun a month ago.</summary>
    private void Backdate(JsonNode? record, string stamp)
    {
        // Looks at the record itself and everything below it. A stamp of 0 or none means that
        // nothing has begun, and is left alone. The list is made before the first write, since
        // changing an object while its members are being enumerated would throw. A null record
        // gives an empty list.
        foreach (var begun in Json.Below(record).Prepend(record).OfType<JsonObject>().Where(each => each.Long(stamp) > 0).ToList())
            begun[stamp] = World.Now - 30 * Calendar.Day;
    }

    private void FillMeridians(Player me)
    {
        // The level is the number of rows for rank 1, so the rank is complete and the next one is
        // due: with 8 such rows the level is 8.
        foreach (var hero in me.Heroes)
            hero["Meridian"] = new JsonObject { ["MeridianRank"] = 1, ["Level"] = World.Tables.Where("Meridian", "Rank", 1).Count(), ["StoneCount"] = 0 };
    }

    private void FillArtifacts(Player me)
    {
        // Artifacts lie two levels deep, by kind and then by number. Each copy gets the experience
        // that the table lists for its present level, so that level must have a row.
        foreach (var copy in Json.Children(me.State["Artifact"]).SelectMany(Json.Children))
            copy["Exp"] = World.Tables.Find("ArtifactLevel", "Level", (int)copy["Level"]!)!.Int("Exp");
    }

    private int AwaitBoss()
    {
        // Looks for a field that opens tomorrow, so the clock always moves forward. The remainder
        // by 7 fits DayOfWeek, where Sunday is 0: an OpenDate of 7 becomes 0. It fails if no field
        // opens on that day.
        var field = World.Tables["WorldBossField"].First(row => row.Int("OpenDate") % 7 == (int)World.Date.AddDays(1).DayOfWeek);
        // First to the coming midnight and then to the opening time. At 18:00, with an opening at
        // 12:00, that is 6 + 12 = 18 hours.
        clock.Pass(TimeSpan.FromSeconds(World.Midnight + Calendar.Day - World.Now) + TimeSpan.Parse(field.Text("OpenTime")));
        return field.Id;
    }

    private int FightBoss()
    {
        int field = AwaitBoss();
        stage.Send(player, "WorldBoss.Start", field, new JsonArray());
        // In its first second nobody can have wounded him.
        clock.Pass(TimeSpan.FromMinutes(1));
        return field;
    }

    private void Befriend(bool isAccepted)
    {
        // The order matters: a request is refused while either has the other on his blacklist, and
        // also between friends. So the blacklists are cleared first, and if the request is to stay
        // open, the friendship is ended before it is made.
        foreach (var other in companions)
        {
            stage.Send(player, "Friend.DeleteBlackList", other);
            stage.Send(other, "Friend.DeleteBlackList", player);
            if (!isAccepted) stage.Send(player, "Friend.Delete", other);
            stage.Send(other, "Friend.Request", player);
            if (isAccepted) stage.Send(player, "Friend.Accept", other);
        }
    }

    /// <summary>He is the master of a guild in which one companion is a member and which the other has asked to join, unless the action needs less.</summary>
    private void InGuild(string action)
    {
        // For leaving and for claiming the mastership, the player must be a plain member, so the
        // first companion founds the guild in his place. At least two companions are needed, as
        // the second one asks to join below.
        var (master, member) = action is "LeaveGuild" or "GuildApplyMaster" ? (companions[0], player) : (player, companions[0]);
        // Everybody leaves first and the masters dismiss their guilds after that, so that nobody
        // is still in a guild, which would bar him from founding or joining one.
        foreach (var step in (string[])["Guild.LeaveGuild", "Guild.DismissGuild"])
            foreach (var anybody in companions.Append(player))
                stage.Send(anybody, step);
        if (action is "CreateGuild" or "RequestJoinGuild") return;
        // The founder pays in gems, so he is given the price beforehand.
        stage.Arrange(master, me => new Receipt(me).Give(ItemType.Gem, World.Tables.Misc.Int("Guild.CreateGemCost")));
        var icon = World.Tables["GuildCrest"][0].Id;
        var guild = stage.Send(master, "Guild.CreateGuild", "试剑盟", icon, "").Value(1).AsText()!;
        if (action == "DismissGuild") return;
        stage.Send(member, "Guild.RequestJoinGuild", guild);
        // Set between the two requests on purpose: the member has joined by then, while the next
        // request stays open for the master to decide on.
        Arrange(_ => World.Change<GuildRecord>(guild).Policy = JoinPolicy.OnRequest);
        stage.Send(companions[1], "Guild.RequestJoinGuild", guild);
        // With his last login at 0 the master counts as long absent, which is what lets a member
        // claim his place.
        if (action == "GuildApplyMaster") Arrange(_ => World.Change<GuildRecord>(guild).Members[master].LastLogin = 0);
    }
}
