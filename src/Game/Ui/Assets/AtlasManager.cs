namespace NorPlugin.UI;

using Engine;
using GameClient;

/// <summary>Sprites by atlas and name. Those of the update atlas take the place of all others with their names.</summary>
public static class AtlasManager
{
    public const string UIAtlasMenu = Sprites.DefaultAtlas;
    public const string UIAtlasUpdate = "UI_Atlas_Update";
    private static Dictionary<string, Atlas>? atlasList;

    /// <summary>The atlases loaded so far. They stay for the whole run, except the update atlas.</summary>
    public static Dictionary<string, Atlas> AtlasList => atlasList ??= [];

    /// <summary>Takes in the update atlas, when a patch has brought one.</summary>
    public static void Init(bool fromUResource)
    {
        if (!AtlasList.ContainsKey(UIAtlasUpdate) && Load<Atlas>("Atlas/" + UIAtlasUpdate, fromUResource) is { } update)
            AtlasList[UIAtlasUpdate] = update;
        Sprites.Update = AtlasList.GetValueOrDefault(UIAtlasUpdate);
    }

    /// <summary>Drops the update atlas at logout: the next update may bring another.</summary>
    public static void Reset()
    {
        AtlasList.Remove(UIAtlasUpdate);
        Sprites.Update = null;
    }

    public static Sprite? GetSprite(string atlasName, string spriteName, bool fromUResource = true)
    {
        if (GetUpdateSprite(spriteName) is { } newer) return newer;
        if (!AtlasList.TryGetValue(atlasName, out var atlas))
        {
            atlas = Load<Atlas>("Atlas/" + atlasName, fromUResource);
            if (atlas is null)
            {
                Log.Error($"获取Atlas：{atlasName}失败！");
                return null;
            }
            AtlasList[atlasName] = atlas;
        }
        var sprite = atlas.Get(spriteName);
        if (sprite is null) Log.Error($"Sprite is not found：{atlasName}, {spriteName}");
        return sprite;
    }

    public static Sprite? GetSprite(SpriteData spriteData, bool fromUResource = true) => GetSprite(spriteData.AtlasName, spriteData.SpriteName, fromUResource);
    public static Sprite? GetSprite(string spriteName, bool fromUResource = true) => GetSprite(UIAtlasMenu, spriteName, fromUResource);
    public static Sprite? GetSpriteByDefalutAtlas(string spriteName, bool fromUResource = true) => GetSprite(UIAtlasMenu, spriteName, fromUResource);
    public static Sprite? GetUpdateSprite(string spriteName) => AtlasList.GetValueOrDefault(UIAtlasUpdate)?.Get(spriteName);

    /// <summary>A picture too large for an atlas.</summary>
    public static Texture? GetTextureNotAtlas(string atlasName, string spriteName) => LoadLoose<Texture>(atlasName, spriteName);
    public static Sprite? GetSpriteNotAtlas(string atlasName, string spriteName) => LoadLoose<Sprite>(atlasName, spriteName);

    private static T? LoadLoose<T>(string atlasName, string spriteName) where T : class
    {
        var found = UResources.Load<T>($"UI_NotAtlas_Resources/{atlasName}/{spriteName}");
        if (found is null) Log.Error($"未找到Atlas：{atlasName}/{spriteName}\n你可能需要手动添加这个资源");
        return found;
    }

    internal static T? Load<T>(string path, bool fromUResource) where T : class =>
        fromUResource ? UResources.Load<T>(path) : Resources.Load<T>(path);
}

/// <summary>Gives its image a sprite by names, so that a patch can replace it. An image that has one keeps it.</summary>
public class ImageSpriteReassign : Component
{
    public string AtlasName = "", SpriteName = "";
    [Own] public Image image;

    protected override void OnCreated() => image.Sprite ??= AtlasManager.GetSprite(AtlasName, SpriteName);
}
