namespace GameClient;

using NorPlugin.Pack;

/// <summary>The player's own invite code, which others may enter, and one that he may enter himself.</summary>
public class ModInvite : ClientModule
{
    /// <summary>Null until the server has told it.</summary>
    public string? MyInviteCode { get; private set; }

    /// <summary>The player has entered somebody's code before.</summary>
    public bool IsInvited { get; private set; }

    public override void ResetInfo() => (MyInviteCode, IsInvited) = (null, false);

    /// <summary>Asks the server, unless it has answered already.</summary>
    public void GetState(Action<bool>? onDone)
    {
        if (MyInviteCode is not null)
        {
            onDone?.Invoke(true);
            return;
        }
        Client.DataPack.AddPack(new PackItem
        {
            M = "Invite",
            A = "GetState",
            CallBack = pack =>
            {
                if (pack.Success) (MyInviteCode, IsInvited) = (pack.Msg![0].AsString(), pack.Msg.Count > 1 && pack.Msg[1].OptBool());
            },
            OnDone = onDone,
        });
    }

    /// <summary>The reward comes by mail.</summary>
    public void UseInviteCode(string code, Action<bool>? onDone)
    {
        if (MyInviteCode is null || IsInvited)
        {
            onDone?.Invoke(false);
            return;
        }
        Client.DataPack.AddPack(new PackItem
        {
            M = "Invite",
            A = "UseInviteCode",
            P = [code],
            CallBack = pack =>
            {
                if (pack.Success) Client.Mailbox.CheckNewMail();
            },
            OnDone = onDone,
        });
    }
}
