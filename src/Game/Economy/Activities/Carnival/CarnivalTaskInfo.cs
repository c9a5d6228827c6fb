namespace GameClient;

using NorPlugin.Data.Json;

/// <summary>A task of a carnival's tab. Its claim also counts towards the main reward.</summary>
public class CarnivalTaskInfo(ActivityInfo tab, TaskData data) : ActivityTaskInfo(tab, data)
{
    public override string Module => "Carnival";
    public override JArray Address => [Activity.CarnivalID, Activity.Day, Activity.ID, Data.ID];

    protected override ITaskStat Stat => new CarnivalTaskInfoStat(Activity.CarnivalID, Activity.Day);

    public override void SetSoldOut()
    {
        base.SetSoldOut();
        Client.Carnival.Activity?.TaskProgress += 1;
    }

    protected override void OnClaimed()
    {
        base.OnClaimed();
        Client.Carnival.Activity?.TaskProgress += 1;
    }
}

/// <summary>The counters of one day. Changes of one that wait to be sent travel as one.</summary>
public class CarnivalTaskInfoStat(int carnivalActivityID, int day) : ITaskStat
{
    public Dictionary<string, long> Root => Client.Carnival.StatValue.Opt(day);

    public long? GetStat(string key) => Root.GetValueOrDefault(key);

    public void SetStat(string key, long value)
    {
        Root[key] = value;
        var waiting = Client.DataPack.FindPack(pack => pack is { M: "Carnival", A: "SetTaskStat", HasGoneOut: false, P: { } args }
            && args[0].AsInt() == carnivalActivityID && args[1].AsInt() == day && args[2].GetString() == key);
        if (waiting is not null) waiting.P![3] = value;
        else Client.DataPack.AddPack("Carnival", "SetTaskStat", [carnivalActivityID, day, key, value], showWaiting: false);
    }
}
