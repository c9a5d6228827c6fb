namespace GameUI;

using System.Numerics;
using Engine;
using NorPlugin.Focus;

/// <summary>Tells screens of the device's back key. It closes nothing by itself.</summary>
public class UIInputKeyManager : Component
{
    public Action? OnBack;

    private static readonly Key[] Keys = [Key.Escape, Key.Pause, Key.PadBack, Key.PadMenu];

    /// <summary>A back key was released in this frame. With a remote control the focused screen answers it instead.</summary>
    public bool IsBack => !FocusManager.Ins.Enable && Array.Exists(Keys, Input.IsReleased);

    protected override void OnFrame()
    {
        if (IsBack) OnBack?.Invoke();
    }

    /// <summary>A point of the screen as seen from an interface element.</summary>
    public bool TransScenePosToUIPos(SceneObject parent, Vector2 screenPoint, out Vector2 localPoint)
    {
        localPoint = default;
        if (Canvas.UiCamera is not { } camera) return false;
        var local = parent.PointToLocal(camera.ScreenToWorld(new(screenPoint, camera.near)));
        localPoint = new(local.X, local.Y);
        return true;
    }
}
