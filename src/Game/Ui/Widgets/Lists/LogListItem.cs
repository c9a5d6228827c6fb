namespace GameUI;

using Engine;

/// <summary>A line of a log, or the date above those of a day.</summary>
public abstract class LogListItem<T> : BaseLoopListItem where T : class
{
    public SceneObject goTitle, goTip;
    public Text labDate, labTime, labLog;

    protected abstract (long Time, string Text) Read(T line);

    public override void OnSetItemData(int index, object data)
    {
        base.OnSetItemData(index, data);
        goTitle.Active = data is DateTime;
        goTip.Active = data is T;
        if (data is DateTime day) labDate.Value = $"{day:M月d日}";
        if (data is not T line) return;
        var (time, text) = Read(line);
        labTime.Value = $"【{time.ToDateTime():HH:mm:ss}】";
        labLog.Value = text;
    }
}

public static class LogLists
{
    /// <summary>Lists what happened, in the order given. A date comes before each line that is of another day than the one above it.</summary>
    public static void ShowLog<T>(this LoopListContent list, List<T> lines, Func<T, long> timeOf) where T : class
    {
        List<object> rows = [];
        int day = 0;
        foreach (var line in lines)
        {
            var time = timeOf(line).ToDateTime();
            if (time.DayOfYear != day) rows.Add(time.Date);
            day = time.DayOfYear;
            rows.Add(line);
        }
        list.setData(rows);
    }
}
