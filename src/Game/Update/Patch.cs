using NorPlugin.Data.Json;

/// <summary>One file of an index.</summary>
/// <param name="Version">Grows when the file changes.</param>
/// <param name="Size">In kilobytes.</param>
/// <param name="MD5">Without one, the file is to be deleted.</param>
/// <param name="Type">0 goes to the patch folder, 1 to the resource folder.</param>
public readonly record struct Patch(int Version, float Size, string? MD5, int Type)
{
    public Patch(JToken json) : this(json["Version"].OptInt(), json["Size"].OptFloat(), json["MD5"].OptString(), json["Type"].OptInt()) { }

    public bool NeedDelete => string.IsNullOrEmpty(MD5);

    public JObject ToJObject() => new() { ["Version"] = Version, ["Size"] = Size, ["MD5"] = MD5 ?? "", ["Type"] = Type };

    public static JObject DicToJObj(Dictionary<string, Patch> dic)
    {
        var json = new JObject();
        foreach (var (name, patch) in dic) json[name] = patch.ToJObject();
        return json;
    }

    public static Dictionary<string, Patch> CreateDicFromJObj(JObject json)
    {
        var dic = new Dictionary<string, Patch>();
        foreach (var member in json)
            if (member.IsObject) dic[member.Name!] = new Patch(member);
        return dic;
    }
}

/// <summary>A new full package, which the player installs himself.</summary>
public sealed class MainPakIndex
{
    public int Version = 10000;
    public string URL = PatchIndex.PatchServer + "/MainDownload/110.apk";
    public string Info = "Default full package update announcement";

    public MainPakIndex() { }

    public MainPakIndex(int versionCode, JObject json)
    {
        Version = json["Version"].OptInt(versionCode);
        Info = json["Info"].OptString();
        URL = json["URL"].OptString();
    }
}
