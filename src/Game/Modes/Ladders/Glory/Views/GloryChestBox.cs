/*
 * Draws one chest slot and opens its chest. The board passes the chest in through UpdateInfo; Open
 * starts the rattle, and OnOpenDone then asks the server for the reward and draws the new state.
 * In between, isOpening keeps further taps from starting it again.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>A slot for a chest of the grade. One that can be opened hops in its glow, and rattles for a second before it gives.</summary>
public class GloryChestBox : Component
{
    public Image imgChest;
    public Color lockedTint;
    public TweenRotation tweRattle;
    public TweenPosition tweHop;
    public SceneObject goLock, goReady, goDot;
    [State] private GloryChestInfo? info;
    [State] private bool isOpening;

    public void UpdateInfo(GloryChestInfo? chest)
    {
        info = chest;
        imgChest.Host.Active = chest is not null;
        // A slot without a chest shows the lock too, though its picture is hidden.
        goLock.Active = chest is null or { State: GloryChestState.Locked };
        goReady.Active = goDot.Active = chest?.State == GloryChestState.UnLocked;
        imgChest.Color = goLock.Active ? lockedTint : Color.White;
        if (chest is not null) imgChest.Sprite = Sprites.Find(chest.Data.Prefab + (chest.State == GloryChestState.Rewarded ? "-open" : ""));
        tweHop.IsEnabled = goReady.Active;
        // Puts the chest back at the start of its hop, as it may have been stopped in mid-air.
        if (!goReady.Active) tweHop.Sample(0, isFinished: true);
    }

    public void Open()
    {
        if (isOpening) return;
        if (info is null) TextTip.Show("达到指定段位后解锁");
        else if (info.State != GloryChestState.UnLocked) TextTip.Show(info.State == GloryChestState.Locked ? "当前宝箱未解锁" : "当前奖励已领取");
        else
        {
            isOpening = true;
            tweRattle.Replay();
        }
    }

    /// <summary>The rattling is over.</summary>
    public void OnOpenDone() => info?.GetReward((isGiven, lines) =>
    {
        // Cleared after a failure too, so that the chest can be tried again.
        isOpening = false;
        if (this.Exists()) UpdateInfo(info);
        if (isGiven) GetItemDialog.Show("恭喜获得", lines!);
    });
}
