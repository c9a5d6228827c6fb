namespace NorPlugin.Pack;

using System.Text.Json;
using Engine;
using NorPlugin.Common;
using NorPlugin.Data.Json;
using NorPlugin.Pack.Socket;

/// <summary>A request to the game server with its answer, or a push of the server.</summary>
public class PackItem
{
    /// <summary>The packet whose callbacks or handler are running now.</summary>
    public static PackItem? NowInvokingPack;

    /// <summary>Given when the packet first goes out, and kept when it goes out again.</summary>
    public int id = -1;

    /// <summary>Server module and action.</summary>
    public string M = "", A = "";

    /// <summary>Positional arguments.</summary>
    public JArray? P;

    /// <summary>Called once the outcome is known, failures included.</summary>
    public Action<PackItem>? CallBack;

    /// <summary>Called after <see cref="CallBack"/>, with whether the request succeeded.</summary>
    public Action<bool>? OnDone;

    /// <summary>Parks the packet until its owner releases the parked ones.</summary>
    public bool NotAutoSend;

    /// <summary>What goes out and comes back stays out of the log: receipts and the like.</summary>
    public bool IsSecret;

    /// <summary>Neither a waiting mask nor a word about a failure.</summary>
    public bool NotShowWating;

    /// <summary>Restores the session on a new connection. Any other packet sent before it would be a stranger's.</summary>
    internal bool RestoresSession;

    public double StartTime;
    public int SendTimes;
    public JArray? Response;
    public ErrorCode RetCode = ErrorCode.DEFAULT;

    /// <summary>The answer's positional values.</summary>
    public JArray? Msg;

    public PackItem() { }

    /// <summary>A push.</summary>
    public PackItem(JObject json)
    {
        id = json["id"].OptInt(0);
        M = json["M"].AsString();
        A = json["A"].AsString();
        P = json["P"].AsArray();
    }

    public bool Success => RetCode;

    /// <summary>For its callbacks: what the answer says of the moment is past by now. A repeated one was given for the first asking.</summary>
    internal bool IsAnswerOld => SendTimes > 1 || Clock.RealTime - StartTime > 3;

    /// <summary>The server may know it by now, so it mustn't be changed any more.</summary>
    public bool HasGoneOut => id >= 0;

    /// <summary>Its answer didn't come, and the player is being asked whether to try again.</summary>
    internal bool AwaitsPlayer => HasGoneOut && !NotShowWating && RetCode.Type == ErrorCodeType.Retry;

    public JObject ToJson() => new()
    {
        ["id"] = id,
        ["M"] = M,
        ["A"] = A,
        ["P"] = P is null ? null : new JArray(P),
    };

    /// <summary>Reads a result: [0, values], [code, type, info, desc, values] or [code, [type, info, desc]].</summary>
    public void SetNetMsg(JArray? result)
    {
        Response = result;
        try
        {
            if (result is null) throw new JsonException("No result.");
            var code = result[0].AsInt();
            if (code == 0)
            {
                RetCode = ErrorCode.SUCCESS;
                Msg = result[1].AsArray();
            }
            else if (result[1] is JArray error) RetCode = new ErrorCode(code, error);
            else
            {
                RetCode = new ErrorCode(code, result[1].AsEnum<ErrorCodeType>(), result[2].OptString(), result[3].GetString());
                Msg = result[4].AsArray();
            }
        }
        catch (JsonException)
        {
            RetCode = ErrorCode.NET_MSG_ERROR;
            Msg = null;
        }
    }

    public void SetNetMsg(string? text) => SetNetMsg(JArray.OptParse(text));

    /// <summary>False when a callback raised; the packet then carries that as its outcome.</summary>
    public bool InvokeCallback()
    {
        NowInvokingPack = this;
        try
        {
            CallBack?.Invoke(this);
            OnDone?.Invoke(Success);
            return true;
        }
        catch (Exception e)
        {
            var isJson = e is JsonException;
            RetCode = isJson ? ErrorCode.NET_MSG_ERROR : ErrorCode.CALLBACK_EXCEPTION;
            Log.Error($"[PackItem] {Describe()} {(isJson ? "Json" : "Callback")} exception!\nResponse={DescribeAnswer()}");
            Log.Exception(e);
            return false;
        }
        finally
        {
            NowInvokingPack = null;
        }
    }

    /// <summary>The packet for the log, without the session token.</summary>
    internal string Describe() => $"Pack({id})[{M}.{A}] P={(IsSecret ? "***" : ArgsText(P))}";

    internal string DescribeAnswer() => IsSecret ? "***" : $"{Response}";

    internal static string ArgsText(JArray? args)
    {
        if (args is null) return "null";
        var token = WebSocketPack.SessionToken;
        return string.IsNullOrEmpty(token) ? args.ToString()
            : JArray.From(args, a => a.GetString() == token ? "***" : a).ToString();
    }
}
