namespace Engine;

using System.Globalization;
using System.Numerics;
using System.Text;

public enum InputKind { Plain, Number, Password }

/// <summary>Text or a number that the player types. <see cref="label"/> shows it, <see cref="placeholder"/> is seen while it is empty.</summary>
[UiElement]
public class InputField : Component, ISelectable, IPointerDown, IDrag
{
    private string text = "";
    public Text? label;
    public SceneObject? placeholder;
    public InputKind kind;
    /// <summary>0 for none.</summary>
    public int characterLimit;
    public bool isMultiline;
    /// <summary>The player can type as soon as it is shown.</summary>
    public bool takesFocus;
    private bool interactable = true;

    /// <summary>Raised when the text has become another one, by hand or by code.</summary>
    public readonly UiEvent<string> change = new();
    /// <summary>Raised when the player is done: by the confirm key, or by touching something else.</summary>
    public readonly UiEvent<string> end = new();
    /// <summary>Raised after <see cref="end"/> when it was the confirm key: the player is ready for what comes next.</summary>
    public readonly UiEvent confirm = new();

    [State] private int caret, anchor;
    /// <summary>Shown at the caret, but no part of the text yet.</summary>
    [State] private string unfinished = "";
    [State] private float homeX;
    [State] private bool isEditing, awaitsFocus;
    [State] private InputMarks? marks;

    /// <summary>The one that is edited: text and keys go to it.</summary>
    public static InputField? Focused =>
        UiInput.Selected.Exists() && UiInput.Selected.Get<InputField>() is { IsEditing: true, Interactable: true } edited ? edited : null;

    public bool IsEditing => isEditing;
    public bool Interactable { get => interactable && !Button.IsBlocked(Host); set => interactable = value; }

    public string Value
    {
        get => text;
        set => Put(value ?? "", int.MaxValue);
    }

    /// <summary>Where the next character will stand, from the foot of its line, in pixels of the screen.</summary>
    public (Vector2 foot, float height)? CaretPlace
    {
        get
        {
            if (!label.Exists() || label.Host.GetAbove<Canvas>()?.Camera is not { } camera) return null;
            var (at, height) = label.PlaceOf(caret);
            var foot = camera.WorldToScreen(label.Host.PointToWorld(new(at.X, at.Y - height * InputMarks.Below, 0)));
            var head = camera.WorldToScreen(label.Host.PointToWorld(new(at.X, at.Y + height * InputMarks.Above, 0)));
            return (new(foot.X, foot.Y), head.Y - foot.Y);
        }
    }

    private (int first, int last) Selection => (Math.Min(caret, anchor), Math.Max(caret, anchor));

    protected internal override void OnCreated()
    {
        if (!label.Exists()) label = Host.AllBelow<Text>(hiddenToo: true).Find(t => t.Host != placeholder);
        if (!label.Exists()) return;
        label.HasTags = false;
        label.Wraps = isMultiline;
        homeX = label.Host.Rect!.AnchoredPosition.X;
        if (Host.Get<Mask>() is null) Host.Add<Mask>().inset = SidesOf(label.Host);
        // Its own object, so that it is drawn over the text and moves with it.
        var o = new SceneObject("Caret", label.Host);
        o.AddRect().Stretch();
        marks = o.Add<InputMarks>();
        marks.takesPointer = false;
        marks.IsEnabled = false;
        Show();
    }

    /// <summary>The room that the label leaves at both sides: longer texts end there.</summary>
    private Edges SidesOf(SceneObject o)
    {
        if (o.Parent != Host || Host.Rect is not { } box) return default;
        float left = o.LocalPosition.X + o.Rect!.Min.X - box.Min.X;
        return new(0, MathF.Max(0, box.Width - left - o.Rect.Width), 0, MathF.Max(0, left));
    }

    protected internal override void OnEnabled() => awaitsFocus = takesFocus;

