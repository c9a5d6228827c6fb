namespace GameUI;

using Engine;
using GameClient;
using NorPlugin.Focus;

/// <summary>
/// What a call has brought, over its altar: up to ten cards one after another, more as a list. A hero among them takes the whole screen for
/// his entrance; the cards wait meanwhile and go on afterwards.
/// </summary>
public class CallItemDialog : DialogUI
{
    private const int MostCards = 10, DefaultAltar = 2;
    private const float AltarScale = 1.4f;

    public static readonly BaseUIInfo ThisInfo =
        new(UIType.Dialog_CallItem, [UIItemName.DIALOG_BACKGROUND_NOCLICK, "UI/Dialog/Common/CallItemDialog"]) { IsNotCloseClear = true };

    public SceneObject goOne, goMore, goHundred, goDown, goNoClick;
    public Image imgSky, imgAltar;
    public LoopListContent loopContent;
    public CallGoodsItem card;

    /// <summary>The altar's flash, which plays once at the beginning.</summary>
    public Tween[] opening;

    private readonly List<SceneObject> goList = [];
    [State] private List<RewardItemInfo> itemList = [];
    [State] private List<ItemAmount>? cacheItemList;

    /// <param name="cache">What found no room in the bags.</param>
    /// <param name="altarID">Whose pictures are shown.</param>
    public static void Show(List<RewardItemInfo> list, List<ItemAmount>? cache, int altarID = DefaultAltar) =>
        UI.Dialog.ShowUI<CallItemDialog>(ThisInfo, dialog => dialog.SetData(list, cache, altarID));

    public void SetData(List<RewardItemInfo> list, List<ItemAmount>? cache, int altarID)
    {
        itemList = list;
        cacheItemList = cache;
        goList.ForEach(old => old.DestroyNow());
        goList.Clear();
        imgSky.Sprite = Sprites.Find($"Altar/sky-{altarID}");
        imgAltar.Sprite = Sprites.Find($"Altar/altar-{altarID}");
        imgAltar.Host.Rect!.Size = imgAltar.Sprite!.Size * AltarScale;
        goOne.Active = list.Count < 2;
        goMore.Active = list.Count is >= 2 and <= MostCards;
        goHundred.Active = list.Count > MostCards;
        goDown.Active = false;
        goNoClick.Active = true;
        OpenClose.Restart(opening);
        AudioController.Instance?.PlayUISfx("Audio_Altar_Call");
        if (list.Count <= MostCards) ShowCard(0);
        else ShowAll();
    }

    private void ShowCard(int index)
    {
        if (index >= itemList.Count)
        {
            EndReveal();
            return;
        }
        var next = Templates.CopyInto(card.Host, itemList.Count == 1 ? goOne : goMore);
        goList.Add(next);
        next.Get<CallGoodsItem>()!.SetData(itemList[index], index, ShowCard);
    }

    private void ShowAll()
    {
        loopContent.setData([.. itemList]);
        // Here and not in the cells, which are bound again and again as the list scrolls.
        foreach (var line in itemList) this.Delay(line.OnUIGet, 0.01f);
        EndReveal();
    }

    private void EndReveal()
    {
        goDown.Active = true;
        goNoClick.Active = false;
        if (FocusManager.Ins.Enable) FocusManager.Ins.FocusDelayed(goDown.Get<FocusItem>());
        if (cacheItemList is { Count: > 0 } cache) UI.Dialog.AfterChange(() => GetCacheItemDialog.Show(cache));
        cacheItemList = null;
    }
}

/// <summary>One thing that was drawn.</summary>
public class CallGoodsItem : BaseLoopListItem, IPointerClick
{
    /// <summary>Seconds for which the altar alone is seen.</summary>
    private const float FirstDelay = 0.6f;

    public CommonItemIcon itemIcon;
    public TweenScale twnScale;
    public GradeLight sprLight;

    [State] private RewardItemInfo? info;

    /// <param name="onDone">Gets the index of the next card when this one stands.</param>
    public void SetData(RewardItemInfo data, int index, Action<int> onDone)
    {
        Draw(data);
        sprLight.Show(null);
        twnScale.delay = index == 0 ? FirstDelay : 0;
        twnScale.SetOnFinished(() =>
        {
            AudioController.Instance?.PlayUISfx(AudioName.Audio_Get_Item);
            sprLight.Show(data.Data);
            onDone(index + 1);
            this.Delay(data.OnUIGet, 0.01f);
        });
        twnScale.ResetToBeginning();
        twnScale.PlayForward();
    }

    public override void OnSetItemData(int index, object data)
    {
        base.OnSetItemData(index, data);
        Draw((RewardItemInfo)data);
        sprLight.Show(info!.Data);
    }

    public void OnPointerClick(PointerEvent e)
    {
        if (info?.Data is { ItemType: not ItemType.RewardEquip } item) ItemInfoTipDialog.Show(item);
    }

    private void Draw(RewardItemInfo line)
    {
        info = line;
        if (line.Data is null) Log.Error("召唤获得物品为空！");
        itemIcon.SetItemIconData(line.Data, line.Data is RewardHero ? 0 : line.Amount, "x");
    }
}
