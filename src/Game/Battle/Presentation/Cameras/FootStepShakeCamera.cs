/*
 * Turns the footstep calls of a character into a sound and a camera shake; each entry point hands
 * StepIn the state in which its step counts.
 */
using System.Numerics;
using Engine;
using Game;

/// <summary>A giant's steps are heard, and shake the picture. His clips call it.</summary>
public class FootStepShakeCamera : Component
{
    [Own] public CharacterState characterState;
    public AudioClip? footStepAudio;
    public float volume = 1;
    public int numberOfShakes = 3;
    public Vector3 shakeAmount = new(0.2f), rotationAmount;
    public float distance = 0.25f, speed = 50, decay = 0.2f;

    public void OnFootStep() => StepIn(CharacterFSM.State.Run);
    public void OnFootStepInSkill() => StepIn(CharacterFSM.State.Skill);

    private void StepIn(CharacterFSM.State state)
    {
        // A call that comes after the character has left that state is dropped, sound and shake
        // alike.
        if (!GameManager.ins.Exists() || !characterState.IsCurrentState(state)) return;
        // IsShow holds back only the sound.
        if (footStepAudio is not null && GameManager.ins.IsShow) this.Get<AudioSource>()?.PlayOnce(footStepAudio, volume);
        CameraShake.Shake(numberOfShakes, shakeAmount, rotationAmount, distance, speed, decay);
    }
}
