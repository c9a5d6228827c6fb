/*
 * Checks small client helpers that need no game host: notification marks, short number forms, the
 * word filter and error codes. Each test builds its own objects; only the word filter is set up
 * through a static call, which has to come before filtering.
 */
namespace Tests;

using GameClient;
using NorPlugin.Common;
using NorPlugin.Data.Json;
using NorPlugin.Security;

public class SmallModelTests
{
    [Fact]
    public void A_red_dot_lights_everything_above_it()
    {
        NotifyMark main = new(), menu = new(), tab = new(), a = new(), b = new();
        menu.SetParentNotify(main);
        a.SetParentNotify(menu);
        // A mark may have several parents; each is lit as long as one of its own children is.
        a.SetParentNotify(tab);
        b.SetParentNotify(menu);
        var order = new List<string>();
        main.OnChange += on => order.Add($"main {on}");
        a.OnChange += on => order.Add($"a {on}");
        order.Clear();

        a.ChangeNotify(true);
        b.ChangeNotify(true);
        b.ChangeNotify(true);
        Assert.Equal(["main True", "a True"], order);
        a.ChangeNotify(false);
        Assert.True(main && menu && !tab);
        // With a already off, this puts out the last light, and main follows menu.
        b.Reset();
        Assert.False(main || menu);
        b.ChangeNotify(true);
        Assert.False(menu);
    }

    [Fact]
    public void A_cleaned_list_still_lights_its_next_dots()
    {
        NotifyMark menu = new(), old = new(), next = new();
        old.SetParentNotify(menu);
        old.ChangeNotify(true);
        // Cleaning cuts the old child off but leaves menu usable as a parent.
        menu.CleanSub();
        old.Reset();
        next.SetParentNotify(menu);
        next.ChangeNotify(true);
        Assert.True(menu);
    }

    [Theory]
    [InlineData(0, 6, "0")]
    [InlineData(255, 4, "ff")]
    [InlineData(64, 6, "10")]
    [InlineData(long.MaxValue, 1, null)]
    [InlineData(long.MaxValue, 6, null)]
    public void Numbers_survive_their_short_form(long number, int shift, string? text)
    {
        var written = NumberConverter.CompressNumber(number, shift);
        if (text is not null) Assert.Equal(text, written);
        Assert.Equal(number, NumberConverter.UnCompressNumber(written, shift));
        // A character that is no digit keeps its place with the value zero: 4096 + 0 + 1.
        Assert.Equal(4097, NumberConverter.UnCompressNumber("1?1", 6));
    }

    [Fact]
    public void Listed_words_become_one_star_each()
    {
        // Words are split at commas and line ends, trimmed, and dropped when empty, leaving ab,
        // Bad, x and 测试.
        DFAUtil.Init("ab, Bad\r\n x,\n,测试\n");
        // A false start must not swallow what follows: in aab the first a fails and the search
        // resumes at the second. Case is ignored, a word becomes one star whatever its length, and
        // spaced letters do not match.
        foreach (var (input, output) in new[]
        {
            ("aab", "a*"), ("ax", "a*"), ("xx", "**"), ("BAD words", "* words"), ("b a d", "b a d"), ("", ""),
            ("这是测试！", "这是*！"), ("ABc", "*c"),
        })
        {
            var replaced = false;
            Assert.Equal(output, DFAUtil.FilterWords(input, ref replaced));
            // The flag is raised only when something was replaced.
            Assert.Equal(input != output, replaced);
        }
    }

    [Fact]
    public void A_failure_fills_what_the_server_left_out()
    {
        // The type given as text and the info given as a number are both converted, and the
        // missing description takes over the info.
        var error = new ErrorCode(17, JObject.Parse("""{"type":"3","info":12}""")!);
        Assert.Equal((17, ErrorCodeType.Retry, "12", "12"), (error.Code, error.Type, error.Info, error.Desc));
        Assert.Equal((ErrorCodeType.Tip, "未知错误信息"), (new ErrorCode(1, new JObject()).Type, new ErrorCode(1, 0, "").Info));
        // An array is read by position, so one that is too short raises, whereas an object's
        // missing members get defaults.
        Assert.Throws<JIndexOutOfRangeException>(() => new ErrorCode(1, new JArray { 4, "x" }));
        // A null code converts to false, so callers can test it like any other.
        Assert.True(ErrorCode.DEFAULT == new ErrorCode(-1, ErrorCodeType.Logout) && ErrorCode.SUCCESS && !(ErrorCode?)null);
    }
}
