/*
 * Draws one slot and turns its buttons into requests. SetData fills it and starts two live texts,
 * the time left and the price; when the time is up, the buttons change and an event goes out. Both
 * ways of opening pass on a callback from Reveal, which shows what came out. The put-in buttons,
 * one for each kind of chest, act on the same slot.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>One slot: locked, empty, waiting or ready.</summary>
[UiElement]
public class ChestListItem : Component
{
    public SceneObject goOpenButton, goOpenNowButton, goPutInButtons;
    public SceneObject[] goChest, goReady, goEmpty, goLock;
    public Text txtTitle, txtUnlockTip, txtTimeTip, txtOpenNowCost;
    public Image imgChest, imgKeyIcon;
    public TweenPosition hop;
    public ChestPutInButton putInButton;

    [State] public ChestFieldInfo FieldInfo { get; private set; }

    public void SetData(ChestFieldInfo info)
    {
        FieldInfo = info;
        Host.Name = $"{info.Data.ID}";
        // Just one of the three groups is on: a held chest counts before the lock, and only
        // without one does Unlocked choose between empty and locked.
        foreach (var part in goChest) part.Active = info.HasChest;
        foreach (var part in goEmpty) part.Active = !info.HasChest && info.Unlocked;
        foreach (var part in goLock) part.Active = !info.HasChest && !info.Unlocked;
        txtUnlockTip.Value = info.Data.Description;
        goPutInButtons.ShowCopies(putInButton, Client.Chest.ChestDic.Values, (button, chest) => button.Show(chest, info));
        if (info.Chest is { } held)
        {
            txtTitle.Value = held.Item.Name;
            imgChest.Sprite = ChestData.Picture(held.ID, isOpen: false);
            imgKeyIcon.Show(held.Currency.Icon.Content);
        }
        txtTimeTip.CountDown(() => info.LeftOpenSeconds, _ => info.OpenTimeDesc, OnTimeUp);
        // The price falls with the wait: with 150 of 600 seconds left and a full cost of 20 it is
        // 5, and fractions are rounded up.
        txtOpenNowCost.Follow(() => info.OpenNowCost, cost => $"x{cost}");
        ShowReadiness();
    }

    /// <summary>
    /// The chest is read now, since the slot is already empty when the rewards are shown.
    /// </summary>
    public void OpenButton() => FieldInfo.Open(Reveal(FieldInfo.Chest));

    public void OpenNowButton()
    {
        if (FieldInfo.Chest is not { } chest) return;
        if (chest.Currency.NowAmount < FieldInfo.OpenNowCost) TextTip.Show($"{chest.Currency.Name}不足");
        else FieldInfo.OpenNow(Reveal(chest));
    }

    public void UnlockButton() => TextTip.Show(FieldInfo.Data.Description);
    public void ShowChestItemListDialog() => ChestItemListDialog.Show(FieldInfo.Chest);

    private static ChestOpened Reveal(ChestData? chest) => (_, rewards, overflow) =>
    {
        // The overflow goes along with the rewards and is shown after them; it gets its own dialog
        // at once only if there are no rewards. If both are empty, nothing opens.
        if (rewards.Count > 0) ChestItemDialog.Show(rewards, overflow, chest);
        else if (overflow.Count > 0) GetCacheItemDialog.Show(overflow);
    };

    private void OnTimeUp()
    {
        ShowReadiness();
        // An empty slot has no time left either, so without this check it could report a chest
        // that is not there.
        if (FieldInfo.HasChest) Client.EventMgr.SendEvent(EventEnum.Chest_TimeUp, FieldInfo.Data.ID);
    }

    private void ShowReadiness()
    {
        bool isReady = FieldInfo is { HasChest: true, LeftOpenSeconds: < 1 };
        foreach (var part in goReady) part.Active = isReady;
        goOpenButton.Active = isReady;
        goOpenNowButton.Active = !isReady;
        hop.IsEnabled = isReady;
        // Puts the picture back to the start of its hop, so that it does not stay in mid-air once
        // the slot is no longer ready.
        if (!isReady) hop.Sample(0, isFinished: false);
    }
}

/// <summary>Puts a chest of one kind into a slot.</summary>
[UiElement]
public class ChestPutInButton : Component
{
    [Own] public Image image;
    public Text txtButton;
    public SceneObject imgRedPoint;

    [State] private ChestData data;
    [State] private ChestFieldInfo field;

    public void Show(ChestData chest, ChestFieldInfo slot)
    {
        data = chest;
        field = slot;
        txtButton.Value = $"放入{chest.Item.Name}";
        // Owning none only changes the look; the button can still be tapped, and PutIn then tells
        // of the shortage.
        imgRedPoint.Active = chest.Item.NowAmount > 0;
        image.Sprite = Sprites.Find(imgRedPoint.Active ? "btn-small-primary" : "btn-small-secondary");
    }

    public void PutIn()
    {
        if (data.Item.NowAmount > 0) field.PutIn(data.ID, null);
        else Shortages.Tell(data.Item, $"{data.Item.Name}不足");
    }
}
