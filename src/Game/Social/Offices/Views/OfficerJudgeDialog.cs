/*
 * Runs one judging game on the screen while ModOfficer keeps its rules, gold and clock. SetData
 * starts Begin, which counts down, starts the game in the module and shows the first case; from
 * then on Judge passes each verdict to the module and, after a short delay, calls ShowCase for the
 * next. The game ends either by the module's timer or by Quit, and both ways lead to End with the
 * answer to the request for the salary. The runs and the numbers of right and wrong verdicts are
 * counted here alone, and go to GetSalaryDialog and the server at the end.
 */
namespace GameUI;

using System.Collections;
using System.Numerics;
using Engine;
using GameClient;

/// <summary>The court: three seconds to get ready, then one case after another until the time is up.</summary>
public class OfficerJudgeDialog : DialogUI
{
    /// <summary>Every so many right verdicts in a row are celebrated.</summary>
    private const int Streak = 5;
    private const float SecondsOfVerdict = 0.6f;

    public static readonly BaseUIInfo ThisInfo =
        new(UIType.Dialog_OfficerJudge, [UIItemName.DIALOG_BACKGROUND_NOCLICK, "UI/Dialog/Official/OfficerJudgeDialog"]);

    /// <summary>
    /// In seconds. It feeds both the module's timer and the shown countdown.
    /// </summary>
    public int GameTime = 45;
    public Text txtTimer, txtSalary, txtCountDown, txtDescription, txtAnnotation, txtCombo, txtChange;
    public SceneObject goCase, goCombo, goEnd, goBack;
    public Tween tweCountDown, tweCase, tweCombo, tweStreak, tweChange, tweNod, tweShake;
    public JudgeCoinEffect CoinEffect;
    /// <summary>
    /// tempCombo is the present run of right verdicts and falls to 0 with a wrong one; comboCount
    /// is the longest run so far.
    /// </summary>
    [State] private int comboCount, correctCount, wrongCount, tempCombo;
    [State] private bool NoticeTipOn;

    /// <summary>The case that waits for its verdict.</summary>
    private QuestionInfo? question;

    private static ModOfficer Offices => Client.Officer;

    public static void Show()
    {
        if (Offices.GetFunc().CheckUnlocked()) UI.Dialog.ShowUI<OfficerJudgeDialog>(ThisInfo);
    }

    protected override void OnEnabled() => ChatButtonTip.Close();
    protected override void OnDisabled() => ChatButtonTip.Show();

    public override void SetData()
    {
        txtTimer.Value = $"倒计时：{GameTime}秒";
        txtSalary.Value = $"{Offices.NowOfficer?.Salary ?? 0}";
        this.StartRoutine(Begin());
    }

    private IEnumerator Begin()
    {
        foreach (var word in new[] { "3", "2", "1", "升堂" })
        {
            txtCountDown.Value = word;
            OpenClose.Restart([tweCountDown]);
            yield return Wait.RealSeconds(1);
        }
        txtCountDown.Host.Active = false;
        // One start time serves the module and the display, so the countdown reaches 0 at the
        // moment when the module's timer is due.
        long start = Client.System.NowTimeStamp;
        Offices.BeginJudge(GameTime, start, (success, rewards) => End("获得判案俸禄", success, rewards));
        // BeginJudge returns nothing when it refuses, so IsInJudge is what tells whether the game
        // has started.
        if (!Offices.IsInJudge)
        {
            CloseIfOnTop();
            yield break;
        }
        txtTimer.CountDown(() => start + GameTime - Client.System.NowTimeStamp, left => $"倒计时：<size=56>{left}</size> 秒");
        ShowCase();
    }

    private void ShowCase()
    {
        // The delayed call after a verdict may come when the game is already over.
        if (!Offices.IsInJudge) return;
        question = Offices.GetQuesion();
        goCase.Active = true;
        goEnd.Active = false;
        goBack.Active = false;
        txtDescription.Value = question.Judge.Description;
        txtAnnotation.Value = "批注：" + (question.Judge.Type != 0 ? UIData.StrColorDarkGreen + "证据确凿" : UIData.StrColorRed + "证据不足") + UIData.StrColorEnd;
        OpenClose.Restart([tweCase]);
    }

    public void BtnYes() => Judge(true);
    public void BtnNo() => Judge(false);

