/*
 * Gives path prefixes as constants, each ending in "/" so that a name can be appended directly.
 * Case matters when choosing one: AUDIO and GAME_AUDIO differ only in it.
 */
namespace GameClient;

/// <summary>Folders of resources.</summary>
public static class ResourcePath
{
    public const string
        RESOURCES = "Resources/",
        HERO_FIELD = "UI_NotAtlas_Resources/Field/",
        HERO_BG = "HeroBg/",
        UPDATE = "update/",
        UI_ITEM = "UI/Item/",
        UI_MENU = "update/menu/",
        UI_HUD = "UI/HUD/",
        UI_ATLAS = "update/atlas/",
        AUDIO = "Audio/",
        LUA = "Lua/",
        GAME_HERO = "hero/",
        GAME_NPC = "npc/",
        GAME_SKILL = "skill/",
        GAME_EFFECT = "effect/",
        GAME_AUDIO = "audio/";
}
