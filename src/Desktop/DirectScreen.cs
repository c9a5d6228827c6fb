namespace Desktop;

using System.Reflection;
using Engine;
using GameClient;
using GameUI;
using NorPlugin.Data.Json;
using NorPlugin.Http;

/// <summary>
/// Goes straight to one screen: the device's visitor enters a server of this program, then the screen opens as a step back would
/// open it.
/// </summary>
static class DirectScreen
{
    const string Newest = "4";

    /// <summary>The screen isn't there yet.</summary>
    public static bool IsOpening { get; private set; }

    /// <param name="port">Where the game server listens.</param>
    /// <param name="name">A screen class, such as MainUI.</param>
    /// <exception cref="FormatException">No screen has that name.</exception>
    public static void Open(string name, int port)
    {
        var type = BaseUIInfo.ScreenClasses.FirstOrDefault(t => t.Name == name) ?? throw new FormatException($"No screen is called {name}");
        var info = (BaseUIInfo)type.GetField("ThisInfo", BindingFlags.Static | BindingFlags.Public)!.GetValue(null)!;
        IsOpening = true;
        Login(port, () =>
        {
            IsOpening = false;
            if (type != typeof(MainUI)) MainUI.Show();
            if (type.IsAssignableTo(typeof(DialogUI))) UI.Dialog.ShowUI<BaseUI>(info);
            else if (type.IsAssignableTo(typeof(TipUI))) UI.Tip.ShowUI<BaseUI>(info);
            else if (type.IsAssignableTo(typeof(HelpUI))) UI.Help.ShowUI<BaseUI>(info);
            else if (type.IsAssignableTo(typeof(LoadUI))) UI.Load.ShowUI<BaseUI>(info);
            else UI.Focus.ShowUI<BaseUI>(info);
        });
    }

    static void Login(int port, Action next)
    {
        var form = new WebForm();
        form.AddField("dvID", Client.Config.DeviceID);
        HttpManager.SimplePost(Client.Config.LoginURL + "c=Player&a=quick_login", form, (error, www) =>
        {
            if (error is not null) throw new IOException(error);
            var account = JObject.OptParse(www.Text)["result"];
            Client.Login.Info.UserID = account["userID"].AsInt();
            Client.Login.Info.Token = account["token"].AsString();
            Client.Network.NowServer = new ServerInfo { ID = Newest, UUID = Newest, URL = $"ws://127.0.0.1:{port}" };
            Client.Network.DoLoginGameServer(success =>
            {
                if (success) next();
            });
        });
    }
}
