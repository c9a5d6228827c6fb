/*
 * Draws one hero onto a fixed set of icons: equipment, skills, talents, histories and mantras,
 * with his attributes and name as text. SetData gathers each list, Fill deals its entries out to
 * the icons, and Write and Note draw a single icon. ShowSkill later finds the tapped skill again
 * by its place among the icons.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>Everything about a hero, to be read only: somebody else's, or one of whom people talk.</summary>
public class HeroInfoDetailsDialog : DialogUI
{
    private const string Line = "<Color=#31637AFF>{0}</Color><Color=#31637AFF>{1}</Color><Color=green>{2}</Color>";

    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_HeroInfoDetails, [UIItemName.DIALOG_BACKGROUND, "UI/Dialog/Misc/HeroInfoDetailsDialog"]);

    public CommonHeroIconBase heroIcon;
    public Text txtAttr, txtName;

    /// <summary>By slot.</summary>
    public EquipSimplyItem[] Equips;
    public CommonItemIcon[] Skills, Talents, History, Mantra;
    private HeroInfo? info;

    public static void Show(HeroInfo heroInfo) => UI.Dialog.ShowUI<HeroInfoDetailsDialog>(ThisInfo, dialog => dialog.info = heroInfo);

    public override void SetData()
    {
        base.SetData();
        if ((info ??= CharacterBoard.ShowHeroInfo) is not { } hero) return;
        heroIcon.SetData(hero);
        var (own, added) = (hero.BaseAttrBuff, hero.PlusAttrBuff);
        txtAttr.Value = PrimaryAttr.ToString(Line, own.Attr, added.Attr) + ExtraBuff.ToString(Line, own.Buff, added.Buff);
        // A rating of 3 adds " + 3" to the name; at 0 the name stands alone.
        txtName.Value = hero.Data.Data.Name + (hero.Rating > 0 ? $" + {(int)hero.Rating}" : "");
        // The length of Equips sets the count, so hero.Equips needs an entry, if only null, for
        // each of them. An empty slot hides its icon.
        for (var slot = 0; slot < Equips.Length; slot++)
        {
            Equips[slot].Host.Active = hero.Equips[slot] is not null;
            Equips[slot].SetData(hero.Equips[slot]);
        }
        // Skills without data are left out, so the icons close up without gaps. ShowSkill has to
        // filter in the same way.
        Fill(Skills, [.. hero.Skills.Where(skill => skill.Data is not null)], (icon, skill) =>
        {
            Write(icon, skill.Data!.Icon, skill.Data.Name, SkillTexts.Frame("Frame_FG_Rating_", skill), skill.Unlocked);
            Note(icon, skill.Unlocked ? "已解锁" : "未解锁");
        });
        // The pattern drops talents whose Data is null as well as those marked as null talents.
        Fill(Talents, hero.Talents.FindAll(talent => talent.Data is { IsNullTalent: false }), (icon, talent) =>
            Write(icon, talent.Data!.Icon, talent.Data.Name, AtlasManager.GetSprite(UIData.RuneStoneFrameName + talent.Rating), talent.Unlocked));
        // OfType skips the null entries of Historys. A history whose Amount has no data gets the
        // frame of grade 0.
        Fill(History, [.. hero.Historys.OfType<HistoryInfo>()], (icon, history) =>
            Write(icon, history.Data.Icon, history.Data.Name, AtlasManager.GetSprite(UIData.RuneStoneFrameName + (history.Data.Amount.Data?.Grade ?? 0)),
                history.Equiped));
        Fill(Mantra, [.. hero.Mantras.Values], (icon, mantra) =>
        {
            Write(icon, null, mantra.Data.Name, null, true);
            Note(icon, $"Lv.{mantra.Level.Level}");
        });
    }

    private static void Note(CommonItemIcon icon, string text)
    {
        icon.goAmount.SetShown(true);
        if (icon.labAmount.Exists()) icon.labAmount.Value = text;
    }

    /// <summary>
    /// The icons set the limit: with 6 icons and 4 entries the last two are hidden, while entries
    /// beyond the icons aren't shown.
    /// </summary>
    private static void Fill<T>(CommonItemIcon[] icons, List<T> entries, Action<CommonItemIcon, T> write)
    {
        for (var i = 0; i < icons.Length; i++)
        {
            icons[i].Host.Active = i < entries.Count;
            if (i < entries.Count) write(icons[i], entries[i]);
        }
    }

    /// <summary>Grey for what he hasn't got yet.</summary>
    private static void Write(CommonItemIcon icon, SpriteData? picture, string name, Sprite? frame, bool isOpen)
    {
        // A null picture or frame leaves the sprite as it is; mantras, which pass neither, rely on
        // this.
        if (picture is not null) icon.sprIcon.ShowInFrame(picture);
        if (icon.sprFrame.Exists() && frame is not null) icon.sprFrame.Sprite = frame;
        UIGrey.SetGreyMaterail(icon.sprIcon, !isOpen);
        UIGrey.SetGreyMaterail(icon.sprFrame, !isOpen);
        if (icon.labName.Exists()) icon.labName.Value = name;
    }

    /// <summary>
    /// The index counts only skills with data, just as the icons were filled. Without a hero, or
    /// with an index out of range, nothing opens.
    /// </summary>
    public void ShowSkill(int index)
    {
        if (info?.Skills.Where(skill => skill.Data is not null).ElementAtOrDefault(index) is { } skill) SkillTipDialog.Show(skill);
    }
}
