using System.Numerics;
using Engine;

/// <summary>
/// A character as he is shown outside of fights. Every character template carries one, switched off; switched on it makes a
/// mere figure of him, who performs when asked and stands in between.
/// </summary>
public class CharacterUIShow : CharacterCom
{
    private const string Idle = "idle", Death = "death";

    /// <summary>Where the stage's camera stands to see him, from the stage; 0 for its usual place.</summary>
    public Vector3 offset, createOffset;

    /// <summary>How he stands on the stage.</summary>
    public Vector3 angle;

    /// <summary>Where and how he stands as a speaker.</summary>
    public Vector3 storyOffset, storyRotate;
    public Component[] BehavioursToDisable = [];
    public SceneObject[] GameObjectsToDisable = [];

    /// <summary>The clips he performs by turns.</summary>
    public string[] show = ["show"];

    [State] public bool isUIShow { get; private set; }

    public Animator Animator => characterState.animator;

    /// <summary>Makes a figure to show of a character's live copy.</summary>
    public static CharacterUIShow? SetPrefabToUIShow(SceneObject model)
    {
        if (model.Get<CharacterUIShow>() is not { } shown)
        {
            model.LogError("no character ui show in this gameobject,are you try to set a monster to ui show,or you forget add uishow to this hero");
            return null;
        }
        shown.IsEnabled = true;
        shown.characterControl.DisableAgent();
        shown.characterHealth.hud.IsEnabled = false;
        shown.characterAttack.alwaysFinishAttack = true;
        model.SetLayerBelow(LayerNames.Find("uiHero"));
        shown.Animator.realTime = true;
        shown.Animator.Advance(0);
        return shown;
    }

    protected override void OnEnabled()
    {
        isUIShow = true;
        foreach (var behaviour in BehavioursToDisable) behaviour.IsEnabled = false;
        foreach (var o in GameObjectsToDisable) o.Active = false;
        for (int i = 0; i < show.Length; i++) Animator.Assign(i == 0 ? Idle : Idle + (i + 1), characterState.ClipOf(show[i]));
        if (this.Get<CharacterAnimator>() is { } variety)
        {
            variety.idleCount = show.Length;
            variety.IsEnabled = true;
        }
    }

    protected override void OnStarted() => characterState.animatorCheckEnd?.OnAnimatorStateEnd += OnAnimatorStateEnd;

    private void OnAnimatorStateEnd(string state, Clip clip)
    {
        if (state == Death) Animator.CrossFade("stand", 0.2f);
        else if (SlotStates.IsSkill(state)) Animator.SetBool(state, false);
    }

    public void PlayIdleAnim() => Animator.SetBool(Idle, true);

    public void PlayIdleAnimWithAudio()
    {
        PlayIdleAnim();
        PlayAudio(CharacterVoiceType.show01);
    }

    public void PlayShowAnim()
    {
        Animator.SetBool("show", true);
        PlayAudio(CharacterVoiceType.voice2);
    }

    public void PlayShowAnimWithAudio()
    {
        PlayShowAnim();
        PlayAudio(CharacterVoiceType.show01);
    }

    public void StopShowAnim() => Animator.SetBool("show", false);
    public void PlayJumpAnim() => Animator.SetBool("jump", true);
    public void StopJumpAnim() => Animator.SetBool("jump", false);

    public void PlaySkillAnim(int index) => Animator.SetBool(SlotStates.Skill(index), true);

    public void PlayDeathAnim()
    {
        if (characterState.IsCurrentState(CharacterFSM.State.Idle)) Animator.CrossFade(Death, 0.1f);
    }

    public void PlayAudio(CharacterVoiceType type) => characterVoice.PlayVoice(type, inGame: false);

    /// <summary>What a newly gained hero says.</summary>
    public static void PlayObtainAudio(string heroPrefabName) => Say(heroPrefabName, CharacterVoiceType.voice1);

    public static void PlayChooseAudio(string heroPrefabName) => Say(heroPrefabName, CharacterVoiceType.open01);

    private static void Say(string hero, CharacterVoiceType type) => UResources.Load<SceneObject>("hero/" + hero)?.Get<CharacterUIShow>()?.PlayAudio(type);
}
