/*
 * Collects request packets and posts the waiting ones together as a JSON array, with one batch
 * under way at a time. AddPack fills waitList, OnFrame or a caller triggers Send, and OnResponse
 * hands each packet the answer filed under its id. Failures gather in errorList, from which
 * HandleErrors returns packets to waitList or ends them through their callback. Init has to supply
 * the configuration before the first Send.
 */
namespace NorPlugin.Pack.Http;

using System.Globalization;
using System.Text.Json;
using Engine;
using NorPlugin.Common;
using NorPlugin.Data.Json;
using NorPlugin.Http;
using NorPlugin.Security;

/// <summary>Hears what becomes of the packets that <see cref="HttpPack"/> sends.</summary>
public interface IHttpPackListener
{
    /// <summary>
    /// The list is the sender's own and is emptied after the answer; a listener that wants to keep
    /// it must copy it.
    /// </summary>
    void OnStartSend(IReadOnlyList<PackItem> sendList);
    void OnEndSend(IReadOnlyList<PackItem> sendList);

    /// <summary>Whether a failed packet is sent again with the next batch.</summary>
    bool OnErrorResponse(int index, PackItem pack);
    /// <summary>
    /// Reached when the packet succeeded and its InvokeCallback returned true.
    /// </summary>
    void OnFinish(PackItem pack);
}

/// <summary>Sends request packets in batches, each batch one form post. The game itself talks over a socket.</summary>
public sealed class HttpPack : Component
{
    private readonly List<PackItem> waitList = [], sendList = [], errorList = [];
    private PackConfig config = new();
    private IHttpPackListener? listener;
    /// <summary>
    /// The number of the latest batch; Clear raises it too, which makes the answer under way
    /// outdated.
    /// </summary>
    private int nowPackID = 1, batch;

    public static HttpPack Ins => Newest.OrNew<HttpPack>();

    public bool IsSending { get; private set; }

    /// <summary>Waiting packets that want to go out by themselves.</summary>
    public int AutoSendPacks { get; private set; }

    public void Init(PackConfig config, IHttpPackListener listener)
    {
        this.config = config;
        this.listener = listener;
    }

    public int GetNowPackID() => nowPackID;
    public int GetNextPackID() => nowPackID++;
    public IReadOnlyList<PackItem> GetWaitList() => waitList;
    /// <summary>
    /// Looks among waiting packets, so one that is being sent isn't found.
    /// </summary>
    public PackItem? GetPackItem(int id) => waitList.Find(pack => pack.id == id);

    public void AddPack(PackItem pack)
    {
        if (pack.id == -1) pack.id = GetNextPackID();
        // A duplicate is logged and dropped, and its callback isn't called.
        if (GetPackItem(pack.id) is not null)
        {
            Log.Error($"[HttpPack] pack id {pack.id} already exist!");
            return;
        }
        waitList.Add(pack);
        if (!pack.NotAutoSend) AutoSendPacks++;
    }

    /// <summary>One completion over every packet that waits now.</summary>
    public void AddBatchCallback(Action<bool> onDone)
    {
        // Packets added later aren't counted, and with nothing waiting onDone is never called.
        var batch = new BatchSendCallback(onDone);
        foreach (var pack in waitList) batch.AddPack(pack);
    }

    public void Clear()
    {
        waitList.Clear();
        sendList.Clear();
        errorList.Clear();
        AutoSendPacks = 0;
        IsSending = false;
        batch++;
    }

    protected override void OnFrame()
    {
        if (AutoSendPacks > 0) Send();
    }

