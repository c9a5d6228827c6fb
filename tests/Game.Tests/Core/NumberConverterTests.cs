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
        Assert.Equal(4097, NumberConverter.UnCompressNumber("1?1", 6));
    }
}
