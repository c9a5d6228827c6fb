namespace LocalServer.Backend;

using System.Security.Cryptography;
using System.Text;
using System.Text.Json;

/// <summary>An account as it is stored. <see cref="Key"/> is what the client's password digest is checked against.</summary>
sealed class Account
{
    public int UserId { get; init; }
    public string Name { get; set; } = "";
    public byte[] Salt { get; set; } = [];
    public byte[] Key { get; set; } = [];
    public bool IsVisitor { get; set; }
    /// <summary>Device of a visitor, or the outside identity that leads here.</summary>
    public string? Identity { get; set; }
    public int Age { get; set; }
    public string LastServer { get; set; } = "";
}

/// <summary>All accounts and the tokens handed out since the start.</summary>
sealed class Accounts
{
    const int FirstUserId = 1001;
    const int Rounds = 20_000;

    readonly Lock guard = new();
    readonly string file;
    readonly List<Account> all;
    readonly Dictionary<string, int> tokens = [];

    public Accounts(string folder)
    {
        file = Path.Combine(folder, "accounts.json");
        all = File.Exists(file) ? JsonSerializer.Deserialize<List<Account>>(File.ReadAllBytes(file))! : [];
    }

    /// <summary>None when the name is taken.</summary>
    public Account? Register(string name, string digest)
    {
        lock (guard)
        {
            if (all.Exists(a => a.Name == name))
                return null;
            return Add(name, digest, null);
        }
    }

    public Account? Login(string name, string digest)
    {
        Account? account;
        lock (guard)
            account = all.Find(a => a.Name == name);
        // An unknown name takes as long as a wrong password.
        var key = Hash(digest, account?.Salt ?? new byte[16]);
        return account is not null && CryptographicOperations.FixedTimeEquals(key, account.Key) ? account : null;
    }

    /// <summary>The account that belongs to a device or an outside identity, made at its first visit.
    /// Nobody remembers its password, so every visit draws a new one.</summary>
    public (Account Account, string Digest) Visit(string identity, string namePrefix, bool isVisitor)
    {
        var digest = Secret();
        lock (guard)
        {
            var account = all.Find(a => a.Identity == identity);
            if (account is null)
            {
                account = Add(namePrefix + NextId(), digest, identity);
                account.IsVisitor = isVisitor;
            }
            else
                SetDigest(account, digest);
            Save();
            return (account, digest);
        }
    }

    /// <summary>Ties a visitor's account to an outside identity, unless that already has one of its own.</summary>
    public bool IsKnown(string identity)
    {
        lock (guard)
            return all.Exists(a => a.Identity == identity);
    }

    public string NewToken(Account account)
    {
        var token = Secret();
        lock (guard)
            tokens[token] = account.UserId;
        return token;
    }

    /// <summary>The account that a token was given to. The user id must be the right one too.</summary>
    public Account? ByToken(string userId, string token)
    {
        lock (guard)
            return tokens.TryGetValue(token, out var owner) && owner.ToString() == userId ? all.Find(a => a.UserId == owner) : null;
    }

    public void Revoke(string token)
    {
        lock (guard)
            tokens.Remove(token);
    }

    public void Change(Action change)
    {
        lock (guard)
        {
            change();
            Save();
        }
    }

    int NextId() => all.Count == 0 ? FirstUserId : all[^1].UserId + 1;

    Account Add(string name, string digest, string? identity)
    {
        var account = new Account { UserId = NextId(), Name = name, Identity = identity };
        SetDigest(account, digest);
        all.Add(account);
        Save();
        return account;
    }

    static void SetDigest(Account account, string digest)
    {
        account.Salt = RandomNumberGenerator.GetBytes(16);
        account.Key = Hash(digest, account.Salt);
    }

    static byte[] Hash(string digest, byte[] salt) =>
        Rfc2898DeriveBytes.Pbkdf2(Encoding.UTF8.GetBytes(digest), salt, Rounds, HashAlgorithmName.SHA256, 32);

    static string Secret() => Convert.ToHexStringLower(RandomNumberGenerator.GetBytes(16));

    void Save() => Storage.Write(file, JsonSerializer.SerializeToUtf8Bytes(all));
}
