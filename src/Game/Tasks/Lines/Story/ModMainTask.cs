namespace GameClient;

using NorPlugin.Data.Json;

public class ModMainTask : ClientModule
{
    public TaskInfo? CurTaskInfo => null;

    /// <summary>The step of the story at which the player stands, such as "3-12".</summary>
    public string CurTaskID { get; private set; } = "0-1";

    public override void InitInfo(JObject json) => CurTaskID = json["MainTask"].Get("TaskId").OptString("0-1");
}
