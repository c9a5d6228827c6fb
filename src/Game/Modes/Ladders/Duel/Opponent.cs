namespace GameClient;

using NorPlugin.Data.Json;

/// <summary>Another player with the team that fights for him, and all that strengthens it.</summary>
public class Opponent : PlayerInfo
{
    /// <summary>Null in lists that only name him.</summary>
    public TeamInfo? Team { get; set; }
    public StampData? Stamp { get; private set; }
    public List<BuffInfo>? TimeBuffs { get; private set; }

    public override void InitInfo(JObject json)
    {
        base.InitInfo(json);
        Stamp = Client.Officer.Stamps.GetValueOrDefault(json["StampID"].OptInt(-1));
        InitTeamInfo(json);
    }

    public void InitTeamInfo(JObject json)
    {
        TimeBuffs = Client.Buff.GetTimeBuffList(json["TimeBuff"].GetArray()) ?? TimeBuffs;
        if (json["Team"].GetArray() is not { } heroes) return;
        Team = ReadTeam(heroes);
        if (json["ComboSkill"].GetArray() is { } combos) Team.LoadOwnComboSkill(combos.ToList(id => new ComboSkillInfo(id.AsInt())));
        Team.LoadBuff(Client.Buff.GetBuffList(json["Buff"].GetArray()));
        Team.LoadArtifact(Artifact);
        Team.LoadOfficer(Officer, Stamp);
        Team.LoadTimeBuff(TimeBuffs);
        Team.LoadDecorateBuff(FrameBuff, TitleBuff);
    }

    /// <param name="heroes">Whole heroes of another player.</param>
    public static TeamInfo ReadTeam(JToken heroes)
    {
        var team = new TeamInfo();
        team.LoadHero(heroes.OptArray());
        return team;
    }
}
