namespace GameClient;

using System.Collections;
using System.Globalization;
using Engine;
using GameUI;
using NorPlugin.Common;
using NorPlugin.Data.Json;

/// <summary>
/// Leads through the update at the start, with the player's consent where it costs him something, and on to the hot fixes
/// and the login. In the game it fetches further resources without a word.
/// </summary>
public class ModUpdate : ClientModule, IUpdateListener
{
    /// <summary>How often, and after how many seconds, a missing resource is asked for again.</summary>
    public int checkResMaxTime = 10, checkResInterval = 1;

    public int CheckResMaxTime => checkResMaxTime;
    public int CheckResInterval => checkResInterval;

    private Action<bool>? OnEndUpdate;

    /// <summary>The player has left to install a new package.</summary>
    [State] private bool isTryToMainUpdate;

    /// <summary>What the player sees: the program's version and that of its patches.</summary>
    public string CurrentVersion => Client.Ins.IgnoreUpdate ? "" : $"{Client.Config.Version}.{UpdateManager.Ins.PatchVersionCode}";

    protected override void OnCreated() => World.Paused += OnPaused;
    protected override void OnDestroyed() => World.Paused -= OnPaused;

    private void OnPaused(bool isPaused)
    {
        if (!isPaused && isTryToMainUpdate) DoUpdate(OnEndUpdate);
    }

    /// <summary>Without a completion the login follows.</summary>
    public void DoUpdate(Action<bool>? onDone = null)
    {
        if (Client.Config.IgnoreUpdate)
        {
            Client.Config.IsInReview = false;
            OnPassUpdate(null);
            onDone?.Invoke(true);
            return;
        }
        isTryToMainUpdate = false;
        UpdateUI.Show("正在检查服务器配置...", 0);
        Check(UpdateManager.Patches, onDone);
    }

    /// <summary>Fetches what is missing while the player plays.</summary>
    public void DoCheckResDownload(Action<bool>? onDone) => Check(UpdateManager.Resources, onDone);

    private void Check(int kind, Action<bool>? onDone)
    {
        OnEndUpdate = onDone;
        var config = Client.Config;
        Note($"Check {(kind == UpdateManager.Patches ? "Update" : "ResDownload")} URL={config.UpdateURL}");
        UpdateManager.Ins.CheckUpdate(config.VersionCode, config.UpdateURL,
            [new("User", config.DeviceID), new("Platform", config.Platform), new("Access", config.Channel), new("MD5", config.PackMD5)], this, kind);
    }

    private static void TakeReview(JObject? reply)
    {
        if (reply is not null) Client.Config.IsInReview = reply["IsInReview"].OptBool();
    }

    public virtual void OnPassUpdate(JObject? info)
    {
        TakeReview(info);
        this.StartRoutine(Pass());
    }

    private IEnumerator Pass()
    {
        UpdateUI.Show("正在进入游戏...", 1);
        yield return Wait.Seconds(1);
        Note("Pass Update!");
        Client.ModLua.DoHotFix();
        if (OnEndUpdate is null) Client.Login.InitLogin();
        else End();
    }

    private void End()
    {
        var onDone = OnEndUpdate;
        OnEndUpdate = null;
        onDone?.Invoke(true);
    }

    public virtual void OnFindMainUpdate(string info)
    {
        Note("Find Main Update!");
        UpdateUI.Show("检查到大版本更新，请安装最新游戏包...", 0);
        NoticeTip.Show(new(info, 1, "更新", () =>
        {
            isTryToMainUpdate = true;
            UpdateManager.Ins.GoToMainUpdate();
        }));
    }

    public virtual void OnFindPatchUpdate(string? info, float size, JObject? responseJObj)
    {
        Note("Find Patch Update!");
        // Damaged files are fetched again without a question, see OnVerifyFail.
        if (responseJObj is null) return;
        TakeReview(responseJObj);
        if (SDKManager.IsWifi() || Client.Config.IsTVMode) UpdateManager.Ins.GotoPatchUpdate(UpdateManager.Patches);
        else NoticeTip.Show(new($"{info}，资源大小:{size.ToString("0.##", CultureInfo.InvariantCulture)}KB", 1, "下载",
            () => UpdateManager.Ins.GotoPatchUpdate(UpdateManager.Patches)));
    }

    /// <summary>For a start that downloads without asking.</summary>
    public void OnFindPatchWithoutStop(string? info, float size)
    {
        Note("Find Patch Update!");
        UpdateManager.Ins.GotoPatchUpdate(UpdateManager.Patches);
    }

    public virtual void OnFindResDownLoad(string? info, float size, JObject? responseJObj)
    {
        Note("Find Res!");
        TakeReview(responseJObj);
        UpdateManager.Ins.GotoPatchUpdate(UpdateManager.Resources);
    }

    public virtual void OnResDownloadFinish() => End();

    public virtual void OnPatchDownloadProgress(string patchName, float currentProgress, int currentPatch, int totalPatch)
    {
        Note($"Download Patch:{patchName} Progress:{currentProgress} Count:{currentPatch}/{totalPatch}");
        UpdateUI.Show($"下载资源:{(currentProgress * 100).ToString("0.00", CultureInfo.InvariantCulture)}%({currentPatch}/{totalPatch})", currentProgress);
    }

    public virtual void OnPatchDownloadFail(string error)
    {
        if (Client.Config.IsLogEnable) Log.Error("Patch Download Fail : " + error);
        NoticeTip.Show(new("资源下载失败，请重试！", 1, "重试", () => DoUpdate()));
    }

    public virtual void OnPatchDownloadFinish() => UpdateUI.Show("下载资源完成...", 1);
    public virtual void OnVerifyStart() => UpdateUI.Show("验证内容...", 0.5f);

    public virtual void OnVerifyFail()
    {
        UpdateUI.Show("验证失败，重新尝试下载...", 1);
        UpdateManager.Ins.GotoPatchUpdate(UpdateManager.Patches);
    }

    public virtual void OnVerifySuccess() => UpdateUI.Show("验证内容通过...", 1);

    public virtual void OnError(ErrorCode code)
    {
        if (Client.Config.IsLogEnable) Log.Error($"[Client] Update Error Code:{code.Code} Desc:{code.Desc}");
        // What failed in the game is tried again in the game; a new start would lead to the login behind a running fight.
        var isStart = UpdateManager.Ins.CurrentKind == UpdateManager.Patches;
        Action retry = isStart ? () => DoUpdate() : () => DoCheckResDownload(null);
        switch (code.Type)
        {
            case ErrorCodeType.Tip when !isStart:
                TextTip.Show(code.Info);
                break;
            case ErrorCodeType.Tip or ErrorCodeType.Notify:
                NoticeTip.Show(new(code.Info, 1, "重试", retry));
                break;
            case ErrorCodeType.Retry:
                NoticeTip.Show(new(code.Info, 2, "重试", "退出", retry, World.Quit));
                break;
            case ErrorCodeType.Logout:
                NoticeTip.Show(new(code.Info, 1, "退出", World.Quit));
                break;
        }
    }
}
