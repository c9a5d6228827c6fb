/*
 * Feeds two live panels of the fight. The damage panel overrides what its base class reads, taking
 * the records from the boss of the running room and an empty list when there is none. The rank
 * panel ticks once a second, requests the field's leaders when its countdown runs out, and hands
 * each row its leader and the rows' total.
 */
namespace GameUI;

using Engine;
using Game;
using GameClient;

/// <summary>The player's heroes by what they have dealt in this room.</summary>
public class WorldBossRealTimeDamage : RealTimeDamage
{
    protected override TeamInfo? Team => Client.WorldBoss.Team;
    protected override List<HeroDamageStatis> Records => GameModeFakeWorldBoss.Ins?.Boss?.HeroDamgeInfo.HeroDamageStatises ?? [];
    protected override bool IsBossHurt => GameModeFakeWorldBoss.Ins is { Boss: not null, MinePlayer.CurrentHeros.Count: > 0 };
}

/// <summary>The field's leaders, fetched anew every few seconds. It can't be seen while there are none.</summary>
public class WorldBossRealTimePlayerRank : Component
{
    private const int RefreshSeconds = 5;

    public WorldBossRealTimeRankItem[] items;
    public Text txtTime;
    [Own] public CanvasGroup canvasGroup;

    [State] private int timeCount;

    protected override void OnEnabled()
    {
        // Hidden by alpha, not by deactivation, because OnDisabled cancels the repeat that would
        // bring it back.
        canvasGroup.alpha = 0;
        timeCount = 0;
        this.Repeat(RefreshTime, 0, 1);
    }

    protected override void OnDisabled() => this.CancelDelay();

    private void RefreshTime()
    {
        // From 0 the first tick gives -1 and refreshes at once, setting 5. The label then runs 5,
        // 4, 3, 2, 1, and the tick that reaches 0 refreshes again, so 0 is not shown.
        if (--timeCount <= 0) RefreshRank();
        txtTime.Value = $"{timeCount}s";
    }

    private void RefreshRank()
    {
        timeCount = RefreshSeconds;
        if (WorldBossBoard.ShowWorldBossInfo is not { } field) return;
        field.UpdateLeader(success =>
        {
            if (!success || !this.Exists()) return;
            // Sums the visible rows, so bars are shares of these: 600, 300 and 100 fill 0.6, 0.3
            // and 0.1.
            long allDamage = field.Leader.Take(items.Length).Sum(leader => leader.TotalDamage);
            canvasGroup.alpha = field.Leader.Count > 0 ? 1 : 0;
            foreach (var (place, row) in items.Index()) row.SetData(field.Leader.ElementAtOrDefault(place), allDamage);
        });
    }
}

[UiElement]
public class WorldBossRealTimeRankItem : Component
{
    private const long LongestInFull = 999_999;

    public Slider slider;
    public Text txtName, txtDamage;

    /// <param name="allDamage">The damage of all rows, which would fill the bar.</param>
    public void SetData(BossLeaderPlayer? leader, long allDamage)
    {
        Host.Active = leader is not null;
        if (leader is null) return;
        txtName.Value = $"{leader.Ranking}、{leader.Nickname}";
        txtDamage.Value = leader.TotalDamage <= LongestInFull ? $"{leader.TotalDamage}" : CommonUtil.GetAbbreviatedNumber(leader.TotalDamage);
        // A total of zero gives an empty bar instead of a division by zero.
        slider.Value = allDamage > 0 ? (float)leader.TotalDamage / allDamage : 0;
    }
}
