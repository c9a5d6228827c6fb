/*
 * Checks that a number written with digits of the given bit width reads back unchanged; 64 with 6
 * bits is 10, one full digit carried over.
 */
namespace Tests.Core;

using GameClient;
using NorPlugin.Security;

public class NumberConverterTests
{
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
    }

    /// <summary>
    /// The middle digit adds nothing: 1 * 64 * 64 + 0 * 64 + 1 = 4097.
    /// </summary>
    [Fact]
    public void A_character_that_is_no_digit_counts_as_zero() => Assert.Equal(64 * 64 + 1, NumberConverter.UnCompressNumber("1?1", 6));
}
