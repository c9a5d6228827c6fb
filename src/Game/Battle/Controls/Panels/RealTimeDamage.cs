/*
 * Waits until a boss is hurt, then binds one row to each hero of the team and ranks the rows anew
 * in each frame. The list only sorts the rows and hands them their rank, the total and the
 * leader's damage; each row reads its own record and moves its own bar. Enabling the component
 * hides it again and starts the wait over.
 */
namespace GameUI;

using Engine;
using Game;
using GameClient;

/// <summary>
/// The heroes in the order of the damage they have dealt, from the moment the boss is first hurt. A mode with another team or
/// other records derives from it.
/// </summary>
public class RealTimeDamage : Component
{
    public SceneObject goTitle, goContent;

    /// <summary>One for each place of the team.</summary>
    public RealTimeDamageItem[] items;

    [State] private readonly List<RealTimeDamageItem> realItems = [];
    [State] private bool hasDamage;

    protected virtual TeamInfo? Team => Client.Campaign.Team;
    protected virtual List<HeroDamageStatis> Records => UIInterface.MineDamageStatis;

    protected virtual bool IsBossHurt =>
        Enemy.enemies.Exists(static enemy => enemy.Exists() && enemy.enemyDef.BossType == BossType.Elite
            && enemy.characterHealth.HP < enemy.characterHealth.HPMax);

    protected override void OnEnabled() => goTitle.Active = goContent.Active = hasDamage = false;

    protected override void OnFrame()
    {
        if (hasDamage) RefreshRanking();
        else if (IsBossHurt) StartDamage();
    }

    public void StartDamage()
    {
        goTitle.Active = goContent.Active = hasDamage = true;
        // Rows of an earlier start must go first, as the count of this list also serves as the
        // next rank. With places 0 and 2 taken, their heroes begin at ranks 0 and 1.
        realItems.Clear();
        foreach (var (slot, row) in items.Index())
        {
            var hero = Team?.GetHero(slot);
            row.SetData(hero, Records.Find(record => record.Hero.Data.ID == hero?.Data.ID), realItems.Count);
            if (hero is not null) realItems.Add(row);
        }
        RefreshRanking();
    }

    public void RefreshRanking()
    {
        // Most damage comes first. Fractions are cut off, so 100.9 and 100.2 are a tie, which the
        // higher ID wins; without that second key, tied rows could swap places from one sort to
        // the next.
        realItems.Sort(static (a, b) => ((long)b.Damage, b.HeroID).CompareTo(((long)a.Damage, a.HeroID)));
        float total = 0;
        foreach (var row in realItems) total += row.Damage;
        for (int rank = 0; rank < realItems.Count; rank++)
        {
            realItems[rank].SetRanking(rank);
            realItems[rank].ShowDamage(total, realItems[0].Damage);
        }
    }
}

/// <summary>
/// One row of the ranking, which holds on to the hero's record and so shows its damage as it grows.
/// SetData must give it a hero before SetRanking is called, since that reads his name.
/// </summary>
public class RealTimeDamageItem : Component
{
    private const float EaseShare = 0.15f;

    public Slider slider;
    public Text txtName, txtDamage;

    [State] private HeroInfo? heroInfo;
    [State] private HeroDamageStatis? info;
    [State] private int ranking;
    [State] private float shownTotal, goal;

    public int HeroID => heroInfo?.Data.ID ?? 0;
    public float Damage => info?.Damage ?? 0;

    public void SetData(HeroInfo? hero, HeroDamageStatis? record, int rank)
    {
        heroInfo = hero;
        info = record;
        Host.Active = hero is not null;
        if (hero is null) return;
        // No rank is -1, so the SetRanking below gets past its check and writes the name even for
        // rank 0.
        ranking = -1;
        shownTotal = 0;
        goal = 0;
        slider.Value = 0;
        txtDamage.Value = "0(0.00%)";
        SetRanking(rank);
    }

    public void SetRanking(int rank)
    {
        if (rank == ranking) return;
        Host.SiblingIndex = ranking = rank;
        txtName.Value = $"{rank + 1}、{heroInfo!.Data.Data.Name}";
    }

    /// <param name="most">The leader's damage, which fills the bar.</param>
    public void ShowDamage(float total, float most)
    {
        // A row without damage keeps its zero text, which also avoids dividing by a total of 0.
        // The total is compared, not the row's own damage, because the percentage shifts when
        // anybody hits.
        if (Damage <= 0 || total == shownTotal) return;
        shownTotal = total;
        // With 300 of a total of 1200 and a leader at 600, the bar goes to 0.5 while the text says
        // 25.0%.
        goal = Damage / most;
        txtDamage.Value = $"{CommonUtil.GetAbbreviatedNumber((int)Damage)}({Damage * 100 / total:#0.0}%)";
    }

    /// <summary>The leader's bar is full at once, the others follow.</summary>
    protected override void OnFrame() =>
        slider.Value = ranking == 0 ? goal : Smoothing.Towards(Smoothing.Blend(slider.Value, goal, EaseShare), goal, 1e-5f);
}
