/*
 * Sends the use of a potion as a request; the reply sets the skill points, then the potions left,
 * before the event goes out.
 */
namespace GameClient;

using NorPlugin.Data.SQLite;

/// <summary>Gives skill points.</summary>
public class SkillPotion(DbReader row) : UsableItem(row)
{
    public override void OnUse(int amount, object[] args, Action<bool>? onDone) => Request("UseSkillPotion", [ID], reply =>
    {
        Client.Hero.SkillPoint.SetValue(reply[0].AsInt(), reply[1].AsLong());
        SetAmount(reply[2].AsInt(), null);
        Client.EventMgr.SendEvent(EventEnum.Item_StaPotion_Use, ID, 1);
    }, onDone);
}
