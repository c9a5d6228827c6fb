namespace GameClient;

public class ModSignIn : ClientModule
{
    public void RefreshSignIn(Action<bool>? onDone = null) => Client.DataPack.AddPack("SignIn", "GetData", args: [0, 0, 0], onDone: onDone);
}
