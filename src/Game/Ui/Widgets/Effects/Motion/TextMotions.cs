using Engine;

/// <summary>A line that is too long for its window runs through it, again and again.</summary>
public class TextLoopPlay : Component
{
    public SceneObject rectParent;

    /// <summary>Seconds before it runs.</summary>
    public float startDelay = 1;

    /// <summary>Design pixels a second.</summary>
    public float speed = 125;

    /// <summary>Spaces between the end of the line and its return.</summary>
    public int blankNums = 16;

    /// <summary>Long and large lines run faster.</summary>
    public bool isAutoSpeed;
    [Own] public Text text;

    [State] private float posX, timer, lap;
    [State] private bool isStartPos = true;
    [State] private string? doubled;

    public bool IsNeedLoop => text.PreferredWidth > rectParent.Rect!.Width;

    protected override void OnCreated()
    {
        if (isAutoSpeed) speed = text.Value.Length * text.FontSize;
    }

    protected override void OnEnabled()
    {
        timer = 0;
        isStartPos = true;
        posX = 0;
    }

    /// <summary>Begins anew with another text.</summary>
    public void Reset()
    {
        timer = 0;
        isStartPos = true;
        posX = 0;
        if (text.Exists()) text.Host.Rect!.AnchoredPosition = default;
    }

    protected override void OnFrame()
    {
        if (!IsNeedLoop) return;
        if (isStartPos)
        {
            timer += Clock.Delta;
            if (timer <= startDelay) return;
            timer = 0;
            isStartPos = false;
        }
        posX -= Clock.Delta * speed;
        // Two copies are enough: when the second one stands where the first began, the first takes over.
        if (text.Value == doubled)
        {
            if (posX <= -lap) posX += lap;
        }
        else if (posX < rectParent.Rect!.Width - text.PreferredWidth)
        {
            float width = text.PreferredWidth;
            text.Value = doubled = text.Value + new string(' ', Math.Max(0, blankNums)) + text.Value;
            lap = text.PreferredWidth - width;
        }
    }

    protected override void OnLateFrame()
    {
        if (IsNeedLoop) text.Host.Rect!.AnchoredPosition = new(posX, 0);
    }
}

/// <summary>Shows pieces one after another, waits a little with all of them and begins again.</summary>
[UiElement]
public class AutoShowText : Component
{
    public TweenScale[] texts = [];
    public float interval = 0.4f;

    [State] private int index;
    [State] private float timer;

    protected override void OnCreated() => Hide();
    protected override void OnDisabled() => Hide();

    private void Hide()
    {
        foreach (var piece in texts)
        {
            piece.ResetToBeginning();
            piece.Host.Active = false;
        }
    }

    protected override void OnEnabled()
    {
        index = 0;
        timer = 0;
        PlayText();
    }

    protected override void OnFrame()
    {
        for (timer += Clock.RealDelta; timer > interval && interval > 0; timer -= interval) PlayText();
    }

    public void PlayText()
    {
        if (index > texts.Length)
        {
            Hide();
            index = 0;
        }
        if (index < texts.Length)
        {
            texts[index].Host.Active = true;
            texts[index].PlayForward();
        }
        index++;
    }
}
