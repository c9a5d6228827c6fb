/*
 * Connects the game to the device's stream overlay through AnchorManager. InitAnchor registers
 * _AnchorCallback by name and then initialises the plugin; ShowAnchor sends the player's identity
 * as JSON, and the answer arrives later as a JSON string in _AnchorCallback. These two share
 * isTryShow and hasShow, which decide whether a further request may go out. Without SDK support
 * for "Anchor" nothing is sent to the plugin.
 */
namespace GameClient;

using Engine;
using GameUI;
using NorPlugin.Anchor;
using NorPlugin.Data.Json;

/// <summary>Live streams of other players, shown by the device over the game, which is silent meanwhile.</summary>
public class ModAnchor : ClientModule
{
    [State] private bool isTryShow, hasShow;

    public bool IsAnchorEnable => SDKManager.IsSupport("Anchor");

    protected override void OnCreated()
    {
        World.Paused += OnPaused;
        InitAnchor();
    }

    protected override void OnDestroyed() => World.Paused -= OnPaused;

    public void InitAnchor()
    {
        if (!IsAnchorEnable) return;
        AnchorManager.SetAnchorCallback(this, nameof(_AnchorCallback));
        AnchorManager.InitAnchor();
    }

    /// <summary>Asks for the streams; nothing more is asked until the device has answered.</summary>
    public void ShowAnchor()
    {
        // && binds tighter than ||, so a request is dropped only while an earlier one is
        // unanswered and no stream is showing.
        if (!IsAnchorEnable || isTryShow && !hasShow) return;
        isTryShow = true;
        AnchorManager.ShowAnchor(new JObject
        {
            ["User_ID"] = Client.Login.Info.UserID.ToString(),
            ["Account"] = Client.Login.Info.Account,
            ["Avatar"] = Client.Me.Avatar.Content.SpriteName,
            ["Server_ID"] = Client.Network.NowServer?.UUID,
            ["Server_Name"] = Client.Network.NowServer?.Name,
            ["Role_Id"] = Client.Me.PlayerID,
            ["Role_Name"] = Client.Me.GetNickName(),
        });
    }

    public void _AnchorCallback(string msg)
    {
        var reply = JObject.OptParse(msg, null);
        if (reply is null)
        {
            Log.Error("[Client] The streaming service answered something unreadable.");
            return;
        }
        var code = reply["code"].OptEnum(AnchorResultCode.None);
        if (Client.Config.IsLogEnable) Log.Info($"_AnchorCallback code={code}, msg={reply["msg"].OptString()}");
        // Only these two codes change hasShow and the sound: success mutes, closing unmutes. Other
        // codes leave both alone and merely let ShowAnchor ask again.
        if (code is AnchorResultCode.AnchorSuccess or AnchorResultCode.AnchorClose)
        {
            hasShow = code == AnchorResultCode.AnchorSuccess;
            AudioController.Instance?.AllMute(hasShow);
        }
        isTryShow = false;
    }

    private void OnPaused(bool isPaused)
    {
        if (!IsAnchorEnable) return;
        if (isPaused) AnchorManager.PauseAnchor();
        else AnchorManager.ResumeAnchor();
    }
}
