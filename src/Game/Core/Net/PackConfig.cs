/*
 * Carries the settings that ModDataPack.InitPack fills in and WebSocketPack reads, the key and IV
 * only when IsEncrypt is set.
 */
namespace NorPlugin.Pack;

using NorPlugin.Security;

/// <summary>The connection's settings.</summary>
public sealed class PackConfig
{
    public const string PACK_KEY = "PackKey";

    public string PackURL { get; set; } = "";
    public int UserID { get; set; }
    public string Token { get; set; } = "";
    public bool IsEncrypt { get; set; }
    public bool IsLogEnable { get; set; }
    public string EncryptKey => AESKey.Key(PACK_KEY);
    public string EncryptIV => AESKey.IV(PACK_KEY);

    /// <summary>
    /// Token is left out, as it must never reach a log.
    /// </summary>
    public override string ToString() => $"[PackConfig: PackURL={PackURL}, UserID={UserID}, IsEncrypt={IsEncrypt}, IsLogEnable={IsLogEnable}]";
}
