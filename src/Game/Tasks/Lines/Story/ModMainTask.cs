namespace GameClient;

public class ModMainTask : ClientModule
{
    public TaskInfo? CurTaskInfo => null;
}
