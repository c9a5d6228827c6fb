/*
 * Binds the DES and AES helpers to the keys held in the default key assets, so callers pass only
 * data. Each call asks DESKey or AESKey for key and IV anew, and a missing asset therefore
 * surfaces here as a FileNotFoundException. The file helpers build on each other, and the form
 * helpers share one private encryption step.
 */
namespace NorPlugin.Security;

using Engine;
using NorPlugin.Http;

/// <summary>The cipher helpers with the keys that the application ships.</summary>
[ClosedToScripts]
public static class DefaultCiphers
{
    extension(DESUtil)
    {
        public static string DefaultEncrypt(string text) => DESUtil.Encrypt(text, DESKey.DefaultKey, DESKey.DefaultIV);
        public static string DefaultDecrypt(string text) => DESUtil.Decrypt(text, DESKey.DefaultKey, DESKey.DefaultIV);
        public static byte[] DefaultEncrypt(byte[] bytes) => DESUtil.Encrypt(bytes, DESKey.DefaultKey, DESKey.DefaultIV);
        public static byte[] DefaultDecrypt(byte[] bytes) => DESUtil.Decrypt(bytes, DESKey.DefaultKey, DESKey.DefaultIV);
    }

    extension(DESFileUtil)
    {
        public static string DefaultRead(string path) => DESFileUtil.ReadAllText(path, DESKey.DefaultKey, DESKey.DefaultIV);
        public static void DefaultWrite(string path, string text) => DESFileUtil.WriteAllText(path, text, DESKey.DefaultKey, DESKey.DefaultIV);
        // Reads the source as plain text and hands it to DefaultWrite; DefaultDecrypt goes the
        // other way, through DefaultRead.
        public static void DefaultEncrypt(string path, string target) => DESFileUtil.DefaultWrite(target, File.ReadAllText(path));
        public static void DefaultDecrypt(string path, string target) => Storage.Write(target, DESFileUtil.DefaultRead(path));
    }
}

public static class WWWFormAESExtention
{
    /// <summary>
    /// Only the value is encrypted and the field name stays readable; AddFieldAESAll encrypts both.
    /// </summary>
    public static void AddFieldAES(this WebForm form, string field, string value) => form.AddField(field, Encrypted(value));
    public static void AddFieldAESAll(this WebForm form, string field, string value) => form.AddField(Encrypted(field), Encrypted(value));
    private static string Encrypted(string text) => AESUtil.Encrypt(text, AESKey.DefaultKey, AESKey.DefaultIV);
}