    private void Judge(bool isProven)
    {
        // Must be read before Answer, which changes the gold.
        int before = Offices.JudgeGold;
        if (question is null || Offices.Answer(new AnswerInfo(question.ID, isProven)) is not { } isRight) return;
        // Blocks a second verdict on the same case until ShowCase has brought the next one.
        question = null;
        goEnd.Active = isProven;
        goBack.Active = !isProven;
        (correctCount, wrongCount, tempCombo) = isRight ? (correctCount + 1, wrongCount, tempCombo + 1) : (correctCount, wrongCount + 1, 0);
        comboCount = Math.Max(comboCount, tempCombo);
        if (isRight) CoinEffect.InitCoins();
        else CoinEffect.RemoveCoins();

        // Taken from the gold itself because the module never lets it fall below the salary: with
        // a salary of 100, 110 gold and a decrease of 20, the change is -10. At the floor it is 0
        // and nothing is shown. A loss brings its own minus sign, so only a gain gets one added.
        int change = Offices.JudgeGold - before;
        txtSalary.Value = $"{Offices.JudgeGold}";
        txtChange.Value = change == 0 ? "" : (isRight ? UIData.StrColorGreen + "+" : UIData.StrColorRed) + change + UIData.StrColorEnd;
        goCombo.Active = tempCombo >= Streak;
        txtCombo.Value = $" x{tempCombo}";
        // Celebrates at 5, 10, 15 and so on, while the run itself stays in view from 5 upward.
        if (tempCombo > 0 && tempCombo % Streak == 0) OpenClose.Restart([tweStreak]);
        AudioController.Instance?.PlayUISfx(isRight ? AudioName.Audio_Store_Buy : AudioName.Audio_Show_Lock_Tip);
        OpenClose.Restart([tweChange, tweCombo, isRight ? tweNod : tweShake]);
        this.Delay(ShowCase, SecondsOfVerdict);
    }

    public void BtnQuitJudge()
    {
        // Remembered so that End can close the question if the time runs out before it is
        // answered.
        NoticeTipOn = true;
        NoticeTip.Warn(new("如果现在退出，只能获得基本俸禄，是否离开？", 2, "是", "否", Quit, () => NoticeTipOn = false));
    }

    private void Quit()
    {
        NoticeTipOn = false;
        // Ends Begin if it is still counting down, which would otherwise start a game after the
        // player has left.
        this.StopRoutines();
        Offices.ForceQuitJudge((success, rewards) => End("获得保底俸禄", success, rewards));
    }

    /// <summary>The court closes also when the salary was refused: there would be no other way out of it.</summary>
    private void End(string title, bool isPaid, List<RewardItemInfo> rewards)
    {
        // The question has to go first, as CloseIfOnTop closes this dialog only when it is the
        // topmost.
        if (NoticeTipOn) NoticeTip.Close();
        CloseIfOnTop();
        if (!isPaid) return;
        GetSalaryDialog.Show(title, rewards, correctCount, wrongCount, comboCount);
        Offices.SyncComboCount(comboCount);
    }
}

/// <summary>The heap of coins on the desk.</summary>
public class JudgeCoinEffect : Component
{
    public SceneObject goCoinPrb;
    public Vector3 leftLimte = new(-215, 5, 0), rightLimte = new(190, 90, 0);

    /// <summary>What a right verdict adds; a wrong one takes a good half of that.</summary>
    public int InitCount = 5;
    private readonly List<SceneObject> coins = [];

    public void InitCoins()
    {
        // Hidden coins are used again before new ones are made, so the list grows no longer than
        // the largest heap so far.
        for (int i = 0; i < InitCount; i++) (coins.Find(coin => !coin.Active) ?? MakeCoin()).Active = true;
    }

    public void RemoveCoins()
    {
        // With InitCount 5 this hides 5 / 2 + 1 = 3 coins, or as many as are left when there are
        // fewer.
        foreach (var coin in coins.Where(coin => coin.Active).Take(InitCount / 2 + 1)) coin.Active = false;
    }

    /// <summary>The heap is highest in its middle.</summary>
    private SceneObject MakeCoin()
    {
        // The factor is 1 in the middle and 0 at both ends. At across 0.25 it is 0.5, so with the
        // default limits the coin lies at x -113.75 and at most at y 47.5.
        float across = Dice.Range(0f, 1f), height = Dice.Range(0f, 1f) * (1 - MathF.Abs(2 * across - 1));
        var coin = Templates.CopyInto(goCoinPrb, Host);
        coin.LocalPosition = leftLimte + (rightLimte - leftLimte) * new Vector3(across, height, 0);
        coins.Add(coin);
        return coin;
    }
}
