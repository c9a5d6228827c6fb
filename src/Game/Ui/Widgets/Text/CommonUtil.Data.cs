using System.Security.Cryptography;
using System.Text;
using Engine;
using NorPlugin.Security;

/// <summary>
/// Preferences whose name and value nobody reads in the file. <see cref="PlayerPrefsAES"/> keeps others, in another form.
/// </summary>
public static partial class CommonUtil
{
    public static void SetDataString(string key, string value)
    {
        Preferences.SetText(NameOf(key), DESUtil.DefaultEncrypt(value));
        Preferences.Save();
    }

    public static string GetDataString(string key, string defaultValue)
    {
        var stored = Preferences.GetText(NameOf(key));
        if (stored.Length == 0) return defaultValue;
        try
        {
            return DESUtil.DefaultDecrypt(stored);
        }
        catch (Exception e) when (e is FormatException or CryptographicException)
        {
            Log.Error("catch");
            return stored;
        }
    }

    /// <summary>The middle half of the name's digest.</summary>
    private static string NameOf(string key) => Convert.ToHexString(MD5.HashData(Encoding.UTF8.GetBytes(key)), 4, 8);
}
