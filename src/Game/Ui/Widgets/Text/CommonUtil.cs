using System.Globalization;
using Engine;

/// <summary>Counts as texts.</summary>
public static partial class CommonUtil
{
    public static string GetAbbreviatedNumber(int number) => Abbreviate(number, 10000);
    public static string GetAbbreviatedNumber(long number) => Abbreviate(number, 100000);

    private static string Abbreviate(long number, int limit) =>
        number < limit ? number.ToString("#,0", CultureInfo.InvariantCulture) : $"{number / 10000}万";

    /// <summary>The two numbers of "3-12"; 0 and 1 for anything else.</summary>
    public static void SplitTaskId(string desTaskId, ref int split0, ref int split1)
    {
        var parts = desTaskId.Split('-');
        if (parts.Length == 2 && int.TryParse(parts[0], out split0) && int.TryParse(parts[1], out split1)) return;
        Log.Error("TaskCompleteChecker 参数错误！！！");
        (split0, split1) = (0, 1);
    }
}
