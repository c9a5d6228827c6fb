namespace GameClient;

using GameUI;

/// <summary>Leads through the talk of the story's current step, line by line, and tells when it is over.</summary>
public class TaskTalkManager
{
    private const int Nobody = -1;

    private HelpParams? talkParam;

    /// <summary>How many lines have been shown.</summary>
    private int mTalkIndex;

    /// <summary>A talk is under way.</summary>
    public bool IsTaked => mTalkIndex > 0;

    /// <summary>Begins with the first line, unless the talk is on screen already. One whose screen was taken away begins anew.</summary>
    public void StartTalk()
    {
        if (IsTaked && UI.Help.CurrentHelp == UIType.Help_MainStory) return;
        ResetInfo();
        OnNextTalk();
    }

    /// <summary>Shows the next line. After the last, or where there is none, the talk is over.</summary>
    public void OnNextTalk()
    {
        SetTaskTalkInfo();
        if (talkParam is null) EndTalk();
        else MainStoryDialog.Show(talkParam, isFirstTalk: mTalkIndex == 1);
    }

    public void SetTaskTalkInfo()
    {
        if (Client.MainTask.CurTaskInfo?.CurTaskTalkData?.ElementAtOrDefault(mTalkIndex) is not { } line)
        {
            ResetInfo();
            return;
        }
        mTalkIndex++;
        talkParam = new HelpParams
        {
            Content = line.Content,
            AudioName = line.AudioName,
            HeroID = line.TalkerID ?? Nobody,
            isLeft = line.IsLeft,
            Next = OnNextTalk,
            SkipDialog = EndTalk,
        };
    }

    public void ResetInfo()
    {
        mTalkIndex = 0;
        talkParam = null;
    }

    private void EndTalk()
    {
        ResetInfo();
        if (UI.Help.CurrentHelp == UIType.Help_MainStory) UI.Help.CloseUI();
        Client.EventMgr.SendEvent(EventEnum.Task_Talk);
    }
}
