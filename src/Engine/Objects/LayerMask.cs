namespace Engine;

/// <summary>A choice of layers. Templates write their names, or after an exclamation mark those left out: "ui hud", "!ui".</summary>
public readonly record struct LayerMask(int Bits) : IParsable<LayerMask>
{
    public static implicit operator int(LayerMask mask) => mask.Bits;
    public static implicit operator LayerMask(int bits) => new(bits);

    public static LayerMask Parse(string text, IFormatProvider? provider = null)
    {
        int bits = 0;
        foreach (var name in text.TrimStart('!').Split(' ', StringSplitOptions.RemoveEmptyEntries))
            bits |= LayerNames.Find(name) is >= 0 and var layer ? 1 << layer : throw new FormatException($"no layer is called {name}");
        return text.StartsWith('!') ? ~bits : bits;
    }

    public static bool TryParse(string? text, IFormatProvider? provider, out LayerMask result)
    {
        try { result = Parse(text ?? "", provider); return true; }
        catch (FormatException) { result = default; return false; }
    }
}
