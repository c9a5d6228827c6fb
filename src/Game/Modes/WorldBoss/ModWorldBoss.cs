/*
 * Loads the bosses, pills, rewards and weekly fields from the database, and keeps the player's
 * team. InitData fills the tables, links the fields by opening time and registers three server
 * messages, which are handed to the field whose ID comes first in their arguments. ResetInfo drops
 * what belongs to the player and keeps the tables; ResetData empties the tables.
 */
namespace GameClient;

using GameUI;
using NorPlugin.Data.Json;
using NorPlugin.Data.SQLite;

/// <summary>The bosses, and the fields of the week in which they can be fought.</summary>
public class ModWorldBoss : ModBoss
{
    private readonly Dictionary<int, WorldBossData> bossList = [];
    private readonly Dictionary<int, WorldBossInfo> fieldList = [];

    /// <summary>The one that opens first in the week.</summary>
    public WorldBossInfo? FirstField { get; private set; }

    public override int HeroReviveCD => Client.System.GetMiscValue<int>("WorldBoss.HeroReviveCD");
    public override int HeroGodTime => Client.System.GetMiscValue<int>("WorldBoss.HeroGodTime");
    public override int TeamReviveCD => Client.System.GetMiscValue<int>("WorldBoss.TeamReviveCD");
    public override int BossFaintTime => Client.System.GetMiscValue<int>("WorldBoss.BossFaintTime");
    public override string MatchRule => "WorldBoss";

    public override SystemFunc? GetFunc() => Client.FuncMgr.GetFunc("WorldBoss");
    public WorldBossData? GetBoss(int id) => bossList.GetValueOrDefault(id);
    public WorldBossInfo? Item(int id) => fieldList.GetValueOrDefault(id);

    public override void InitData(DbAccess db)
    {
        db.Read("WorldBoss", "ID", bossList, row => new(row));
        db.Read("WorldBossField", "ID", fieldList, row => new(row));
        foreach (var row in db.Rows("WorldBossBuff"))
        {
            // The pill is the same object that the item module holds, so its stock is shared. The
            // ID must belong to an item that was created as a BossBuff, or the cast or the next
            // line throws.
            var buff = (BossBuff)Client.Item.Item((int)row.GetValue("ID"))!;
            buff.InitData(row);
            buffList.Add(buff.ID, buff);
        }
        // Runs after the bosses are read, because an unknown ID throws here. Row order matters:
        // GetNowReward takes the first reward whose Ranking reaches the player's place, so with
        // rows 1, 3 and 10, place 2 is paid by row 3.
        foreach (var row in db.Rows("WorldBossReward")) bossList[(int)row.GetValue("ID")].AddReward(row);
        ResolveFieldTimeLine();
        Client.DataPack.RegisterRPC("WorldBoss.OnDamage", OnDamageChange);
        Client.DataPack.RegisterRPC("WorldBoss.OnRankingChange", OnRankingChange);
        Client.DataPack.RegisterRPC("WorldBoss.OnLeaderChange", OnLeaderChange);
    }

    public override void ResetInfo()
    {
        Team = null;
        WorldBossBoard.ShowWorldBossInfo = null;
        foreach (var field in fieldList.Values) field.ResetInfo();
    }

    public override void ResetData()
    {
        base.ResetData();
        bossList.Clear();
        fieldList.Clear();
        FirstField = null;
    }

    /// <summary>Links the fields by their opening times. The line doesn't wrap round.</summary>
    public void ResolveFieldTimeLine()
    {
        List<WorldBossInfo> line = [.. fieldList.Values.OrderBy(field => field.OpenTime)];
        foreach (var (index, field) in line.Index())
        {
            // ElementAtOrDefault gives null for index -1 and past the end, so the first field has
            // no PrevField and the last no NextField.
            field.PrevField = line.ElementAtOrDefault(index - 1);
            field.NextField = line.ElementAtOrDefault(index + 1);
        }
        FirstField = line.FirstOrDefault();
    }

    /// <summary>The open field, or else the next to open, which may be next week's first.</summary>
    public WorldBossInfo? GetCurrentField()
    {
        long now = Client.System.TicksSiceWeek;
        // Takes the first field that hasn't closed. With fields closing at 100 and 200, a time of
        // 150 gives the second, and 250 runs off the line and falls back to the first. The result
        // is null when there are no fields.
        for (var field = FirstField; field is not null; field = field.NextField)
            if (now < field.CloseTime) return field;
        return FirstField;
    }

    public override void GetTeam(Action<bool>? onDone)
    {
        // Once a team is held, the answer comes at once and without a request.
        if (Team is not null) onDone?.Invoke(true);
        else Client.DataPack.Request("WorldBoss", "GetTeam", null, reply => (Team ??= new TeamInfo { HerosLimit = 0 }).LoadOwnHero(reply[0].AsArray()), onDone);
    }

    /// <summary>
    /// Team is changed in the reply, not when the request is sent, so until then readers see the
    /// old one.
    /// </summary>
    public override void SetTeam(TeamInfo team, Action<bool>? onDone) =>
        Client.DataPack.Request("WorldBoss", "SetTeam", [team.ToIDArray()], _ => team.ApplyTo(Team ??= new TeamInfo()), onDone);

    /// <summary>
    /// A message for a field that isn't in the table is dropped.
    /// </summary>
    public void OnDamageChange(JArray args) => Item(args[0].AsInt())?.OnDamageChange(args);
    public void OnRankingChange(JArray args) => Item(args[0].AsInt())?.OnRankingChange(args);
    public void OnLeaderChange(JArray args) => Item(args[0].AsInt())?.OnLeaderChange(args);
}
