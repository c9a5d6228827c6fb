namespace NorPlugin.Login;

using NorPlugin.Common;

/// <summary>Whose account a platform login asks for. The numbers go to the platform.</summary>
public enum LoginType { Self, Facebook, Google, WeChat }

/// <summary>A way to log in: hears how a login went, and does what each platform does in its own way.</summary>
public interface ILoginListener
{
    void OnLoginInit(bool isSuccess);
    void OnLogin(LoginType type);
    void OnLoginSuccess(LoginInfo loginInfo);
    void OnLoginFail(ErrorCode code);
    void OnLogout();
    void OnBind(bool isSuccess, bool isNew);
    void OnChangeUser();
    void OnOpenUserCenter();
    void OnShowFloatView(bool isShow);

    /// <param name="next">Gets whether the platform takes care of the quit.</param>
    void OnQuit(Action<bool>? next);

    /// <param name="type">0 entered, 1 created or renamed, 2 level-up, 3 quit.</param>
    void OnLoginServer(int type);
    void OnHome();
}