    /// <summary>The next field that a finger could reach, and after the last the first.</summary>
    internal SceneObject Next()
    {
        var fields = ShownElements.All.Where(o => o == Host || o.Get<InputField>() is { Interactable: true } && ShownElements.Reach(o) is not null).ToList();
        return fields.Count == 0 ? Host : fields[(fields.IndexOf(Host) + 1) % fields.Count];
    }

    protected internal override void OnDisabled()
    {
        if (isEditing) UiInput.Select(null);
    }

    private void Put(string value, int newCaret)
    {
        if (characterLimit > 0 && value.Length > characterLimit)
            value = value[..(char.IsHighSurrogate(value[characterLimit - 1]) ? characterLimit - 1 : characterLimit)];
        bool isNew = value != text;
        text = value;
        caret = anchor = Math.Clamp(newCaret, 0, text.Length);
        Show();
        if (isNew) change.Invoke(text);
    }

    private void Show()
    {
        if (placeholder.Exists()) placeholder.Active = text.Length + unfinished.Length == 0;
        if (!label.Exists()) return;
        var shown = text.Insert(caret, unfinished);
        label.Value = kind == InputKind.Password ? new string('●', shown.Length) : shown;
        ShowCaret();
    }

    private void ShowCaret()
    {
        if (marks is null || !label.Exists()) return;
        marks.IsEnabled = isEditing;
        if (!isEditing) return;
        int end = caret + unfinished.Length;
        marks.Point(label, end, unfinished.Length > 0 ? caret : anchor);
        if (isMultiline || label.Host.Rect is not { } rect) return;
        // A text longer than its box is pushed aside until the caret is seen.
        float x = label.PlaceOf(end).at.X - rect.Min.X, shift = homeX - rect.AnchoredPosition.X, width = rect.Width;
        if (label.PreferredWidth <= width) shift = 0;
        else shift = Math.Clamp(shift, x - width + 4, MathF.Max(0, x - 4));
        rect.AnchoredPosition = new(homeX - MathF.Max(0, shift), rect.AnchoredPosition.Y);
    }

    void ISelectable.OnSelected()
    {
        if (!Interactable) return;
        isEditing = true;
        // Nobody sees what to change in a password, so another takes its place.
        Select(kind == InputKind.Password ? 0 : text.Length, text.Length);
    }

    void ISelectable.OnDeselected()
    {
        if (!isEditing) return;
        isEditing = false;
        unfinished = "";
        Show();
        end.Invoke(text);
    }

    void IPointerDown.OnPointerDown(PointerEvent e) => Point(e, isPress: true);
    void IDrag.OnDrag(PointerEvent e) => Point(e, isPress: false);

    private void Point(PointerEvent e, bool isPress)
    {
        if (!isEditing || kind == InputKind.Password || unfinished.Length > 0 || !label.Exists() || e.PointOn(label.Host) is not { } point) return;
        caret = Math.Clamp(label.IndexAt(point), 0, text.Length);
        // Never between the two halves of a character.
        if (caret > 0 && caret < text.Length && char.IsLowSurrogate(text[caret])) caret--;
        if (isPress) anchor = caret;
        ShowCaret();
    }

    protected internal override void OnFrame()
    {
        // A dialog takes no input until it has opened.
        if (awaitsFocus && Interactable)
        {
            awaitsFocus = false;
            UiInput.Select(Host);
        }
        if (!isEditing) return;
        if (!Interactable || !ReferenceEquals(UiInput.Selected, Host))
        {
            UiInput.Select(null);
            return;
        }
        marks?.Blink();
    }

    /// <summary>What an input method puts together takes the place of what is selected.</summary>
    internal void Compose(string text)
    {
        if (text.Length > 0 && caret != anchor) Type("");
        unfinished = text;
        Show();
    }

