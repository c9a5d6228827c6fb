/// <summary>The little burst where the player touches the screen.</summary>
public static class UIEffect_Touch
{
    public static bool IsShow { get; set; }
}
