namespace LocalServer.Backend;

using System.Security.Cryptography;
using System.Text;

/// <summary>The key pair that vouches for scripts. Made at the first start and kept with the server's state.</summary>
internal sealed class SigningKey : IDisposable
{
    // RSA signs the same text the same way every time, so an unchanged script keeps its digest.
    // A new one takes its time, in which the server can go on starting.
    private readonly Task<RSA> reading;

    public SigningKey(string folder) => reading = Task.Run(() => Read(Path.Combine(folder, "signing.key")));

    private RSA Key => reading.GetAwaiter().GetResult();

    private static RSA Read(string file)
    {
        var key = RSA.Create(2048);
        if (File.Exists(file))
            try
            {
                key.ImportPkcs8PrivateKey(File.ReadAllBytes(file), out _);
                return key;
            }
            catch (CryptographicException)
            {
                // Every start hands out the public half, so a new pair does as well.
                StateFiles.SetAside(file);
            }
        StateFiles.Write(file, key.ExportPkcs8PrivateKey());
        return key;
    }

    public string PublicKey => Convert.ToBase64String(Key.ExportSubjectPublicKeyInfo());

    /// <summary>The script below a first line that holds "--" and the signature of everything after that line.</summary>
    public string Sign(string script) =>
        $"--{Convert.ToBase64String(Key.SignData(Encoding.UTF8.GetBytes(script), HashAlgorithmName.SHA256, RSASignaturePadding.Pkcs1))}\n{script}";

    public void Dispose() => Key.Dispose();
}
