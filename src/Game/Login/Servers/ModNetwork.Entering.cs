namespace GameClient;

using Engine;
using GameUI;
using NorPlugin.Common;
using NorPlugin.Data.Json;
using NorPlugin.Http;
using NorPlugin.Pack;
using NorPlugin.Pack.Socket;

/// <summary>From the chosen server to a client that holds the player's whole state.</summary>
public partial class ModNetwork
{
    /// <summary>Tells the backend where the account plays. Nobody waits for an answer.</summary>
    public void MarkServer()
    {
        var form = SessionForm();
        form.AddField("sID", NowServer!.ID);
        HttpManager.SimplePost(Client.Config.MarkURL, form, null);
    }

    /// <summary>Enters the chosen server. Where that isn't possible the player is told, and nobody is called back.</summary>
    public void DoEnterGame(Action<bool>? onDone)
    {
        // Whoever is impatient and asks twice enters once.
        if (IsEntering) return;
        if (NowServer is null)
        {
            TextTip.Show("当前无服务器，无法进入！");
            return;
        }
        if (NowServer.State == ServerState.Repairing)
        {
            TextTip.Show("当前服务器正在维护中，请稍后再试...");
            return;
        }
        IsEntering = true;
        QueryFuncConfig((isOk, message) =>
        {
            IsEntering = isOk;
            if (isOk)
            {
                LoadingBar.Show("准备进入游戏，请稍后...", 0, false, null);
                DoLoginGameServer(onDone);
            }
            else NoticeTip.Show(new(message!, 1, "重试", () => DoEnterGame(onDone)));
        });
    }

    /// <summary>Fetches the feature configuration of the chosen server.</summary>
    public void QueryFuncConfig(Action<bool, string?>? onDone)
    {
        var form = new WebForm();
        form.AddField("sID", NowServer!.UUID);
        form.AddField("vID", Client.Config.VersionCode);
        form.AddField("cID", Client.Config.Channel);
        Ask(Client.Config.ConfigURL, form, (error, www) =>
        {
            var failure = ReadFuncConfig(string.IsNullOrEmpty(error) ? www.Text : null);
            onDone?.Invoke(failure is null, failure);
        });
    }

    /// <summary>What went wrong, or null.</summary>
    internal static string? ReadFuncConfig(string? text)
    {
        if (text is not null) Note("GetConfig: " + text);
        var reply = JObject.OptParse(text);
        if (reply["Code"].OptInt(-1) != 0) return reply["Msg"].OptString() is { Length: > 0 } message ? message : "获取配置信息出错！";
        Client.FuncMgr.FuncConfig = reply["Data"].OptObject();
        return null;
    }

    /// <summary>Logs in to the chosen server, whose answer carries the player's whole state, and initialises the client.</summary>
    public void DoLoginGameServer(Action<bool>? onDone)
    {
        IsEntering = true;
        MarkServer();
        Client.DataPack.InitPack();
        WebSocketPack.Ins.HoldPushes();
        var login = Client.Login.Info;
        Client.DataPack.AddPack(new PackItem
        {
            M = "System",
            A = "Login",
            P = [int.Parse(NowServer!.UUID), login.UserID.ToString(), login.Token, Client.Config.VersionCode, login.Channel, Client.Config.PType],
            CallBack = pack =>
            {
                if (!pack.Success)
                {
                    IsEntering = false;
                    onDone?.Invoke(false);
                }
                else if (pack.Msg is { Count: > 1 } msg && msg[0].GetObject() is { } snapshot && msg[1].GetLong() is { } serverTime)
                {
                    Client.System.TimeOffset = serverTime - ModSystem.DeviceTime;
                    var isTimeOld = pack.IsAnswerOld;
                    Client.SetInfoJson(snapshot);
                    Client.StartInit(failure =>
                    {
                        OnInited(failure, onDone);
                        if (isTimeOld && failure is null) Client.System.SyncTime();
                    });
                }
                else ShowErrorDialog(ErrorCode.NET_MSG_ERROR, null, () => DoLoginGameServer(onDone));
            },
        });
    }

    private void OnInited(Exception? failure, Action<bool>? onDone)
    {
        if (failure is not null)
        {
            Log.Exception(failure);
            NoticeTip.Show(new("客户端初始化异常！", 1, "重试", () =>
            {
                // The reset forgets the server; the next try goes to the same one.
                var server = NowServer;
                Client.Reset();
                NowServer = server;
                DoLoginGameServer(onDone);
            }));
            return;
        }
        IsEntering = false;
        ServerList.Clear();
        WebSocketPack.Ins.ReleasePushes();
        onDone?.Invoke(true);
        Client.Login.LoginServer(0);
        Client.System.SyncAll();
    }
}
