using NorPlugin.Common;
using NorPlugin.Data.Json;

/// <summary>What the backend says there is to do.</summary>
public enum UpdateType { NoUpdate, MainPak, Patch, DownRes }

/// <summary>Hears of every step of the update manager and decides what the player sees.</summary>
public interface IUpdateListener
{
    /// <summary>Everything is up to date and whole.</summary>
    void OnPassUpdate(JObject? info);

    /// <summary>The player has to install a new full package.</summary>
    void OnFindMainUpdate(string info);

    /// <param name="size">In kilobytes.</param>
    /// <param name="responseJObj">Null when files on the device have to be repaired.</param>
    void OnFindPatchUpdate(string? info, float size, JObject? responseJObj);
    void OnFindResDownLoad(string? info, float size, JObject? responseJObj);
    void OnResDownloadFinish();

    /// <param name="currentProgress">Of this file, from 0 to 1.</param>
    /// <param name="currentPatch">From 1.</param>
    void OnPatchDownloadProgress(string patchName, float currentProgress, int currentPatch, int totalPatch);
    void OnPatchDownloadFail(string error);
    void OnPatchDownloadFinish();
    void OnVerifyStart();
    void OnVerifyFail();
    void OnVerifySuccess();
    void OnError(ErrorCode code);
}
