/*
 * Switches the jump and show flags of the figure's animator, which is looked up below the host on
 * first use and then kept.
 */
using Engine;

/// <summary>A hero as he is shown outside of fights.</summary>
public class CharacterUIShow : Component
{
    [State] private Animator? animator;

    public Animator Animator => animator ??= Host.GetBelow<Animator>(hiddenToo: true)!;

    public void PlayJumpAnim() => Animator.SetBool("jump", true);
    public void StopJumpAnim() => Animator.SetBool("jump", false);
    public void PlayShowAnim() => Animator.SetBool("show", true);
    public void StopShowAnim() => Animator.SetBool("show", false);
}
