namespace GameUI;

using System.Collections;
using Engine;
using GameClient;

/// <summary>The altar on which a new hero comes out of the light.</summary>
[UiElement]
public class BK_AltarShow : Component
{
    private const float Pause = 0.2f, QuickPause = 1;

    /// <summary>Who can't be loaded mustn't keep the player here.</summary>
    private const float Patience = 5;

    public CharacterRotate characterRotate;
    public SceneObject goBeginEffect, goEndEffect;

    /// <summary>Seconds of light before he appears.</summary>
    public float delayShowHero = 1.2f;

    /// <summary>Null once he has appeared.</summary>
    [State] private BaseHeroData? waiting;
    [State] private Routine? sequence;
    private Action? onStopAnimation;

    public void ShowHero(BaseHeroData hero, Action onDone)
    {
        CloseAltarShow();
        waiting = hero;
        onStopAnimation = onDone;
        goBeginEffect.Active = true;
        sequence = this.StartRoutine(Anim(delayShowHero, Pause));
    }

    /// <summary>A tap while the light still shines.</summary>
    public void ShowEndEffect()
    {
        goBeginEffect.Active = false;
        goEndEffect.Active = true;
        if (waiting is null) return;
        sequence?.Stop();
        sequence = this.StartRoutine(Anim(0, QuickPause));
    }

    public void CloseAltarShow()
    {
        sequence?.Stop();
        characterRotate.HidHero();
        goBeginEffect.Active = goEndEffect.Active = false;
    }

    private IEnumerator Anim(float delay, float pause)
    {
        if (delay > 0) yield return Wait.Seconds(delay);
        characterRotate.ShowSingleHero(waiting!);
        waiting = null;
        for (var end = Clock.GameTime + Patience; !characterRotate.iCharacterUIShow.Exists() && Clock.GameTime < end;) yield return null;
        yield return Wait.Seconds(pause);
        goBeginEffect.Active = false;
        onStopAnimation?.Invoke();
    }
}
