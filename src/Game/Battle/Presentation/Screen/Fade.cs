using Engine;

/// <summary>A colour that comes over a picture, or goes, in some time.</summary>
internal struct Fade(float seconds, bool toColour)
{
    private float passed;

    public bool IsOver { get; private set; }

    /// <summary>How opaque the colour is in this frame.</summary>
    public float Step()
    {
        passed += Clock.Delta;
        float share = seconds > 0 ? MathF.Min(1, passed / seconds) : 1;
        IsOver = share == 1;
        return toColour ? share : 1 - share;
    }
}
