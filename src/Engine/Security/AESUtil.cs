namespace NorPlugin.Security;

using System.Security.Cryptography;
using System.Text;

/// <summary>
/// AES in CBC mode, in two forms that can't read each other: the text form pads with zero bytes and takes the key
/// as it is; the byte form pads by PKCS#7, stretches the key to 256 bits and answers null instead of raising.
/// </summary>
public static class AESUtil
{
    public static string Encrypt(string text, string key, string iv)
    {
        using var aes = TextCipher(key);
        return Convert.ToBase64String(
            aes.EncryptCbc(Encoding.UTF8.GetBytes(text), Encoding.UTF8.GetBytes(iv), PaddingMode.Zeros));
    }

    public static string Decrypt(string text, string key, string iv)
    {
        using var aes = TextCipher(key);
        var plain = aes.DecryptCbc(Convert.FromBase64String(text), Encoding.UTF8.GetBytes(iv), PaddingMode.Zeros);
        return Encoding.UTF8.GetString(plain).TrimEnd('\0');
    }

    public static byte[]? Encrypt(byte[] bytes, string key, string iv)
    {
        try
        {
            using var aes = ByteCipher(key);
            return aes.EncryptCbc(bytes, Stretch(iv, 16));
        }
        catch (Exception)
        {
            return null;
        }
    }

    public static byte[]? Decrypt(byte[] bytes, string key, string iv)
    {
        try
        {
            using var aes = ByteCipher(key);
            return aes.DecryptCbc(bytes, Stretch(iv, 16));
        }
        catch (Exception)
        {
            return null;
        }
    }

    private static Aes TextCipher(string key)
    {
        var aes = Aes.Create();
        aes.Key = Encoding.UTF8.GetBytes(key);
        return aes;
    }

    private static Aes ByteCipher(string key)
    {
        var aes = Aes.Create();
        aes.Key = Stretch(key, 32);
        return aes;
    }

    private static byte[] Stretch(string text, int length) =>
        Encoding.UTF8.GetBytes(text.PadRight(length))[..length];
}
