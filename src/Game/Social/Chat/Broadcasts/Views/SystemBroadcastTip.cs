/*
 * Runs notices across the screen as moving text. While shown, SystemBroadcastTip listens for
 * BroadCast_OnMsg and passes each text to SimpleBroadcastTip, which queues it. OnFrame there fades
 * the band in, moves the text at the head of the queue from right to left, and removes it once it
 * is out of sight.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>Lets each notice of the server pass once over the screen.</summary>
public class SystemBroadcastTip : TipUI
{
    public static readonly BaseUIInfo ThisInfo = new(UIType.Tip_SystemBroadcast, ["UI/Tip/SystemBroadcastTip"]);

    public SimpleBroadcastTip band;

    public static void Show() => UI.Tip.ShowUI<SystemBroadcastTip>(ThisInfo);
    public static void Close() => UI.Tip.CloseUI<SystemBroadcastTip>(ThisInfo);

    protected override void OnEnabled() => this.ListenWhileShown(OnNewMsg, EventEnum.BroadCast_OnMsg);

    private void OnNewMsg(EventEnum type, object?[] args)
    {
        if (args is [BroadCastMsg entry, ..]) band.AddMsg(entry.Msg);
    }
}

/// <summary>A band that texts cross one after another. It fades away when there is none.</summary>
public class SimpleBroadcastTip : Component
{
    private const float FadeTime = 0.25f;

    [Own] public CanvasGroup canvasAlpha;
    public Text content;
    /// <summary>
    /// Seconds per pixel, so a larger value is slower: 0.0028 gives about 357 pixels a second.
    /// </summary>
    public float perPixelXTime = 0.0028f;

    [State] private readonly Queue<string> broadcasts = [];
    [State] private float travelled;

    public void AddMsg(string msg)
    {
        if (msg.Length > 0) broadcasts.Enqueue(msg);
    }

    protected override void OnEnabled()
    {
        canvasAlpha.alpha = 0;
        travelled = 0;
    }

    protected override void OnFrame()
    {
        bool isShowing = broadcasts.TryPeek(out var text);
        // Nothing queued and already faded out: there is nothing to do in this frame.
        if (!isShowing && canvasAlpha.alpha == 0) return;
        canvasAlpha.alpha = Math.Clamp(canvasAlpha.alpha + (isShowing ? 1 : -1) * Clock.RealDelta / FadeTime, 0, 1);
        content.Value = text ?? "";
        if (!isShowing) return;
        // A stalled frame must not carry the text past unread.
        travelled += Math.Min(Clock.RealDelta, FadeTime) / perPixelXTime;
        float width = Host.Rect!.Width;
        content.Host.Rect!.AnchoredPosition = new(width - travelled, 0);
        // The text must cover the band's width plus its own. On a band of 1000, a text of 400 is
        // gone after 1400 pixels, about 3.9 seconds.
        if (travelled < width + content.PreferredWidth) return;
        broadcasts.Dequeue();
        travelled = 0;
    }
}
