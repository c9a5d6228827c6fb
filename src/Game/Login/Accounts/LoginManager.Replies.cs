namespace NorPlugin.Login;

using System.Text.Json;
using Engine;
using GameClient;
using NorPlugin.Common;
using NorPlugin.Data.Json;
using NorPlugin.Http;

/// <summary>Reading the backend's answers. Each request ends in exactly one report, whatever came back.</summary>
public sealed partial class LoginManager
{
    public void RequestCallback(string? error, WebFetch response)
    {
        if (string.IsNullOrEmpty(error)) OnLogin(response.Text);
        else loginListener.OnLoginFail(ErrorCode.NET_CONNECT_ERROR);
    }

    public void OnLogin(string content)
    {
        var code = Read("OnLogin", content, out var reply);
        if (code && TrySetLoginInfo(reply["result"])) loginListener.OnLoginSuccess(loginInfo);
        else loginListener.OnLoginFail(code ? ErrorCode.NET_MSG_ERROR : code);
    }

    private void OnBind(string? error, WebFetch response)
    {
        var before = loginInfo.UserID;
        var isBound = string.IsNullOrEmpty(error) && Read("OnBind", response.Text, out var reply) && TrySetLoginInfo(reply["result"]);
        loginListener.OnBind(isBound, isBound && loginInfo.UserID != before);
    }

    private void OnBindCard(string? error, WebFetch response, Action<ErrorCode>? callback)
    {
        if (!string.IsNullOrEmpty(error))
        {
            callback?.Invoke(ErrorCode.NET_CONNECT_ERROR);
            return;
        }
        var code = Read("OnBindCard", response.Text, out var reply);
        if (code && !reply["result"].IsObject) code = ErrorCode.NET_MSG_ERROR;
        if (code)
        {
            loginInfo.IsBindCard = true;
            loginInfo.UserAge = reply["result"]["age"].OptInt();
            Client.EventMgr.SendEvent(EventEnum.BindCard);
            Log.Info("[Login] BindCard age=" + loginInfo.UserAge);
        }
        callback?.Invoke(code);
    }

    /// <summary>The outcome that an answer tells. Only its number is logged, since the rest names the token.</summary>
    private ErrorCode Read(string action, string content, out JObject reply)
    {
        reply = JObject.OptParse(content);
        var outcome = ErrorCode.Of(reply);
        Note($"{action}: {outcome.Code}");
        return outcome;
    }

    private bool TrySetLoginInfo(JToken result)
    {
        try
        {
            SetLoginInfo(result.AsObject());
            return true;
        }
        catch (JsonException e)
        {
            Log.Error("[Login] The backend's answer is incomplete: " + e.Message);
            return false;
        }
    }

    /// <summary>Takes over the session, all of it or, when something is missing, nothing.</summary>
    public void SetLoginInfo(JObject info)
    {
        var (userID, token, userType) = (info["userID"].AsInt(), info["token"].AsString(), info["userType"].AsInt());
        var (account, password) = (info["account"].AsString(), info["password"].AsString());

        loginInfo.UserID = userID;
        loginInfo.Token = token;
        loginInfo.UserType = userType;
        loginInfo.OpenUID = info["openUID"].OptString();
        loginInfo.Account = account;
        loginInfo.SetPassword(password);
        loginInfo.IsGM = Flag("is_gm");
        loginInfo.IsTest = Flag("is_test");
        loginInfo.QuiteReason = info["speak"].OptString();
        loginInfo.IsBindCard = Flag("is_bindcard");
        loginInfo.AntiAddict = IsOne("antiAddict");
        loginInfo.CanSpeak = loginInfo.QuiteReason.Length == 0;
        loginInfo.Phone = info["phone"].GetString();
        var ext = info["ext"].OptObject();
        loginInfo.UserName = ext["nickname"].OptString();
        loginInfo.IconUrl = ext["icon"].OptString();

        if (loginInfo.IsBindCard)
        {
            loginInfo.UserAge = info["age"].OptInt();
            Client.EventMgr.SendEvent(EventEnum.BindCard);
            return;
        }
        loginInfo.IsVisitor = IsOne("visitor");
        if (loginInfo.IsVisitor) Client.EventMgr.SendEvent(EventEnum.Login_Visitor);

        // A number is no flag here, and a flag no number.
        bool Flag(string name) => info[name].GetBool() ?? false;
        bool IsOne(string name) => info[name].GetInt() == 1;
    }
}
