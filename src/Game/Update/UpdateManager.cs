using Engine;
using GameClient;
using NorPlugin.Common;
using NorPlugin.Data.Json;
using NorPlugin.Http;

/// <summary>
/// Asks the backend what to fetch, fetches it and checks what lies on the device. Each kind is checked by itself: the patches
/// of the start, and the resources that come while the player plays.
/// </summary>
[ClosedToScripts]
public sealed partial class UpdateManager : Component
{
    public const string INDEX_FILE_NAME = ".patchIndex";

    /// <summary>The two kinds.</summary>
    public const int Patches = 0, Resources = 1;

    private const float CheckTimeOut = 15;

    [State] private readonly Side[] sides = [new(), new()];
    [State] private MainPakIndex? _mainPakIndexFromServer;

    /// <summary>Both kinds may be on their way at the same time.</summary>
    private sealed class Side
    {
        public PatchIndex? Local, Server;
        public UpdateType Type;

        /// <summary>What has to be fetched again.</summary>
        public Dictionary<string, Patch>? Failed;
        public DownloadRun? Run;

        /// <summary>When what has arrived is entered into the index, in real time.</summary>
        public double NextTake;

        /// <summary>They have been fetched again, so they must be right now.</summary>
        public bool IsRepaired;

        /// <summary>Answers to older checks don't count.</summary>
        public int Checks;
    }

    public static UpdateManager Ins => Newest.OrNew<UpdateManager>();

    public static string Full_Index_File_Path => ResManager.FullDownloadDir + INDEX_FILE_NAME;
    public static string Res_Full_Index_File_Path => ResManager.Res_FullDownloadDir + INDEX_FILE_NAME;

    [State] public int VersionCode { get; private set; }
    [State] public string CheckUpdateUrl { get; private set; } = "";
    [State] public IReadOnlyList<KeyValuePair<string, object>> CustomData { get; private set; } = [];
    [State] public IUpdateListener? Listener { get; private set; }

    /// <summary>The kind of which the listener hears at the moment.</summary>
    [State] public int CurrentKind { get; private set; }

    /// <summary>Every downloadable resource is here.</summary>
    [State] public bool IsResDownloadComplete { get; private set; } = true;

    /// <summary>The version of the patches on the device; -1 before the first check.</summary>
    public int PatchVersionCode => sides[Patches].Local?.PatchVersion ?? -1;

    protected override void OnDestroyed()
    {
        foreach (var side in sides) side.Run?.Stop("The program ends");
    }

    public void CheckUpdate(int versionCode, string url, IReadOnlyList<KeyValuePair<string, object>> customData, IUpdateListener listener, int updateType)
    {
        VersionCode = versionCode;
        CheckUpdateUrl = url;
        CustomData = customData;
        Listener = listener;
        CheckUpdate(updateType);
    }

    public void CheckUpdate(int updateType)
    {
        var side = sides[updateType];
        // A run that is on its way ends in a check of its own.
        if (side.Run is not null) return;
        if (updateType == Patches) CheckPatchUpdate();
        else CheckResUpdate();

        var request = new JObject { ["Version"] = VersionCode, ["PatchVersion"] = side.Local!.PatchVersion };
        foreach (var (key, value) in CustomData) request[key] = value.ToString();
        var form = new WebForm();
        form.AddField("Data", request.ToString());
        var check = ++side.Checks;
        HttpManager.Post(CheckUpdateUrl, form, (error, www) =>
        {
            if (check == side.Checks) OnReply(updateType, error, www.Text);
        }, null, CheckTimeOut);
    }

    internal void OnReply(int kind, string? error, string text)
    {
        CurrentKind = kind;
        if (!string.IsNullOrEmpty(error))
        {
            Listener!.OnError(ErrorCode.NET_CONNECT_ERROR);
            return;
        }
        if (JObject.OptParse(text, null) is not { } reply)
        {
            Listener!.OnError(ErrorCode.NET_MSG_ERROR);
            return;
        }
        var code = reply["code"].OptInt(-1);
        if (code != 0)
        {
            Listener!.OnError(new ErrorCode(code, reply["error"].OptObject()));
            return;
        }
        var side = sides[kind];
        side.Type = reply["Type"].OptEnum(UpdateType.NoUpdate);
        side.Server = new PatchIndex(VersionCode, reply);
        LeaveOutUnsafe(side.Server.Patches);
        // Said of what is here already, it would be fetched and asked for again without end.
        if (side.Type is not UpdateType.MainPak && IsHeld(side, kind)) side.Type = UpdateType.NoUpdate;
        side.Failed = null;
        if (kind == Patches) OnPatchReply(side, reply);
        else OnResReply(side, reply);
    }

    private void OnPatchReply(Side side, JObject reply)
    {
        switch (side.Type)
        {
            case UpdateType.Patch:
                Listener!.OnFindPatchUpdate(side.Server!.PatchInfo, side.Server.TotalPatchSize, reply);
                break;
            case UpdateType.MainPak:
                _mainPakIndexFromServer = new MainPakIndex(VersionCode, reply);
                Listener!.OnFindMainUpdate(_mainPakIndexFromServer.Info);
                break;
            default:
                // Resources come later, in the game; for the patches there is nothing new.
                side.Type = UpdateType.NoUpdate;
                Listener!.OnVerifyStart();
                Verify(Patches, isWhole =>
                {
                    if (!isWhole)
                    {
                        Listener.OnVerifyFail();
                        return;
                    }
                    Listener.OnVerifySuccess();
                    Listener.OnPassUpdate(reply);
                });
                break;
        }
    }

    private void OnResReply(Side side, JObject reply)
    {
        switch (side.Type)
        {
            case UpdateType.MainPak:
                // It holds no files, and the next start offers it.
                Listener!.OnResDownloadFinish();
                break;
            case UpdateType.NoUpdate:
                Verify(Resources, isWhole =>
                {
                    if (isWhole) Listener!.OnResDownloadFinish();
                    else GotoPatchUpdate(Resources);
                });
                break;
            default:
                Listener!.OnFindResDownLoad(side.Server!.PatchInfo, side.Server.TotalPatchSize, reply);
                break;
        }
    }

    /// <summary>Opens the page of the new full package.</summary>
    public void GoToMainUpdate()
    {
        if (_mainPakIndexFromServer is { } package) Links.Open(package.URL);
    }
}
