namespace LocalServer.Modules;

using System.Text.Json.Nodes;
using LocalServer.Game;

/// <summary>Entering the game and what belongs to no feature. The tokens are checked before these run.</summary>
internal sealed class SystemModule : Module
{
    private const int LongestReport = 200, LongestValues = 100_000;

    private enum CodeState { Success, NotExist, UsedOut, AlreadyUsed }

    public JsonArray Login(Player me) => [me.Snapshot(), Now];

    /// <summary>The client still has its state, and asks for most of what it may have missed. Titles are what it can't ask for.</summary>
    public void ReConnect(Player me) => World.Get<PlayerModule>().RetellRobberies(me);

    public JsonArray TimeStamp(Player me) => [Now];

    /// <summary>Codes stand in a table of the server's own: what each gives, one row an item.</summary>
    public JsonArray UseRewardCode(Player me, string code)
    {
        var rows = Tables["RewardCode"].Where(r => r.Text("Code").Equals(code, StringComparison.OrdinalIgnoreCase)).ToList();
        if (rows.Count == 0) return [(int)CodeState.NotExist, new JsonArray(), new JsonArray()];
        code = rows[0].Text("Code");
        var used = me.Private.Object("Codes");
        if (used.ContainsKey(code)) return [(int)CodeState.AlreadyUsed, new JsonArray(), new JsonArray()];
        used[code] = Now;
        Receipt receipt = new(me);
        foreach (var row in rows)
            receipt.Give(row.Int("ItemID"), row.Int("ItemAmount"));
        return [(int)CodeState.Success, receipt.Lines, receipt.Amounts()];
    }

    /// <summary>A report goes to the log with its grounds. Whether somebody is muted for it is up to who runs the server.</summary>
    [Needs("ReportPlayer")]
    public void ReportPlayer(Player me, Player other, string reason, string message = "")
    {
        Check.That(reason.Length is > 0 and <= LongestReport && message.Length <= LongestReport);
        Check.That(Now >= me.Private.Long("ReportedAt") + Misc.Int("ReportPlayerCD"), "举报过于频繁，请稍后再试！");
        me.Private["ReportedAt"] = Now;
        World.Log($"Player {me.Id} reported player {other.Id}: {Wire.Text(new JsonArray(reason, message))}");
    }

    public void SetScriptValue(Player me, string name, JsonNode? value)
    {
        if (name.Split('.', 2) is not [{ Length: > 0 and < 100 } type, { Length: > 0 and < 100 } key]) throw Refusal.BadRequest;
        var values = me.State.Object("ScriptValue");
        values.Object(type)[key] = value?.DeepClone();
        Check.That(values.ToJsonString().Length <= LongestValues, "脚本数据过多！");
    }

    /// <summary>Nobody is a game master here.</summary>
    public void GM_ResetAll(Player me) => throw new Refusal("没有权限！");
}
