namespace Engine;

/// <summary>Sprites by the names that templates write.</summary>
public static class Sprites
{
    public const string DefaultAtlas = "UI_Atlas_Menu";

    /// <summary>
    /// Delivered later than the others: its sprites take the place of those with the same name anywhere. Templates that were read with others are read anew.
    /// </summary>
    public static Atlas? Update
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            Resources.ForgetAll();
        }
    }

    /// <summary>"btn-primary" from the default atlas, "UI_Atlas_Icon_Head/Icon_Head_8001" from another, or the path of a loose picture.</summary>
    public static Sprite? Find(string name)
    {
        int slash = name.LastIndexOf('/');
        if (Update?.Get(name[(slash + 1)..]) is { } newer) return newer;
        if (slash < 0) return Resources.Load<Atlas>("Atlas/" + DefaultAtlas)?.Get(name);
        return Resources.Load<Atlas>("Atlas/" + name[..slash])?.Get(name[(slash + 1)..]) ?? Resources.Load<Sprite>(name);
    }
}
