namespace GameClient;

using System.Globalization;
using Engine;
using NorPlugin.Common;
using NorPlugin.Data.Json;
using NorPlugin.Http;

/// <summary>
/// The notices of the login stage. They are kept on the device, for every server and account; the backend is told what is
/// known and sends the difference.
/// </summary>
public class ModNotice : ClientModule
{
    private const string IndexFile = NoticeInfo.Folder + "Index", CacheFolder = "Notice";

    private readonly Dictionary<int, NoticeInfo> noticeDict = [];

    public int Count => noticeDict.Count;
    public NoticeInfo? this[int id] => noticeDict.GetValueOrDefault(id);

    private static string FileOf(int id) => NoticeInfo.Folder + id.ToString(CultureInfo.InvariantCulture);

    /// <param name="info">What the server list says of the notices.</param>
    public void Init(JObject info)
    {
        Client.Config.NoticeURL = info["url"].GetString() ?? Client.Config.NoticeURL;
        CacheFile.RootDir = CommonInfo.CachePath;
        InitInfo();
    }

    /// <summary>Takes up what the device has kept.</summary>
    public void InitInfo()
    {
        if (CacheFile.IsFileExist(CacheFolder)) CacheFile.DeleteFile(CacheFolder);
        if (!CacheFile.IsFileExist(IndexFile)) return;
        string? text = null;
        try
        {
            if (!CacheFile.Read(IndexFile, ref text)) throw new IOException("The index of the notices cannot be read.");
            foreach (var entry in JToken.Parse(text!)?.AsArray() ?? throw new FormatException("The index of the notices is empty."))
                Restore(entry["ID"].AsInt());
        }
        catch (Exception e)
        {
            Log.Exception(e);
            Log.Error("Load local notice index failed! Clear all local cache.");
            CacheFile.DeleteDir(CacheFolder);
        }
    }

    private void Restore(int id)
    {
        if (!SealedFile.Load(FileOf(id), notice => AddNotice(id, notice, save: false)))
            Log.Error($"Load local notice [{id}] cache failed! Delete the cache.");
    }

    /// <summary>Asks for what is new. A failure that the player has been told of ends with false.</summary>
    public void QueryNotice(Action<bool>? onDone)
    {
        var known = new JArray();
        foreach (var notice in noticeDict.Values) known.Add(new JArray { notice.ID, notice.Version });
        var form = ModNetwork.SessionForm();
        form.AddField("data", known.ToString());
        Note("QueryNotice Request Data=" + known);
        Client.Network.Ask(Client.Config.NoticeURL, form, (error, www) =>
        {
            var result = string.IsNullOrEmpty(error) ? ReadReply(www.Text) : ErrorCode.NET_CONNECT_ERROR;
            Client.Network.ShowErrorDialog(result, () => onDone?.Invoke(result), () => QueryNotice(onDone));
        });
    }

    internal ErrorCode ReadReply(string text)
    {
        Note("QueryNotice Result=" + text);
        return ModNetwork.Take(text, notices => UpdateNoticeList(notices.OptObject()));
    }

    /// <param name="noticeList">Notices by their ids; what is no notice takes one away.</param>
    public void UpdateNoticeList(JObject noticeList)
    {
        var isChanged = false;
        foreach (var name in noticeList.Keys.ToList())
        {
            var id = int.Parse(name, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture);
            isChanged |= noticeList[name].GetObject() is { } notice ? AddNotice(id, notice, save: true) : RemoveNotice(id);
        }
        if (isChanged) SaveIndex();
    }

    /// <summary>Takes the place of an older one. Raises when it cannot be read.</summary>
    public bool AddNotice(int id, JObject json, bool save)
    {
        if (noticeDict.ContainsKey(id)) RemoveNotice(id);
        var notice = new NoticeInfo(json);
        noticeDict.Add(notice.ID, notice);
        if (save) SealedFile.Save(FileOf(id), notice.ToJson());
        return true;
    }

    /// <summary>Also from the device.</summary>
    public bool RemoveNotice(int id)
    {
        if (!noticeDict.Remove(id, out var notice))
        {
            Log.Error($"RemoveNotice id={id} not exists!");
            return false;
        }
        CacheFile.DeleteFile(FileOf(id));
        UResources.RemoveAsset(CacheFile.RootDir + NoticeInfo.Folder, notice.Content);
        return true;
    }

    public void SaveIndex()
    {
        var index = new JArray();
        foreach (var id in noticeDict.Keys) index.Add(new JObject { ["ID"] = id });
        CacheFile.Save(IndexFile, index.ToString());
    }

    /// <summary>Forgets them until the next query; the device keeps its files.</summary>
    public void ReleaseNotices() => noticeDict.Clear();

    /// <summary>In the order of display; of equal ones the newer first.</summary>
    public List<NoticeInfo> GetNoticeList(NoticeType type) =>
        [.. noticeDict.Values.Where(notice => notice.Type == type).OrderBy(notice => notice.Index).ThenByDescending(notice => notice.ID)];
}
