namespace GameClient;

/// <summary>Kinds of reminders; the device knows them by their numbers.</summary>
public enum NotificationType
{
    Nine_Clock = 90, Twelve_Clock = 120, Eighteen_Clock = 180, Twenty_Clock = 200, Twenty_One_Clock = 210,
    HookBoxRewardFull = 310, ResFull = 320, Attacked = 330, Chat = 340,
}

public class ModNotification : ClientModule
{
    public void Init() { }
    public bool GetStatus(NotificationType type) => false;
    public void ChangeStatus(NotificationType type) { }
}
