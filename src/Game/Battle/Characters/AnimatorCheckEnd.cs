using Engine;

/// <summary>Tells when a clip is as good as over: once for each start, also of a clip that loops.</summary>
public class AnimatorCheckEnd : Component
{
    private const float Over = 0.9f;

    public Animator? animator;
    [State] private int reported = -1;

    /// <summary>With the animator's state and its clip.</summary>
    public event Action<string, Clip>? OnAnimatorStateEnd;

    protected override void OnStarted() => animator ??= this.Get<Animator>();

    protected override void OnFrame()
    {
        if (animator is not { NormalizedTime: >= Over, Clip: { } clip } || animator.Starts == reported) return;
        reported = animator.Starts;
        OnAnimatorStateEnd?.Invoke(animator.State, clip);
    }
}
