using Engine;
using GameClient;
using NorPlugin.Data.Json;
using NorPlugin.Security;

/// <summary>The files on the device: their indexes, their check, and the runs that fetch them.</summary>
public sealed partial class UpdateManager
{
    /// <summary>A missing file must not be asked for without a pause.</summary>
    private const float RetryPause = 5;

    /// <summary>An index of thousands of files takes some milliseconds to write, too much for every frame.</summary>
    private const float TakePause = 1;

    /// <summary>Loads the index of the patch folder. Patches of another version of the program are thrown away.</summary>
    public void CheckPatchUpdate()
    {
        var resources = ResManager.Ins;
        var index = ReadIndex(resources.ReqFile(INDEX_FILE_NAME));
        if (index?.Version == VersionCode)
        {
            sides[Patches].Local = index;
            return;
        }
        sides[Patches].Local = new PatchIndex();
        try
        {
            // Whatever else got there would be in the way of new files.
            Directory.Delete(ResManager.FullDownloadDir, recursive: true);
            if (index is null) sides[Patches].Local!.WriteToFile(Patches);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error($"The patch folder cannot be emptied: {e.Message}");
        }
        resources.ReadDownloadDir();
    }

    /// <summary>Loads the index of the resource folder, which outlives a new version of the program.</summary>
    public void CheckResUpdate() => sides[Resources].Local = ReadIndex(ResManager.Ins.ReqResFile(INDEX_FILE_NAME)) ?? new PatchIndex();

    /// <summary>A damaged index counts as missing: its files are fetched anew.</summary>
    private PatchIndex? ReadIndex(FileInfo? file)
    {
        if (file is null) return null;
        try
        {
            return JObject.Parse(DESFileUtil.DefaultRead(file.FullName)) is { } json ? new PatchIndex(VersionCode, json) : null;
        }
        catch (Exception e)
        {
            Log.Warning($"The patch index {file.FullName} cannot be read, so its files are fetched anew: {e.Message}");
            return null;
        }
    }

    /// <summary>Whether the folder of a kind is whole. If it isn't, the listener hears what has to be fetched again.</summary>
    public bool VerifyPatches(int updateType) =>
        updateType is not (Patches or Resources)
        || OnVerified(updateType, updateType == Patches ? sides[Patches].Local!.VerifyPatches() : sides[Resources].Local!.VerifyRes());

    /// <summary>The same beside the frame, since reading all files takes its time.</summary>
    private void Verify(int kind, Action<bool> onDone)
    {
        var side = sides[kind];
        var (index, check) = (side.Local!, side.Checks);
        var files = kind == Patches ? ResManager.Ins.DownloadedFiles : ResManager.Ins.ResDownloadedFiles;
        Background.Run(() => index.Verify(files), (failed, _) =>
        {
            if (check != side.Checks) return;
            CurrentKind = kind;
            onDone(OnVerified(kind, failed!));
        });
    }

    private bool OnVerified(int kind, Dictionary<string, Patch> failed)
    {
        var side = sides[kind];
        if (failed.Count == 0)
        {
            side.IsRepaired = false;
            return true;
        }
        side.Failed = failed;
        side.Server ??= new PatchIndex();
        side.Server.SetNewPatches(failed);
        if (kind == Patches) Listener!.OnFindPatchUpdate(side.Server.PatchInfo, side.Server.TotalPatchSize, null);
        else Listener!.OnFindResDownLoad(side.Server.PatchInfo, side.Server.TotalPatchSize, null);
        return false;
    }

    /// <summary>Starts to fetch what the last check found. While files of this kind are on their way, a second start is ignored.</summary>
    public void GotoPatchUpdate(int updateType)
    {
        var side = sides[updateType];
        if (side.Run is not null || side.Server is not { } server || side.Local is not { } local) return;
        var wanted = side.Type == UpdateType.NoUpdate ? side.Failed : PatchIndex.FilterUpdatePatch(local, server, updateType);
        if (wanted is null) return;
        if (side.Type == UpdateType.NoUpdate && side.IsRepaired)
        {
            Fail(updateType, "The files don't stay as they were fetched");
            return;
        }
        side.Run = DownloadRun.Start(updateType == Patches ? ResManager.FullDownloadDir : ResManager.Res_FullDownloadDir, server.PatchBaseURL, wanted);
    }

