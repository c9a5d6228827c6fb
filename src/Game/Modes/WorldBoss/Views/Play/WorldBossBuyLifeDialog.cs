/*
 * Shows the seconds until the team revives and lets the player pay gems to end the wait.
 * WorldBossPlayBoard activates the host and passes the seconds to ShowTime. Each activation reads
 * the price again and, if the auto button is on, buys without a tap.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>Counts down to the team's revival, and sells it at once.</summary>
public class WorldBossBuyLifeDialog : Component
{
    public Text labTime, labPrice;

    [State] private int shownSeconds;

    protected override void OnEnabled()
    {
        labPrice.Value = $"{WorldBossBoard.ShowWorldBossInfo?.GemReviveCost}";
        if (WorldBossAutoBuyLifeButton.instance is not { isAuto: true }) return;
        TextTip.Show("自动购买复活中...");
        BuyLife();
    }

    public void ShowTime(int seconds)
    {
        if (seconds != shownSeconds)
        {
            shownSeconds = seconds;
            labTime.Value = $"{seconds}";
        }
    }

    public void BuyLife()
    {
        if (WorldBossBoard.ShowWorldBossInfo is not { } field || !UI.Interface.CheckGems(field.GemReviveCost)) return;
        field.GemRevive(success =>
        {
            // The answer may arrive after the board is destroyed, so the host is touched only
            // while this component exists.
            if (!success) TextTip.Show("购买失败");
            else if (this.Exists()) Host.Active = false;
        });
    }
}

/// <summary>While it is on, every revival is bought. It is off in each new fight.</summary>
public class WorldBossAutoBuyLifeButton : Component, IPointerClick
{
    public SceneObject goActive;

    [State] public bool isAuto;

    public static WorldBossAutoBuyLifeButton? instance => Newest.Of<WorldBossAutoBuyLifeButton>();

    public void OnPointerClick(PointerEvent e)
    {
        // The flag flips first and the marker then takes the new value. WorldBossBuyLifeDialog
        // reads the flag when it is enabled, so switching it on during a wait takes effect at the
        // next one.
        if (Client.WorldBoss.GetAutoReviveFunc().CheckUnlocked()) goActive.Active = isAuto = !isAuto;
    }
}
