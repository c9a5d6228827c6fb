/*
 * Pins down the results of small helpers at the values where they change: number and time formats,
 * bit and angle arithmetic, the point-in-polygon test, text cleaning, and typed preferences. Most
 * are pure functions compared with fixed results; only the preferences test builds a GameHost, and
 * it checks the stored entries both through CommonUtil and directly through Preferences.
 */
namespace Tests.Widgets;

using System.Numerics;
using Engine;

[Collection("client")]
public class FormatTests
{
    [Fact]
    public void Counts_and_times_read_as_players_know_them()
    {
        // Pairs sit on both sides of each change. An int is shortened from 10,000 on, a long only
        // from 100,000, and the negative number not at all. Chinese numerals are empty for 0 and
        // 105. GetDayOrTime turns to days at 345,600 s, four full days; 400,000 s leaves 54,400 s
        // more, which is 15 whole hours. GetSingleTime keeps only the largest unit, rounded down,
        // and gives at least one second.
        var cases = new (string Expected, string Found)[]
        {
            ("9,999", CommonUtil.GetAbbreviatedNumber(9999)), ("1万", CommonUtil.GetAbbreviatedNumber(10000)),
            ("-20,000", CommonUtil.GetAbbreviatedNumber(-20000)),
            ("99,999", CommonUtil.GetAbbreviatedNumber(99999L)), ("10万", CommonUtil.GetAbbreviatedNumber(100000L)), ("0", CommonUtil.GetAbbreviatedNumber(0)),
            ("", CommonUtil.GetChineseNum(0)), ("九", CommonUtil.GetChineseNum(9)), ("十", CommonUtil.GetChineseNum(10)), ("十一", CommonUtil.GetChineseNum(11)),
            ("二十", CommonUtil.GetChineseNum(20)), ("九十九", CommonUtil.GetChineseNum(99)), ("", CommonUtil.GetChineseNum(105)),
            ("01:05.500", CommonUtil.GetFormatTime(65.5f)), ("62:05.000", CommonUtil.GetFormatTime(3725)),
            ("59:59", CommonUtil.GetSimpleFormatTime(3599.9f)), ("01:00:00", CommonUtil.GetSimpleFormatTime(3600)),
            ("25:01:01", CommonUtil.GetSimpleFormatTime(90061)),
            ("62:05", CommonUtil.GetSimpleFormatTimeNoHour(3725)), ("100:00:00", CommonUtil.GetFullFormatTime(360000)),
            ("1天1时1分1秒", CommonUtil.GetSimpleFormatTimeInChinese(90061)), ("0天0时0分0秒", CommonUtil.GetSimpleFormatTimeInChinese(0)),
            ("95:59:59", CommonUtil.GetDayOrTime(345599)), ("4天0小时", CommonUtil.GetDayOrTime(345600L)), ("4天15小时", CommonUtil.GetDayOrTime(400000)),
            ("1秒钟", CommonUtil.GetSingleTime(-5)), ("59秒钟", CommonUtil.GetSingleTime(59)), ("59分钟", CommonUtil.GetSingleTime(3599)),
            ("23小时", CommonUtil.GetSingleTime(86399)), ("1天", CommonUtil.GetSingleTime(86400)),
        };
        Assert.All(cases, each => Assert.Equal(each.Expected, each.Found));
    }

    [Fact]
    public void Small_mathematics_hold_at_their_edges()
    {
        // The result is an index: -1 for an empty list, and never the entry whose weight is 0.
        Assert.Equal((-1, 1, 0), (CommonUtil.ChooseProbabilities([]), CommonUtil.ChooseProbabilities([0, 5]), CommonUtil.ChooseProbabilities([3])));
        // Degrees from the first vector to the second, with a sign. Opposite vectors give -180,
        // not 180, and a zero vector gives 0.
        Assert.Equal((90f, -90f, -180f, 0f),
            (CommonUtil.AngleCorrection(Vector2.UnitX, Vector2.UnitY), CommonUtil.AngleCorrection(Vector2.UnitY, Vector2.UnitX),
            CommonUtil.AngleCorrection(Vector2.UnitX, -Vector2.UnitX), CommonUtil.AngleCorrection(Vector2.Zero, Vector2.UnitX)));
        Assert.Equal([true, false, true, false, false, false], CommonUtil.IntToBitArray(6, 5));
        Assert.Equal([true, true], CommonUtil.IntToBitArray(2, 7));
        Assert.Equal(5, CommonUtil.BoolArrayToInt([true, false, true, false]));

        Vector2[] square = [new(0, 0), new(4, 0), new(4, 4), new(0, 4)];
        // Of the points on an edge, the one at y = 0 counts as inside and the one at y = 4
        // doesn't.
        Assert.Equal([true, false, true, false], new Vector2[] { new(2, 2), new(5, 2), new(2, 0), new(2, 4) }.Select(p => ImageUtil.Contains(p, square)));
        Assert.Equal("沈青岚", UIInputRegex.IgnoreSpecialCharacters("沈 青\t\u00A0\u3000岚\n"));
    }

    [Fact]
    public void Preferences_are_hidden_and_found_again()
    {
        using var game = new GameHost();
        game.Expect("catch", "ArgumentNullException");
        CommonUtil.SetDataInt("n", -42);
        CommonUtil.SetDataBool("b", true);
        CommonUtil.SetDataFloat("f", 1.5f);
        CommonUtil.SetDataString("abc", "");
        Assert.Equal((-42, true, 1.5f, ""),
            (CommonUtil.GetDataInt("n", 0), CommonUtil.GetDataBool("b", false), CommonUtil.GetDataFloat("f", 0), CommonUtil.GetDataString("abc", "default")));
        Assert.Equal(12, Preferences.GetText("3CD24FB0D6963F7D").Length);
        // Keys differ by case, so "ABC" finds nothing although "abc" is stored.
        Assert.Equal((null, 7), (CommonUtil.GetDataString("ABC", null), CommonUtil.GetDataInt("none", 7)));

        // Writing under this name changes what "abc" reads, so both are one entry. Text that
        // CommonUtil didn't write is returned as it is, and asking for it as a number gives the
        // default.
        Preferences.SetText("3CD24FB0D6963F7D", "from elsewhere");
        Assert.Equal(("from elsewhere", 7), (CommonUtil.GetDataString("abc", ""), CommonUtil.GetDataInt("abc", 7)));
        CommonUtil.SetDataString("abc", null!);
        // Storing null leaves the earlier text in place.
        Assert.Equal("from elsewhere", Preferences.GetText("3CD24FB0D6963F7D"));
    }
}
