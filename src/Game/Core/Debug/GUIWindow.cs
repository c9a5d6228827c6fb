namespace GameClient;

using System.Drawing;
using System.Numerics;

/// <summary>What a developer's tool offers to <see cref="ClientGUI"/>.</summary>
public interface IGUIModule
{
    GUIWindow Window { get; }

    /// <summary>Draws the window's content.</summary>
    void WinFunc();

    void OnWinOpen() { }
    void OnWinClose() { }
}

/// <summary>A window in design units; its number is -1 while it is closed.</summary>
public sealed class GUIWindow(string title, float width, float height, bool dragable)
{
    public int WinID = -1;
    public string WinTitle = title;
    public RectangleF WinRect = new(0, 0, width, height);

    /// <summary>The strip at its top moves it.</summary>
    public bool Dragable = dragable;
    public bool IsModel;

    /// <summary>Grows or shrinks around its middle.</summary>
    public void SetSize(float width, float height) =>
        WinRect = new(WinRect.X + (WinRect.Width - width) / 2, WinRect.Y + (WinRect.Height - height) / 2, width, height);

    internal void Centre(Vector2 point) =>
        WinRect = new(point.X - WinRect.Width / 2, point.Y - WinRect.Height / 2, WinRect.Width, WinRect.Height);
}
