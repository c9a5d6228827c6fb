using System.Security.Cryptography;
using System.Text;
using Engine;
using NorPlugin.Security;

/// <summary>The form in which preferences are hidden; entries of earlier versions have it too.</summary>
public static class StringEncryption
{
    /// <summary>Null when it fails: nothing may be stored in the clear then.</summary>
    public static string? EncryptDES(string encryptString)
    {
        try
        {
            return DESUtil.DefaultEncrypt(encryptString);
        }
        catch (Exception e) when (e is ArgumentException or CryptographicException)
        {
            Log.Error($"A value can't be encrypted: {e.GetType().Name}");
            return null;
        }
    }

    /// <summary>The text itself when it isn't one of ours.</summary>
    public static string DecryptDES(string decryptString)
    {
        try
        {
            return DESUtil.DefaultDecrypt(decryptString);
        }
        catch (Exception e) when (e is FormatException or CryptographicException)
        {
            Log.Error("catch");
            return decryptString;
        }
    }

    /// <summary>The middle half of a name's MD5.</summary>
    public static string GetMd5_16(string ConvertString) => Convert.ToHexString(MD5.HashData(Encoding.UTF8.GetBytes(ConvertString)), 4, 8);
}
