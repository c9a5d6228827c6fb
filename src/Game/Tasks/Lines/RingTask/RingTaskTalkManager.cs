namespace GameClient;

using GameUI;

/// <summary>Leads through the talk at the end of a journey, and tells when it is over or skipped.</summary>
public class RingTaskTalkManager
{
    private const int Nobody = -1;

    /// <summary>How many lines have been shown.</summary>
    private int mTalkIndex;

    /// <summary>A talk is on screen.</summary>
    public bool IsTalked => mTalkIndex > 0 && UI.Help.CurrentHelp == UIType.Help_Story;

    public void StartTalk()
    {
        if (IsTalked) return;
        ResetInfo();
        OnNextTalk();
    }

    /// <summary>After the last line, or where there is none, the talk is over.</summary>
    public void OnNextTalk()
    {
        if (Client.RingTask.CurTaskInfo?.Data.TalkItems.ElementAtOrDefault(mTalkIndex) is not { } line)
        {
            EndTalk();
            return;
        }
        mTalkIndex++;
        StoryDialog.Show(new HelpParams { Content = line.Msg, HeroID = line.TalkerID ?? Nobody, isLeft = line.IsLeft, Next = OnNextTalk,
            SkipDialog = EndTalk });
    }

    public void ResetInfo() => mTalkIndex = 0;

    private void EndTalk()
    {
        if (IsTalked) UI.Help.CloseUI();
        ResetInfo();
        Client.EventMgr.SendEvent(EventEnum.RingTask_Talk);
        ModRingTask.TellChange();
    }
}

public class RingTaskTalkChecker() : CountChecker("RingTaskTalk", EventEnum.RingTask_Talk)
{
    public override string FuncName => "RingTask";

    protected override long Count(EventEnum type, object?[] args) => TaskGoal - TaskProgress;
}
