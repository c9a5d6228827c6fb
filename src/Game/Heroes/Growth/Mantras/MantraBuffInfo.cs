namespace GameClient;

public enum MantraBuffUpgradeState { Locked, AlreadyMaxLevel, NeedMantraLevel, LessSoulStone, OK }

/// <summary>One of a mantra's buffs. Soul stones raise it as far as the mantra's own level; at level 0 it works as at level 1.</summary>
public class MantraBuffInfo(MantraInfo mantra, SkillData skill, int level)
{
    public MantraInfo Mantra { get; } = mantra;
    public BuffInfo BuffInfo { get; } = new(skill, level);
    public bool Unlocked => BuffInfo.Level > 0;
    public int MaxLevel => Client.Mantra.MaxLevel;
    public bool IsMaxLevel => BuffInfo.Level >= MaxLevel;
    public MantraLevelData? LevelData => Client.Mantra.GetLevelData(BuffInfo.Level);
    public int UpgradeNeedStone => LevelData?.BuffLevel ?? 0;
    public int SoulStoneConvert => LevelData?.SoulStoneConvert ?? 0;

    public MantraBuffUpgradeState GetUpgradeState(bool useCommonStone) =>
        !Mantra.Hero.IsUnlocked ? MantraBuffUpgradeState.Locked
        : IsMaxLevel ? MantraBuffUpgradeState.AlreadyMaxLevel
        : BuffInfo.Level >= Mantra.Level ? MantraBuffUpgradeState.NeedMantraLevel
        : Mantra.Hero.NowSoulStone + (useCommonStone ? Client.Me.CommonSoulStone.Amount : 0) < UpgradeNeedStone ? MantraBuffUpgradeState.LessSoulStone
        : MantraBuffUpgradeState.OK;

    public void SetLevel(int level)
    {
        BuffInfo.Level = Math.Min(level, MaxLevel);
        Mantra.Hero.CalcProperty();
    }

    /// <summary>Brings a level above the highest down to that.</summary>
    public void CheckLevel()
    {
        if (BuffInfo.Level > MaxLevel) SetLevel(MaxLevel);
    }

    /// <summary>The server takes the hero's own stones first.</summary>
    /// <param name="onDone">Isn't called unless the state is OK.</param>
    public void Upgrade(bool useCommonStone, Action<bool>? onDone)
    {
        if (GetUpgradeState(useCommonStone) != MantraBuffUpgradeState.OK) return;
        var hero = Mantra.Hero;
        Client.DataPack.Request("Hero", "UpgradeMantraBuff", [hero.Data.ID, Mantra.Data.ID, skill.ID], reply =>
        {
            var old = BuffInfo.Level;
            SetLevel(reply[0].AsInt());
            hero.Data.Data.SoulStone?.SetAmount(reply[1].AsInt(), null);
            Client.Me.CommonSoulStone.SetAmount(reply[2].AsInt(), null);
            Client.EventMgr.SendEvent(EventEnum.Hero_UpgradeMantraBuff, hero.Data.ID, skill.ID, old, BuffInfo.Level);
        }, onDone);
    }
}
