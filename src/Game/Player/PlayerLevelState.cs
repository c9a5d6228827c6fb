namespace GameClient;

/// <summary>The player's level and what it allows his heroes, at one moment.</summary>
public struct PlayerLevelState
{
    public int Level;
    public int MaxHeroLevel;
}
