/*
 * Reads and writes whole encrypted files through AESUtil and DESUtil, encrypting in memory before
 * the result goes to Storage.Write. Text methods store Base64 and byte methods the bare cipher
 * bytes, so a file must be read by the counterpart of the method that wrote it.
 */
namespace NorPlugin.Security;

using Engine;

[ClosedToScripts]
public static class AESFileUtil
{
    public static string ReadAllText(string path, string key, string iv) =>
        AESUtil.Decrypt(File.ReadAllText(path), key, iv);

    public static void WriteAllText(string path, string text, string key, string iv) =>
        Storage.Write(path, AESUtil.Encrypt(text, key, iv));

    /// <summary>
    /// Null means that decryption failed; a file that can't be read still raises, since it is read
    /// outside AESUtil's try.
    /// </summary>
    public static byte[]? ReadAllBytes(string path, string key, string iv) =>
        AESUtil.Decrypt(File.ReadAllBytes(path), key, iv);

    public static void WriteAllBytes(string path, byte[] bytes, string key, string iv) =>
        Storage.Write(path, AESUtil.Encrypt(bytes, key, iv)
            ?? throw new InvalidOperationException("The data could not be encrypted."));
}

[ClosedToScripts]
public static class DESFileUtil
{
    public static string ReadAllText(string path, string key, string iv) =>
        DESUtil.Decrypt(File.ReadAllText(path), key, iv);

    public static void WriteAllText(string path, string text, string key, string iv) =>
        Storage.Write(path, DESUtil.Encrypt(text, key, iv));

    public static byte[] ReadAllBytes(string path, string key, string iv) =>
        DESUtil.Decrypt(File.ReadAllBytes(path), key, iv);

    public static void WriteAllBytes(string path, byte[] bytes, string key, string iv) =>
        Storage.Write(path, DESUtil.Encrypt(bytes, key, iv));
}
