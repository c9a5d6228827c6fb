namespace GameClient;

public class ModSignIn : ClientModule
{
    public NotifyMark NotifyMark { get; } = new();
    public bool CanSignIn => false;

    /// <summary>Of this month.</summary>
    public int SignInCount { get; private set; }
    public int TotalSignInCount { get; private set; }

    /// <summary>This month's rewards, once the server has told them.</summary>
    public List<RewardItemInfo>? SignInList { get; private set; }

    public SystemFunc? GetFunc() => Client.FuncMgr.GetFunc("SignIn");

    public void RefreshSignIn(Action<bool>? onDone = null) => Client.DataPack.AddPack("SignIn", "GetData", args: [0, 0, 0], onDone: onDone);
}
