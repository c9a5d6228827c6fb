namespace LocalServer.Modules;

using System.Text.Json.Nodes;
using LocalServer.Game;

/// <summary>Achievements are tasks like the others, with routes of their own.</summary>
internal sealed class Achieve : Module
{
    public void SetAchieveStat(Player me, string key, long value) => TaskModule.Book(me, TaskMode.Achievement).Object("Stat").SetStat(key, value);

    public JsonArray GetAchieveReward(Player me, int id) => World.Get<TaskModule>().Claim(me, id, TaskMode.Achievement);
}
