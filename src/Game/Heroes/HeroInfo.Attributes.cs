namespace GameClient;

/// <summary>
/// What the hero's growth is worth. Nothing is kept but the battle point: every reading starts from how he stands now.
/// Reading a sum also brings his skills up to date with his histories and suits.
/// </summary>
public partial class HeroInfo
{
    /// <summary>What level, rank and rating make of him.</summary>
    public PrimaryAttr ProtoAttr
    {
        get
        {
            BaseHeroData row = Data.Data;
            int level = Level, rank = Rank;
            return new PrimaryAttr
            {
                Life = Grow(row.Life_a, row.Life_b, row.Life_c),
                Attack = Grow(row.Attack_a, row.Attack_b, row.Attack_c),
                Armor = Grow(row.Armor_a, row.Armor_b, row.Armor_c),
                MoveSpeed = row.MoveSpeed,
                AttackRate = row.AttackRate,
            } + Rating.Data.Attr;

            float Grow(float first, float perLevel, float perRank) => first + (perLevel * (level - 1) + 1) * (perRank * (rank - 1) + 1);
        }
    }

    public PrimaryAttr CalcBaseAttr() => ProtoAttr;

    /// <summary>With his meridians and mantras.</summary>
    public AttrBuff BaseAttrBuff
    {
        get
        {
            var attr = ProtoAttr;
            ExtraBuff buff = 0;
            if (Meridian?.Attr is { } meridian)
            {
                attr = (attr + meridian.BaseAttr) * (1 + meridian.PercentAttr / 100);
                buff = (buff + meridian.BaseBuff) * (1 + meridian.PercentBuff / 100);
            }
            RefreshSkills();
            foreach (var mantra in Mantras.Values)
                foreach (var one in mantra.Buffs.Values) one.BuffInfo.ApplySkillAttr(ref attr, ref buff);
            return new(attr, buff);
        }
    }

    /// <summary>What talents, equipment, the special skill and the player's combos add.</summary>
    public AttrBuff PlusAttrBuff => PlusTo(BaseAttrBuff);

    /// <summary>What he fights with: the team, the account and the artifact strengthen what is his own, and the rest comes on top.</summary>
    public virtual AttrBuff FightAttrBuff
    {
        get
        {
            var own = BaseAttrBuff;
            var sum = own;
            Apply(ComboSkillInfos, ref sum);
            FrameBuff?.ApplySkillAttr(ref sum.Attr, ref sum.Buff);
            TitleBuff?.ApplySkillAttr(ref sum.Attr, ref sum.Buff);
            foreach (var buff in Buffs ?? []) buff.ApplySkillAttr(ref sum.Attr, ref sum.Buff);
            if (Artifact is not null) sum.Attr += Artifact.Attr;
            return sum + PlusTo(own);
        }
    }

    private AttrBuff PlusTo(AttrBuff own)
    {
        AttrBuff plus = 0;
        foreach (var talent in Talents)
        {
            if (!talent.Unlocked) continue;
            plus += own * new AttrBuff(talent.PercentAttr, talent.PercentBuff) / 100;
            plus += new AttrBuff(talent.BaseAttr, talent.BaseBuff);
        }
        foreach (var piece in Equips)
            if (piece is not null) plus += new AttrBuff(piece.TotalAttr, piece.TotalBuff);
        if (HeroSpecialSkill?.Data is { } special)
        {
            plus += own * new AttrBuff(special.PercentAttr, special.PercentBuff) / 100;
            plus += new AttrBuff(special.BaseAttr, special.BaseBuff);
        }
        Apply(OwnComboSkillInfos, ref plus);
        return plus;
    }

    private void Apply(List<ComboSkillInfo>? combos, ref AttrBuff sum)
    {
        foreach (var combo in combos ?? [])
            if (combo.ComboSkillData.CheckHero(this)) combo.SkillInfo.ApplySkillAttr(ref sum.Attr, ref sum.Buff);
    }

    /// <summary>Histories first: a suit's levels don't count for what a history does to a cooldown.</summary>
    private void RefreshSkills()
    {
        foreach (var skill in Skills) skill.CalcBaseAttr();
        foreach (var history in Historys)
            if (history is { Equiped: true, Data.Skill: { } strengthened }) GetSkill(strengthened.ID)?.ApplyHistoryArr(history);
        foreach (var suit in GetActiveSuit())
            if (suit.Skill is { } strengthened) GetSkill(strengthened.ID)?.ApplySuitArr(suit);
    }

    /// <summary>The suits of which he wears enough pieces.</summary>
    public List<EquipSuitData> GetActiveSuit()
    {
        var worn = new List<(EquipSuitData Suit, int Count)>();
        foreach (var piece in Equips)
        {
            if (piece is null) continue;
            foreach (var suit in piece.Suit)
            {
                var known = worn.FindIndex(one => one.Suit == suit);
                if (known < 0) worn.Add((suit, 1));
                else worn[known] = (suit, worn[known].Count + 1);
            }
        }
        return [.. worn.Where(one => one.Count >= one.Suit.NeedCount).Select(one => one.Suit)];
    }

    public void LoadArtifact(ArtifactInfo? artifact)
    {
        Artifact = artifact;
        CalcProperty();
    }

    public void LoadComboSkills(List<ComboSkillInfo>? comboSkillInfos)
    {
        ComboSkillInfos = comboSkillInfos;
        CalcProperty();
    }

    public void LoadOwnComboSkills(List<ComboSkillInfo>? comboSkillInfos)
    {
        OwnComboSkillInfos = comboSkillInfos;
        CalcProperty();
    }

    public void LoadBuffs(List<BuffInfo>? buffs)
    {
        Buffs = buffs;
        CalcProperty();
    }

    /// <summary>Decorations count in fights only, so the battle point stays.</summary>
    public void LoadDecorateBuff(BuffInfo? frameBuff, BuffInfo? titleBuff)
    {
        FrameBuff = frameBuff;
        TitleBuff = titleBuff;
    }

    /// <summary>Everything that makes the hero stronger or weaker ends here.</summary>
    public virtual void CalcProperty()
    {
        CalcBattlePoint();
        Client.EventMgr.SendEvent(EventEnum.Hero_CalcProperty, this);
    }

    public void OnLevelChange(int oldLevel, int newLevel) => CalcProperty();

    public void CalcBattlePoint()
    {
        var own = BaseAttrBuff;
        var (attr, buff) = own + PlusTo(own);
        var point = (attr.Life + attr.Armor + attr.Armor + (attr.Attack + attr.Attack) * 13.3f) * 0.125f;
        point += (buff.Critical + buff.CriticalLv + buff.DeCritical + buff.Vampirism + buff.DeArmor + buff.Hit + buff.Dodge + buff.DeDamage) * 0.5f;
        foreach (var skill in Skills)
            if (skill.Unlocked) point += skill.Level * 5f;
        foreach (var talent in Talents)
            if (talent.Unlocked) point += talent.Level * 10f;
        foreach (var history in Historys)
            if (history is { Equiped: true }) point += history.Data.Amount.Amount * 10;
        BattlePoint = (int)point;
    }

    /// <summary>A single change of equipment counts at once for those who fight on the idle level; the others wait for the reply.</summary>
    public void BattlePointChangedTip(System.Numerics.Vector3 localPos)
    {
        if (!isOneKeyOP && Client.Campaign.Team?.Heros.Contains(this) == true) CalcProperty();
    }
}
