/*
 * Asks the server about new mail; no mail is kept here.
 */
namespace GameClient;

public class ModMailbox : ClientModule
{
    public void CheckNewMail(Action<bool>? onDone = null) => Client.DataPack.AddPack("Mail", "CheckNewMail", onDone: onDone);
}
