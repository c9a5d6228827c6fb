using Engine;

/// <summary>What fights offer to screens.</summary>
public static class UIInterface
{
    /// <summary>The model of a hero or monster, made for showing.</summary>
    public static CharacterUIShow? ShowUIHero(string name, bool showWeaponPartical)
    {
        var template = UResources.Load<SceneObject>("npc/" + name) ?? UResources.Load<SceneObject>("hero/" + name);
        return template is null ? null : World.Enter(Templates.Copy(template)).Get<CharacterUIShow>();
    }
}
