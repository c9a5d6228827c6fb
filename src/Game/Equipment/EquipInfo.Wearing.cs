namespace GameClient;

using NorPlugin.Data.Json;

/// <summary>Requests that move a piece between the bag and the heroes, and that strengthen it. Callers check what the player has.</summary>
public partial class EquipInfo
{
    /// <summary>Puts a piece from the bag on a hero. What he wore there goes into the bag.</summary>
    public void Set(HeroInfo hero, Action<bool>? onDone) => Client.DataPack.Request("Hero", "SetEquip", [hero.Data.ID, Data.ID, Index], _ =>
    {
        PutAway(hero);
        Hero = hero;
        Client.Equip.UnSet(this);
        hero.SetEquip(this);
        hero.CalcProperty();
        Client.Hero.CheckCanEquip();
        Client.EventMgr.SendEvent(EventEnum.Hero_WearEquipment, hero.Data.ID, Index);
        Client.EventMgr.SendEvent(EventEnum.Task_WearEquip);
    }, onDone);

    /// <summary>Gives a piece that somebody wears to another hero.</summary>
    public void Rob(HeroInfo newHero, Action<bool>? onDone)
    {
        var wearer = Hero!;
        Client.DataPack.Request("Hero", "RobEquip", [newHero.Data.ID, wearer.Data.ID, Data.EqIndex], _ =>
        {
            PutAway(newHero);
            wearer.UnsetEquip(Data.EqIndex);
            newHero.SetEquip(this);
            Hero = newHero;
            // Only heroes of the idle team are worked out by the steps above.
            wearer.CalcProperty();
            newHero.CalcProperty();
            Client.Hero.CheckCanEquip();
            Client.EventMgr.SendEvent(EventEnum.Hero_WearEquipment, newHero.Data.ID, Index);
        }, onDone);
    }

    private void PutAway(HeroInfo hero)
    {
        if (hero.Equips[Data.EqIndex] is not { } old) return;
        old.Hero = null;
        hero.UnsetEquip(Data.EqIndex);
        Client.Equip.Set(old);
    }

    /// <param name="unInlay">The gems go into the bag, too.</param>
    public void Unset(bool unInlay, Action<bool>? onDone)
    {
        var wearer = Hero!;
        Client.DataPack.Request("Hero", "UnsetEquip", [wearer.Data.ID, Data.EqIndex, unInlay], reply =>
        {
            wearer.UnsetEquip(Data.EqIndex);
            wearer.CalcProperty();
            Index = reply[0].AsInt();
            Client.Equip.Set(this);
            UpdateGems(reply[1].GetArray());
            Client.Bag.ApplyItemAmount(reply[2].GetArray());
            Hero = null;
            // Lists show the best first, and it may have lost its gems.
            CalcBattlePoint();
            Client.Hero.CheckCanEquip();
            Client.EventMgr.SendEvent(EventEnum.Hero_UnWearEquipment, wearer.Data.ID, Index);
        }, onDone);
    }

    /// <param name="mats">Stones, and charms that raise the chance.</param>
    /// <param name="onDone">After an attempt only: true, and whether the level rose. A refused one isn't reported.</param>
    public void Intensify(List<ItemAmount> mats, Action<bool, bool>? onDone) =>
        Client.DataPack.Request("Equip", "Intensify", Named(JArray.From(mats, mat => mat.ToArray())), reply =>
    {
        int oldLevel = IntensifyLevel;
        long oldStamina = Client.Me.Stamina.Value;
        IntensifyLevel = reply[0].AsInt();
        Client.Me.Gold.SetValue(reply[1].AsLong(), reply[2].AsLong());
        Client.Bag.ApplyItemAmount(reply[3].GetArray());
        Client.Me.Stamina.SetValue(reply[4].AsLong(), reply[5].AsLong());
        Client.EventMgr.SendEvent(EventEnum.Player_StaminaChange, oldStamina, Client.Me.Stamina.Value);
        var levelUp = IntensifyLevel > oldLevel;
        Client.EventMgr.SendEvent(EventEnum.Equip_IntensifyEquip, Data.ID, Index, levelUp, oldLevel, IntensifyLevel);
        Client.EventMgr.SendEvent(EventEnum.Task_EquipIntensify);
        Hero?.CalcProperty();
        CalcBattlePoint();
        onDone?.Invoke(true, levelUp);
    });

    /// <summary>Arguments that begin with the piece's name and end with its wearer, when it has one.</summary>
    private JArray Named(params ReadOnlySpan<JToken> arguments)
    {
        JArray all = [Data.ID, Index, .. arguments];
        if (Hero is not null) all.Add(Hero.Data.ID);
        return all;
    }
}
