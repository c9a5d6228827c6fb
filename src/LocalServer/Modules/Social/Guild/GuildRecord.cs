namespace LocalServer.Modules;

internal enum GuildDuty { None, Member, Elder = 5, TempMaster = 9, Master = 10 }

internal enum JoinPolicy { Open, OnRequest, Closed }

/// <summary>A guild of the world. Its log is a record of its own, since this one is read for every member's card.</summary>
internal sealed class GuildRecord
{
    public string Id { get; set; } = "";
    public string Name { get; set; } = "";
    public string Notice { get; set; } = "";

    /// <summary>Null until the master has written one.</summary>
    public string? Invitation { get; set; }
    public int Icon { get; set; }
    public JoinPolicy Policy { get; set; }
    public int RequireLevel { get; set; }
    public int Level { get; set; } = 1;

    /// <summary>A total over all levels.</summary>
    public int Exp { get; set; }
    public Dictionary<string, GuildMember> Members { get; set; } = [];

    /// <summary>Who waits to be let in, and since when.</summary>
    public Dictionary<string, long> Requests { get; set; } = [];

    public string Master => Members.First(member => member.Value.Duty == GuildDuty.Master).Key;
    public IEnumerable<string> Officers => Members.Where(member => member.Value.Duty >= GuildDuty.Elder).Select(member => member.Key);

    public GuildDuty DutyOf(string player) => Members.GetValueOrDefault(player)?.Duty ?? GuildDuty.None;
}

internal sealed class GuildMember
{
    public GuildDuty Duty { get; set; }
    public long Joined { get; set; }

    /// <summary>Null for a resident who looks in every day.</summary>
    public long? LastLogin { get; set; }
}
