namespace NorPlugin.Common;

using NorPlugin.Data.Json;

/// <summary>What the player sees of a failure.</summary>
public enum ErrorCodeType
{
    Success,
    /// <summary>A floating line.</summary>
    Tip,
    /// <summary>A box with one button.</summary>
    Notify,
    /// <summary>A box that offers another try or the way back to the login.</summary>
    Retry,
    /// <summary>The player is logged out and told why.</summary>
    Logout,
}

/// <summary>The outcome of an exchange with a server. Two outcomes are equal when their codes are.</summary>
public class ErrorCode
{
    private const string UnknownInfo = "未知错误信息";

    public ErrorCode(int code, ErrorCodeType type, string? info = null, string? desc = null)
    {
        Code = code;
        Type = type;
        Info = string.IsNullOrEmpty(info) ? UnknownInfo : info;
        Desc = desc ?? info;
    }

    public ErrorCode(int code, JObject error) : this(code, error["type"], error["info"], error["desc"]) { }

    /// <summary>From the three elements type, info and description.</summary>
    public ErrorCode(int code, JArray error) : this(code, error[0], error[1], error[2]) { }

    private ErrorCode(int code, JToken type, JToken info, JToken desc)
    {
        Code = code;
        Type = type.OptEnum(ErrorCodeType.Tip);
        Info = info.OptString(UnknownInfo);
        Desc = desc.OptString(Info);
    }

    /// <summary>What an answer of the backend tells: {"code": 0, "result": …} or {"code": …, "error": {…}}.</summary>
    public static ErrorCode Of(JObject answer)
    {
        int code = answer["code"].OptInt(DEFAULT.Code);
        return code == 0 ? SUCCESS : new ErrorCode(code, answer["error"].OptObject());
    }

    public int Code { get; set; }
    public ErrorCodeType Type { get; set; }

    /// <summary>For the player.</summary>
    public string Info { get; set; }

    /// <summary>For the log.</summary>
    public string? Desc { get; set; }

    /// <summary>No outcome yet.</summary>
    public static ErrorCode DEFAULT => new(-1, ErrorCodeType.Tip, "默认错误", "默认错误");
    public static ErrorCode SUCCESS => new(0, ErrorCodeType.Success, "成功", "成功");
    public static ErrorCode NET_DISCONNECT => new(1000, ErrorCodeType.Tip, "网络产生波动，请稍后再试！", "长连接已断开");
    public static ErrorCode NET_CONNECT_ERROR => new(1001, ErrorCodeType.Retry, "网络访问异常，请检查网络连接是否正常！", "网络错误（超时、无响应、VPN等）");
    public static ErrorCode NET_MSG_ERROR => new(1002, ErrorCodeType.Retry, "通信数据异常，请稍后再试！", "服务器返回数据格式错误（加密等）");
    public static ErrorCode NET_PACK_NO_REPLY => new(1003, ErrorCodeType.Retry, "服务器繁忙，请稍后再试！", "数据包未响应");
    public static ErrorCode CALLBACK_EXCEPTION => new(1004, ErrorCodeType.Retry, "客户端发生异常，请稍后再试！", "客户端执行发生异常");

    public static bool operator ==(ErrorCode? a, ErrorCode? b) => a is null ? b is null : a.Equals((object?)b);
    public static bool operator !=(ErrorCode? a, ErrorCode? b) => !(a == b);
    public override bool Equals(object? other) => other is ErrorCode code && code.Code == Code;
    public override int GetHashCode() => Code;

    public static explicit operator int(ErrorCode? code) => code?.Code ?? -1;
    public static implicit operator bool(ErrorCode? code) => code is { Code: 0 };

    public override string ToString() => $"[ErrorCode: Code={Code}, Type={Type}, Info={Info}, Desc={Desc}]";
}
