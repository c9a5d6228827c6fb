namespace Engine;

/// <summary>Texts name loud colours of many shades. Each is drawn as the palette's tone of the same meaning, in the one that reads on its ground.</summary>
internal static class TextTones
{
    private static readonly (string Paper, string Dark, string Written)[] Table =
    [
        ("35221A", "F7EDD8", "white black FFE4C4 4D3325 FEF4EB 333333 6F3819 CDFBFA"),                         // running text
        ("735840", "B5B8A6", "teal brown A97B52 7C3F13 C5B49B 33617A 144D78 144C78 31637A 3D7D92 053945"),     // labels
        ("35221A", "F5D58E", "yellow FFC224 FFFF91 C65A5E"),                                                   // values
        ("00680F", "B9EBAE", "green lime good 359040 005B22 5DC40D 8DFF31 35A32C 72FF83 6FDD4C"),              // good
        ("B8321F", "FFB8A4", "red warning E84138 D24B5A FF7252 AB302E AC302D B85B42 FF2020"),                  // warning
        ("7D705C", "9AA79E", "grey silver 707070 7F7F7F 808080"),                                              // off
        ("2A5885", "B5DDFA", "blue cyan 00B5FF 29566E 0093DD 00E5FF"),
        ("5D3984", "E0C4F8", "purple magenta B800F9 FF87FF DF55FF"),
        ("95551C", "FFD9A3", "orange FF5000 FFBE73 82B90E FFEE00"),
    ];

    private static readonly Dictionary<uint, (Color Paper, Color Dark)> ByColor = Table
        .SelectMany(tone => tone.Written.Split(' ').Select(name => (Key: KeyOf(Color.Parse(name)), Tone: (Color.Parse(tone.Paper), Color.Parse(tone.Dark)))))
        .DistinctBy(entry => entry.Key)
        .ToDictionary(entry => entry.Key, entry => entry.Tone);

    private static uint KeyOf(Color color) => color.Packed & 0xFFFFFF;

    /// <summary>Opacity is kept, and so is a colour that the table doesn't know.</summary>
    internal static Color On(Ground ground, Color written) =>
        ByColor.TryGetValue(KeyOf(written), out var tone) ? (ground == Ground.Paper ? tone.Paper : tone.Dark).WithAlpha(written.A) : written;
}
