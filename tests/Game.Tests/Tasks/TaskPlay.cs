/*
 * Holds the steps shared by the task tests: logging in, raising events, clearing a map and waiting
 * for a claim. The methods return only when the client or the server has caught up, so a test can
 * check the result on its next line. Raise only sends its event, and LocalCounters keeps task
 * counters in a dictionary with no server behind it.
 */
namespace Tests.Tasks;

using GameClient;

/// <summary>What the tests of tasks do again and again.</summary>
internal static class TaskPlay
{
    public static GameHost LoggedIn(int level)
    {
        var game = new GameHost();
        game.Begin(level, LocalServer.Population.None);
        game.Login();
        GameUI.MainUI.Show();
        return game;
    }

    public static void Raise(EventEnum type, params object?[] args) => Client.EventMgr.SendEvent(type, args);

    public static void LoginAgain(this GameHost game)
    {
        // Lets the requests under way finish before the restart, so that the new login finds what
        // they saved.
        game.WaitForAnswers();
        game.Restart();
        game.Login();
        GameUI.MainUI.Show();
    }

    /// <summary>Both sides learn that a boss is beaten, without the fight.</summary>
    public static void Clear(this GameHost game, int map)
    {
        // Writes the saved state, creating the campaign entry if it is missing. The client's own
        // copy is set next, before the event, so that whoever hears of the win already reads the
        // new level.
        game.Edit(state => (state["Campaign"] ??= new System.Text.Json.Nodes.JsonObject())["ClearLevel"] = map);
        Client.Campaign.ClearLevel = map;
        Raise(EventEnum.Game_Campaign_Win, map, 0, 3, false, false);
        game.WaitForAnswers();
    }

    public static bool Claim(this GameHost game, Action<Action<bool, List<RewardItemInfo>?>> getReward)
    {
        // Null means that no answer has come yet, which keeps a refusal (false) apart from
        // waiting.
        bool? outcome = null;
        getReward((success, _) => outcome = success);
        game.Until(() => outcome is not null);
        return outcome!.Value;
    }
}

/// <summary>Counters that stay on the client.</summary>
internal sealed class LocalCounters : ITaskStat
{
    public Dictionary<string, long> Root { get; } = [];
    public void SetStat(string key, long value) => Root[key] = value;
    /// <summary>
    /// A key that was never set gives 0, not null, because the dictionary's values are plain
    /// numbers.
    /// </summary>
    public long? GetStat(string key) => Root.GetValueOrDefault(key);
}
