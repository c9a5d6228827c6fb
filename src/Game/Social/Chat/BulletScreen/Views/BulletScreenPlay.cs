/*
 * Plays flying lines over a boss fight and lets the player write them. OnFightBoss loads a
 * campaign's lines into Msgs, and OnFrame moves them to waiting when the clock reaches their
 * second. World boss lines and the player's own go to waiting directly through Launch. From there
 * Start gives each a lane and a BulletMsgItem, which moves by itself and goes inactive at the end,
 * ready to be used again. The switch in ModBulletScreen is checked at several of these steps,
 * since it can change while lines are loading.
 */
namespace GameUI;

using Engine;
using GameClient;
using GameClient.BulletScreen;

/// <summary>The flying lines of a fight's board, with their switch and a field to write one.</summary>
public class BulletScreenPlay : Component
{
    private const int sendInterval = 5, minMsgCount = 80, FirstFiller = 2, AfterLastFiller = 40, Lanes = 2, MostWaiting = 20;

    public BulletMsgType Type;
    public InputField inputField;
    public BulletMsgItem bulletMsgItem;
    public SceneObject msgParent, panel;
    public Text txtHint, txtIsActive;
    public Image imgBk;

    [State] private readonly List<BulletMsgItem> items = [];
    [State] private readonly BulletMsgItem?[] lastOfLane = new BulletMsgItem?[Lanes];
    [State] private readonly Queue<(BulletScreenMsg Line, bool IsMine)> waiting = [];
    [State] private Queue<BulletScreenMsg> Msgs = [];
    /// <summary>
    /// Seconds of the fight, on the same scale as a line's StartTime.
    /// </summary>
    [State] private float clock;
    [State] private long lastSendTimeStamp;
    [State] private string lastSendContent = "";

    private static ModBulletScreen Bullets => Client.BulletScreen;
    private static int Level => Client.Campaign.GetNowHookCampaign()?.Data.MapID ?? 0;

    /// <param name="isFromClose">It is switched on in mid-fight: what is past is left out.</param>
    public void OnFightBoss(bool isFromClose)
    {
        // World boss fights have no stored lines to fetch; theirs come by event.
        if (Type != BulletMsgType.Campaign || Bullets.GetFunc() is not { Unlocked: true } || !Bullets.IsActive) return;
        Bullets.GetMsg(Level, (_, lines) =>
        {
            // The answer may come after the board is gone or the lines are switched off.
            if (lines is null || !this.Exists() || !Bullets.IsActive) return;
            while (lines.Count < minMsgCount) lines.Add(new("", Level, Bullets.GetRandomMsg, Whim.Range(FirstFiller, AfterLastFiller), 0, Type));
            // If the fight began at 1000 and the lines are switched on at 1030, the clock starts
            // at 30 and earlier lines, fillers included, are dropped.
            clock = isFromClose ? Client.System.NowTimeStamp - Bullets.FightBossTimeStamp : 0;
            // Sorted again, because fillers were appended with random seconds. OnFrame looks only
            // at the head, so an early line behind a late one would be held up.
            Msgs = new(lines.Where(line => line.StartTime >= clock).OrderBy(line => line.StartTime));
        });
    }

    public void BtnOpenClose() => ShowPanel(!panel.Active);

    public void BtnCloseBulletMsg()
    {
        // Flipped first, because the three calls below read it. When it is now off, OnFightBoss
        // returns at once.
        Bullets.IsActive = !Bullets.IsActive;
        StartAnew();
        ShowPanel(Bullets.IsActive);
        OnFightBoss(isFromClose: true);
    }

    public void SendBulletMsg()
    {
        bool isFiltered = false;
        // With an empty field the hint is sent instead. The filtered text is used, and the flag is
        // ignored.
        string text = Client.Words.Filter(ChatMsg.OnOneLine(inputField.Value.Length > 0 ? inputField.Value : txtHint.Value), ref isFiltered);
        // Last sent at 100 and now 103 leaves 2 seconds to wait; zero or less means free to send.
        long wait = lastSendTimeStamp + sendInterval - Client.System.NowTimeStamp;
        if (!Bullets.IsActive) TextTip.Show("请开启弹幕后再发送弹幕！");
        else if (!Client.Login.Info.CanSpeak) TextTip.Show("您已被禁言！");
        else if (wait > 0) TextTip.Show($"请过{wait}秒后再发送弹幕!");
        else if (text == lastSendContent && text.Length > 0) TextTip.Show("请勿连续发送相同内容！");
        else if (text.Length > 0) Send(new BulletScreenMsg(Client.Me, Level, text, Type));
    }

