/// <summary>Ends the little performance that a standing character may be asked for.</summary>
public class CharacterIdle : CharacterCom
{
    private const string Flag = "idle";

    public string standClip = "stand", idleClip = "idle";

    protected override void OnCreated()
    {
        base.OnCreated();
        characterState.doIdleEnd += OnIdleEndManual;
    }

    public void OnIdleEndManual()
    {
        // Once he has left Idle, the end of the performance no longer touches the flag.
        if (characterState.IsCurrentState(CharacterFSM.State.Idle)) characterState.animator.SetBool(Flag, false);
    }

    public void StopIdle()
    {
        var animator = characterState.animator;
        // With the flag down there is no performance to stop, and Play would cut into whatever
        // clip is running.
        if (!animator.GetBool(Flag)) return;
        animator.SetBool(Flag, false);
        animator.Play("stand");
    }
}
