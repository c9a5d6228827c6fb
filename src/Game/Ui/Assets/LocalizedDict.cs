namespace NorPlugin.Localization;

using System.Globalization;
using Engine;
using NorPlugin.Data.Json;

/// <summary>Texts by key in the player's language.</summary>
public static class LocalizedDict
{
    private static Dictionary<string, string>? dict;

    public static Dictionary<string, string> Dict => dict ??= [];

    /// <summary>Adds the texts of a JSON resource.</summary>
    public static void Load(string dictionaryPath)
    {
        if (LResources.Load<TextAsset>(dictionaryPath) is not { } asset)
        {
            Log.Error("没有找到当前语言对应的资源" + dictionaryPath);
            return;
        }
        var texts = JObject.OptParse(asset.Text);
        foreach (var key in texts.Keys)
        {
            if (Dict.ContainsKey(key)) Log.Warning($"发现重复的key{key},将替换该key对应的值");
            Dict[key] = texts[key].OptString();
        }
    }

    public static void UnLoad() => Dict.Clear();

    /// <summary>The text of a key with {0}, {1} filled in; the key itself when there is none.</summary>
    public static string Localized(string key, params object?[] args)
    {
        if (!Dict.TryGetValue(key, out var text))
        {
            Log.Warning("没有找到相应的本地化字符串:" + key);
            return key;
        }
        return args.Length > 0 ? string.Format(CultureInfo.InvariantCulture, text, args) : text;
    }

    public static string ToLocalized(string str) => Localized(str);
}

/// <summary>Shows the text of a key.</summary>
public class TextLocalizedHelper : Component
{
    public string Key = "";

    protected override void OnStarted()
    {
        if (this.Get<Text>() is { } text) text.Value = LocalizedDict.ToLocalized(Key);
        else Log.Error("没有找到Text组件");
    }
}