    protected override void OnEnabled()
    {
        // Where the feature is locked the whole board hides, before it listens to anything.
        if (Client.FuncMgr.GetFunc(Type == BulletMsgType.Campaign ? "BulletScreen" : "WorldBoss") is not { Unlocked: true })
        {
            Host.Active = false;
            return;
        }
        if (Type == BulletMsgType.WorldBoss) this.ListenWhileShown(OnWorldBossMsg, EventEnum.Chat_OnWorldBossBulletMsg);
        StartAnew();
        ShowPanel(false);
    }

    protected override void OnFrame()
    {
        clock += Clock.RealDelta;
        while (Msgs.TryPeek(out var next) && next.StartTime <= clock) Launch(Msgs.Dequeue(), isMe: false);
        // Each lane starts at most one line per frame, and only if its last one has left room. A
        // lane not used yet is null and counts as free.
        for (int lane = 0; lane < Lanes && waiting.Count > 0; lane++)
            if (lastOfLane[lane] is not { HasEntered: false }) Start(waiting.Dequeue(), lane);
    }

    private void OnWorldBossMsg(EventEnum type, object?[] args)
    {
        if (args is [BulletScreenMsg line, ..]) Launch(line, isMe: false);
    }

    private void Send(BulletScreenMsg line)
    {
        // Runs on success only, so after a failure the text stays in the field and the player can
        // retry at once.
        var onDone = Completion.OnSuccess(() =>
        {
            if (!this.Exists()) return;
            lastSendTimeStamp = Client.System.NowTimeStamp;
            lastSendContent = line.Content;
            inputField.Value = "";
            ShowPanel(false);
            Launch(line, isMe: Type == BulletMsgType.Campaign);
        });
        if (Type == BulletMsgType.Campaign) Bullets.SendBulletScreen(line, onDone);
        else Bullets.SendWorldBossBulletScreen(line, onDone);
    }

    private void StartAnew()
    {
        Msgs.Clear();
        waiting.Clear();
        // Inactive items count as entered, so this frees the lanes as well and lastOfLane needs no
        // clearing.
        foreach (var item in items) item.Host.Active = false;
        imgBk.Sprite = Sprites.Find(Bullets.IsActive ? "Icon_UI_Talk" : "Icon_UI_NoTalk");
        txtIsActive.Value = Bullets.IsActive ? "关闭" : "开启";
    }

    private void ShowPanel(bool isOpen)
    {
        panel.Active = isOpen;
        if (isOpen) txtHint.Value = Bullets.GetRandomMsg;
    }

    private void Launch(BulletScreenMsg line, bool isMe)
    {
        if (!Bullets.IsActive) return;
        // When 20 lines wait, the oldest gives way, so a crowd cannot delay new lines without end.
        if (waiting.Count == MostWaiting) waiting.Dequeue();
        waiting.Enqueue((line, isMe));
    }

    private void Start((BulletScreenMsg Line, bool IsMine) next, int lane)
    {
        // Reuses an item that has finished its way; a new copy is made only when all are still
        // flying.
        var item = items.Find(static item => !item.Host.Active);
        if (item is null)
        {
            item = Templates.CopyInto(bulletMsgItem.Host, msgParent).Get<BulletMsgItem>()!;
            items.Add(item);
        }
        item.SetData(next.Line, next.IsMine, lane);
        lastOfLane[lane] = item;
    }
}

/// <summary>
/// A line on its way from right to left, as fast as all others, so that none runs into another. It hides itself when it has left, and is free for the next.
/// </summary>
public class BulletMsgItem : Component
{
    private const float Speed = 430, LaneHeight = 44, Gap = 90;

    public Text txtContent;
    public SceneObject goMine;

    /// <summary>Whether there is room behind it for the next.</summary>
    public bool HasEntered => !Host.Active || Host.Rect!.AnchoredPosition.X + Host.Rect.Width + Gap < Host.Parent!.Rect!.Width;

    public void SetData(BulletScreenMsg msg, bool isMe, int lane)
    {
        Host.Active = true;
        goMine.Active = isMe;
        txtContent.Value = (msg.VipLevel > 0 ? UIData.StrColorLightRed : UIData.StrColorWhite) + ChatMsg.Plain(msg.Content) + UIData.StrColorEnd;
        // The width follows the text, and both HasEntered and the end of the way are measured by
        // it.
        Host.Rect!.Width = txtContent.PreferredWidth + LaneHeight;
        // Starts just beyond the right edge, each lane 44 below the one before.
        Host.Rect.AnchoredPosition = new(Host.Parent!.Rect!.Width, -LaneHeight * lane);
    }

    protected override void OnFrame()
    {
        var rect = Host.Rect!;
        rect.AnchoredPosition -= new System.Numerics.Vector2(Speed * Clock.RealDelta, 0);
        // Fully past the left edge; going inactive returns the item to the board for reuse.
        if (rect.AnchoredPosition.X < -rect.Width) Host.Active = false;
    }
}
