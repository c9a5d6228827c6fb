/*
 * Shows the description and buffs of one VIP level, and separately an advertisement for a recharge
 * activity. ShowVIPInfo is the way in: it settles the level, stores it in currentLevel, sets
 * arrows and texts, then calls ShowVIPBuff. The arrows step from currentLevel, and ShowVIPBuff
 * uses it as an index, so ShowVIPInfo has to run first; until then it is -1. OnEnabled fills the
 * advertisement and does not depend on the level.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>The privileges of one VIP level, with arrows to its neighbours.</summary>
public class VIPInfoShow : Component
{
    public Text labNowVIPLv, labVipInfo;
    public SceneObject goLeftButton, goRightButton, goLevelBuff, goNoBuffTip;
    public LoopListContent Buffs;

    /// <summary>Advertises the activity that rewards recharging, while there is one.</summary>
    public RawImage imgActivity;
    public Text txtActivity;
    public TaskGoToButton taskgo;

    [State] private int currentLevel = -1;
    [State] private ActivityInfo? info;

    protected override void OnEnabled()
    {
        imgActivity.Host.Active = false;
        info = Client.Activity.GetActivityByType(ActivityType.RechageAD);
        if (info is not { DetailPic: { } picture } shown) return;
        taskgo.SetData(shown.GotoViewName, shown.GetGotoViewArgs(), "");
        txtActivity.Value = shown.ShortDesc;
        picture.LoadAsync(() =>
        {
            // The picture may arrive late: by then the component can be gone, or info can hold
            // another activity whose picture this is not.
            if (picture.Pic is null || info != shown || !this.Exists()) return;
            imgActivity.Show(picture.Pic);
            imgActivity.Host.Active = true;
        });
    }

    /// <param name="level">Below 1 the player's own, or the first one that grants something.</param>
    public void ShowVIPInfo(int level)
    {
        if (level < 1) level = Math.Max(Client.Me.VIPLevel, 1);
        // Bounds the index into VIPList, so a step beyond MaxLevel stays on the last level.
        currentLevel = level = Math.Clamp(level, 0, Client.VIP.MaxLevel);
        goLeftButton.Active = level >= 2;
        goRightButton.Active = level < 2 || level < Client.VIP.MaxLevel;
        labNowVIPLv.Value = $"VIP{level}特权";
        labVipInfo.Value = Client.VIP.VIPList[level].Description;
        ShowVIPBuff();
    }

    public void ShowPreVIP() => ShowVIPInfo(currentLevel - 1);
    public void ShowNextVIP() => ShowVIPInfo(currentLevel + 1);

    public void ShowVIPBuff()
    {
        goLevelBuff.Active = Client.Buff.GetVipBuffFunc() is { Unlocked: true };
        if (!goLevelBuff.Active) return;
        var buffs = Client.VIP.VIPList[currentLevel].Buffs;
        goNoBuffTip.Active = buffs.Count == 0;
        Buffs.setData([.. buffs]);
    }
}
