namespace GameClient;

public class ModImmortalTask : ClientModule
{
    /// <summary>Whether a hero is away on a task; nobody is before there are any.</summary>
    public bool IsWorkingHero(int heroId) => false;
}
