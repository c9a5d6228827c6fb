namespace GameUI;

using Engine;
using GameClient;

/// <summary>A line over a draw's picture that tells of other players, one after another.</summary>
[UiElement]
public class MallNotice : Component
{
    private const float LineTime = 3;
    private const int FirstLines = 5;

    public MallType Type;
    public SceneObject line;
    public Text label;

    private readonly Queue<string> waiting = new();
    [State] private float left;

    /// <summary>Begins with the latest that the server knows of.</summary>
    public void InitInfo(int actID) => Client.Mall.GetMallBroadcast(Type, actID, (_, _, known) =>
    {
        if (known is null || waiting.Count > 0) return;
        foreach (var news in known.TakeLast(FirstLines)) AddMsg($"{news.nickname} {news.amount} {(Type == MallType.One ? "份" : "元宝")}");
    });

    public void AddMsg(string text) => waiting.Enqueue(text);

    protected override void OnFrame()
    {
        left -= Clock.RealDelta;
        if (left > 0) return;
        line.Active = waiting.TryDequeue(out var text);
        if (text is not null)
        {
            label.Value = text;
            left = LineTime;
        }
    }
}
