namespace GameClient;

using Engine;
using GameUI;
using Vesk;

/// <summary>Once a day an official judges cases against the clock, and is paid by his verdicts.</summary>
public partial class ModOfficer
{
    private const string SalaryDue = "IsGetSalaryAble";

    private List<JudgeData> Judges = [];
    private JudgeData? TmpJudgeData;
    private Action<bool, List<RewardItemInfo>>? OnDone;
    private long dateRecord;
    private int QAID;

    /// <summary>The salary has been asked for; no verdict counts any more.</summary>
    private bool isPaying;

    [State] public bool IsInJudge { get; private set; }

    /// <summary>What the running game pays so far.</summary>
    [State] public int JudgeGold { get; private set; }

    public bool IsGetSalaryable { get => Client.System.DailyValue[SalaryDue].OptBool(true); set => Client.System.DailyValue[SalaryDue] = value; }
    public bool IsBeginJudgeable => IsGetSalaryable && !IsInJudge && UseableJudges.Count > 0;
    private List<JudgeData> UseableJudges => Judges.FindAll(judge => judge.OfficerLevel <= NowOfficer?.Level);

    /// <param name="onDone">Called when the salary for the whole time has been answered.</param>
    public void BeginJudge(int GameTime, long time, Action<bool, List<RewardItemInfo>>? onDone)
    {
        if (!IsBeginJudgeable)
        {
            TextTip.Show("不满足判案条件");
            return;
        }
        IsInJudge = true;
        QAID = 1;
        JudgeGold = NowOfficer!.Salary;
        dateRecord = time + GameTime;
        OnDone = onDone;
        Client.Timer.AddTimer(dateRecord, EndJudge);
    }

    /// <summary>Any case but the one before, unless there is no other.</summary>
    public QuestionInfo GetQuesion()
    {
        if (!IsInJudge) TextTip.Show("不在判案中,不能取得问题");
        TmpJudgeData = UseableJudges.FindAll(judge => judge != TmpJudgeData).Random() ?? TmpJudgeData;
        return new QuestionInfo(QAID, TmpJudgeData!);
    }

    /// <returns>Whether the verdict was right; null when that case isn't the one at hand.</returns>
    public bool? Answer(AnswerInfo answer)
    {
        if (!IsInJudge || isPaying || answer.ID != QAID) return null;
        QAID++;
        var rank = NowOfficer!;
        bool isRight = answer.Answer == (TmpJudgeData!.Type == 1);
        JudgeGold = isRight ? JudgeGold + rank.Increase : Math.Max(rank.Salary, JudgeGold - rank.Decrease);
        return isRight;
    }

    public void EndJudge()
    {
        if (IsInJudge) AskForSalary(JudgeGold, OnDone);
    }

    /// <summary>Ends the game for the least salary.</summary>
    public void ForceQuitJudge(Action<bool, List<RewardItemInfo>>? onDone) => AskForSalary(NowOfficer?.Salary ?? 0, onDone);

    /// <summary>The game is over whatever the answer: after a refusal it can be played again.</summary>
    private void AskForSalary(int amount, Action<bool, List<RewardItemInfo>>? onDone)
    {
        if (isPaying) return;
        isPaying = true;
        Client.Timer.RemoveTimer(dateRecord, EndJudge);
        Client.DataPack.Request("Officer", "ReceiverSalary", [amount], _ =>
        {
            Client.Me.Gold.ChangeValue(amount);
            IsGetSalaryable = false;
            Client.EventMgr.SendEvent(EventEnum.Office_GetSalary);
        }, success =>
        {
            ResetJudge();
            CheckNotify();
            onDone?.Invoke(success, [new RewardItemInfo(Client.Me.Gold.Data, amount)]);
        });
    }

    private void ResetJudge()
    {
        IsInJudge = false;
        isPaying = false;
        JudgeGold = 0;
        QAID = 0;
        OnDone = null;
    }

    /// <summary>Reports the longest run of right verdicts of a game that was paid.</summary>
    public void SyncComboCount(int count) => Client.DataPack.AddPack("Officer", "SyncComboCount", [count]);
}
