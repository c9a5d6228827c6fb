/*
 * Holds whether one history of a hero is open, and opens it through the server. ActiveHistory
 * sends the request; its reply handler takes over the new item amounts and then calls SetEquiped,
 * which recalculates the hero's properties, updates the mark and sends the unlock event.
 */
namespace GameClient;

using GameUI;

/// <summary>One of a hero's six histories.</summary>
public class HistoryInfo(HeroInfo info, bool equiped, int index) : NotifyOwner
{
    public HeroInfo Hero => info;
    /// <summary>
    /// The index must point to a filled slot, since the members here read Data without a null
    /// check.
    /// </summary>
    public HistoryData Data { get; } = info.Data.Data.Historys[index]!;

    /// <summary>The history is open.</summary>
    public bool Equiped { get; internal set; } = equiped;
    public int Index { get; } = index;

    /// <summary>The player has as many fragments as it takes.</summary>
    public bool HasFragments => Data.Amount.Data?.NowAmount >= Data.Amount.Amount;

    /// <param name="onDone">Isn't called for a history that is open already.</param>
    public void ActiveHistory(Action<bool>? onDone)
    {
        if (Equiped)
        {
            TextTip.Show("此残卷已激活无需再次激活");
            return;
        }
        Client.DataPack.Request("Hero", "ActiveHistory", [info.Data.ID, Index], reply =>
        {
            Client.Bag.ApplyItemAmount(reply[0].GetArray());
            SetEquiped(true);
        }, onDone);
    }

    public void SetEquiped(bool isEquip)
    {
        // A state that is set already ends here, so it causes neither a recalculation nor a second
        // event.
        if (isEquip == Equiped) return;
        Equiped = isEquip;
        info.CalcProperty();
        CheckNotify();
        Client.EventMgr.SendEvent(EventEnum.Hero_UnLockHistory, info.Data.ID, Index);
    }

    protected override NotifyMark CreateMark() => GameClient.NotifyMark.Under(info.SkillNotifyMark, info.HistoryNotify);

    protected override void Watch(NotifyWatch watch)
    {
        watch.Amount(Data.Amount.Data);
        watch.Opening(Client.Hero.GetSkillFunc());
    }

    public override void CheckNotify()
    {
        // With no item data HasFragments is false, because comparing null with a number is, so the
        // mark stays off.
        if (Client.Inited) NotifyMark?.ChangeNotify(Client.Hero.GetSkillFunc() is { Unlocked: true } && !Equiped && HasFragments);
    }
}
