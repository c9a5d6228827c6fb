namespace NorPlugin.Http;

using System.Globalization;

/// <summary>The fields of a form post, in the order in which they were added.</summary>
public sealed class WebForm
{
    internal readonly List<KeyValuePair<string, string>> fields = [];

    public void AddField(string name, string value) => fields.Add(new(name, value));
    public void AddField(string name, int value) => AddField(name, value.ToString(CultureInfo.InvariantCulture));
}
