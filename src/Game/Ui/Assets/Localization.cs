namespace NorPlugin.Localization;

using Engine;

public enum LanguageEnum { Unkonwn = 0, zh_CN = 1000, zh_TW = 1001, en_US = 2000 }

/// <summary>The player's language, and the folder of the resources that are made for it.</summary>
public static class Localization
{
    private static LanguageEnum language;
    private static string? currentPath;
    private static bool isChosen;

    /// <summary>After a change: the old language and the new one.</summary>
    public static Action<LanguageEnum, LanguageEnum>? OnLanguageChanged;

    public static LanguageEnum Language
    {
        get
        {
            ChooseByDevice();
            return language;
        }
        set
        {
            isChosen = true;
            var old = language;
            language = value;
            currentPath = LanguagePath(value);
            OnLanguageChanged?.Invoke(old, value);
        }
    }

    /// <summary>Put before the path of a resource; null in a language that the game doesn't speak.</summary>
    public static string? CurrentPath
    {
        get
        {
            ChooseByDevice();
            return currentPath;
        }
        set => currentPath = value;
    }

    public static string LanguagePath(LanguageEnum language) => language switch
    {
        LanguageEnum.zh_CN => "zh-CN/",
        LanguageEnum.zh_TW => "zh-TW/",
        LanguageEnum.en_US => "en-US/",
        _ => "",
    };

    public static string ConvertAssetPath(string path) => CurrentPath + path;

    private static void ChooseByDevice()
    {
        if (isChosen) return;
        isChosen = true;
        var device = Device.Language;
        Log.Info("systemLanguage:" + device);
        var found = device.ToLowerInvariant() switch
        {
            var d when d.StartsWith("zh-tw") || d.StartsWith("zh-hk") || d.StartsWith("zh-hant") => LanguageEnum.zh_TW,
            var d when d.StartsWith("zh") => LanguageEnum.zh_CN,
            var d when d.StartsWith("en") => LanguageEnum.en_US,
            _ => LanguageEnum.Unkonwn,
        };
        if (found != LanguageEnum.Unkonwn) Language = found;
    }
}