    internal void Strike(Key key)
    {
        // They belong to the input method until it is done, even where the system tells of them.
        if (unfinished.Length > 0) return;
        switch (key)
        {
            case Key.Backspace: Erase(back: true); break;
            case Key.Delete: Erase(back: false); break;
            case Key.Left: Go(Step(caret, -1)); break;
            case Key.Right: Go(Step(caret, 1)); break;
            case Key.Home: Go(0); break;
            case Key.End: Go(text.Length); break;
            case Key.SelectAll: Select(0, text.Length); break;
            case Key.Copy or Key.Cut when caret != anchor && kind != InputKind.Password:
                var (first, last) = Selection;
                Clipboard.Text = text[first..last];
                if (key == Key.Cut) Type("");
                break;
            case Key.Paste: Type(Clipboard.Text); break;
            case Key.Tab: UiInput.Select(Next()); break;
            case Key.Confirm when isMultiline: Type("\n"); break;
            case Key.Confirm or Key.PadConfirm:
                UiInput.Select(null);
                confirm.Invoke();
                break;
            case Key.Escape or Key.Pause or Key.PadBack: UiInput.Select(null); break;
        }
    }

    private void Go(int to) => Select(to, to);

    private void Select(int from, int to)
    {
        anchor = from;
        caret = to;
        ShowCaret();
    }

    private int Step(int from, int by)
    {
        int to = Math.Clamp(from + by, 0, text.Length);
        return to > 0 && to < text.Length && char.IsLowSurrogate(text[to]) ? to + by : to;
    }

    private void Erase(bool back)
    {
        if (caret == anchor) anchor = Step(caret, back ? -1 : 1);
        if (caret != anchor) Type("");
    }

    /// <summary>Puts characters in the place of what is selected, as far as the field takes them.</summary>
    internal void Type(string typed)
    {
        var (first, last) = Selection;
        var kept = new StringBuilder();
        int room = characterLimit > 0 ? characterLimit - (text.Length - (last - first)) : int.MaxValue;
        foreach (var rune in typed.EnumerateRunes())
        {
            if (kept.Length + rune.Utf16SequenceLength > room) break;
            if (Takes(rune, first + kept.Length)) kept.Append(rune.ToString());
        }
        if (kept.Length == 0 && first == last) return;
        Put(string.Concat(text.AsSpan(0, first), kept.ToString(), text.AsSpan(last)), first + kept.Length);
    }

    private bool Takes(Rune rune, int at) =>
        kind == InputKind.Number ? rune.Value is >= '0' and <= '9' || rune.Value == '-' && at == 0
        : rune.Value == '\n' ? isMultiline
        : Rune.GetUnicodeCategory(rune) is not (UnicodeCategory.Control or UnicodeCategory.Format);
}

/// <summary>The caret and the selected stretch of an input field.</summary>
internal sealed class InputMarks : Graphic
{
    /// <summary>How far the caret reaches below and above the baseline, in shares of the line's height.</summary>
    internal const float Below = 0.2f, Above = 0.75f;

    private static readonly Color Selected = Color.Parse("#4FA48B80");
    [State] private Text? of;
    [State] private int caret, anchor;
    [State] private double since;
    [State] private bool isOff;

    public override Texture? Texture => null;

    internal void Point(Text label, int newCaret, int newAnchor)
    {
        of = label;
        caret = newCaret;
        anchor = newAnchor;
        since = Clock.RealTime;
        isOff = false;
        Redraw();
    }

    internal void Blink()
    {
        bool off = (Clock.RealTime - since) % 1 > 0.5;
        if (off == isOff) return;
        isOff = off;
        Redraw();
    }

    protected override void Fill(UiMesh mesh)
    {
        if (of is null) return;
        for (int i = Math.Min(caret, anchor); i < Math.Max(caret, anchor); i++)
        {
            var (from, height) = of.PlaceOf(i);
            var (to, _) = of.PlaceOf(i + 1);
            if (to.Y == from.Y) Box(mesh, from, to.X - from.X, height, Selected);
        }
        if (isOff) return;
        var (at, high) = of.PlaceOf(caret);
        Box(mesh, at, 3, high, of.Color);
    }

    private static void Box(UiMesh mesh, Vector2 baseline, float width, float height, Color color) =>
        mesh.Quad(baseline - new Vector2(0, height * Below), baseline + new Vector2(width, height * Above), new(0.5f), new(0.5f), color.Packed);
}
