using Engine;

/// <summary>Taps an element by itself after a while, unless the player taps this one before.</summary>
[UiElement]
public class CommonTimeSendMsg : Component, IPointerClick
{
    public float sendTime = 10;

    /// <summary>The operation that is called on the target.</summary>
    public string msg = nameof(IPointerClick.OnPointerClick);
    public SceneObject? target;

    public void LateSendMsg() => this.Delay(SendMsg, sendTime);
    public void CancelSendMsg() => this.CancelDelay(nameof(SendMsg));
    public void OnPointerClick(PointerEvent e) => CancelSendMsg();

    public void SendMsg()
    {
        if (target.Exists()) Operations.Call(target, msg, new PointerEvent());
    }
}
