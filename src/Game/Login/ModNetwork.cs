namespace GameClient;

using Engine;
using GameUI;
using NorPlugin.Http;
using NorPlugin.Data.Json;
using NorPlugin.Pack;

/// <summary>Stands between the account's login and play: the chosen server, and the way into it.</summary>
public class ModNetwork : ClientModule
{
    private int waitingCount;
    private bool isShowWaiting = true;

    public ServerInfo? NowServer { get; set; }
    public bool IsShowWaiting { set => isShowWaiting = value; }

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

    /// <summary>Fetches the feature configuration of the chosen server.</summary>
    public void QueryFuncConfig(Action<bool, string?>? onDone)
    {
        ShowWaiting();
        var form = new WebForm();
        form.AddField("sID", NowServer!.UUID);
        form.AddField("vID", Client.Config.VersionCode);
        form.AddField("cID", Client.Config.Channel);
        HttpManager.SimplePost(Client.Config.ConfigURL, form, (error, www) =>
        {
            var reply = error is null ? JObject.OptParse(www.Text) : new JObject();
            var isOk = reply["Code"].OptInt(-1) == 0;
            if (isOk) Client.FuncMgr.FuncConfig = reply["Data"].OptObject();
            CloseWaiting();
            onDone?.Invoke(isOk, isOk ? null : reply["Msg"].OptString() is { Length: > 0 } message ? message : "获取配置信息出错！");
        });
    }

    /// <summary>Logs in to the chosen server, whose answer carries the player's whole state, and initialises the client.</summary>
    public void DoLoginGameServer(Action<bool>? onDone)
    {
        Client.DataPack.InitPack();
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
                    onDone?.Invoke(false);
                    return;
                }
                Client.System.TimeOffset = pack.Msg![1].AsLong() - DateTimeExt.ToTimeStamp(Clock.Now);
                Client.SetInfoJson(pack.Msg[0].AsObject());
                Client.StartInit(failure => OnInited(failure, onDone));
            },
        });
    }

    private void OnInited(Exception? failure, Action<bool>? onDone)
    {
        if (failure is not null)
        {
            Log.Exception(failure);
            NoticeTip.Show(new NoticeTipData
            {
                Content = "客户端初始化异常！",
                ButtonCount = 1,
                OkText = "重试",
                OkAction = () =>
                {
                    // The reset forgets the server; the next try goes to the same one.
                    var server = NowServer;
                    Client.Reset();
                    NowServer = server;
                    DoLoginGameServer(onDone);
                },
            });
            return;
        }
        onDone?.Invoke(true);
        Client.Login.LoginServer(0);
        Client.System.SyncAll();
    }

    public void Reset()
    {
        NowServer = null;
        waitingCount = 0;
    }
}
