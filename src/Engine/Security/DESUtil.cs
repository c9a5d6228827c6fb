/*
 * Encrypts and decrypts text or bytes with DES; the text overloads wrap the byte ones, turning
 * text into UTF-8 and the cipher bytes into Base64, and back in reverse order. Malformed Base64, a
 * bad key or bad padding raises an exception instead of giving null.
 */
namespace NorPlugin.Security;

using System.Security.Cryptography;
using System.Text;

/// <summary>DES in CBC mode with PKCS#7 padding; key and initialisation vector are 8 ASCII characters each.</summary>
public static class DESUtil
{
    public static string Encrypt(string text, string key, string iv) =>
        Convert.ToBase64String(Encrypt(Encoding.UTF8.GetBytes(text), key, iv));

    public static string Decrypt(string text, string key, string iv) =>
        Encoding.UTF8.GetString(Decrypt(Convert.FromBase64String(text), key, iv));

    public static byte[] Encrypt(byte[] bytes, string key, string iv)
    {
        using var des = Cipher(key);
        return des.EncryptCbc(bytes, Encoding.ASCII.GetBytes(iv));
    }

    public static byte[] Decrypt(byte[] bytes, string key, string iv)
    {
        using var des = Cipher(key);
        return des.DecryptCbc(bytes, Encoding.ASCII.GetBytes(iv));
    }

    /// <summary>
    /// The key must come to exactly 8 bytes, or setting it raises; the caller disposes the cipher.
    /// </summary>
    private static DES Cipher(string key)
    {
        var des = DES.Create();
        des.Key = Encoding.ASCII.GetBytes(key);
        return des;
    }
}
