/*
 * Keeps at most one planned reminder per type, in memory only, and shows it when its time has
 * come. NotificationManager arrives here by method name and DesktopBridge directly. Both fill the
 * same table, which Look goes through on a repeating timer.
 */
namespace NorPlugin.Native;

using Engine;

/// <summary>Local notifications of a desktop. They come while the game runs, also when its window is minimised.</summary>
public sealed class DesktopReminders : Component
{
    private sealed record Reminder(string Text, DateTime Due, bool IsDaily);

    private readonly Dictionary<int, Reminder> planned = [];

    private static DesktopReminders Ins => Newest.OrNew<DesktopReminders>();

    private static void Plan(int type, string text, DateTime due, bool isDaily) => Ins.planned[type] = new(text, due, isDaily);

    public static void InitNotification() { }

    public static void NotificationMessage_Second(string message, int type, int second, bool isRepeatDay) =>
        Plan(type, message, Clock.Now.AddSeconds(second), isRepeatDay);

    public static void NotificationMessage_Hour(string message, int type, int hour, bool isRepeatDay)
    {
        // With hour 8 at 09:30, today's 08:00 is past, so tomorrow's is taken.
        var due = Clock.Now.Date.AddHours(hour);
        Plan(type, message, due > Clock.Now ? due : due.AddDays(1), isRepeatDay);
    }

    public static void CleanAllNotifications() => Ins.planned.Clear();
    public static void CleanNotification(int type) => Ins.planned.Remove(type);
    public static bool CheckNotification(int type) => Ins.planned.ContainsKey(type);

    protected override void OnStarted() => this.Repeat(Look, 1, 1);

    private void Look()
    {
        var now = Clock.Now;
        // Overwriting or removing a key keeps this enumeration valid in modern .NET; adding one
        // would break it. A daily reminder due Monday 08:00 and seen Thursday 09:00 is 3 whole
        // days late, so it moves 4 days, to Friday 08:00.
        foreach (var (type, reminder) in planned)
        {
            if (reminder.Due > now) continue;
            Reminders.Show(reminder.Text);
            // A machine that has slept for days isn't told of each.
            if (reminder.IsDaily) planned[type] = reminder with { Due = reminder.Due.AddDays(1 + (now - reminder.Due).Days) };
            else planned.Remove(type);
        }
    }
}
