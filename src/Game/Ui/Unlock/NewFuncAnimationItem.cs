namespace GameUI;

using System.Collections;
using System.Numerics;
using Engine;

/// <summary>The icon that flies to the place of a new function.</summary>
public class NewFuncAnimationItem : Component
{
    private const float GrowTime = 0.1f;

    [Own] public TweenPosition tweenPosition;
    [Own] public TweenScale tweenScale;
    public Text? txtName;
    public Image imgIcon;

    private FunctionName? entry;
    [State] private float height;

    /// <summary>A building: the icon alone goes there.</summary>
    public void SetCityData(Sprite? icon)
    {
        entry = null;
        Show(icon, "");
    }

    /// <summary>An entry of the menu, which stays invisible until the icon arrives.</summary>
    public void SetMainData(FunctionName target, string name, Sprite? icon)
    {
        entry = target;
        target.Host.GetOrAdd<CanvasGroup>().alpha = 0;
        height = target.Host.Rect!.Height;
        Show(icon, name);
    }

    private void Show(Sprite? icon, string name)
    {
        // With slow frames the movement of the flight before may not have ended yet, and would go on.
        tweenPosition.IsEnabled = tweenScale.IsEnabled = false;
        imgIcon.Sprite = icon;
        txtName.SetText(name);
    }

    /// <summary>Closes the slot of the entry; it grows back while the icon flies.</summary>
    public void CloseSlot() => SetHeight(0);

    /// <param name="onDone">Called once the icon has gone, so that the next flight may take it at once.</param>
    public void Play(Vector3 pos, Action onDone)
    {
        tweenPosition.world = true;
        tweenPosition.from = Host.Position;
        tweenPosition.to = pos;
        foreach (var tween in new Tween[] { tweenPosition, tweenScale })
        {
            tween.PlayForward();
            tween.ResetToBeginning();
        }
        this.StartRoutine(LayoutControl(onDone));
    }

    private IEnumerator LayoutControl(Action onDone)
    {
        float duration = tweenPosition.duration + GrowTime;
        for (float passed = 0; passed < duration; passed += Clock.RealDelta)
        {
            SetHeight(height * passed / duration);
            yield return null;
        }
        Arrive();
        onDone();
    }

    private void Arrive()
    {
        SetHeight(height);
        if (entry.Exists()) entry.Host.Get<CanvasGroup>()!.alpha = 1;
        entry = null;
        Host.Active = false;
    }

    // The main screen may have been left in the middle of the flight.
    protected override void OnDisabled()
    {
        if (entry.Exists()) Arrive();
    }

    /// <summary>Only entries in a row or column have a slot that can close.</summary>
    private void SetHeight(float value)
    {
        if (entry.Exists() && entry.Host.Parent?.Get<LayoutGroup>() is not null) entry.Host.Rect!.Height = value;
    }
}
