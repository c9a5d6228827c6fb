namespace GameClient;

/// <summary>The player's own invite code, which others may enter, and one that he may enter himself.</summary>
public class ModInvite : ClientModule
{
    /// <summary>Null until the server has told it.</summary>
    public string? MyInviteCode { get; private set; }

    /// <summary>The player has entered somebody's code before.</summary>
    public bool IsInvited { get; private set; }

    public override void ResetInfo()
    {
        MyInviteCode = null;
        IsInvited = false;
    }

    /// <summary>Asks the server, unless it has answered already.</summary>
    public void GetState(Action<bool>? onDone)
    {
        if (MyInviteCode is not null)
        {
            onDone?.Invoke(true);
            return;
        }
        Client.DataPack.Request("Invite", "GetState", null,
            reply =>
            {
                MyInviteCode = reply[0].AsString();
                IsInvited = reply[1].OptBool();
            }, onDone);
    }

    /// <summary>The reward comes by mail.</summary>
    public void UseInviteCode(string code, Action<bool>? onDone)
    {
        if (MyInviteCode is null || IsInvited)
        {
            onDone?.Invoke(false);
            return;
        }
        Client.DataPack.Request("Invite", "UseInviteCode", [code], _ => Client.Mailbox.CheckNewMail(), onDone);
    }
}
