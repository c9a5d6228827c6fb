namespace LocalServer.Modules;

using LocalServer.Game;

internal sealed class Achieve : Module
{
    public void SetAchieveStat(Player me, string key, long value) => me.State.Object("Achieve").Object("Stat").SetStat(key, value);
}
