namespace GameClient;

using Engine;
using GameUI;
using NorPlugin.Common;
using NorPlugin.Data.Json;
using NorPlugin.Http;

/// <summary>
/// Stands between the account's login and play: the list of servers, the chosen one and the way into it. Also shows
/// everybody's waiting for an answer, and what a bad one means for the player.
/// </summary>
public partial class ModNetwork : ClientModule
{
    [State] private int waitingCount;
    [State] private bool isShowWaiting = true;
    private int session;

    /// <summary>In the backend's order; emptied when a server has been entered.</summary>
    public List<ServerInfo> ServerList { get; } = [];

    /// <summary>Where the account played last.</summary>
    [State] public ServerInfo? LastServer { get; set; }

    /// <summary>The server chosen now, and the one that is played.</summary>
    [State] public ServerInfo? NowServer { get; set; }

    /// <summary>On the way into the chosen server, from the player's wish to his arrival or failure.</summary>
    [State] public bool IsEntering { get; private set; }
    public bool IsShowWaiting { set => isShowWaiting = value; }

    /// <summary>Fetches the servers of the account. Without a completion the notices and the entry screen follow.</summary>
    public void QueryServer(Action<bool>? onDone)
    {
        var config = Client.Config;
        Note($"DoQueryServer URL={config.GateURL} osID={config.Platform} access={Client.Login.Info.Channel} vID={config.VersionCode}");
        Ask(config.GateURL, SessionForm(), (error, www) =>
        {
            var result = string.IsNullOrEmpty(error) ? ReadServers(www.Text) : ErrorCode.NET_CONNECT_ERROR;
            ShowErrorDialog(result, onDone is null ? () => GameNotice.Show(false) : () => onDone(result), () => QueryServer(onDone));
        });
    }

    /// <summary>Who asks, for every request about servers and notices.</summary>
    internal static WebForm SessionForm()
    {
        var form = new WebForm();
        form.AddField("userID", Client.Login.Info.UserID);
        form.AddField("token", Client.Login.Info.Token);
        form.AddField("osID", Client.Config.Platform);
        form.AddField("access", Client.Config.Channel);
        form.AddField("vID", Client.Config.VersionCode);
        return form;
    }

    internal ErrorCode ReadServers(string text)
    {
        Note("DoQueryServer Result=" + text);
        return Take(text, result => TakeServers(result.AsObject()));
    }

    /// <summary>Takes in what the backend answers. What can't be read counts as a failure of the connection.</summary>
    internal static ErrorCode Take(string answer, Action<JToken> apply)
    {
        try
        {
            var reply = JObject.Parse(answer) ?? throw new JInvalidTypeException("The answer is no JSON object.");
            var outcome = ErrorCode.Of(reply);
            if (outcome) apply(reply["result"]);
            return outcome;
        }
        catch (Exception e)
        {
            Log.Exception(e);
            return ErrorCode.NET_MSG_ERROR;
        }
    }

    private void TakeServers(JObject result)
    {
        var last = result["last"].OptString();
        ServerList.Clear();
        LastServer = null;
        foreach (var item in result["servers"].AsArray())
        {
            var server = new ServerInfo(item.AsObject()) { Index = ServerList.Count };
            if (server.ID == last) LastServer = server;
            ServerList.Add(server);
        }
        if (LastServer is not null) SelectServer(LastServer.Index);
        else if (ServerList.Count > 0)
        {
            // The newest one welcomes who comes for the first time.
            SelectServer(ServerList.Count - 1);
            LastServer = NowServer;
        }
        Client.Notice.Init(result["notice"].AsObject());
    }

    public void SelectServer(int index)
    {
        NowServer = ServerList.Find(server => server.Index == index);
        if (NowServer is null) Log.Error("[Client] Game server is NULL!");
        else Note("Game server url = " + NowServer.URL);
    }

    /// <summary>Does with an outcome what its type asks for.</summary>
    /// <param name="next">Goes on, also after a failure that the player has been told of.</param>
    public void ShowErrorDialog(ErrorCode code, Action? next, Action? retry)
    {
        if (code.Type != ErrorCodeType.Success && Client.Config.IsLogEnable) Log.Error($"[Client] ErrorCode:{code.Code} Message:{code.Desc}");
        switch (code.Type)
        {
            case ErrorCodeType.Success:
                next?.Invoke();
                break;
            case ErrorCodeType.Tip:
                TextTip.Show(code.Info);
                next?.Invoke();
                break;
            case ErrorCodeType.Notify:
                NoticeTip.Show(new NoticeTipData { Content = code.Info, ButtonCount = 1, OkAction = next });
                break;
            case ErrorCodeType.Retry:
                NoticeTip.Show(new(code.Info, 2, "重试", "退出", retry, Client.Login.Logout));
                break;
            case ErrorCodeType.Logout:
                NoticeTip.Show(new(code.Info, 1, "退出", Client.Login.Logout));
                break;
        }
    }

    /// <summary>Posts a form while the player waits for the answer.</summary>
    internal void Ask(string url, WebForm form, OnHttpResponse onAnswer)
    {
        ShowWaiting();
        HttpManager.SimplePost(url, form, UnlessLoggedOut((error, www) =>
        {
            CloseWaiting();
            onAnswer(error, www);
        }));
    }

    /// <summary>
    /// An answer that comes after a logout is nobody's: it must neither take the player back in nor end somebody else's waiting.
    /// </summary>
    internal OnHttpResponse UnlessLoggedOut(OnHttpResponse onAnswer)
    {
        var asked = session;
        return (error, www) =>
        {
            if (asked == session) onAnswer(error, www);
        };
    }

    /// <summary>Keeps the waiting mask up until <see cref="CloseWaiting"/> was called as often.</summary>
    public void ShowWaiting()
    {
        if (!isShowWaiting) return;
        if (waitingCount < 1) WaitingTip.Show("连接中...");
        waitingCount++;
    }

    public void CloseWaiting()
    {
        if (--waitingCount < 1) WaitingTip.Close();
    }

    public void Reset()
    {
        ServerList.Clear();
        LastServer = NowServer = null;
        waitingCount = 0;
        IsEntering = false;
        session++;
    }
}
