namespace GameClient;

using NorPlugin.Data.Json;

/// <summary>The player who guards a stage, with what his heroes have lost in earlier tries.</summary>
public class ConquestEnemy : Opponent
{
    private const int Places = 6;

    /// <summary>The lost share of life for each place of his team, from 0 to 1.</summary>
    public float[] Damage { get; private set; } = new float[Places];

    public override void InitInfo(JObject json)
    {
        base.InitInfo(json);
        var sent = json["Damage"].OptArray();
        Damage = [.. Enumerable.Range(0, Places).Select(place => sent.Opt(place).OptFloat())];
    }

    public float GetDamage(int heroID) => Damage.ElementAtOrDefault(PlaceOf(heroID));

    public void SetDamage(int heroID, float dam)
    {
        if (PlaceOf(heroID) is >= 0 and var place) Damage[place] = dam;
    }

    public void SetDamage(float dam) => Array.Fill(Damage, dam);

    private int PlaceOf(int heroID) => Team?.Heros.FindIndex(hero => hero?.Data.ID == heroID) ?? -1;
}
