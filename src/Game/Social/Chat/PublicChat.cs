/*
 * Sends a public line as its text and type; the reply's content is ignored, and onDone hears the
 * outcome.
 */
namespace GameClient;

using NorPlugin.Data.Json;

/// <summary>The channel that everybody reads.</summary>
public class PublicChat
{
    public void SendMsg(ChatMsg msg, Action<bool>? onDone) => Client.DataPack.Request("PublicChat", "Send",
        [new JObject { ["Msg"] = msg.Msg, ["AttachInfo"] = new JObject { ["Type"] = (int)msg.Type } }], _ => { }, onDone);
}
