namespace GameUI;

using Engine;
using GameClient;

/// <summary>A hero as a cell of a picker, or as a card on its own.</summary>
public class HeroSimplyItem : BaseLoopListItem, IPointerClick
{
    public CommonHeroIconBase CommonHeroIcon;

    /// <summary>The owner's to set once the list has made its cells.</summary>
    public Action<HeroSimplyItem>? OnClick;
    [State] public int index;

    public HeroInfo? info => CommonHeroIcon.info;

    public override void OnSetItemData(int index, object obj)
    {
        base.OnSetItemData(index, obj);
        this.index = index;
        SetData(obj);
    }

    public void SetData(object? _info) => CommonHeroIcon.SetData((HeroInfo?)_info);

    public void OnPointerClick(PointerEvent e) => OnClick?.Invoke(this);
}

/// <summary>A hero who can be sent into the chat.</summary>
public class HeroSendItem : BaseLoopListItem
{
    public HeroSimplyItem HeroSimplyItem;

    public override void OnSetItemData(int index, object obj)
    {
        base.OnSetItemData(index, obj);
        HeroSimplyItem.SetData(obj);
    }
}

/// <summary>A bare portrait. A tap makes the character board look at its hero.</summary>
public class HeroIconItem : BaseLoopListItem<HeroInfo>, IPointerClick
{
    public Image heroIcon;
    public Text? heroLevel;

    /// <summary>On for the hero who is looked at.</summary>
    public Toggle? togHero;

    protected override void Draw(HeroInfo hero)
    {
        heroIcon.Show(hero.Data.Data.Icon.Content);
        heroLevel.SetText($"{(int)hero.Level}");
        if (togHero.Exists()) togHero.IsOn = hero == CharacterBoard.ShowHeroInfo;
    }

    public void OnPointerClick(PointerEvent e)
    {
        if (info is null) return;
        CharacterBoard.ShowHeroInfo = info;
        if (CharacterBoard.instance.Exists()) CharacterBoard.instance.SetInfo(info);
    }
}

/// <summary>The parts of a hero's button on the page of a mode.</summary>
public class HeroInfoButton
{
    public SceneObject goButton;
    public Image sprHero, sprFrame;
    public Text labLevel;
}
