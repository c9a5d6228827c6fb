namespace GameUI;

using Engine;
using GameClient;

/// <summary>The camera of the interface: how large the screen is for the interface, and whether the interface hears of touches.</summary>
public class MainUICamera : Component
{
    private const float TvRatio = 9 / 16f, PhoneRatio = 16 / 9f;

    public static MainUICamera? instance => Newest.Of<MainUICamera>();

    /// <summary>The interface hears of touches while this object is active.</summary>
    public SceneObject? goUIEvent;

    /// <summary>Frames around the interface on screens that are higher or wider than it was drawn for.</summary>
    public SceneObject? goHeightCamera, goWidthCamera, goTVHeightCamera, goTVWidthCamera;

    [Own] public Camera uiCamera;

    public Camera? UICamera => uiCamera.Exists() ? uiCamera : null;

    /// <summary>The screen in design pixels.</summary>
    public float UIHeight => UI.Dialog.Host.Rect!.Height;
    public float UIWidth => UIHeight * Screen.Width / Screen.Height;

    public bool IsEnableTouchUI => goUIEvent is not { Active: false };

    protected override void OnCreated()
    {
        float ratio = (float)Screen.Height / Screen.Width;
        bool isTv = Client.Config.IsTVMode;
        float design = isTv ? TvRatio : PhoneRatio;
        if (ratio == design) return;
        goHeightCamera.SetShown(!isTv && ratio > design);
        goWidthCamera.SetShown(!isTv && ratio < design);
        goTVHeightCamera.SetShown(isTv && ratio > design);
        goTVWidthCamera.SetShown(isTv && ratio < design);
    }

    public void EnableTouchUI(bool enable) => goUIEvent.SetShown(enable);

    /// <summary>Whether the pointer is on any element that takes it.</summary>
    public bool IfTouchUI() => UiInput.IsOverUi(Input.Pointer);
}

/// <summary>While it is active, the interface hears of touches.</summary>
public class TouchSwitch : Component
{
    protected override void OnEnabled() => UiInput.IsEnabled = true;
    protected override void OnDisabled() => UiInput.IsEnabled = false;
}
