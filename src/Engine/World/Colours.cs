namespace Engine;

using System.Globalization;
using System.Numerics;
using System.Xml.Linq;

/// <summary>
/// Named colours. A name may stand for another one times a factor ("jade*.8"); what a figure or a placed piece says
/// about a name comes before the general palette.
/// </summary>
internal sealed class Colours(Colours? outer = null)
{
    private const int DeepestChain = 12;

    private readonly Colours? outer = outer;
    private readonly Dictionary<string, string> names = [];
    private readonly Dictionary<string, Vector3> known = [];

    public void Add(string name, string colour) => names[name] = colour;

    /// <summary>These colours with the answers of another element over them: its attributes, name by name.</summary>
    public Colours With(XElement? answers)
    {
        if (answers is null) return this;
        var result = new Colours(this);
        foreach (var answer in answers.Attributes())
            result.Add(answer.Name.LocalName, answer.Value);
        return result;
    }

    /// <summary>These colours with the answers in an attribute over them: "tile=gold ridge=ink".</summary>
    public Colours With(XElement element, string attribute)
    {
        if (element.Text(attribute) is not { } text) return this;
        var result = new Colours(this);
        foreach (var answer in text.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            var split = answer.IndexOf('=');
            if (split <= 0)
                throw element.Fault($"{attribute} to be \"name=colour name=colour\"; found \"{text}\"");
            result.Add(answer[..split], answer[(split + 1)..]);
        }
        return result;
    }

    public Vector3 Read(XElement element, string attribute, string fallback)
    {
        var text = element.Text(attribute, fallback);
        if (!known.TryGetValue(text, out var colour))
            known[text] = colour = Resolve(text) ?? throw element.Fault(
                $"{attribute} to be #rrggbb, a colour of the palette or a slot, with or without a factor (\"jade*.8\"); found \"{text}\"");
        return colour;
    }

    private Vector3? Resolve(string text)
    {
        var factor = 1f;
        for (int step = 0; step < DeepestChain; step++)
        {
            var star = text.IndexOf('*');
            if (star > 0)
            {
                if (!float.TryParse(text.AsSpan(star + 1), NumberStyles.Float, CultureInfo.InvariantCulture, out var times)) return null;
                factor *= times;
                text = text[..star];
            }
            if (text.StartsWith('#'))
                return text.Length == 7 && int.TryParse(text.AsSpan(1), NumberStyles.HexNumber, CultureInfo.InvariantCulture, out var hex)
                    ? new Vector3(hex >> 16, hex >> 8 & 255, hex & 255) / 255 * factor
                    : null;
            if (Find(text) is not { } next) return null;
            text = next;
        }
        return null;
    }

    // An entry such as trim="trim" stands for the colour that the outer colours have under that name.
    private string? Find(string name)
    {
        for (var colours = this; colours is not null; colours = colours.outer)
            if (colours.names.TryGetValue(name, out var answer) && answer != name) return answer;
        return null;
    }
}
