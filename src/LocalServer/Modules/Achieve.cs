/*
 * Stores an achievement counter under Achieve/Stat in the player's state.
 */
namespace LocalServer.Modules;

using LocalServer.Game;

sealed class Achieve : Module
{
    public void SetAchieveStat(Player me, string key, long value) => me.State.Object("Achieve").Object("Stat").SetStat(key, value);
}