    private bool IsHeld(Side side, int kind) =>
        side.Local is { } local && local.Version == VersionCode && local.PatchVersion == side.Server!.PatchVersion
        && PatchIndex.FilterUpdatePatch(local, side.Server, kind).Values.All(patch => patch.NeedDelete);

    /// <summary>
    /// The folders are flat. Names come from the network and must not lead anywhere else, nor to the index. Two that differ
    /// only in case are one file on some systems.
    /// </summary>
    private static void LeaveOutUnsafe(Dictionary<string, Patch> files)
    {
        var names = new HashSet<string>(StringComparer.OrdinalIgnoreCase);
        foreach (var (name, patch) in files)
        {
            if (Storage.IsPlainName(name) && (patch.NeedDelete || names.Add(name))) continue;
            Log.Error($"The patch \"{name}\" has no name for a file of its own and is left out");
            files.Remove(name);
        }
    }

    protected override void OnFrame()
    {
        for (int kind = 0; kind < sides.Length; kind++)
            if (sides[kind].Run is { } run) Follow(kind, run);
    }

    private void Follow(int kind, DownloadRun run)
    {
        CurrentKind = kind;
        // Asked first: what ends now has left everything in the queue.
        var isOver = run.IsOver;
        if (isOver || Clock.RealTime >= sides[kind].NextTake)
        {
            sides[kind].NextTake = Clock.RealTime + TakePause;
            if (Take(kind, run) is { } problem) run.Stop(problem);
        }
        if (kind == Patches && run.Number > 0) Listener!.OnPatchDownloadProgress(run.Name, run.Progress, run.Number, run.Total);
        if (!isOver) return;

        sides[kind].Run = null;
        var error = run.Error ?? Finish(kind);
        if (error is null)
        {
            sides[kind].IsRepaired = sides[kind].Type == UpdateType.NoUpdate;
            if (kind == Patches) Listener!.OnPatchDownloadFinish();
            else Listener!.OnResDownloadFinish();
            CheckUpdate(kind);
            return;
        }
        Fail(kind, error);
    }

    private void Fail(int kind, string error)
    {
        sides[kind].IsRepaired = false;
        sides[kind].Failed = null;
        Log.Error("下载补丁包出错" + error);
        if (kind == Patches) Listener!.OnPatchDownloadFail(error);
        else this.Delay(() => Client.Update.DoCheckResDownload(null), RetryPause);
    }

    /// <summary>Enters what has arrived into the index. An entry never comes before its file.</summary>
    private string? Take(int kind, DownloadRun run)
    {
        var index = sides[kind].Local!;
        var any = false;
        while (run.TryTake(out var name, out var patch))
        {
            index.UpdatePatch(name, patch);
            any = true;
        }
        if (!any) return null;
        if (kind == Resources)
        {
            IsResDownloadComplete = false;
            ResManager.Ins.ReadResDownloadDir();
        }
        return Write(index, kind);
    }

    private string? Finish(int kind)
    {
        var side = sides[kind];
        side.Local!.Version = VersionCode;
        side.Local.PatchVersion = side.Server!.PatchVersion;
        if (Write(side.Local, kind) is { } error) return error;
        if (kind == Patches) ResManager.Ins.ReadDownloadDir();
        else
        {
            ResManager.Ins.ReadResDownloadDir();
            IsResDownloadComplete = true;
        }
        return null;
    }

    private static string? Write(PatchIndex index, int kind)
    {
        try
        {
            index.WriteToFile(kind);
            return null;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            return e.Message;
        }
    }
}
