namespace Engine;

using System.Xml.Linq;

/// <summary>Templates: object trees written as XML that are read, called and copied, but never live themselves.</summary>
public static class Templates
{
    private static Dictionary<string, XElement?>? sources;
    private static List<string>? problems;

    /// <summary>Whether attributes that begin with "tv." count. What was read under the other rule is read anew.</summary>
    public static bool TvMode
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            Resources.ForgetAll();
        }
    }

    internal static SceneObject? Read(string path, byte[] xml)
    {
        if (Parse(path, xml) is not { } root) return null;
        return new TemplateReader(path).Read(root);
    }

    /// <summary>The XML of another template or kit part, kept for the next user.</summary>
    internal static XElement? Source(string path)
    {
        sources ??= [];
        if (sources.TryGetValue(path, out var known)) return known;
        var bytes = Resources.ReadFile(path + ".xml");
        return sources[path] = bytes is null ? null : Parse(path, bytes);
    }

    private static XElement? Parse(string path, byte[] xml)
    {
        try
        {
            return XDocument.Load(new MemoryStream(xml), LoadOptions.SetLineInfo).Root;
        }
        catch (System.Xml.XmlException e)
        {
            Report($"{path}.xml:{e.LineNumber}: {e.Message}");
            return null;
        }
    }

    internal static void Report(string problem)
    {
        if (problems is null) Log.Error(problem);
        else problems.Add(problem);
    }

    /// <summary>Runs an action and returns what was wrong with the templates it read. Used by the content check.</summary>
    public static List<string> Check(Action action)
    {
        var found = problems = [];
        try { action(); }
        finally { problems = null; }
        return found;
    }

    /// <summary>
    /// A copy of a template or of a live object. It is not part of the scene yet, so it can be adjusted;
    /// giving it a live parent (or <see cref="World.Enter"/>) starts its life.
    /// </summary>
    public static SceneObject Copy(SceneObject source) => TemplateCopier.Copy(source);

    /// <summary>A live copy below a parent, at the parent's origin unless the template says otherwise.</summary>
    public static SceneObject CopyInto(SceneObject source, SceneObject parent) => World.Enter(Copy(source), parent);

    internal static void Reset()
    {
        sources = null;
        problems = null;
        TvMode = false;
    }
}
