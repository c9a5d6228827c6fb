/*
 * Shows the combos of one hero, and draws single combos for other lists. HeroComboSkillDialog.Show
 * refuses while the function is locked, otherwise opens the dialog and hands it the hero; SetData
 * then fetches his combos and fills the list. Each HeroComboSkillItem draws one combo and passes
 * its heroes on to its HeroComboSkillIconItems. ComboSkillIconItem stands apart from the dialog
 * and wraps a BuffIcon.
 */
namespace GameUI;

using System.Globalization;
using Engine;
using GameClient;
using NorPlugin.UI;

/// <summary>Every combo in which a hero takes part, and with whom.</summary>
public class HeroComboSkillDialog : DialogUI
{
    public const string ITEM_NAME = "UI/Dialog/Character/ComboSkill/HeroComboSkillDialog";
    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_ComboSkills, [UIItemName.DIALOG_BACKGROUND, ITEM_NAME]);

    public LoopListContent content;
    public SceneObject goEmpty;
    private HeroData? hero;

    public static void Show(HeroData hero)
    {
        // Only a function that is found and locked stops the dialog; when none is found, it opens.
        if (Client.Hero.GetComboSkillFunc() is { Unlocked: false } func)
        {
            TextTip.Show(func.Description);
            return;
        }
        AudioController.Instance?.PlayUISfx(AudioName.Audio_Show_Lock_Tip);
        UI.Dialog.ShowUI<HeroComboSkillDialog>(ThisInfo, dialog => dialog.hero = hero);
    }

    public override void SetData()
    {
        // A step back brings nobody along.
        hero ??= CharacterBoard.ShowHeroInfo?.Data;
        if (hero is null) return;
        var combos = Client.Skill.GetComboSkillDatas(hero, ComboSkillType.All);
        goEmpty.Active = combos.Count == 0;
        content.setData([.. combos]);
    }

    public void BtnShowRule()
    {
        if (Client.Hero.GetComboSkillFunc() is { } func) CommonRuleDialog.Show(func);
    }
}

/// <summary>A combo with its heroes.</summary>
public class HeroComboSkillItem : BaseLoopListItem<ComboSkillData>
{
    public Text txtName, txtEffect;
    public Image imgComboType, imgSkill;
    public HeroComboSkillIconItem[] heroItems = [];

    protected override void Draw(ComboSkillData combo)
    {
        if (combo?.Skill is not { } skill) return;
        Host.Name = skill.ID.ToString(CultureInfo.InvariantCulture);
        txtName.Value = skill.Name;
        imgSkill.Show(skill.Icon);
        txtEffect.Value = combo.GetDescription();
        imgComboType.Sprite = AtlasManager.GetSprite(combo.Type == ComboSkillType.Own ? "Text_Own" : "Text_InTeam");
        var heros = combo.GetHeroDatas();
        // ElementAtOrDefault gives null past the last hero, which hides the icon: with 3 heroes
        // and 5 icons the last two vanish. Heroes beyond the icons are not drawn.
        for (int i = 0; i < heroItems.Length; i++) heroItems[i].SetData(heros.ElementAtOrDefault(i));
    }
}

/// <summary>A hero of a combo, grey until the player has him.</summary>
public class HeroComboSkillIconItem : CommonHeroIconBase, IPointerClick
{
    [State] private BaseHeroData? hero;

    /// <param name="data">All copies of him; null hides the icon.</param>
    public void SetData(List<HeroData>? data)
    {
        // The first copy is enough for picture, name and stars; an empty list counts like null.
        hero = data?.FirstOrDefault()?.Data;
        Host.Active = hero is not null;
        if (hero is null) return;
        sprIcon.Show(hero.Icon.Content);
        sprFrame.Show(hero.Icon.Frame);
        SetStars(hero.InitRank);
        labName.SetText(hero.Name);
        // Data cannot be null here, since hero came out of it. A single copy that the player has
        // is enough for colour.
        var isGrey = !data!.Exists(copy => copy.MyInfo is not null);
        UIGrey.SetGreyMaterailAll(sprIcon, isGrey);
        UIGrey.SetGreyMaterailAll(sprFrame, isGrey);
        UIGrey.SetGreyMaterailAll(goStarPos, isGrey);
    }

    public void OnPointerClick(PointerEvent e)
    {
        // The hero's number also serves as an item number for the tip.
        if (hero is not null) ItemInfoTipDialog.Show(Client.Item.Item(hero.ID));
    }
}

/// <summary>What a working combo does, as an entry of a list.</summary>
public class ComboSkillIconItem : BaseLoopListItem
{
    public BuffIcon Icon;

    public override void OnSetItemData(int index, object data)
    {
        base.OnSetItemData(index, data);
        // The cast demands a BuffInfo; another type throws, unlike in BuffIconItem, which passes
        // over it.
        Icon.SetData((BuffInfo)data);
        RefreshData();
    }

    public override void RefreshData()
    {
        // Draws from the buff that the icon already holds, so a refresh of the list shows a
        // changed level without new data. Before the first data it does nothing.
        if (Icon.Info is not { Data: { } skill } info) return;
        Host.Name = skill.ID.ToString(CultureInfo.InvariantCulture);
        Icon.SetData(info);
    }
}
