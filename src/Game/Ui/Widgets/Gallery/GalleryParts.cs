namespace GameUI;

using Engine;
using GameClient;
using NorPlugin.Data.Json;

/// <summary>Gives the icon beside it the item of a number.</summary>
[UiElement]
public class GalleryItem : Component
{
    public int id, amount;

    protected override void OnStarted() => this.Get<CommonItemIcon>()?.SetItemIconData(Client.Item.Item(id), amount);
}

/// <summary>Fills the drop-down list beside it with levels.</summary>
[UiElement]
public class GalleryChoices : Component
{
    protected override void OnStarted() => this.Get<DropDownList>()?.SetItemData([.. Enumerable.Range(1, 12).Select(i => (object)(i * 5))]);
}

/// <summary>Everybody of the catalogue on the stage, one after the other, with what he can do.</summary>
[UiElement]
public class GalleryHeroes : Component
{
    private const int First = 8001, Last = 9999;

    public CharacterRotate viewer;
    public Text caption;
    [State] private int id = First;

    private BaseHeroData Hero => Client.Hero.GetBaseData(id)!;

    protected override void OnStarted() => Show();

    public void Next() => Step(1);
    public void Previous() => Step(-1);

    private void Step(int by)
    {
        do id = id + by > Last ? First : id + by < First ? Last : id + by;
        while (Client.Hero.GetBaseData(id) is null);
        Show();
    }

    private void Show()
    {
        caption.Value = $"{id} {Hero.Name}";
        CharacterBoard.ShowHeroInfo = Hero.CreateHeroInfo();
        CharacterShow.Instance?.Show();
        viewer.ShowSingleHero(Hero);
    }

    public void Play(string clip) => viewer.iCharacterUIShow?.Animator.CrossFade(clip, 0.1f);

    public void Talk()
    {
        var line = new HelpParams { HeroID = id, Content = Hero.Story, isLeft = id % 2 == 0, Next = UI.Help.CloseUI };
        line.SkipDialog = line.Next;
        StoryDialog.Show(line);
    }
}

/// <summary>Shows a piece of equipment that nobody owns.</summary>
public class GalleryEquip : Component
{
    public int id, grade, strength, gem;
    [Own] public CommonEquipIcon icon;

    protected override void OnStarted() =>
        icon.SetItemIconData(new EquipInfo([id, 1, grade, strength, grade * 10, new JArray(), new JArray(), new JArray { gem, 0, -1 }]));
}

/// <summary>Shows a hero in every hero icon below.</summary>
public class GalleryHeroIcons : Component
{
    protected override void OnStarted()
    {
        foreach (var icon in Host.AllBelow<CommonHeroIconBase>()) icon.SetData(Client.Hero.GetBaseData(8009)?.CreateHeroInfo());
    }
}
