/*
 * Keeps each guild's log in a Chronicle under the guild's id. Note is the one writer; GetEventLog
 * gives the entries to the client, and LastDeed helps LastSeen date a resident's last visit.
 */
namespace LocalServer.Modules;

using System.Text.Json;
using System.Text.Json.Nodes;
using LocalServer.Game;

internal sealed partial class Guild
{
    private const int LogLength = 100;

    /// <summary>The building whose level is the guild's.</summary>
    private const int MainHall = 1;

    /// <summary>
    /// Entries are serialized with these numbers, so new deeds mustn't shift them. ChangeName is
    /// 14, and 15 is skipped.
    /// </summary>
    private enum Deed
    {
        Create = 1, ChangeNotice, ChangeSetting, MemberEnter, AcceptMember, DutyChange, MemberLeave, KickoutMember, ChangeMaster, GetReward, AddExp,
        LevelUp, ApplyMaster, ChangeName, ChangeInvition = 16,
    }

    /// <summary>As the client reads it.</summary>
    private sealed record Entry(Deed Type, long Time, string Executor = "", string Player = "")
    {
        public GuildDuty Duty { get; init; }
        public long Exp { get; init; }
        public int Build { get; init; }
        public int Level { get; init; }
    }

    private sealed class Chronicle
    {
        /// <summary>The newest first.</summary>
        public List<Entry> Entries { get; set; } = [];
    }

    /// <summary>
    /// The log exists for every guild, since Found notes its creation.
    /// </summary>
    public JsonArray GetEventLog(Player me) => [JsonSerializer.SerializeToNode(World.Read<Chronicle>(Require(me).Id)!.Entries)];

    /// <summary>0 when the log knows of none.</summary>
    private long LastDeed(GuildRecord guild, string name) =>
        World.Read<Chronicle>(guild.Id)?.Entries.Find(entry => entry.Executor == name)?.Time ?? 0;

    private void Note(GuildRecord guild, Entry entry)
    {
        var log = World.Change<Chronicle>(guild.Id);
        // Sorted because Settle notes deeds out of order. The sort is stable, so of equal times
        // the entry just added stands first.
        log.Entries = [.. log.Entries.Prepend(entry).OrderByDescending(each => each.Time).Take(LogLength)];
    }
}
