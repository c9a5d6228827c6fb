namespace Engine;

/// <summary>Shows the text beside it one character after the other, in real time. Plays whenever it becomes active.</summary>
[UiElement]
public class TypewriterText : Component
{
    public float charactersPerSecond = 20;

    /// <summary>Raised when a text has played to its end by itself.</summary>
    public readonly UiEvent OnDone = new();

    [State] private float played;
    [State] private Text? text;

    /// <summary>True while characters are still to come.</summary>
    public bool isActive { get; private set; }

    private Text? Shown => text ??= Host.Get<Text>();

    protected internal override void OnEnabled()
    {
        if (Shown is { Value.Length: > 0 }) ResetToBeginning();
    }

    protected internal override void OnDisabled() => Finish();

    public void ResetToBeginning()
    {
        if (Shown is not { } t) return;
        played = 0;
        isActive = true;
        t.ShownCharacters = 0;
    }

    /// <summary>Shows everything at once. Nobody is told.</summary>
    public void Finish()
    {
        isActive = false;
        if (Shown is { } t) t.ShownCharacters = int.MaxValue;
    }

    protected internal override void OnFrame()
    {
        if (!isActive || Shown is not { } t) return;
        played += Clock.RealDelta * charactersPerSecond;
        if (played < t.CharacterCount)
        {
            t.ShownCharacters = (int)played;
            return;
        }
        Finish();
        OnDone.Invoke();
    }
}
