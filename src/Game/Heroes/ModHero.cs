namespace GameClient;

public class ModHero : ClientModule
{
    /// <summary>Creates the player's role under a nickname; the server gives the first heroes.</summary>
    public void FirstUnlock(string nickName, Action<bool>? onDone) =>
        Client.DataPack.AddPack("Hero", "FirstUnlockHero", [nickName], onDone);
}
