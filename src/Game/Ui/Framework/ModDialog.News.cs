namespace GameUI;

using GameClient;

/// <summary>News wait for each other, so that one gain never piles up windows.</summary>
public sealed partial class ModDialog
{
    private readonly List<(BaseUIInfo Info, Action Open)> news = [];
    private readonly Queue<Action> afterNews = new();

    private bool IsNewsUp => CurrentStack.GetTypeList().Exists(IsNews);

    private static bool IsNews(UIType type) => BaseUIInfo.Get(type) is { Turn: not NewsTurn.None };

    /// <summary>Runs an action when the player has seen all that came by itself: in the next frame, if there is nothing.</summary>
    public void AfterNews(Action action) => afterNews.Enqueue(action);

    /// <summary>Whether other news are up: then this one opens after them.</summary>
    private bool Waits(BaseUIInfo info, Action open)
    {
        if (!CurrentStack.GetTypeList().Exists(type => type != info.Type && IsNews(type))) return false;
        news.Add((info, open));
        return true;
    }

    /// <summary>Fills a window of news that is up already, also under another one: opened once more, it would have to be confirmed twice.</summary>
    private bool Joins<T>(BaseUIInfo info, Action<T>? onDone, bool isRemembered) where T : BaseUI
    {
        if (!CurrentStack.DialogList.Contains(info.Type) || GetBaseUI<T>(info.Type) is not { } shown) return false;
        if (isRemembered) CurrentStack.Arguments[info.Type] = CurrentStack.Arguments.GetValueOrDefault(info.Type) + (screen => onDone!((T)screen));
        onDone?.Invoke(shown);
        shown.SetData();
        return true;
    }

    protected override void OnFrame()
    {
        if (news.Count == 0 && afterNews.Count == 0) return;
        if (IsNewsUp || CurrentMenu == UIType.None || UI.Load.CurrentLoad != UIType.None) return;
        if (news.Count > 0) OpenNext(news.MinBy(static one => one.Info.Turn).Info);
        else afterNews.Dequeue()();
    }

    /// <summary>With all that has come for the same window meanwhile.</summary>
    private void OpenNext(BaseUIInfo info)
    {
        var opens = news.FindAll(one => one.Info == info);
        news.RemoveAll(one => one.Info == info);
        foreach (var (_, open) in opens) open();
    }

    private void ForgetNews()
    {
        news.Clear();
        afterNews.Clear();
    }
}
