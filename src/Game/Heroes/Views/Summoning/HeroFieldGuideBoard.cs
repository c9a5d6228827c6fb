namespace GameUI;

using System.Globalization;
using Engine;
using GameClient;

/// <summary>The handbook: everybody there is, in colour when he is with the player. Those whose soul stones suffice can be called.</summary>
public class HeroFieldGuideBoard : DialogUI
{
    public static readonly BaseUIInfo ThisInfo = BaseUIInfo.Menu(UIType.Menu_HeroGuideField, "UI/Dialog/Character/HeroFieldGuideBoard", hasBorder: false);

    public ScrollView Field;

    /// <summary>The template with all entries.</summary>
    public string FieldPath = "";
    public Text txtNowSoulStoneAmount, txtTipCost;
    public Image imgNowSoulStone;
    public SceneObject btnCall, goBtnTip, goSoulStone, goHint;

    [State] private SceneObject? goHeroField;
    [State] private HeroFieldItem? nowItem, choosedItem;
    private List<HeroFieldItem> heroFieldItems = [];

    public static void Show()
    {
        if (Client.Hero.GetFieldGuideFunc().CheckUnlocked()) UI.Dialog.ShowUI<HeroFieldGuideBoard>(ThisInfo);
    }

    public override void SetData()
    {
        base.SetData();
        Init();
    }

    public void Init()
    {
        if (goHeroField.Exists()) goHeroField.DestroyNow();
        nowItem = null;
        if (UResources.Load<SceneObject>(FieldPath) is not { } template) return;
        Field.Content = goHeroField = Templates.CopyInto(template, Field.Host);
        heroFieldItems = [.. goHeroField.AllBelow<HeroFieldItem>()];
        foreach (var item in heroFieldItems) item.OnClick = ClickHeroFieldItem;
        FindFirstHeroCanGet();
    }

    private void FindFirstHeroCanGet()
    {
        nowItem = choosedItem = heroFieldItems.Find(item => item.CanCall);
        if (goHeroField?.Rect is { } field && Field.Host.Rect is { } view && heroFieldItems.Count > 0)
        {
            var offset = (nowItem ?? heroFieldItems[0]).Host.LocalPosition - heroFieldItems[0].Host.LocalPosition;
            Field.Position = new(0, 1 - Share(-offset.Y, field.Height - view.Height));
        }
        nowItem?.PlayEffect();
        if ((nowItem ?? heroFieldItems.FirstOrDefault())?.Host.GetBelow<Button>() is { } card) UI.Focus.LeadTo(card.Host);
        Refresh();
    }

    /// <summary>For guides: who could be called when the handbook opened, and the name of his entry. Empty when nobody could.</summary>
    public string GetChooseHeroName() => choosedItem?.FieldData?.Name ?? "";
    public string GetChooseItemName() => choosedItem?.Host.Name ?? "";

    private static float Share(float offset, float room) => room > 0 ? Math.Clamp(offset / room, 0, 1) : 0;

    public void Refresh()
    {
        foreach (var item in heroFieldItems) item.ResumItem();
        goBtnTip.Active = goSoulStone.Active = nowItem is not null;
        goHint.Active = nowItem is null;
        btnCall.Active = nowItem?.CanCall == true;
        if (nowItem?.FieldData is not { } chosen) return;
        txtNowSoulStoneAmount.Value = $"x{chosen.SoulStone?.NowAmount ?? 0}";
        imgNowSoulStone.Show(chosen.SoulStone?.Icon.Content);
        txtTipCost.Value = $"（小提示：召唤英雄需消耗{chosen.SoulStoneCost}枚精魄）";
    }

    public void ClickHeroFieldItem(HeroFieldItem item)
    {
        if (item == nowItem) return;
        nowItem?.FinishEffect();
        nowItem = item;
        item.PlayEffect();
        Refresh();
    }

    public override void ResumeUI()
    {
        base.ResumeUI();
        Refresh();
    }

    /// <summary>The finger that presses the button goes on to draw.</summary>
    public void BeginDrawing()
    {
        if (nowItem is { CanCall: true, FieldData: { } entry }) FieldCallDialog.Show(entry);
    }

    /// <summary>For who has no finger to draw with.</summary>
    public void BtnCall() => nowItem?.FieldData?.Call(OnCalled);

    private void OnCalled(bool success, List<RewardItemInfo>? lines)
    {
        if (success)
            foreach (var line in lines!) line.OnUIGet();
        if (this.Exists()) Refresh();
    }

    public void BtnShowDetails()
    {
        if (nowItem?.FieldData?.SoulStone?.Hero is { } hero) HeroGuideDetailsDialog.Show(hero.CreateHeroInfo());
    }

    public void ShowRule()
    {
        if (Client.Hero.GetFieldGuideFunc() is { } func) CommonRuleDialog.Show(func);
    }
}

/// <summary>The handbook's button that summons: by drawing, or at once with a remote control.</summary>
[UiElement]
public class HeroFieldCallButton : Component, IPointerDown, IPointerClick
{
    [Own] public HeroFieldGuideBoard board;

    public void OnPointerDown(PointerEvent e)
    {
        if (!Client.Config.IsTVMode) board.BeginDrawing();
    }

    /// <summary>After a press that opened the pad, the pad lies over the button, and no click comes.</summary>
    public void OnPointerClick(PointerEvent e) => board.BtnCall();
}

/// <summary>An entry of the handbook.</summary>
public class HeroFieldItem : Component
{
    public int ID;
    public Image imgHeroField;
    public Text rtName;

    /// <summary>Shown around the chosen one; the red dot; and the light of those who can be called.</summary>
    public SceneObject imgShowEffect, imgRedPoint, gmCanCallEff;

    /// <summary>Calls the chosen one from here, without any drawing or reveal, when there are stones to spare.</summary>
    public SceneObject goCall;
    public Action<HeroFieldItem>? OnClick;

    public HeroFieldData? FieldData => Client.Hero.GetHeroField(ID);
    public bool CanCall => FieldData is { SoulStone: { } stone } row && stone.NowAmount >= row.SoulStoneCost;

    protected override void OnEnabled() => this.ListenWhileShown(OnNewHero, EventEnum.Hero_GetNewHero);
    private void OnNewHero(EventEnum type, object?[] args) => ResumItem();

    public void ResumItem()
    {
        if (FieldData is not { } row)
        {
            Log.Error($"英雄{ID}信息为空");
            return;
        }
        Host.Name = ID.ToString(CultureInfo.InvariantCulture);
        rtName.Value = row.Name;
        imgHeroField.Show(Client.Hero.GetBaseData(ID)?.Icon.Content);
        UIGrey.SetGreyMaterail(imgHeroField, !row.IsUnlocked);
        imgRedPoint.Active = gmCanCallEff.Active = CanCall;
        goCall.Active = imgShowEffect.Active && HasSpareStones;
    }

    private bool HasSpareStones => FieldData is { SoulStone: { } stone } row && stone.NowAmount > row.SoulStoneCost;

    public void CallHero()
    {
        if (HasSpareStones && this.GetAbove<HeroFieldGuideBoard>() is { } board) Client.Hero.CallHeroByField(ID, (_, _) =>
        {
            if (board.Exists()) board.Refresh();
        });
    }

    public void Click() => OnClick?.Invoke(this);
    public void PlayEffect() => imgShowEffect.Active = true;
    public void FinishEffect() => imgShowEffect.Active = false;
}
