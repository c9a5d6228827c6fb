/*
 * Checks that DFAUtil puts one star for each listed word and reports whether it changed the text.
 */
namespace Tests.Core;

using GameClient;
using NorPlugin.Security;

public class WordFilterTests
{
    [Fact]
    public void Listed_words_become_one_star_each()
    {
        // Commas and line breaks separate words, surrounding blanks are trimmed, empty entries
        // match nothing.
        DFAUtil.Init("ab, Bad\r\n x,\n,测试\n");
        foreach (var (input, output) in new[]
        {
            ("aab", "a*"), ("ax", "a*"), ("xx", "**"), ("BAD words", "* words"), ("b a d", "b a d"), ("", ""),
            ("这是测试！", "这是*！"), ("ABc", "*c"),
        })
        {
            var replaced = false;
            Assert.Equal(output, DFAUtil.FilterWords(input, ref replaced));
            Assert.Equal(input != output, replaced);
        }
    }
}
