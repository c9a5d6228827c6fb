/*
 * Plays one gold trumpet message on a band at a time. TrumpetManager calls Show, SetData resets
 * the two timers and puts a line into the chat, and OnFrame moves the band by them until it is
 * gone. Then OnMsgPlayEnd tells the manager to start the next.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>The band of a gold trumpet: it slides in, stays, slides out and lets the next one come.</summary>
public class TrumpetTip : TipUI
{
    private const float Way = 1600, SlideTime = 1, Stay = 8, ShortStay = 3, Pause = 1;

    public static readonly BaseUIInfo ThisInfo = new(UIType.Tip_Trumpet, ["UI/Tip/TrumpetTip"]);

    public TrumpetMsgItem band;

    private TrumpetMsg? msg;
    /// <summary>
    /// Seconds since the start, and seconds since the band began to leave.
    /// </summary>
    private float duration, sinceLeaving;

    public static void Show(TrumpetMsg msg) => UI.Tip.ShowUI<TrumpetTip>(ThisInfo, tip => tip.SetData(msg));
    public static void Close() => UI.Tip.CloseUI<TrumpetTip>(ThisInfo);

    public void SetData(TrumpetMsg msg)
    {
        this.msg = msg;
        duration = 0;
        sinceLeaving = 0;
        band.SetData(msg);
        Place(1);
        Client.EventMgr.SendEvent(EventEnum.Chat_OnTrumpetMsg, new ChatMsg(msg));
    }

    protected override void OnFrame()
    {
        if (msg is null) return;
        duration += Clock.RealDelta;
        // IsTake is read each frame, as it can be set while the band is up. Normally 8 seconds, 1
        // of sliding and 1 of pause make 10; a message cut short takes about 4.
        if (duration > (msg.IsTake ? ShortStay : Stay)) sinceLeaving += Clock.RealDelta;
        Place(Math.Clamp(Math.Max(SlideTime - duration, sinceLeaving) / SlideTime, 0, 1));
        if (sinceLeaving < SlideTime + (msg.IsTake ? 0 : Pause)) return;
        // Clear and close first: OnMsgPlayEnd may show the next message at once, which a later
        // Close would take away again.
        msg = null;
        Close();
        Client.Chat.Trumpet.OnMsgPlayEnd();
    }

    /// <summary>
    /// Squared, so the band slows down as it arrives: half a second in, it is 400 away, not 800.
    /// </summary>
    private void Place(float away) => band.Host.Rect!.AnchoredPosition = band.Host.Rect.AnchoredPosition with { X = Way * away * away };
}

/// <summary>A trumpet's message on its banner; a long one runs through.</summary>
public class TrumpetMsgItem : Component
{
    public Image imgBackground;
    public Text txtName, txtContent;
    public TextLoopPlay textLoopPlay;

    public void SetData(TrumpetMsg msg)
    {
        imgBackground.Sprite = Sprites.Find(msg.Type == TrumpetMsgType.Gold_Trumepet ? "UI_Atlas_Chat/horn-gold" : "UI_Atlas_Chat/horn-silver");
        txtName.Value = $"【{msg.PlayerName}】：  ";
        textLoopPlay.Reset();
        txtContent.Value = msg.Msg;
    }
}
