/*
 * Plays the opening of a chest, whose things fly one by one from a starting point to a centred
 * grid. Reveal clears the last showing and sends off the first thing. Each ChestGoodsItem moves
 * itself frame by frame and on arrival calls Fly with the next index. Once the index passes the
 * end, EndReveal lets the player go on and queues the dialog for what found no room.
 */
namespace GameUI;

using System.Numerics;
using Engine;
using GameClient;
using NorPlugin.Focus;

/// <summary>An open chest, out of which its things fly to their places one after another.</summary>
public class ChestItemDialog : DialogUI
{
    public const string ITEM_NAME = "UI/Dialog/Chest/ChestItemDialog";
    private const int Columns = 5;

    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_ChestItem, [UIItemName.DIALOG_BACKGROUND, ITEM_NAME]) { IsNotCloseClear = true };

    /// <summary>The middle of the things' places, and where they start.</summary>
    public SceneObject itemPos, iniItemPos;
    public SceneObject goDown, noClick;
    public Image imgChest;
    public Tween Animation;
    public ChestGoodsItem cell;
    public float width = 200, height = 200;

    private readonly List<SceneObject> goList = [];
    [State] private List<RewardItemInfo> ShowItemList = [];
    [State] private List<ItemAmount> cacheItemList = [];

    /// <param name="overflow">What found no room in the bags; the player decides on it afterwards.</param>
    public static void Show(List<RewardItemInfo> rewards, List<ItemAmount> overflow, ChestData? chest = null) =>
        UI.Dialog.ShowUI<ChestItemDialog>(ThisInfo, dialog => dialog.Reveal(rewards, overflow, chest));

    private void Reveal(List<RewardItemInfo> rewards, List<ItemAmount> overflow, ChestData? chest)
    {
        ShowItemList = rewards;
        cacheItemList = overflow;
        // Copies from an earlier reveal would otherwise stay among the new things.
        goList.ForEach(old => old.DestroyNow());
        goList.Clear();
        goDown.Active = false;
        noClick.Active = true;
        // Without a chest the plainest picture, number 1, is shown.
        imgChest.Sprite = ChestData.Picture(chest?.ID ?? 1, isOpen: true);
        OpenClose.Restart(Animation);
        AudioController.Instance?.PlayUISfx(AudioName.Audio_Open_Chest);
        Fly(0);
    }

    private void Fly(int index)
    {
        // Also ends the reveal at once when there are no rewards at all.
        if (index >= ShowItemList.Count)
        {
            EndReveal();
            return;
        }
        goList.Add(Templates.CopyInto(cell.Host, itemPos));
        goList[^1].Get<ChestGoodsItem>()!.SetData(ShowItemList[index], index, iniItemPos.LocalPosition, PlaceOf(index), Fly);
    }

    /// <summary>In rows of equal length, as far as that goes, each of them centred.</summary>
    private Vector3 PlaceOf(int index)
    {
        // Both divisions round up. Seven things need (7 + 4) / 5 = 2 rows and (7 + 1) / 2 = 4
        // across, which gives rows of 4 and 3 instead of 5 and 2. The count is at least 1 here, as
        // Fly returns earlier for an empty list; with none, rows would be 0 and the division would
        // fail.
        int count = ShowItemList.Count, rows = (count + Columns - 1) / Columns, across = (count + rows - 1) / rows;
        int row = index / across, inRow = Math.Min(across, count - row * across);
        // Index 5 of 7 is the second of three in the lower row: x is 200 * (1 - 1) = 0 and y is
        // 200 * (0.5 - 1) = -100.
        return new(width * (index % across - (inRow - 1) / 2f), height * ((rows - 1) / 2f - row), 0);
    }

    private void EndReveal()
    {
        goDown.Active = true;
        noClick.Active = false;
        if (FocusManager.Ins.Enable) FocusManager.Ins.FocusDelayed(goDown.Get<FocusItem>());
        if (cacheItemList.Count == 0) return;
        // The local keeps this reveal's list for the delayed call, even if the field is replaced
        // meanwhile.
        var overflow = cacheItemList;
        UI.Dialog.AfterChange(() =>
        {
            CloseIfOnTop();
            GetCacheItemDialog.Show(overflow);
        });
    }
}

/// <summary>One thing on its way out of a chest.</summary>
[UiElement]
public class ChestGoodsItem : Component, IPointerClick
{
    private const float SmoothTime = 0.1f, StartScale = 0.2f;

    public CommonItemIcon itemIcon;
    public GradeLight sprLight;
    [Own] public CanvasGroup canvasGroup;

    [State] private RewardItemInfo? info;
    [State] private Vector3 iniLocalPos, targetLocalPos;
    [State] private float progress, speed;
    [State] private bool hasShowLight;
    [State] private Action? onArrival;

    /// <param name="onDone">Gets the index of the next thing when this one has arrived.</param>
    public void SetData(RewardItemInfo line, int index, Vector3 start, Vector3 target, Action<int> onDone)
    {
        info = line;
        iniLocalPos = start;
        targetLocalPos = target;
        // As long as this is set, OnFrame moves the thing; it is cleared on arrival.
        onArrival = () => onDone(index + 1);
        if (line.Data is null) Log.Error("*********data.Data为空*******");
        itemIcon.SetItemIconData(line.Data, line.Data is RewardHero ? 0 : line.Amount, "x");
        // Puts the thing small and transparent at its start, before its first frame.
        Place();
    }

    public void OnPointerClick(PointerEvent e)
    {
        if (info?.Data is { ItemType: not ItemType.RewardEquip } item) ItemInfoTipDialog.Show(item);
    }

    protected override void OnFrame()
    {
        if (onArrival is not { } arrive) return;
        progress = Smoothing.Damp(progress, 1, ref speed, SmoothTime, Clock.RealDelta);
        // The light and the sound come once, past the halfway mark; the flag keeps later frames
        // from repeating them.
        if (progress > 0.5f && !hasShowLight)
        {
            hasShowLight = true;
            sprLight.Show(info!.Data);
            AudioController.Instance?.PlayUISfx(AudioName.Audio_Get_Item);
        }
        // Damping only creeps towards 1, so anything above 0.99 counts as arrived and is set to
        // exactly 1, which the test after Place needs. Clearing onArrival makes this the last
        // frame that moves the thing, so the next one is sent off only once.
        if (progress > 0.99f)
        {
            progress = 1;
            onArrival = null;
        }
        Place();
        if (progress < 1) return;
        this.Delay(info!.OnUIGet, 0.01f);
        arrive();
    }

    private void Place()
    {
        Host.LocalPosition = Vector3.Lerp(iniLocalPos, targetLocalPos, progress);
        // Grows from 0.2 to full size: halfway it is 0.2 + 0.8 * 0.5 = 0.6.
        Host.LocalScale = new(StartScale + (1 - StartScale) * progress);
        canvasGroup.alpha = progress;
    }
}
