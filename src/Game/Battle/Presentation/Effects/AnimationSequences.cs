/*
 * Starts motions at their time. AnimationDelay and AnimatorPlayer switch their motions off on
 * creation and run a routine from OnStarted that switches each on when its turn comes: the first
 * by groups with set times, the second by single pairs after random pauses.
 * PauseAnimatorWhenInvisiable works apart from them, frame by frame.
 */
using System.Collections;
using Engine;
using Vesk;

[Record]
public class DelayPart
{
    public MotionPlayer[] animations = [];
    public float time;
}

/// <summary>Plays groups of motions one after another, once.</summary>
public class AnimationDelay : Component
{
    public DelayPart[] animations = [];

    /// <summary>A group is hidden when its time is over.</summary>
    public bool DisableWhenEnd;
    public float timeBefore = 1;

    protected override void OnCreated()
    {
        foreach (var motion in animations.SelectMany(step => step.animations)) motion.IsEnabled = false;
    }

    protected override void OnStarted() => this.StartRoutine(Play());

    private IEnumerator Play()
    {
        yield return Wait.Seconds(timeBefore);
        foreach (var step in animations)
        {
            foreach (var motion in step.animations)
            {
                motion.IsEnabled = true;
                motion.Play();
            }
            // The time runs from the start of the group: with timeBefore 1 and times 2 and 3,
            // groups start at 1 and 3, and the last ends at 6.
            yield return Wait.Seconds(step.time);
            if (!DisableWhenEnd) continue;
            foreach (var motion in step.animations) motion.Host.Active = false;
        }
    }
}

[Record]
public class AnimAndAudioObject
{
    public MotionPlayer animatonObject;
    public AudioSource audioSourceObject;
}

/// <summary>Plays each of some motions once with its sound, in any order and after pauses of any length.</summary>
public class AnimatorPlayer : Component
{
    public AnimAndAudioObject[] AaAobjects = [];
    public float minTime = 1, maxTime = 10;

    [State] private int lastIndex = -1;

    protected override void OnCreated()
    {
        AaAobjects.Unset();
        foreach (var pair in AaAobjects) pair.animatonObject.IsEnabled = pair.audioSourceObject.IsEnabled = false;
    }

    protected override void OnStarted() => this.StartRoutine(Play());

    private IEnumerator Play()
    {
        while (lastIndex < AaAobjects.Length)
        {
            yield return Wait.Seconds(Dice.Range(minTime, maxTime));
            PlayNext();
        }
    }

    public void PlayNext()
    {
        // The index starts at -1 and moves before the check: of three pairs it plays 0, 1 and 2,
        // and a fourth call makes it 3, which ends the loop in Play.
        if (++lastIndex >= AaAobjects.Length) return;
        var (motion, sound) = (AaAobjects[lastIndex].animatonObject, AaAobjects[lastIndex].audioSourceObject);
        motion.IsEnabled = sound.IsEnabled = true;
        motion.Play();
        sound.Play();
        // Hidden once the clip's length is over, or after a delay of 0 if there is no clip.
        motion.Delay(() => motion.Host.Active = false, motion.clip?.Length ?? 0);
    }
}

/// <summary>A figure moves only while a camera sees it.</summary>
public class PauseAnimatorWhenInvisiable : Component
{
    [Own] public Animator animator;
    [Own] public Renderer renderer;

    /// <summary>
    /// Set anew each frame, so switching the animator elsewhere doesn't last.
    /// </summary>
    protected override void OnFrame() => animator.IsEnabled = renderer.IsSeen;
}
