namespace Tests.Month;

using GameClient;
using GameUI;

/// <summary>Reads every talk of the story, and claims its steps and branches.</summary>
public sealed class MainTaskHabit : Habit
{
    private const float SecondsPerLine = 3;

    private static bool IsTalking => UI.Help.CurrentHelp == UIType.Help_MainStory;

    public override Stage When => Stage.Claim;
    public override bool Repeats => true;

    public override void Play(Visit visit)
    {
        while (true)
        {
            if (Client.MainTask.CurTaskInfo is { IsTalkTask: true, State: TaskState.Doing }) Listen(visit);
            if (Client.MainTask.NowTaskList().Find(task => task.IsCompleted) is not { } done) return;
            visit.Get<List<RewardItemInfo>>(done.GetReward);
        }
    }

    private static void Listen(Visit visit)
    {
        TaskDialog.ShowMainTask();
        visit.Until(() => IsTalking, 10);
        while (IsTalking)
        {
            visit.Wait(SecondsPerLine);
            UI.Help.GetBaseUI<MainStoryDialog>(UIType.Help_MainStory)!.OnClick();
        }
        visit.GoHome();
    }

    public override IEnumerable<string> Beliefs() => Client.MainTask.NowTaskList().Select(task => $"{task.mTaskData.ID} at {task.Progress}");
}
