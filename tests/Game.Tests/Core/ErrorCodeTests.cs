/*
 * Checks how ErrorCode reads server replies of different shapes and which defaults it fills in.
 */
namespace Tests.Core;

using NorPlugin.Common;
using NorPlugin.Data.Json;

public class ErrorCodeTests
{
    [Fact]
    public void A_failure_fills_what_the_server_left_out()
    {
        var error = new ErrorCode(17, JObject.Parse("""{"type":"3","info":12}""")!);
        // A type sent as the text "3" is read as a number, the number 12 becomes text, and the
        // missing description is taken from the info.
        Assert.Equal((17, ErrorCodeType.Retry, "12", "12"), (error.Code, error.Type, error.Info, error.Desc));
        Assert.Equal((ErrorCodeType.Tip, "未知错误信息"), (new ErrorCode(1, new JObject()).Type, new ErrorCode(1, 0, "").Info));
        Assert.Throws<JIndexOutOfRangeException>(() => new ErrorCode(1, new JArray { 4, "x" }));
        Assert.True(ErrorCode.DEFAULT == new ErrorCode(-1, ErrorCodeType.Logout) && ErrorCode.SUCCESS && !(ErrorCode?)null);
    }
}
