namespace GameClient;

public class TaskInfo
{
    public TaskState State { get; set; }
    public NotifyMark NotifyMark { get; } = new();
}
