/*
 * Turns a hero into JSON and back. Both reading constructors first let Build set up the basics,
 * then add the parts that grow on him, and end with CalcProperty; if Build refuses, they stop
 * there and the hero stays without those parts. ReadHistories, ReadTalents and ReadMantra serve
 * both, while equipment and meridian are read separately because their shapes differ. Most lists
 * are matched by position, so the order of entries is part of the format.
 */
namespace GameClient;

using Engine;
using NorPlugin.Data.Json;

/// <summary>
/// The three shapes in which a hero travels: the object in which the server describes one, the summary within a team, and
/// the array that others see behind a link in the chat.
/// </summary>
public partial class HeroInfo
{
    /// <summary>The highest level of a talent that is told by its level alone.</summary>
    private const int MaxPlainTalent = 5;

    public HeroInfo(string jsonStr) : this(JObject.Parse(jsonStr) ?? throw new JInvalidTypeException("A hero must be an object!")) { }

    public HeroInfo(JObject json)
    {
        // When Build answers false nothing below runs, and neither the battle point nor the event
        // of CalcProperty follows.
        if (!Build(json["ID"].AsInt(), json["Rank"].AsInt(), json["Rating"].AsInt(), json["Level"].AsInt(), json["Exp"].OptInt(), 0, 0, 1,
            json["Skill"].GetArray()))
            return;
        HeroSpecialSkill = new HeroSpecialSkillInfo(json["SpecSkill"].OptInt(), this);
        var equips = json["Equip"].AsArray();
        // The position is the slot. An empty object, or a piece whose ID the equipment catalogue
        // does not know, leaves its slot as it was.
        for (int i = 0; i < Slots; i++)
            if (equips[i] is JObject { Count: > 0 } piece && Client.Equip.IsKnown(piece["ID"].OptInt())) Equips[i] = new EquipInfo(piece, this);
        // At the highest rating the flags of the spirit stones are not read at all.
        if (json["Spirit"].GetArray() is { } spirits && !Rating.IsMaxRating)
            for (int i = 0; i < SpiritStones.Count; i++) SpiritStones[i].Equiped = spirits[i].OptBool();
        ReadHistories(json["History"].GetArray());
        ReadTalents(json["Talent"].OptArray());
        if (json["Meridian"] is JObject meridian)
            Meridian = new MeridianInfo(this, meridian["MeridianRank"].OptInt(1), meridian["Level"].OptInt(), meridian["StoneCount"].OptInt());
        foreach (var mantra in json["Mantra"].OptObject()) ReadMantra(mantra.AsObject());
        FuseExp = json["FuseExp"].OptInt();
        // Comes last because it stores a battle point worked out from equipment, talents,
        // histories, meridian and mantras; what is read after it would not count.
        CalcProperty();
    }

    public HeroInfo(JArray json)
    {
        if (!Build(json[0].AsInt(), json[1].AsInt(), json[2].AsInt(), json[3].AsInt(), json[4].OptInt(), 0, 0, 1, json[5].GetArray())) return;
        ReadTalents(json[6].AsArray());
        var equips = json[7].AsArray();
        // Here a piece is an array that starts with its ID, and its wearer is named afterwards
        // instead of through the constructor.
        for (int i = 0; i < Slots; i++)
            if (equips[i] is JArray { Count: > 0 } piece && Client.Equip.IsKnown(piece[0].OptInt())) Equips[i] = new EquipInfo(piece) { Hero = this };
        if (json[8] is JObject meridian)
            Meridian = new MeridianInfo(this, meridian["0"].OptInt(), meridian["1"].OptInt(), meridian["2"].OptInt());
        ReadHistories(json[9].GetArray());
        // Arrays of ten entries or fewer end before the mantras and are still accepted.
        if (json.Count > 10)
            foreach (var mantra in json[10].OptArray())
                if (mantra is JObject known) ReadMantra(known);
        CalcProperty();
    }

    private void ReadHistories(JArray? flags)
    {
        // Without flags the comparison with null is false and the loop does not run. A place
        // without a history is passed over, but still uses up its flag.
        for (int i = 0; i < flags?.Count; i++)
            if (Historys[i] is { } history) history.Equiped = flags[i].OptBool();
    }

    private void ReadTalents(JArray talents)
    {
        // Refills the same list, so whoever holds it sees the new talents.
        Talents.Clear();
        // Adds one talent for each entry, whatever its shape, so list positions follow the input.
        // An object names its values; an array holds ID, level and rating, where [12, 4] means ID
        // 12, level 4 and rating 0. A bare number is the level of the talent that the hero's own
        // data has at that place, cut to MaxPlainTalent: 8 becomes 5. Anything else becomes the
        // null talent.
        for (int i = 0; i < talents.Count; i++)
            Talents.Add(talents[i] switch
            {
                JObject talent => Limited(new TalentInfo(this, talent["TalentID"].AsInt(), talent["Rating"].AsInt(), i), talent["Level"].AsInt()),
                JArray talent => Limited(new TalentInfo(this, talent[0].AsInt(), talent.Count > 2 ? talent[2].OptInt() : 0, i),
                    talent.Count > 1 ? talent[1].OptInt() : 0),
                { IsNumber: true } level => Limited(new TalentInfo(this, Data.Data.Talents[i], 0, i), Math.Min(level.AsInt(), MaxPlainTalent)),
                _ => new TalentInfo(this, Client.Talent.NullTalent, 0, 0),
            });
    }

    /// <summary>One that the catalogue has lost must not keep the hero away.</summary>
    private void ReadMantra(JObject json)
    {
        if (Client.Mantra.GetMantraData(json["ID"].AsInt()) is null)
        {
            Log.Error($"Can not find mantra with ID: {json["ID"]}");
            return;
        }
        var mantra = new MantraInfo(this, json);
        // Keyed by ID, so a later entry with the same ID replaces the earlier one.
        Mantras[mantra.Data.ID] = mantra;
    }

    public virtual JObject ToJson() => new()
    {
        ["ID"] = Data.ID,
        ["Rank"] = (int)Rank,
        ["Rating"] = (int)Rating,
        ["Level"] = (int)Level,
        ["Exp"] = Level.Exp,
        ["Skill"] = JArray.From(Skills, skill => skill.Level),
        ["Spirit"] = JArray.From(SpiritStones, spirit => spirit.Equiped),
        ["History"] = HistoryFlags,
    };

    public virtual string ToJsonString() => ToJson().ToString();

    /// <summary>
    /// The place of an entry is its only name: the array constructor looks for talents at 6,
    /// equipment at 7, history flags at 9 and mantras at 10. Something inserted before these would
    /// shift them. Empty equipment slots are written as null to keep the others in place, and the
    /// mantras get one entry for each in the catalogue.
    /// </summary>
    public JArray toArray() =>
    [
        Data.ID, (int)Rank, (int)Rating, (int)Level, Level.Exp, JArray.From(Skills, skill => skill.ToJsonArray()),
        JArray.From(Talents, talent => talent.toArray()), JArray.From(Equips, piece => piece?.ToArray()),
        new JArray { (int)Rank, Rank.CurrentUsedSoulStone, 0 }, HistoryFlags,
        JArray.From(Client.Mantra.MantraDatas.Keys, id => Mantras.GetValueOrDefault(id)?.toJson()),
    ];

    /// <summary>
    /// A missing history is written as null rather than left out, since ReadHistories matches flags
    /// to histories by position.
    /// </summary>
    private JArray HistoryFlags => JArray.From(Historys, history => history is null ? null : (JToken)history.Equiped);
}
