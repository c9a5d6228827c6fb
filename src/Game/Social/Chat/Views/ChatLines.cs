namespace GameUI;

using Engine;
using GameClient;

/// <summary>A scrolling column of lines. It follows the newest, unless the player has gone back to read.</summary>
public class ChatLines : Component
{
    private const float NearTheEnd = 0.02f;

    [Own] public ScrollView scroll;
    public SceneObject column, emptyNote;

    [State] private readonly List<ChatItem> items = [];
    [State] private bool isFollowing;

    /// <summary>How much higher than the window the column was when it was last looked at.</summary>
    [State] private float overhang;

    /// <summary>A line that is already shown keeps its item; the items of those that left serve the new ones.</summary>
    public void Show(ICollection<ChatMsg> lines)
    {
        isFollowing |= lines.LastOrDefault() is { Player.IsMe: true } last && ItemOf(last) is null;
        foreach (var item in items.Where(item => !lines.Contains(item.chatMsg!))) item.Host.Active = false;
        int place = 0;
        foreach (var line in lines) (ItemOf(line) ?? Take(line)).Host.SiblingIndex = place++;
        emptyNote.Active = lines.Count == 0;
    }

    protected override void OnEnabled()
    {
        isFollowing = true;
        overhang = float.NaN;
    }

    protected override void OnCreated() => scroll.change.Add(at => isFollowing = at.Y < NearTheEnd || column.Rect!.Height <= Host.Rect!.Height);

    protected override void OnFrame()
    {
        float height = column.Rect!.Height - Host.Rect!.Height;
        if (height == overhang) return;
        overhang = height;
        if (isFollowing && !scroll.IsDragged) scroll.Position = default;
    }

    private ChatItem? ItemOf(ChatMsg line) => items.Find(item => item.Host.Active && item.chatMsg == line);

    private ChatItem Take(ChatMsg line)
    {
        var item = items.Find(item => !item.Host.Active);
        if (item is null)
        {
            item = Templates.CopyInto(UResources.Load<SceneObject>("UI/Item/ChatItem")!, column).Get<ChatItem>()!;
            items.Add(item);
        }
        item.Host.Active = true;
        item.SetData(line);
        overhang = float.NaN;
        return item;
    }
}
