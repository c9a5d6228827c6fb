using System.Globalization;

/// <summary>
/// Preferences whose name and value nobody reads in the file. Every write goes to the disk at once. PlayerPrefsAES keeps others,
/// in another form.
/// </summary>
public static partial class CommonUtil
{
    private static readonly CultureInfo Culture = CultureInfo.InvariantCulture;

    public static void SetDataString(string key, string value)
    {
        if (StringEncryption.EncryptDES(value) is not { } text) return;
        Engine.Preferences.SetText(StringEncryption.GetMd5_16(key), text);
        Engine.Preferences.Save();
    }

    /// <summary>The default when nothing is stored. What can't be decrypted comes as it is.</summary>
    [return: System.Diagnostics.CodeAnalysis.NotNullIfNotNull(nameof(defaultValue))]
    public static string? GetDataString(string key, string? defaultValue)
    {
        var stored = Engine.Preferences.GetText(StringEncryption.GetMd5_16(key));
        return stored.Length == 0 ? defaultValue : StringEncryption.DecryptDES(stored);
    }

    public static void SetDataInt(string key, int value) => SetDataString(key, value.ToString(Culture));
    public static void SetDataBool(string key, bool value) => SetDataString(key, value.ToString());
    public static void SetDataFloat(string key, float value) => SetDataString(key, value.ToString("G7", Culture));
    public static void SetDataDouble(string key, double value) => SetDataString(key, value.ToString("G15", Culture));

    public static int GetDataInt(string key, int defaultValue) => int.TryParse(GetDataString(key, ""), Culture, out int value) ? value : defaultValue;
    public static bool GetDataBool(string key, bool defaultValue) => bool.TryParse(GetDataString(key, ""), out bool value) ? value : defaultValue;
    public static float GetDataFloat(string key, float defaultValue) => float.TryParse(GetDataString(key, ""), Culture, out float value) ? value : defaultValue;
    public static double GetDataDouble(string key, double defaultValue) =>
        double.TryParse(GetDataString(key, ""), Culture, out double value) ? value : defaultValue;
}
