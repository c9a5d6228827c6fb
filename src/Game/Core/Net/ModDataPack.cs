namespace GameClient;

using Engine;
using GameUI;
using NorPlugin.Common;
using NorPlugin.Data.Json;
using NorPlugin.Pack;
using NorPlugin.Pack.Socket;

/// <summary>The modules' door to the game server; it also shows the player what went wrong there.</summary>
public class ModDataPack : ClientModule, IWebSocketPackListener
{
    // Counts logins, so that a question left over from one can't send its packet into the next.
    private int session;

    /// <summary>The connection stands.</summary>
    public bool Inited;

    /// <summary>Takes over the chosen server and the account's session.</summary>
    public void InitPack()
    {
        var login = Client.Login.Info;
        WebSocketPack.Ins.Init(new PackConfig
        {
            IsEncrypt = Client.Config.IsPackEncrypt,
            IsLogEnable = Client.Config.IsLogEnable,
            PackURL = Client.Network.NowServer!.URL,
            UserID = login.UserID,
            Token = login.Token,
        }, this);
    }

    public void AddPack(PackItem pack) => WebSocketPack.Ins.AddPack(pack, first: false, isTry: false);

    /// <summary>A request without more ado.</summary>
    public void AddPack(string module, string action, JArray? args = null, Action<bool>? onDone = null, bool showWaiting = true) =>
        AddPack(new PackItem { M = module, A = action, P = args, OnDone = onDone, NotShowWating = !showWaiting });

    /// <summary>A request whose reply is applied only when it has succeeded. Of a failure the player has been told before the completion.</summary>
    public void Request(string module, string action, JArray? args, Action<Reply> apply, Action<bool>? onDone = null, bool showWaiting = true) =>
        AddPack(new PackItem
        {
            M = module,
            A = action,
            P = args,
            NotShowWating = !showWaiting,
            CallBack = pack =>
            {
                if (pack.Success) apply(new Reply(pack.Msg!));
            },
            OnDone = onDone,
        });

    /// <summary>The same with a value for the caller: what <paramref name="apply"/> returns, or the default after a failure.</summary>
    public void RequestValue<T>(string module, string action, JArray? args, Func<Reply, T> apply, Action<bool, T?>? onDone, bool showWaiting = true)
    {
        T? value = default;
        Request(module, action, args, reply => value = apply(reply), success => onDone?.Invoke(success, value), showWaiting);
    }

    public void AddAllWait() => WebSocketPack.Ins.AddAllWait();

    /// <summary>One completion for all requests that are queued now; at once when there are none.</summary>
    public void AddCallBack(Action<bool>? callBack) => WebSocketPack.Ins.AddBatchCallback(callBack);

    public PackItem? FindPack(Predicate<PackItem> predicate) => WebSocketPack.Ins.Find(predicate);
    public bool IsUnderWay(string module, string action) => WebSocketPack.Ins.IsUnderWay(module, action);
    public void RemovePack(Predicate<PackItem> predicate) => WebSocketPack.Ins.RemoveAll(predicate);

    /// <summary>Handles the server's pushes of one name, module + "." + action, until logout.</summary>
    public void RegisterRPC(string name, Action<JArray> handler) => WebSocketPack.Ins.RegisterRPC(name, handler);
    public void RemoveRPC(string name) => WebSocketPack.Ins.RemoveRPC(name);

    public void ClearPack()
    {
        session++;
        WebSocketPack.Ins.ResetClient();
        OnClose();
    }

    public void OnConnected()
    {
        Client.EventMgr.SendEvent(EventEnum.System_WsClientConnected);
        Inited = true;
        if (!Client.Inited) return;
        var login = Client.Login.Info;
        var restore = new PackItem
        {
            M = "System",
            A = "ReConnect",
            P = [int.Parse(Client.Network.NowServer!.UUID), login.UserID.ToString(), login.Token],
            RestoresSession = true,
        };
        WebSocketPack.Ins.AddPack(restore, first: true, isTry: false);
    }

    public void OnClose()
    {
        Client.EventMgr.SendEvent(EventEnum.System_WsClientClosed);
        Inited = false;
    }

    public void OnDisconnected(string info)
    {
        Inited = false;
        ClearPack();
        Client.Login.LogoutBecause(info);
    }

    public void OnRequest(PackItem pack)
    {
        if (!pack.NotShowWating) Client.Network.ShowWaiting();
        Client.EventMgr.SendEvent(EventEnum.System_PackOnRequest, pack);
    }

    /// <summary>The server counts a request for the day on which it arrives, so that day mustn't wait for its timer.</summary>
    public void OnSending()
    {
        if (Client.Inited) Client.System.CheckDaytime();
    }

    public bool OnResponse(int index, PackItem pack)
    {
        if (!pack.NotShowWating) Client.Network.CloseWaiting();
        Client.EventMgr.SendEvent(EventEnum.System_PackOnResponse, pack);
        var isLogEnable = Client.Config.IsLogEnable;
        if (pack.Success)
        {
            if (isLogEnable) Log.Info($"[WsClient] {pack.Describe()}\nResponse={pack.DescribeAnswer()}");
            return false;
        }
        var code = pack.RetCode;
        if (isLogEnable) Log.Error($"[Client] {pack.Describe()} Error! {code.Code}:{code.Desc}\nResponse={pack.DescribeAnswer()}");
        if (index == 0 && !pack.NotShowWating) ShowError(pack, code);
        return code.Type == ErrorCodeType.Retry;
    }

    private void ShowError(PackItem pack, ErrorCode code)
    {
        var asked = session;
        switch (code.Type)
        {
            case ErrorCodeType.Tip:
                TextTip.Show(code.Info);
                break;
            case ErrorCodeType.Notify:
                Notify(code.Info);
                break;
            case ErrorCodeType.Retry:
                NoticeTip.Show(new NoticeTipData
                {
                    Content = code.Info,
                    OkText = "重试",
                    OkAction = () =>
                    {
                        if (asked == session) Retry(pack, code);
                    },
                    NoText = "退出",
                    NoAction = Client.Login.Logout,
                });
                break;
            case ErrorCodeType.Logout:
                Client.Login.LogoutBecause(code.Info);
                break;
        }
    }

    private static void Retry(PackItem pack, ErrorCode failure)
    {
        // A packet that failed before it could be sent goes out by itself when the connection returns. Sent once more
        // after that, its answer would be applied twice.
        if (ReferenceEquals(pack.RetCode, failure)) WebSocketPack.Ins.AddPack(pack, first: true, isTry: true);
    }

    private static void Notify(string info) => NoticeTip.Show(new NoticeTipData { Content = info, ButtonCount = 1 });
}
