namespace GameClient;

public class TaskInfo
{
    public required TaskData Data { get; init; }
    public TaskState State { get; set; }
    public NotifyMark NotifyMark { get; } = new();
}
