/*
 * Looks up cipher keys in resource assets by name. The static accessors of AESKey and DESKey go
 * through the shared Find, which loads the asset of the wanted type and throws when there is none.
 * The Default properties pass the class's own asset name, so key and IV come from the same asset,
 * by two separate lookups.
 */
namespace NorPlugin.Security;

using Engine;

/// <summary>A key shipped as a resource; its contents are chosen when the application is packaged.</summary>
public abstract class KeyAsset : DataAsset
{
    public string key = "", iv = "";

    protected static T Find<T>(string name) where T : KeyAsset =>
        UResources.Load<T>(name) ?? throw new FileNotFoundException($"The key asset {name} is missing.");
}

public sealed class AESKey : KeyAsset
{
    public const string DEFAULT_NAME = "AESKey";

    public static string DefaultKey => Key(DEFAULT_NAME);
    public static string DefaultIV => IV(DEFAULT_NAME);
    public static string Key(string keyName) => Find<AESKey>(keyName).key;
    public static string IV(string keyName) => Find<AESKey>(keyName).iv;
}

public sealed class DESKey : KeyAsset
{
    public const string DEFAULT_NAME = "DESKey";

    public static string DefaultKey => Key(DEFAULT_NAME);
    public static string DefaultIV => IV(DEFAULT_NAME);
    public static string Key(string keyName) => Find<DESKey>(keyName).key;
    public static string IV(string keyName) => Find<DESKey>(keyName).iv;
}
