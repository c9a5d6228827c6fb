/*
 * Shows the stamina against its maximum, with a floating text for what idling restores. The
 * numbers are refreshed on enabling, on Player_StaminaChange and at each gain. OnFrame times the
 * gains by its own countdown of RestoreTime and starts the tweens; the end of tweAlpha hides the
 * text again.
 */
using Engine;
using GameClient;
using GameUI;

/// <summary>The player's stamina, wherever it matters, with the way to more.</summary>
public class ShowStamina : Component
{
    public Text txtStaminaValue;

    /// <summary>What idling has brought, floating up.</summary>
    public Text addText;
    public TweenPosition twePos;
    public TweenCanvasGroupAlpha tweAlpha;
    public TweenScale tweAddScale;

    [State] private Countdown gain;
    [State] private long _staminaValue = -1;

    private static Stamina Stamina => Client.Me.Stamina;

    public long StaminaValue
    {
        get => _staminaValue;
        // Doesn't skip an equal value, because the text also holds the maximum: 80 / 100 has to
        // become 80 / 110.
        set
        {
            _staminaValue = value;
            txtStaminaValue.Value = $"{value} / {Stamina.MaxValue}";
        }
    }

    protected override void OnEnabled()
    {
        RefreshStamina();
        this.ListenWhileShown(OnStaminaChange, EventEnum.Player_StaminaChange);
    }

    /// <summary>The first gain shows at once.</summary>
    protected override void OnStarted() => gain = new(0);

    protected override void OnFrame()
    {
        if (!gain.IsDue()) return;
        // Restarted before the check for a full bar, so that at the maximum the next look comes
        // after a RestoreTime and not on the next frame.
        gain = new(Stamina.RestoreTime);
        if (Stamina.IsReachMax) return;
        RefreshStamina();
        addText.Value = $"+{Stamina.RestoreValue}";
        addText.Host.Active = true;
        tweAlpha.SetOnFinished(FinishAddStamina);
        foreach (var tween in (Tween[])[twePos, tweAlpha, tweAddScale])
        {
            // The last gain left the tweens at their end, so they are rewound before playing.
            tween.ResetToBeginning();
            tween.PlayForward();
        }
    }

    public void FinishAddStamina() => addText.Host.Active = false;

    public void RefreshStamina() => UpdateStamina(Stamina.NowValue);

    /// <summary>Also when only the maximum has changed.</summary>
    public void UpdateStamina(long value) => StaminaValue = value;

    private void OnStaminaChange(EventEnum type, object?[] args) => RefreshStamina();

    public void ShowStaminaDialog() => BuyStaminaDialog.Show();
    public void ShowPotions() => StaminaUpDialog.Show();
}
