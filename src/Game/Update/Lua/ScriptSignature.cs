using System.Security.Cryptography;
using System.Text;
using Engine;
using GameClient;

/// <summary>
/// Scripts that didn't come with the program run only when their maker has signed them: the first line is "--" and the
/// signature of everything below it (RSA, SHA-256, PKCS#1) in Base64. The key is part of the configuration.
/// </summary>
[ClosedToScripts]
public static class ScriptSignature
{
    public static bool IsValid(string script)
    {
        // Lua ends a line, and with it a comment, at either.
        var end = script.AsSpan().IndexOfAny('\r', '\n');
        if (end < 2 || script[end] != '\n' || !script.StartsWith("--", StringComparison.Ordinal)) return false;
        try
        {
            using var key = RSA.Create();
            key.ImportSubjectPublicKeyInfo(Convert.FromBase64String(Client.Config.ScriptKey), out _);
            return key.VerifyData(Encoding.UTF8.GetBytes(script[(end + 1)..]), Convert.FromBase64String(script[2..end]), HashAlgorithmName.SHA256,
                RSASignaturePadding.Pkcs1);
        }
        catch (Exception e) when (e is FormatException or CryptographicException)
        {
            return false;
        }
    }

    /// <summary>The same with a line in the log for one that is refused.</summary>
    public static bool Check(string script, string name)
    {
        if (IsValid(script)) return true;
        Log.Error($"The script {name} has no valid signature and is not run");
        return false;
    }
}
