/*
 * Forwards reminder requests by method name to the device's push class, on a desktop
 * DesktopReminders, which Init has to open before the other methods can be used.
 */
namespace NorPlugin.Notification;

using NorPlugin.Native;

/// <summary>Reminders that the device shows while nobody plays. A type names one of them.</summary>
public static class NotificationManager
{
    private static INativeObject? notificationClass;

    private static INativeObject Device => notificationClass ?? throw new InvalidOperationException("NotificationManager.Init has not run.");

    public static void Init()
    {
        // Comes before the call below, because Device raises while this field is null.
        notificationClass = NativeLayer.Open("com.Drevik.pushapi.PushInterface");
        Device.Call("InitNotification");
    }

    /// <param name="second">From now.</param>
    public static void NotificationMessage_Second(string message, int type, int second, bool isRepeatDay) =>
        Device.Call("NotificationMessage_Second", message, type, second, isRepeatDay);

    /// <param name="hour">Of the day.</param>
    public static void NotificationMessage_Hour(string message, int type, int hour, bool isRepeatDay) =>
        Device.Call("NotificationMessage_Hour", message, type, hour, isRepeatDay);

    /// <summary>
    /// The device's name ends in an s, unlike this method's; the text must match the device.
    /// </summary>
    public static void CleanAllNotification() => Device.Call("CleanAllNotifications");
    public static void CleanNotification(int type) => Device.Call("CleanNotification", type);
    /// <summary>
    /// The device has to return a bool, as the cast accepts nothing else.
    /// </summary>
    public static bool CheckNotification(int type) => (bool)Device.Call("CheckNotification", type)!;
}
