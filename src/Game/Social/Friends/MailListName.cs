/*
 * Ties the mailbox entry to the "Mailbox" function; it has no notify mark, and Close does nothing.
 */
namespace GameUI;

using GameClient;

/// <summary>The entry of the mailbox.</summary>
public class MailListName : FunctionName
{
    public static MailListName? instance;

    public override SystemFunc? GetSystemFunc() => Client.FuncMgr.GetFunc("Mailbox");
    public override NotifyMark? GetNotifyMark() => null;
    public void Close() { }
}
