namespace GameClient;

using NorPlugin.Data.Json;
using NorPlugin.Data.SQLite;

/// <summary>An item whose use is one request to the server.</summary>
public abstract class UsableItem(DbReader row) : ItemData(row)
{
    /// <param name="apply">Takes over what the reply says.</param>
    protected static void Request(string action, JArray args, Action<Reply> apply, Action<bool>? onDone) =>
        Client.DataPack.Request("Bag", action, args, apply, onDone);
}

/// <summary>Eaten one at a time.</summary>
public class StaminaPotion(DbReader row) : UsableItem(row)
{
    public override void OnUse(int amount, object[] args, Action<bool>? onDone) => Request("UseStaPotion", [ID], reply =>
    {
        SetAmount(reply[0].AsInt(), null);
        Client.Me.Stamina.SetValue(reply[1].AsLong(), reply[2].AsLong());
        Client.EventMgr.SendEvent(EventEnum.Item_StaPotion_Use, ID, 1);
    }, onDone);
}

/// <summary>Gives a hero experience.</summary>
public class ExpPotion(DbReader row) : UsableItem(row)
{
    /// <param name="args">The hero who drinks. He takes no more than he can use.</param>
    public override void OnUse(int amount, object[] args, Action<bool>? onDone)
    {
        if (args is not [HeroInfo hero, ..] || hero.Level is not { IsMaxExp: false } level)
        {
            onDone?.Invoke(false);
            return;
        }
        int needed = (int)Math.Ceiling((level.GetExpByLevel(level.MaxLevel) - level.Exp) / (double)ItemParam), count = Math.Min(needed, amount);
        if (needed < 1)
        {
            onDone?.Invoke(false);
            return;
        }
        Request("UseExpPotion", [ID, hero.Data.ID, count], reply =>
        {
            level.SetValue(reply[2].AsInt(), reply[0].AsInt());
            SetAmount(reply[1].AsInt(), null);
            Client.EventMgr.SendEvent(EventEnum.Item_ExpPotion_Use, ID, count, hero.Data.ID);
        }, onDone);
    }
}

/// <summary>A medicine that strengthens all heroes for a while.</summary>
public class AgentiaItem(DbReader row) : UsableItem(row)
{
    private const int DurationParam = 4;

    public override void OnUse(int amount, object[] args, Action<bool>? onDone)
    {
        if (ItemBuff is not { } buff)
        {
            onDone?.Invoke(false);
            return;
        }
        Request("UseAgentia", [ID, amount, (long)(buff.GetEffectParam(DurationParam) ?? 0)], reply =>
        {
            ChangeAmount(-amount);
            // A dose that wore off while nobody fought is still there.
            (Client.Me.TimeBuff ??= []).RemoveAll(old => old.Data == buff.Data);
            Client.Me.TimeBuff.Add(new BuffInfo(buff.Data, buff.Level) { EndTime = reply[0].AsLong() });
            Client.EventMgr.SendEvent(EventEnum.Game_Hero_RefreshBuff);
        }, onDone);
    }
}

/// <summary>Thirty days of the month card. No type of item has this name, so only scripts can make one.</summary>
public class MonthCardTicket(DbReader row) : UsableItem(row)
{
    public override void OnUse(int amount, object[] args, Action<bool>? onDone) => Request("UseMonthCardTicket", [ID], reply =>
    {
        SetAmount(reply[1].AsInt(), null);
        Client.Me.MonthCard.SetDeadLine(reply[0].AsLong());
        Client.EventMgr.SendEvent(EventEnum.Item_MonthCardTicket_Use, ID, 1);
    }, onDone);
}
