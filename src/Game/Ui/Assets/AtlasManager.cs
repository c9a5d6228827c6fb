using Engine;
using GameClient;

/// <summary>Sprites by atlas and name.</summary>
public static class AtlasManager
{
    public static Sprite? GetSprite(string atlasName, string spriteName, bool fromUResource) => Sprites.Find($"{atlasName}/{spriteName}");
    public static Sprite? GetSprite(SpriteData data, bool fromUResource) => GetSprite(data.AtlasName, data.SpriteName, fromUResource);
}
