/*
 * Runs the jump, landing and show of two leads as a small state machine driven by frames.
 * InitHeros loads both and must come before a presentation, because Present only works on leads
 * that exist. Present picks who is in front, starts both jumps and resets the clock; OnFrame then
 * walks through the steps, lifting the two places and moving the leads between them. On landing a
 * chain of delayed calls, DelayShow and then LoadEffect, lowers the places and adds effects and
 * sound.
 */
namespace GameUI;

using System.Numerics;
using Engine;
using BrsUtility;
using GameClient;

/// <summary>
/// The stage of the first choice: the two leads leap away together and come down changed round, the one who is looked at in
/// front, showing what he can.
/// </summary>
public class ChooseHeroCamera : Component
{
    /// <summary>
    /// Jumping is zero, so it is also the value of a step that was never set.
    /// </summary>
    private enum Step { Showing = -1, Jumping, Landing, Finishing }

    private const float RiseHeight = 100, RiseTime = 2.1f, RiseFrom = 0.4f, ShowShare = 0.95f;
    private const float DownAfter = 0.1f, MaleEffectAfter = 0.03f, FemaleEffectAfter = 0.35f;

    public static ChooseHeroCamera? instance => Newest.Of<ChooseHeroCamera>();

    /// <summary>The places in front and behind.</summary>
    public SceneObject posHero, posBackHero;

    /// <summary>Spawned on landing.</summary>
    public SceneObject[] goShowEffect = [];
    public WindObjcetControler[] winds = [];
    public int[] heroID = [];
    public CameraRotate? cameraRoatate;

    /// <summary>What the camera turns around.</summary>
    public SceneObject? Focus;
    public AudioClip? JumpAudio, LandAudio;

    [State] private CharacterUIShow? nanzhuShow, nvzhuShow;
    [State] private bool needShowAnim, isShowNvzhu;
    [State] private Step step;
    /// <summary>
    /// timeTick counts from the start of the jump and runs on through the show; the other two are
    /// clip lengths in seconds.
    /// </summary>
    [State] private float timeTick, waitForJump, showAnimaTime;
    [State] private Vector3 orignHeroPos0, orignHeroPos1, speed0, speed1;

    /// <summary>A presentation is running.</summary>
    public bool IsShowAnim => needShowAnim;

    private CharacterUIShow? Shown => isShowNvzhu ? nvzhuShow : nanzhuShow;
    private CharacterUIShow? Other => isShowNvzhu ? nanzhuShow : nvzhuShow;

    protected override void OnStarted()
    {
        // While a script runs nothing starts by itself; ChooseHeroBoard can call InitHeros and
        // ShowNanzhu later.
        if (Client.Script.IsScriptRunning) return;
        InitHeros(true);
        ShowNanzhu();
    }

    public void InitHeros(bool isShow)
    {
        // The resting positions are read before the first lead exists. Reading them again during a
        // leap would make the raised height the new ground.
        if (!nanzhuShow.Exists())
        {
            orignHeroPos0 = posHero.Position;
            orignHeroPos1 = posBackHero.Position;
        }
        nanzhuShow = Load(nanzhuShow, 0);
        nvzhuShow = Load(nvzhuShow, 1);
        nanzhuShow.SetShown(isShow);
        nvzhuShow.SetShown(isShow);
    }

    private CharacterUIShow? Load(CharacterUIShow? known, int index)
    {
        // A lead already loaded is reused, so repeated InitHeros calls make no second model. An
        // index past heroID or an id without data gives null.
        if (known.Exists()) return known;
        if (index >= heroID.Length || Client.Hero.GetBaseData(heroID[index]) is not { } hero) return null;
        return UI.Ins.LoadGameObject(posBackHero, "hero/" + hero.Prefab) is { } made ? CharacterUIShow.SetPrefabToUIShow(made) : null;
    }

    public void ShowNanzhu() => Present(isFemale: false);
    public void ShowNvzhu() => Present(isFemale: true);

    private void Present(bool isFemale)
    {
        // Set first, since Shown, Other and the clip lengths below all depend on it.
        isShowNvzhu = isFemale;
        if (cameraRoatate.Exists()) cameraRoatate.iCharacterUIShow = Shown;
        Shown?.PlayJumpAnim();
        Other?.StopShowAnim();
        Other?.PlayJumpAnim();
        showAnimaTime = GetShowAnimatorTime("show");
        waitForJump = GetShowAnimatorTime("jump");
        AudioController.Instance?.PlayGameSfx(JumpAudio);
        needShowAnim = true;
        step = Step.Jumping;
        timeTick = 0;
    }

    /// <summary>Seconds of a clip of the one who is presented.</summary>
    public float GetShowAnimatorTime(string animaName) => Shown?.Animator.Find(animaName)?.Length ?? 0;

    protected override void OnFrame()
    {
        if (!needShowAnim) return;
        switch (step)
        {
            case Step.Jumping:
                // With a jump of 1 s and a show of 2 s, the rise begins after 0.4 s, landing
                // follows after 1 s and the show ends after 1 + 0.95 * 2 = 2.9 s.
                if (timeTick > RiseFrom * waitForJump) MoveOutCamera(true);
                if (timeTick > waitForJump) step = Step.Landing;
                break;
            case Step.Landing:
                // Both places are still raised here, so the leads swap out of their old spots up
                // there and come down when DelayShow resets the places.
                Place(Shown, posHero);
                Place(Other, posBackHero);
                Shown?.PlayShowAnim();
                this.Delay(DelayShow, DownAfter);
                step = Step.Showing;
                break;
            case Step.Showing when timeTick > waitForJump + ShowShare * showAnimaTime:
                step = Step.Finishing;
                break;
            case Step.Finishing:
                Shown?.StopShowAnim();
                needShowAnim = false;
                step = Step.Jumping;
                timeTick = 0;
                // Returning skips the addition below, so the clock stays at zero.
                return;
        }
        timeTick += Clock.RealDelta;
    }

    private static void Place(CharacterUIShow? hero, SceneObject place)
    {
        if (!hero.Exists()) return;
        hero.Host.SetParent(place, keepWorld: false);
        hero.Host.LocalPosition = Vector3.Zero;
        hero.Host.LocalScale = Vector3.One;
        hero.StopJumpAnim();
    }

    /// <summary>Carries both places up, a step each frame, or puts them back at once.</summary>
    public void MoveOutCamera(bool isMoveOut)
    {
        if (!isMoveOut)
        {
            posHero.Position = orignHeroPos0;
            posBackHero.Position = orignHeroPos1;
            // Clearing the damping speeds lets the next rise start from rest.
            speed0 = speed1 = Vector3.Zero;
            return;
        }
        var up = new Vector3(0, RiseHeight, 0);
        posHero.Position = Smoothing.Damp(posHero.Position, orignHeroPos0 + up, ref speed0, RiseTime, Clock.Delta);
        posBackHero.Position = Smoothing.Damp(posBackHero.Position, orignHeroPos1 + up, ref speed1, RiseTime, Clock.Delta);
    }

    public void DelayShow()
    {
        MoveOutCamera(false);
        this.Delay(LoadEffect, isShowNvzhu ? FemaleEffectAfter : MaleEffectAfter);
    }

    public void LoadEffect()
    {
        // Uses the place's position after DelayShow has lowered it, so effects appear on the
        // ground.
        foreach (var effect in goShowEffect) Pool.GetPool("effect").Spawn(effect, posHero.Position);
        foreach (var wind in winds) wind.Play();
        AudioController.Instance?.PlayGameSfx(LandAudio);
    }
}