    public void Send()
    {
        // Leaves AutoSendPacks as it is, so packets added during an exchange go out from OnFrame
        // once it has ended.
        if (IsSending) return;
        // Zero is right although packets with NotAutoSend may wait as well: the batch takes them
        // all.
        AutoSendPacks = 0;
        if (waitList.Count == 0) return;
        IsSending = true;
        sendList.AddRange(waitList);
        waitList.Clear();

        var packs = new JArray();
        foreach (var pack in sendList)
        {
            packs.Add(pack.ToJson());
            pack.SendTimes++;
        }
        var content = packs.ToString();
        var form = new WebForm();
        form.AddField("player_id", config.UserID);
        form.AddField("token", config.Token);
        form.AddField("pack", config.IsEncrypt ? AESUtil.Encrypt(content, config.EncryptKey, config.EncryptIV) : content);
        if (config.IsLogEnable) Log.Info("[HttpPack] SendContent:" + Masked(content));
        listener?.OnStartSend(sendList);
        // The callback compares its own copy with the field: if batch 3 is out and Clear makes the
        // field 4, the answer to 3 is ignored.
        int sent = ++batch;
        HttpManager.SimplePost(config.PackURL, form, (error, www) =>
        {
            // Cleared in the meantime: nobody waits for this answer any more.
            if (sent == batch) OnResponse(error, www, content);
        });
    }

    /// <summary>
    /// The length check is needed because Replace raises an ArgumentException when the text to find
    /// is empty.
    /// </summary>
    private string Masked(string text) => config.Token.Length > 0 ? text.Replace(config.Token, "***") : text;

    private void OnResponse(string? error, WebFetch www, string content)
    {
        listener?.OnEndSend(sendList);
        if (error is not null)
        {
            Log.Error($"[HttpPack] network error: {error}  Pack={Masked(content)}");
            FailAll(ErrorCode.NET_CONNECT_ERROR);
        }
        else if (Read(www.Text) is { } answers) Deliver(answers);
        else FailAll(ErrorCode.NET_MSG_ERROR);
        // The failed packets are in errorList by now, so this list can be emptied before they are
        // handled.
        sendList.Clear();
        HandleErrors();
        // Last, so that a Send from a packet's callback or the listener returns at once instead of
        // mixing a new batch into these lists.
        IsSending = false;
    }

    private JObject? Read(string text)
    {
        try
        {
            if (config.IsEncrypt) text = AESUtil.Decrypt(text, config.EncryptKey, config.EncryptIV);
            if (config.IsLogEnable) Log.Info("[HttpPack] ResponseContent:" + Masked(text));
            return JObject.Parse(text);
        }
        catch (Exception e) when (e is JsonException or FormatException or System.Security.Cryptography.CryptographicException)
        {
            Log.Exception(e);
            Log.Error("[HttpPack] json err! content=" + Masked(text));
            return null;
        }
    }

    private void FailAll(ErrorCode code)
    {
        foreach (var pack in sendList) pack.RetCode = code;
        errorList.AddRange(sendList);
    }

    private void Deliver(JObject answers)
    {
        // By number: a callback may clear the list, as a logout does.
        for (int i = 0; i < sendList.Count; i++)
        {
            var pack = sendList[i];
            // Packet 7 finds its answer under the key "7". A missing answer, or one that isn't a
            // JSON string, is passed on as null.
            pack.SetNetMsg(answers[pack.id.ToString(CultureInfo.InvariantCulture)].GetString());
            // A packet whose InvokeCallback returns false joins the failed ones, even if the
            // server's answer was a success.
            if (pack.Success && pack.InvokeCallback()) listener?.OnFinish(pack);
            else errorList.Add(pack);
        }
    }

    private void HandleErrors()
    {
        var again = new List<PackItem>();
        for (int i = 0; i < errorList.Count; i++)
        {
            var pack = errorList[i];
            // The index counts within the failed packets, not the batch. Without a listener
            // nothing is sent again.
            if (listener?.OnErrorResponse(i, pack) == true) again.Add(pack);
            else pack.InvokeCallback();
        }
        errorList.Clear();
        // In front and in their old order, ahead of packets added meanwhile. AutoSendPacks isn't
        // raised, so they wait until something else causes a Send.
        waitList.InsertRange(0, again);
    }
}
