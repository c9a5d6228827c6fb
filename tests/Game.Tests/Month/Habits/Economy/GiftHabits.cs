/*
 * Takes in what the game hands out for little or nothing, ahead of the spending stage so that it
 * can be used there. The habits don't call one another, and each asks through the visit: Do where
 * success is all that matters, Get where goods come back. What three of them believe is compared
 * after a new login.
 */
namespace Tests.Month;

using GameClient;

public sealed class MailHabit : Habit
{
    public override Stage When => Stage.Collect;

    public override void Play(Visit visit)
    {
        visit.Do(Client.Mailbox.FetchMailList);
        if (Client.Mailbox.GetMailList().Exists(mail => mail.CanClaim)) visit.Get<MailGoods>(Client.Mailbox.GetAllAttachment);
    }
}

public sealed class SignInHabit : Habit
{
    public override Stage When => Stage.Collect;
    public override string Function => "SignIn";

    /// <summary>
    /// Signing in comes before the chests, whose states are read only then, so a chest that today's
    /// sign-in completes is claimed in the same turn.
    /// </summary>
    public override void Play(Visit visit)
    {
        var calendar = Client.SignIn;
        visit.Do(calendar.RefreshSignIn);
        if (calendar.CanSignIn) visit.Do(done => calendar.SignIn((success, _, _) => done(success)));
        foreach (var chest in calendar.ContinuedRewardList!.Values.Where(chest => chest.State == RewardState.Completed))
            visit.Get<List<RewardItemInfo>>(chest.GetSignInReward);
    }

    public override IEnumerable<string> Beliefs() => [$"{Client.SignIn.TotalSignInCount} days"];
}

/// <summary>He fills every slot with his best chest, and spends keys as they come.</summary>
public sealed class ChestHabit : Habit
{
    public override Stage When => Stage.Collect;
    public override string Function => "Chest";

    public override void Play(Visit visit)
    {
        foreach (var slot in Client.Chest.ChestFieldDic.Values.Where(slot => slot.Unlocked))
        {
            if (slot is { HasChest: true, LeftOpenSeconds: 0 }) visit.Do(done => slot.Open((success, _, _) => done(success)));
            // The last chest in the dictionary's order that he owns counts as the best. If a key
            // opens it at once, the slot is empty again and the loop goes on; it ends when a chest
            // stays in or none is left.
            while (!slot.HasChest && Client.Chest.ChestDic.Values.LastOrDefault(chest => chest.Item.NowAmount > 0) is { } best)
            {
                visit.Do(done => slot.PutIn(best.ID, done));
                if (Client.Chest.IsChestNotify && best.Currency.NowAmount >= best.Cost) visit.Do(done => slot.OpenNow((success, _, _) => done(success)));
            }
        }
    }

    public override IEnumerable<string> Beliefs() =>
        Client.Chest.ChestFieldDic.Values.Select(slot => $"slot {slot.Data.ID} holds {slot.ChestID} since {slot.StartTime}");
}

/// <summary>The free shake and the cheapest one.</summary>
public sealed class MoneyTreeHabit : Habit
{
    public override Stage When => Stage.Collect;
    public override string Function => "MoneyTree";

    public override void Play(Visit visit)
    {
        var tree = Client.MoneyTree;
        if (tree.RemainFreeShakeCount > 0) visit.Do(done => tree.ShakeMoneyTreeFree(tree.RemainFreeShakeCount, done));
        // He pays only while no paid shake is counted, so a later visit doesn't pay again until
        // the count is back at zero.
        if (tree.Info.AlreadyPayCount == 0 && Client.Me.Gem.Amount >= tree.CostGemOfShake) visit.Do(done => tree.ShakeMoneyTreePay(1, done));
    }

    public override IEnumerable<string> Beliefs() => [$"{Client.MoneyTree.RemainShakeCount} shakes left"];
}
