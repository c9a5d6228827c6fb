namespace LocalServer.Backend;

using System.Security.Cryptography;
using System.Text;

/// <summary>The key pair that vouches for scripts. Made at the first start and kept with the server's state.</summary>
sealed class SigningKey : IDisposable
{
    // RSA signs the same text the same way every time, so an unchanged script keeps its digest.
    readonly RSA key = RSA.Create(2048);

    public SigningKey(string folder)
    {
        var file = Path.Combine(folder, "signing.key");
        if (File.Exists(file))
            key.ImportPkcs8PrivateKey(File.ReadAllBytes(file), out _);
        else
            Storage.Write(file, key.ExportPkcs8PrivateKey());
    }

    public string PublicKey => Convert.ToBase64String(key.ExportSubjectPublicKeyInfo());

    /// <summary>The script below a first line that holds "--" and the signature of everything after that line.</summary>
    public string Sign(string script) =>
        $"--{Convert.ToBase64String(key.SignData(Encoding.UTF8.GetBytes(script), HashAlgorithmName.SHA256, RSASignaturePadding.Pkcs1))}\n{script}";

    public void Dispose() => key.Dispose();
}
