namespace GameClient;

using System.Text;
using NorPlugin.Data.Json;
using NorPlugin.Http;
using NorPlugin.Native;
using NorPlugin.Security;

/// <summary>
/// What the client knows about its own build before it talks to anybody: the shipped configuration file, which names
/// the backend's endpoints, and what the device's native layer tells.
/// </summary>
public class ModConfig : ClientModule
{
    private JObject urls = new();
    private string updateURL = "", gateURL = "", markURL = "", bulletinURL = "", orderURL = "", hotfixURL = "";

    /// <summary>Verbose log lines; set again to the account's own switch after its login.</summary>
    public bool IsLogEnable { get; set; }
    public bool IsPackEncrypt { get; private set; }
    public bool IgnoreUpdate { get; private set; }
    public string Version { get; private set; } = "";
    public int VersionCode { get; private set; }
    public int Platform { get; private set; }
    public int PType { get; private set; }

    /// <summary>The effect level of a player who never chose one.</summary>
    public int EffectLevel { get; private set; }
    public int SubPackID { get; private set; }
    public string Environment { get; private set; } = "";
    public bool IsTVMode { get; private set; }
    public bool IsInReview { get; set; }
    public string Channel { get; set; } = "";
    public string DeviceID { get; private set; } = "";
    public string PackMD5 { get; private set; } = "";
    public bool IsThirdLogin { get; private set; }
    public bool IsOrderEnable { get; private set; }
    public bool IsOrvanePassEnable { get; private set; }
    public string UserSource => SDKManager.GetUserSource();

    public string LoginURL => urls["Login"].AsString();
    public string ConfigURL => urls["Config"].AsString();
    public string DeviceURL => urls["Device"].AsString();
    public string UpdateURL { get => Cached(ref updateURL, "Update"); set => updateURL = value; }
    public string GateURL => Cached(ref gateURL, "Gate");
    public string MarkURL => Cached(ref markURL, "Mark");
    public string NoticeURL { get => Cached(ref bulletinURL, "Notice"); set => bulletinURL = value; }
    public string OrderURL => Cached(ref orderURL, "Order");
    public string HotfixURL { get => Cached(ref hotfixURL, "Hotfix"); set => hotfixURL = value; }

    /// <summary>Where patches come from when the backend names no address.</summary>
    public string PatchURL => urls["Patch"].OptString();

    /// <summary>The account service and its pages; empty where there is none.</summary>
    public string PassURL => urls["Pass"].OptString();
    public string PassWebURL => urls["PassWeb"].OptString();

    private string Cached(ref string url, string name)
    {
        if (url.Length == 0) url = urls[name].AsString();
        return url;
    }

    /// <summary>Tells the maker's scripts from others. Empty: none is run.</summary>
    public string ScriptKey { get; private set; } = "";

    /// <summary>Reads the file as it was downloaded, else as shipped. Raises, naming the member, when a value is missing or of the wrong kind.</summary>
    [Engine.ClosedToScripts]
    public void InitConfig(string fileName)
    {
        // A download must not bring the key that vouches for downloads.
        ScriptKey = Read(fileName, UResources.LoadShippedAsset(fileName))["ScriptKey"].OptString();
        try
        {
            Take(Read(fileName, UResources.LoadStreamingAsset(fileName)));
        }
        catch (Exception e) when (UResources.ReplacementOf(fileName) is not null)
        {
            // Only a program that starts can fetch a better one.
            Engine.Log.Warning($"The downloaded {fileName} cannot be used: {e.Message}");
            Take(Read(fileName, UResources.LoadShippedAsset(fileName)));
        }
    }

    private void Take(JObject root)
    {
        IsLogEnable = root["LogEnable"].AsBool();
        IsPackEncrypt = root["PackEncrypt"].AsBool();
        IgnoreUpdate = root["IgnoreUpdate"].AsBool();
        Version = root["Version"].AsString();
        VersionCode = root["VersionCode"].AsInt();
        Platform = root["Platform"].AsInt();
        PType = 1;
        EffectLevel = root["EffectLevel"].AsInt();
        SubPackID = root["SubPackID"].OptInt(0);
        Environment = root["Environment"].AsString();
        urls = root[Environment].AsObject()["URL"].AsObject();

        DesktopDevice.Settings = root["Desktop"].OptObject();
        DesktopDevice.StoreURL = urls["Store"].OptString();
        Channel = SDKManager.GetChannelID();
        DeviceID = SDKManager.GetDeviceID();
        IsThirdLogin = SDKManager.IsSupport("Login");
        IsOrderEnable = SDKManager.IsSupport("Order");
        PackMD5 = SDKManager.GetPackMD5();
        IsOrvanePassEnable = SDKManager.IsSupport("OrvanePass");

        IsTVMode = root["TVMode"].AsBool();
        IsInReview = true;
    }

    private static JObject Read(string fileName, WebFetch file)
    {
        if (!string.IsNullOrEmpty(file.Error)) throw new FileNotFoundException($"The configuration file {fileName} cannot be read: {file.Error}");
        return JObject.Parse(Encoding.UTF8.GetString(DESUtil.DefaultDecrypt(file.Bytes)))
            ?? throw new InvalidDataException($"The configuration file {fileName} holds no JSON object.");
    }

    /// <summary>A build value of the native layer, or <paramref name="def"/> when it has none.</summary>
    public string GetValue(string key, string def) => SDKManager.GetValue(key, def);

    public override void InitEnd() => Client.Ins.IgnoreScript |= Client.FuncMgr.FuncConfig["IgnoreScript"].OptBool();
}
