/*
 * Shows one hero in full without offering to change him. SetData paints everything, from the hero
 * given to Show or else the one who is looked at. The lists go through Fill, which pairs entries
 * with icons in order, while Write and Note put the contents into a single icon. ShowSkill finds
 * the tapped skill by its place in that same order.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>Everything about a hero, to be read only: somebody else's, or one of whom people talk.</summary>
public class HeroInfoDetailsDialog : DialogUI
{
    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_HeroInfoDetails, [UIItemName.DIALOG_BACKGROUND, "UI/Dialog/Misc/HeroInfoDetailsDialog"]);

    public CommonHeroIconBase heroIcon;
    public Text txtName;
    public ValueTable attributes;

    /// <summary>By slot.</summary>
    public EquipSimplyItem[] Equips;
    public CommonItemIcon[] Skills, History, Mantra;
    public TalentSimplyItem[] Talents;

    /// <summary>Stands in the place of the equipment when he wears none.</summary>
    public SceneObject goNoEquips;
    private HeroInfo? info;

    public static void Show(HeroInfo heroInfo) => UI.Dialog.ShowWith<HeroInfoDetailsDialog>(ThisInfo, dialog => dialog.info = heroInfo);

    public override void SetData()
    {
        base.SetData();
        if ((info ??= CharacterBoard.ShowHeroInfo) is not { } hero) return;
        heroIcon.SetData(hero);
        attributes.Show(AttrRows.WithBonus(hero));
        txtName.Value = hero.Data.Data.Name + (hero.Rating > 0 ? $" + {(int)hero.Rating}" : "");
        goNoEquips.Active = Array.TrueForAll(hero.Equips, piece => piece is null);
        // Slots are matched by index, so hero.Equips must be at least as long as Equips. An empty
        // slot hides its icon, which is then still given null.
        for (int slot = 0; slot < Equips.Length; slot++)
        {
            Equips[slot].Host.Active = hero.Equips[slot] is not null;
            Equips[slot].SetData(hero.Equips[slot]);
        }
        // Skills without data are dropped and the rest move up; ShowSkill has to filter in the
        // same way.
        Fill(Skills, [.. hero.Skills.Where(skill => skill.Data is not null)], (icon, skill) =>
        {
            Write(icon, skill.Data!.Icon, skill.Data.Name, SkillTexts.Frame("Frame_FG_Rating_", skill), skill.Unlocked);
            Note(icon, skill.Unlocked ? "已解锁" : "未解锁");
        });
        Fill(Talents, hero.Talents.FindAll(talent => talent.Data is { IsNullTalent: false }), (icon, talent) => icon.SetData(talent));
        // OfType leaves out null entries, so the histories that exist fill the icons without gaps.
        Fill(History, [.. hero.Historys.OfType<HistoryInfo>()], (icon, history) =>
            Write(icon, history.Data.Icon, history.Data.Name, AtlasManager.GetSprite(UIData.RuneStoneFrameName + (history.Data.Amount.Data?.Grade ?? 0)),
                history.Equiped));
        Fill(Mantra, [.. hero.Mantras.Values], (icon, mantra) =>
        {
            Write(icon, null, mantra.Data.Name, null, mantra.Unlocked);
            // Write was given no picture, as this one is found by the mantra's ID outside the
            // atlas.
            icon.sprIcon?.Sprite = AtlasManager.GetSpriteNotAtlas("Mantra", $"mantra-{mantra.Data.ID}");
            Note(icon, $"Lv.{mantra.Level.Level}");
        });
    }

    private static void Note(CommonItemIcon icon, string text)
    {
        icon.goAmount.SetShown(true);
        icon.labAmount.SetText(text);
    }

    /// <summary>
    /// Surplus icons are hidden, and entries beyond the last icon are left out: with 5 icons, 3
    /// entries hide 2 icons and 7 entries lose 2.
    /// </summary>
    private static void Fill<TIcon, T>(TIcon[] icons, List<T> entries, Action<TIcon, T> write) where TIcon : Component
    {
        for (int i = 0; i < icons.Length; i++)
        {
            icons[i].Host.Active = i < entries.Count;
            if (i < entries.Count) write(icons[i], entries[i]);
        }
    }

    /// <summary>Grey for what he hasn't got yet.</summary>
    private static void Write(CommonItemIcon icon, SpriteData? picture, string name, Sprite? frame, bool isOpen)
    {
        // A null picture leaves the sprite for the caller to set.
        if (picture is not null) icon.sprIcon.ShowInFrame(picture);
        if (icon.sprFrame.Exists() && frame is not null) icon.sprFrame.Sprite = frame;
        UIGrey.SetGreyMaterail(icon.sprIcon, !isOpen);
        UIGrey.SetGreyMaterail(icon.sprFrame, !isOpen);
        icon.labName.SetText(name);
    }

    public void ShowSkill(int index)
    {
        // With skills A, one without data, and C, index 1 has to give C, which the second icon
        // shows.
        if (info?.Skills.Where(skill => skill.Data is not null).ElementAtOrDefault(index) is { } skill) SkillTipDialog.Show(skill);
    }
}
