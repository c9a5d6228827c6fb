using Engine;

/// <summary>Makes a boss of an enemy: he gets a bar on the screen, and nothing stuns or pushes him.</summary>
public class Boss : CharacterCom
{
    /// <summary>By their numbers: the first enemies are drawn large already, the later ones grow when they lead.</summary>
    private const int FirstEnemy = 9001, FirstGrowing = 9019;

    private static List<Boss>? all;

    public static Action? OnBossComAdd;

    [State] public Enemy EnmeyCom;

    /// <summary>The living ones, oldest first.</summary>
    public static List<Boss> bossList => all ??= [];

    protected override void OnCreated()
    {
        base.OnCreated();
        if (characterState.heroInfo.Data.ID is >= FirstEnemy and var id) characterRenderer.BodyScale.SetUniformLocalScale(id >= FirstGrowing ? 1.5f : 0.8f);
        this.Get<CharacterSize>()?.Fit();
        characterHealth.doDeath += _ => bossList.Remove(this);
        bossList.Add(this);
        Game.BuffImmunityControl.ImmunityControl(this, -1, null, 0);
    }

    protected override void OnDestroyed() => bossList.Remove(this);
}
