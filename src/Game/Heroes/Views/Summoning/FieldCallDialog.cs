namespace GameUI;

using System.Collections;
using System.Numerics;
using Engine;
using GameClient;

/// <summary>
/// Summons a hero of the handbook by drawing: one stroke from the middle through five points in their order. It opens under a finger that is
/// down already, and closes at no cost when that lifts too early.
/// </summary>
public class FieldCallDialog : DialogUI
{
    public const int CALL_POINT_COUNT = 5;

    /// <summary>Seconds between the appearing of two points.</summary>
    public const float TIEM_YEILD = 0.2f;

    /// <summary>The points keep this far from the edge, on both sides together.</summary>
    private const float Margin = 200;

    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_FieldCall, ["UI/Dialog/Character/FieldCallDialog"]);

    /// <summary>Templates.</summary>
    public FieldCallPointItem point;
    public UILineItem line;

    /// <summary>All of these share the middle of the pad as their origin.</summary>
    public SceneObject Content, conLine, conPoint, originPos, trialEffectPos;

    /// <summary>How one draws.</summary>
    public Text txtHint;

    private readonly List<FieldCallPointItem> CallPoints = [];
    private HeroFieldData? data;

    /// <summary>The line whose end follows the finger; none once the drawing is complete.</summary>
    [State] private UILineItem? nowLine;
    [State] private int nowPointIdx;

    public static void Show(HeroFieldData data) => UI.Dialog.ShowUI<FieldCallDialog>(ThisInfo, dialog => dialog.SetData(data));

    public void SetData(HeroFieldData data)
    {
        this.data = data;
        BeginLine(originPos);
        this.StartRoutine(GeneratePoint());
    }

    private void BeginLine(SceneObject start)
    {
        nowLine = Templates.CopyInto(line.Host, conLine).Get<UILineItem>()!;
        nowLine.SetStart(start);
    }

    /// <summary>The points stand evenly around the middle, each at a distance of its own, and are numbered by chance.</summary>
    private IEnumerator GeneratePoint()
    {
        var reach = (Content.Rect!.Width - Margin) / 2;
        var first = Dice.Range(0, 360);
        var slots = Enumerable.Range(0, CALL_POINT_COUNT).Select(k =>
        {
            var (sin, cos) = MathF.SinCos(float.DegreesToRadians(first + k * (360 / CALL_POINT_COUNT)));
            return new Vector2(cos, sin) * (int)Dice.Range(k == 0 ? 0 : reach / 2, reach);
        }).ToList();
        while (slots.Count > 0)
        {
            var slot = Dice.Range(0, slots.Count);
            var made = Templates.CopyInto(point.Host, conPoint).Get<FieldCallPointItem>()!;
            made.Host.Rect!.AnchoredPosition = slots[slot];
            slots.RemoveAt(slot);
            CallPoints.Add(made);
            made.SetData(CallPoints.Count, OnPointEnterPoint);
            yield return Wait.RealSeconds(TIEM_YEILD);
        }
    }

    protected override void OnFrame()
    {
        if (!UI.Input.TransScenePosToUIPos(Content, Input.Pointer, out var finger)) return;
        trialEffectPos.Rect!.AnchoredPosition = finger;
        if (nowLine is null) return;
        if (Input.TouchCount > 0) nowLine.SetEnd(finger);
        else
        {
            nowLine = null;
            // After a mere click the pad was up for a moment only.
            TextTip.Show(txtHint.Value);
            CloseIfOnTop();
        }
    }

    public void OnPointEnterPoint(FieldCallPointItem reached)
    {
        if (nowLine is null || reached.index != nowPointIdx + 1) return;
        nowLine.SetEnd(reached.Host.Rect!.AnchoredPosition);
        reached.Light();
        nowLine = null;
        if (++nowPointIdx < CALL_POINT_COUNT) BeginLine(reached.Host);
        else this.StartRoutine(Call());
    }

    private IEnumerator Call()
    {
        yield return Wait.Seconds(0.4f);
        foreach (var one in CallPoints) one.PlayEffect();
        yield return Wait.Seconds(0.5f);
        DoCall();
    }

    public void DoCall() => data?.Call((_, lines) =>
    {
        CloseIfOnTop();
        foreach (var hero in lines ?? []) hero.OnUIGet();
    });
}

/// <summary>A numbered point of the pad.</summary>
[UiElement]
public class FieldCallPointItem : Component, IPointerEnter
{
    private static readonly Color Reached = Color.FromBytes(255, 235, 4);

    public Image imgIcon, imgEffect;
    public Text txtNumber;
    public SceneObject goEffect;
    public TweenAlpha tweenAlpha;
    public TweenScale tweenScale;

    private Action<FieldCallPointItem>? PointerEnter;
    [State] public int index { get; private set; }

    public void SetData(int number, Action<FieldCallPointItem> onEnter)
    {
        index = number;
        PointerEnter = onEnter;
        Host.Name = $"Point{number}";
        txtNumber.Value = $"{number}";
        imgIcon.Sprite = imgEffect.Sprite = AtlasManager.GetSprite($"Icon_Mantra_White_{number}");
    }

    public void Light()
    {
        imgIcon.Color = Reached;
        goEffect.Active = true;
    }

    public void PlayEffect()
    {
        foreach (var tween in (Tween[])[tweenAlpha, tweenScale])
        {
            tween.ResetToBeginning();
            tween.PlayForward();
        }
    }

    public void OnPointerEnter(PointerEvent e) => PointerEnter?.Invoke(this);
}

/// <summary>A straight line from a mark to a place beside it. Its template hangs by the middle of its left edge.</summary>
[UiElement]
public class UILineItem : Component
{
    [State] private Vector2 start;

    public void SetStart(SceneObject mark)
    {
        var rect = Host.Rect!;
        rect.AnchorMin = rect.AnchorMax = new(0.5f);
        rect.AnchoredPosition = start = mark.Rect!.AnchoredPosition;
        rect.Width = 0;
    }

    public void SetEnd(Vector2 end)
    {
        var way = end - start;
        Host.Rect!.Width = way.Length();
        Host.LocalAngles = new(0, 0, float.RadiansToDegrees(MathF.Atan2(way.Y, way.X)));
    }
}
