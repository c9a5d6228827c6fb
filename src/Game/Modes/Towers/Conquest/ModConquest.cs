namespace GameClient;

public class ModConquest : ClientModule
{
    // What each hero has lost so far; those who aren't here are whole.
    private readonly Dictionary<int, float> heroDamage = [];

    /// <summary>The share of his life that a potion gives back to a hero.</summary>
    public float HeroRecoverHealthRatio => Client.System.GetMiscValue<float>("Immortality.recover");

    public override void ResetInfo() => heroDamage.Clear();

    public float GetHeroLife(int heroID) => 1 - heroDamage.GetValueOrDefault(heroID);
    public void SetHeroLife(int heroID, float life) => heroDamage[heroID] = 1 - life;

    /// <summary>Enemies are whole while no conquest is under way.</summary>
    public float GetEnemyLife(int heroID) => 1;
    public void SetEnemyLife(int heroID, float life) { }
}
