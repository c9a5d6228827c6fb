namespace GameClient;

using NorPlugin.Data.SQLite;

/// <summary>A rank of office.</summary>
public class OfficerData(DbReader row)
{
    public int Level { get; } = (int)row.GetValue("Level");
    public string Name { get; } = row.OptValue("Name", "");

    /// <summary>The honour that the promotion to it spends.</summary>
    public int Honour { get; } = (int)row.GetValue("Honour");

    /// <summary>The gold that one must have for it; none is taken.</summary>
    public int Cost { get; } = (int)row.GetValue("Gold");

    /// <summary>The least that a day of judging pays, and what each right verdict adds and each wrong one takes.</summary>
    public int Salary { get; } = (int)row.GetValue("Salary");
    public int Increase { get; } = (int)row.GetValue("Increase");
    public int Decrease { get; } = (int)row.GetValue("Decrease");

    public string Color { get; } = row.OptValue("Color", "");
    public string ColoredName => $"<color={Color}>{Name}</color>";
    public List<BuffInfo> Buffs { get; } = BuffInfo.ReadList(row.OptValue("Buff", ""));
}

/// <summary>A stamp of office: one more buff for some days.</summary>
public class StampData(DbReader row)
{
    public int ID { get; } = (int)row.GetValue("ID");
    public SpriteData Icon { get; } = Client.Icon.Item(row.GetNullable<int>("Icon"));
    public string Name { get; } = row.OptValue("Name", "");
    public int OfficerLevel { get; } = (int)row.GetValue("OfficerLevel");
    public int Gold { get; } = (int)row.GetValue("Gold");

    /// <summary>In days.</summary>
    public int Time { get; } = (int)row.GetValue("Time");
    public BuffInfo? Buff { get; } = BuffInfo.ReadList(row.OptValue("Buff", "")).FirstOrDefault();
}

/// <summary>A case for an official.</summary>
public class JudgeData(DbReader row)
{
    /// <summary>1 when the charge is proven.</summary>
    public int Type { get; } = (int)row.GetValue("Type");
    public string Description { get; } = row.OptValue("Description", "");
    public int OfficerLevel { get; } = (int)row.GetValue("OfficerLevel");
}

/// <param name="ID">Counts the answers of a game, so that no case is answered twice.</param>
public sealed record QuestionInfo(int ID, JudgeData Judge);

public sealed record AnswerInfo(int ID, bool Answer);
