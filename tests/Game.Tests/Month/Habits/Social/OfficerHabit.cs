namespace Tests.Month;

using GameClient;

/// <summary>He rises when he can, holds the best stamp that he can spare the gold for, and judges ten cases a day.</summary>
public sealed class OfficerHabit : Habit
{
    private const int Cases = 10, SecondsACase = 3;

    public override Stage When => Stage.Collect;
    public override string Function => "Official";

    public override void Play(Visit visit)
    {
        var office = Client.Officer;
        while (office.IsPromotionable)
        {
            visit.Do(office.Promotion);
            visit.Notes.Add(office.NowOfficer!.Name);
        }
        var stamps = office.GetStampList().Where(stamp => stamp.OfficerLevel <= office.NowOfficer?.Level && stamp.Gold <= Client.Me.Gold.NowValue / 4);
        if (office.GetNowStamp() is null && stamps.LastOrDefault() is { } best) visit.Do(done => office.ActivateStamp(best, done));
        if (!office.IsBeginJudgeable) return;

        bool? isPaid = null;
        office.BeginJudge(Cases * SecondsACase + 2, Client.System.NowTimeStamp, (success, _) => isPaid = success);
        for (int number = 0; number < Cases; number++)
        {
            var question = office.GetQuesion();
            office.Answer(new AnswerInfo(question.ID, question.Judge.Type == 1));
            visit.Wait(SecondsACase);
        }
        visit.Until(() => isPaid is true);
    }

    public override IEnumerable<string> Beliefs() =>
        [$"{Client.Officer.NowOfficer?.Name} with {Client.Officer.GetNowStamp()?.Name}, salary due: {Client.Officer.IsGetSalaryable}"];
}
