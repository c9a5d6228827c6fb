namespace GameClient;

/// <summary>
/// What a team's owner adds to his heroes for a battle. He loads what he has, makes the effects before the heroes appear and removes
/// them afterwards. Making them twice gives no more than once, and no list that was loaded is written to, except that a timed buff leaves
/// its list when it ends.
/// </summary>
public partial class TeamInfo
{
    private List<BuffInfo> accountBuffs = [];

    /// <summary>Who has the effects, whatever has become of the formation since. Null while none are made.</summary>
    private List<HeroInfo>? strengthened;

    /// <summary>All buffs in effect, shared by the heroes.</summary>
    public List<BuffInfo> BuffInfos { get; private set; } = [];
    public ArtifactInfo? Artifact { get; private set; }
    public OfficerData? Officer { get; private set; }
    public StampData? Stamp { get; private set; }
    public List<BuffInfo>? TimeBuffs { get; private set; }
    public BuffInfo? FrameBuff { get; private set; }
    public BuffInfo? TitleBuff { get; private set; }

    public void LoadBuff(List<BuffInfo>? buffs) => accountBuffs = buffs ?? [];
    public void LoadArtifact(ArtifactInfo? artifact) => Artifact = artifact;

    public void LoadOfficer(OfficerData? officer, StampData? stamp)
    {
        Officer = officer;
        Stamp = stamp;
    }

    public void LoadTimeBuff(List<BuffInfo>? buffs) => TimeBuffs = buffs;

    public void LoadDecorateBuff(BuffInfo? frameBuff, BuffInfo? titleBuff)
    {
        FrameBuff = frameBuff;
        TitleBuff = titleBuff;
    }

    public void LoadOwnComboSkill(List<ComboSkillInfo>? combos)
    {
        foreach (var hero in Members) hero.LoadOwnComboSkills(combos);
    }

    public void MakeExtraEffect()
    {
        RemoveExtraEffect();
        // A hero stands in many teams, and holds the combos of the one that was changed last.
        FindComboSkill();
        BuffInfos = [.. accountBuffs, .. Officer?.Buffs ?? []];
        if (Stamp?.Buff is { } stampBuff) BuffInfos.Add(stampBuff);
        MakeTimeBuffEffect();
        MakeArtifactEffect();
        strengthened = [.. Members];
        foreach (var hero in strengthened) Give(hero, FrameBuff, TitleBuff, BuffInfos, Artifact);
    }

    public void RemoveExtraEffect()
    {
        foreach (var hero in strengthened ?? []) Give(hero, null, null, null, null);
        strengthened = null;
        BuffInfos = [];
    }

    /// <summary>Takes in what was loaded since the effects were made; outside of a battle there is nothing to do.</summary>
    public void RefreshTeamBuff()
    {
        if (strengthened is not null) MakeExtraEffect();
    }

    private static void Give(HeroInfo hero, BuffInfo? frameBuff, BuffInfo? titleBuff, List<BuffInfo>? buffs, ArtifactInfo? artifact)
    {
        hero.LoadDecorateBuff(frameBuff, titleBuff);
        hero.LoadBuffs(buffs);
        hero.LoadArtifact(artifact);
    }

    private void MakeTimeBuffEffect()
    {
        if (TimeBuffs is not { } timed) return;
        BuffInfos.AddRange(timed);
        foreach (var buff in timed)
        {
            if (buff.EndTime == 0) continue;
            Client.Timer.AddTimer(buff.EndTime, () =>
            {
                timed.Remove(buff);
                RefreshTeamBuff();
                // The one timer of the buff may have been set by a team that has long left the field.
                if (Client.Game.GameInfo.Team is { } fighting && fighting != this) fighting.RefreshTeamBuff();
            });
            buff.EndTime = 0;
        }
    }

    private void MakeArtifactEffect()
    {
        for (int i = 0; i < Artifact?.Skills.Count; i++)
            if (Artifact.Skills[i]?.Skill is { Data.IsNullSkill: false } skill && Artifact.IsSkillUnlock(i)) BuffInfos.Add(skill);
    }
}
