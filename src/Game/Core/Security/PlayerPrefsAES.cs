namespace NorPlugin.Security;

using System.Globalization;
using System.Security.Cryptography;
using Engine;

/// <summary>
/// Preferences that nobody reads in the file: the name is stored as its MD5, the value encrypted. Getters give the
/// default for what is missing or doesn't parse.
/// </summary>
public static class PlayerPrefsAES
{
    private static readonly CultureInfo Culture = CultureInfo.InvariantCulture;

    public static void SetString(string key, string value) =>
        Preferences.SetText(MD5Util.GetMD5(key), AESUtil.Encrypt(value, AESKey.DefaultKey, AESKey.DefaultIV));

    public static void SetInt(string key, int value) => SetString(key, value.ToString(Culture));
    public static void SetLong(string key, long value) => SetString(key, value.ToString(Culture));
    public static void SetFloat(string key, float value) => SetString(key, value.ToString(Culture));
    public static void SetDouble(string key, double value) => SetString(key, value.ToString(Culture));
    public static void SetBool(string key, bool value) => SetString(key, value.ToString());

    public static string GetString(string key, string opt = "")
    {
        var stored = Preferences.GetText(MD5Util.GetMD5(key));
        if (stored.Length == 0) return opt;
        try
        {
            return AESUtil.Decrypt(stored, AESKey.DefaultKey, AESKey.DefaultIV);
        }
        catch (Exception e) when (e is FormatException or CryptographicException)
        {
            // The remembered account is read at every start; a damaged one must not end it.
            Log.Error("A kept value cannot be read: " + e.Message);
            return opt;
        }
    }

    public static int GetInt(string key, int opt = 0) => int.TryParse(GetString(key), Culture, out var value) ? value : opt;
    public static long GetLong(string key, long opt = 0) => long.TryParse(GetString(key), Culture, out var value) ? value : opt;
    public static float GetFloat(string key, float opt = 0) => float.TryParse(GetString(key), Culture, out var value) ? value : opt;
    public static double GetDouble(string key, double opt = 0) => double.TryParse(GetString(key), Culture, out var value) ? value : opt;
    public static bool GetBool(string key, bool opt = false) => bool.TryParse(GetString(key), out var value) ? value : opt;

    public static void Save() => Preferences.Save();
}
