namespace LocalServer.Backend;

using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using LocalServer.Game;
using LocalServer.Records;

/// <summary>An account as it is stored. No password is: only what one can be checked against.</summary>
internal sealed class Account
{
    public int UserId { get; init; }
    public string Name { get; init; } = "";
    public byte[] Salt { get; init; } = RandomNumberGenerator.GetBytes(16);
    public byte[] Key { get; set; } = [];
    public bool IsVisitor { get; set; }

    /// <summary>The device of a visitor, or the outside identity that leads here, with the secret that proves it.</summary>
    public string? Identity { get; init; }
    public byte[]? IdentityKey { get; init; }

    /// <summary>What the holder's identity card can be checked against, and the age that it told; 0 until one is bound.</summary>
    public byte[]? CardKey { get; set; }
    public int Age { get; set; }
    public string LastServer { get; set; } = "";

    /// <summary>Why he may write nothing for others, on any server; empty when he may.</summary>
    public string MuteReason { get; set; } = "";
}

/// <summary>A set of accounts, and the tokens handed out for them since the start.</summary>
internal sealed class Accounts(Store store, string kind)
{
    /// <summary>Begins the identity of a visitor, before his device's name.</summary>
    public const string OfDevice = "device:";

    private const int FirstUserId = 1001;
    private const int Rounds = 20_000;

    private readonly Lock guard = new();
    private readonly Dictionary<string, int> tokens = [];
    private readonly List<Account> all = [.. store.ReadAll(kind).Select(a => JsonSerializer.Deserialize<Account>(a.Json)!).OrderBy(a => a.UserId)];

    /// <summary>Null when the name is taken.</summary>
    public Account? Register(string name, string password)
    {
        lock (guard)
            return all.Exists(a => a.Name == name) ? null : Add(new() { UserId = NextId, Name = name }, password);
    }

    public Account? Find(string name)
    {
        lock (guard)
            return all.Find(a => a.Name == name);
    }

    public Account? Login(string name, string password)
    {
        var account = Find(name);
        // An unknown name takes as long as a wrong password.
        var key = Hash(password, account?.Salt ?? new byte[16]);
        return account is not null && CryptographicOperations.FixedTimeEquals(key, account.Key) ? account : null;
    }

    /// <summary>
    /// The account that belongs to a device or an outside identity, made at its first visit. Nobody remembers
    /// its password, so every visit draws a new one.
    /// </summary>
    public (Account Account, string Password) Visit(string identity, string namePrefix, bool isVisitor, string? secret = null)
    {
        var password = Secret();
        lock (guard)
        {
            if (all.Find(a => a.Identity == identity) is not { } account)
            {
                var salt = RandomNumberGenerator.GetBytes(16);
                return (Add(new()
                {
                    UserId = NextId,
                    Name = namePrefix + NextId,
                    Salt = salt,
                    IsVisitor = isVisitor,
                    Identity = identity,
                    IdentityKey = secret is null ? null : Hash(secret, salt),
                }, password), password);
            }
            if (account.IdentityKey is { } known && !CryptographicOperations.FixedTimeEquals(known, Hash(secret ?? "", account.Salt)))
                throw new Refusal("登录已失效，请重新登录！");
            account.Key = Hash(password, account.Salt);
            Save(account);
            return (account, password);
        }
    }

    /// <summary>The device of the only visitor; null when there are several.</summary>
    public string? OnlyDevice
    {
        get
        {
            lock (guard)
            {
                var visitors = all.FindAll(a => a.Identity?.StartsWith(OfDevice, StringComparison.Ordinal) == true);
                return visitors is [var only] ? only.Identity![OfDevice.Length..] : null;
            }
        }
    }

    public int NextId
    {
        get
        {
            lock (guard)
                return all.Count == 0 ? FirstUserId : all[^1].UserId + 1;
        }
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

    public Account? ByToken(string token)
    {
        lock (guard)
            return tokens.TryGetValue(token, out var owner) ? all.Find(a => a.UserId == owner) : null;
    }

    /// <summary>The account of a name, for whoever shows the card that was bound to it.</summary>
    public Account? ByCard(string name, string card)
    {
        Account? account;
        lock (guard)
            account = all.Find(a => a.Name == name && a.Identity is null);
        var key = Hash(card, account?.Salt ?? new byte[16]);
        return account?.CardKey is { } known && CryptographicOperations.FixedTimeEquals(key, known) ? account : null;
    }

    public void SetPassword(Account account, string password)
    {
        var key = Hash(password, account.Salt);
        Change(account, () => account.Key = key);
    }

    public void BindCard(Account account, int age, string card)
    {
        var key = Hash(card, account.Salt);
        Change(account, () =>
        {
            account.CardKey = key;
            account.Age = age;
            account.IsVisitor = false;
        });
    }

    public Account? ById(string userId)
    {
        lock (guard)
            return all.Find(a => a.UserId.ToString() == userId);
    }

    public void Revoke(string token)
    {
        lock (guard)
            tokens.Remove(token);
    }

    public void Change(Account account, Action change)
    {
        lock (guard)
        {
            change();
            Save(account);
        }
    }

    private Account Add(Account account, string password)
    {
        account.Key = Hash(password, account.Salt);
        all.Add(account);
        Save(account);
        return account;
    }

    private static byte[] Hash(string password, byte[] salt) =>
        Rfc2898DeriveBytes.Pbkdf2(Encoding.UTF8.GetBytes(password), salt, Rounds, HashAlgorithmName.SHA256, 32);

    private static string Secret() => Convert.ToHexStringLower(RandomNumberGenerator.GetBytes(16));

    private void Save(Account account)
    {
        // Sets of accounts share their file.
        lock (store)
            store.Write([new(kind, account.UserId.ToString(), JsonSerializer.Serialize(account))]);
    }
}
