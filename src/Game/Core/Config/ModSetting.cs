namespace GameClient;

using NorPlugin.Data.Json;

/// <summary>The player's small choices on this device, kept per server and user.</summary>
public class ModSetting : ClientModule
{
    private const string FileName = "LocalSetting";

    // Between a logout and the next login there is nobody whose choices could be read or kept.
    public JObject? LocalSetting { get; private set; } = new();

    public override void InitInfo(JObject json)
    {
        string? text = null;
        LocalSetting = CacheFile.Read(FileName, ref text) ? JObject.OptParse(text) : new JObject();
    }

    public override void ResetInfo() => LocalSetting = null;

    public bool GetBool(string key, bool defValue) => LocalSetting?[key].GetBool() ?? defValue;
    public string GetString(string key, string defValue) => LocalSetting?[key].GetString() ?? defValue;
    public void SetBool(string key, bool value) => Set(key, value);
    public void SetString(string key, string value) => Set(key, value);

    private void Set(string key, JToken value)
    {
        if (LocalSetting is null) return;
        LocalSetting[key] = value;
        Save();
    }

    public void Save()
    {
        if (LocalSetting is not null) CacheFile.Save(FileName, LocalSetting.ToString());
    }
}
