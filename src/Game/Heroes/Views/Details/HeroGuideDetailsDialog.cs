/*
 * Fills a handbook entry for one hero: icon, people, own attributes, story, sources of his soul
 * stones, and skills. Show stores the hero and SetData paints him; without a hero it stops after
 * the base call. OnSkillsClick looks up the tapped skill in the same hero.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>What a hero of the handbook would be like, and where his soul stones come from.</summary>
public class HeroGuideDetailsDialog : DialogUI
{
    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_HeroGuideDetails,
        [UIItemName.DIALOG_BACKGROUND, "UI/Dialog/Character/HeroGuideDetailsDialog"])
    { IsNotCloseClear = true };

    public CommonHeroIconBase heroIcon;
    public Text txtName, txtStory;
    public ValueTable attributes;
    public CommonItemIcon[] Skills;
    public GetWayContent getWay;
    public Image imgEthinc;
    private HeroInfo? info;

    public static void Show(HeroInfo hero) => UI.Dialog.ShowUI<HeroGuideDetailsDialog>(ThisInfo, dialog => dialog.info = hero);

    public override void SetData()
    {
        base.SetData();
        if (info is not { Data: var data } hero) return;
        heroIcon.SetData(hero);
        imgEthinc.Sprite = AtlasManager.GetSprite($"Icon_Ethnic_{(int)data.Ethnic}");
        attributes.Show(AttrRows.Own(hero));
        // The suffix appears from rating 1 on: rating 3 gives the name with + 3, rating 0 the bare
        // name.
        txtName.Value = data.Data.Name + (hero.Rating > 0 ? $" + {(int)hero.Rating}" : "");
        txtStory.Value = data.Data.Story;
        getWay.SetData(data.Data.SoulStone?.GetWayInfo.GetWayList);
        for (int i = 0; i < Skills.Length; i++)
        {
            var skill = hero.Skills.ElementAtOrDefault(i);
            // Icons and skills share one index, gaps included: a skill without data hides its icon
            // but doesn't move the next one up, so OnSkillsClick can use the icon's index as it
            // is.
            Skills[i].Host.Active = skill?.Data is not null;
            if (skill?.Data is not { } row) continue;
            Skills[i].sprIcon.Show(row.Icon);
            if (Skills[i].sprFrame is { } frame) frame.Sprite = SkillTexts.Frame("Frame_FG_Rating_", skill);
            if (Skills[i].labName is { } name) name.Value = row.Name;
        }
    }

    public void OnSkillsClick(int index)
    {
        if (info?.Skills.ElementAtOrDefault(index) is { Data: not null } skill) SkillTipDialog.Show(skill);
    }
}
