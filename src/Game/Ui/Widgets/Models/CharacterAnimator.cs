using Engine;

/// <summary>Lets a shown character perform something else from time to time.</summary>
public class CharacterAnimator : Component
{
    private const float Every = 5;

    public Animator? animator;

    /// <summary>How many performances there are to choose from.</summary>
    public int idleCount = 3;

    protected override void OnEnabled() => this.Repeat(ChangeAnimator, Every, Every);
    protected override void OnDisabled() => this.CancelDelay(nameof(ChangeAnimator));
    protected override void OnStarted() => animator ??= Host.GetBelow<Animator>(hiddenToo: true);

    public void ChangeAnimator() => animator?.SetInteger("IdleNum", Whim.Range(0, idleCount));

    /// <summary>For a clip's event.</summary>
    public void OnIdleEnd() { }
}
