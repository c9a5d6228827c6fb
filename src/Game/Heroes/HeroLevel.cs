namespace GameClient;

using Engine;

/// <summary>A hero's level, which never passes the player's own but for the first ten.</summary>
public class HeroLevel(int level, int exp) : LevelModel(level, exp)
{
    public override int GetExpByLevel(int level)
    {
        if (Client.Hero.LevelExp.TryGetValue(level, out var exp)) return exp;
        Log.Error($"Hero level {level} not exist!");
        return 0;
    }

    public override int MaxLevel => Client.Me.MaxHeroLevel;
}
