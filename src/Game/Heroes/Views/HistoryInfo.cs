/*
 * Joins one entry of a hero's history table to its open state and to a notify mark that exists
 * only while NotifyEnabled is true.
 */
namespace GameClient;

/// <summary>One of a hero's six histories.</summary>
public class HistoryInfo(HeroInfo info, bool equiped, int index)
{
    public HeroInfo Hero => info;
    public HistoryData Data { get; } = info.Data.Data.Historys[index]!;

    /// <summary>The history is open.</summary>
    public bool Equiped { get; internal set; } = equiped;
    public int Index { get; } = index;
    public NotifyMark? NotifyMark { get; private set; }

    public bool NotifyEnabled
    {
        get => NotifyMark is not null;
        set
        {
            // Setting the same value again keeps the present mark instead of making another.
            if (value == NotifyEnabled) return;
            NotifyMark?.Reset();
            NotifyMark = value ? GameClient.NotifyMark.Under(info.SkillNotifyMark, info.HistoryNotify) : null;
        }
    }
}
