namespace GameClient;

/// <summary>A picture with its frame.</summary>
public class CommonIcon
{
    public SpriteData Content { get; set; } = new();
    public SpriteData Frame { get; set; } = new();

    public CommonIcon() { }

    public CommonIcon(CommonIcon other)
    {
        Content = other.Content;
        Frame = other.Frame;
    }
}

/// <summary>A picture, its frame, a name and a number, for whoever draws them.</summary>
public class CommonIconData(SpriteData sprFrame, SpriteData sprIcon, string name, int amount)
{
    public SpriteData sprFrame = sprFrame, sprIcon = sprIcon;
    public string Name = name;
    public int Amount = amount;
}
