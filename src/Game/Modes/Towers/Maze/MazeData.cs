namespace GameClient;

using System.Globalization;
using Engine;
using NorPlugin.Data.SQLite;

/// <summary><see cref="CanSweep"/> is the highest floor that is passed, while a sweep is possible.</summary>
public enum MazeTowerState { Locked, Unlocked, Pass, CanSweep }

/// <summary>A floor of the tower. Its enemies, with their factors, are those of a level of the campaign.</summary>
public class MazeData
{
    private const int Chests = 3, ItemsInAChest = 3, NormalRewards = 3;

    public int ID { get; }

    /// <summary>The codes of the cards by line and column, the nearest line first. A negative one lies face down.</summary>
    public int[,] Path { get; }

    public int CampaignID { get; }

    /// <summary>By the chests' numbers.</summary>
    public Dictionary<int, List<ItemAmount>> BoxRewardList { get; } = [];

    public List<ItemAmount> FirstRewardList { get; }

    /// <summary>What a sweep brings, and the first win as well.</summary>
    public List<ItemAmount> NormalRewardList { get; }

    public List<ItemAmount> AllRewardList => [.. FirstRewardList, .. NormalRewardList];
    public CampaignInfo? CurCampaignInfo => Client.Campaign.Item(CampaignID);

    public MazeTowerState State => (ID - Client.Maze.CurMazeID) switch
    {
        > 0 => MazeTowerState.Locked,
        0 => MazeTowerState.Unlocked,
        -1 when Client.Maze.CanSweep => MazeTowerState.CanSweep,
        _ => MazeTowerState.Pass,
    };

    public MazeData(DbReader row)
    {
        ID = (int)row.GetValue("ID");
        Path = GetPath(ID, row.OptValue("Path", ""));
        CampaignID = (int)row.GetValue("CampaignID");
        FirstRewardList = [new((int)row.GetValue("FirstReward_ID"), (int)row.GetValue("FirstReward_Amount"))];
        NormalRewardList = Read(row, "NormalReward", 1, NormalRewards);
        for (int chest = 0; chest < Chests; chest++) BoxRewardList[chest] = Read(row, "Reward", chest * ItemsInAChest + 1, ItemsInAChest);
        foreach (var reward in BoxRewardList.Values.SelectMany(chest => chest)) reward.Data?.GetWayInfo.DroppedInMaze = true;
    }

    private static List<ItemAmount> Read(DbReader row, string prefix, int first, int count)
    {
        List<ItemAmount> rewards = [];
        for (int i = first; i < first + count; i++)
            if (row.GetNullable<int>($"{prefix}{i}_ID") is { } item && row.GetNullable<int>($"{prefix}{i}_Amount") is { } amount)
                rewards.Add(new ItemAmount(item, amount));
        return rewards;
    }

    /// <summary>Reads "1|2|1,1|6|1". The first line sets the width; a cell that is missing or can't be read is 0.</summary>
    public static int[,] GetPath(int id, string path)
    {
        var lines = Array.ConvertAll(path.Split(','), line => line.Split('|'));
        var codes = new int[lines.Length, lines[0].Length];
        for (int i = 0; i < lines.Length; i++)
            for (int j = 0; j < lines[i].Length; j++)
            {
                if (j >= lines[0].Length) Log.Error($"迷宫数据错误(检查每行数字个数是否一样多)： ID = {id}, 行:{i + 1}, 列:{j + 1}");
                else if (!int.TryParse(lines[i][j], CultureInfo.InvariantCulture, out codes[i, j]))
                    Log.Error($"迷宫数据格式错误(检查是否多写标点符号)： ID = {id} , 行:{i + 1}, 列:{j + 1}");
            }
        return codes;
    }
}
