/*
 * Draws a hero's special skill, and skills in general as icons. Whenever it is enabled, SkillPage
 * takes the hero from CharacterBoard, gives the present and the next grade to two
 * SpecialSkillDataUIItem cards, and lists the items that the step between them needs. Cards and
 * icons keep the data they were last given, so ResumItem can draw them again without a new
 * SetData.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>The special skill of the hero who is looked at: its grade, the next one, and what that takes.</summary>
[UiElement]
public class SkillPage : Component
{
    private const string Cost = "UI/Item/ItemAmountTipItem";

    public SpecialSkillDataUIItem NowData, NextData;

    /// <summary>What the next grade takes, with the place of its items.</summary>
    public SceneObject goTip, rtItemTipPos;

    protected override void OnEnabled() => SetData(CharacterBoard.ShowHeroInfo);

    public void SetData(HeroInfo? info)
    {
        // Without a hero, a special skill or its data, the page keeps whatever it showed before.
        if (info?.HeroSpecialSkill is not { Data: { } now } skill) return;
        NowData.SetData(now);
        var next = skill.NextData;
        // The last grade has no next one, so the second card and the cost disappear together.
        NextData.Host.Active = goTip.Active = next is not null;
        if (next is null) return;
        NextData.SetData(next);
        SetItemTip(now.NeedItems);
    }

    public void SetItemTip(List<ItemAmount> items)
    {
        // Places are added but not removed: with 2 places and 3 items one copy is made, and a
        // later list of 1 item hides the other two below.
        for (int i = rtItemTipPos.Children.Count; i < items.Count; i++)
        {
            // If the template can't be loaded, the method ends here and the existing places aren't
            // refilled.
            if (UResources.Load<SceneObject>(Cost) is not { } template) return;
            Templates.CopyInto(template, rtItemTipPos);
        }
        for (int i = 0; i < rtItemTipPos.Children.Count; i++)
        {
            var place = rtItemTipPos.Children[i];
            place.Active = i < items.Count;
            if (i < items.Count) place.Get<ItemAmountTipItem>()!.SetData(items[i]);
        }
    }
}

/// <summary>One grade of the special skill.</summary>
public class SpecialSkillDataUIItem : BaseItem
{
    private const string Line = "<Color=#053945FF>{0}</Color><Color=#359040FF>{1}</Color>";
    private const string PercentLine = "<Color=#053945FF>{0}</Color><Color=#359040FF>{1}%</Color>";

    public SceneObject[] goStars = [];
    public Text txtTitle, txtDescribe, txtAtt;
    [State] private HeroSpecialSkillData? data;

    public void SetData(HeroSpecialSkillData data)
    {
        this.data = data;
        RefreshData();
    }

    public override void ResumItem(Action? onDone = null)
    {
        base.ResumItem(onDone);
        RefreshData();
    }

    public void RefreshData()
    {
        // ResumItem may come before the first SetData, when there is nothing to draw yet.
        if (data is null) return;
        for (int i = 0; i < goStars.Length; i++) goStars[i].Active = i < data.Grade;
        txtTitle.Value = data.Name;
        txtDescribe.Value = data.Describe;
        // Flat bonuses come before percentages. If all four parts are empty, a fixed text says
        // that there is no bonus.
        var attributes = PrimaryAttr.ToString(Line, data.BaseAttr) + ExtraBuff.ToString(Line, data.BaseBuff)
            + PrimaryAttr.ToString(PercentLine, data.PercentAttr) + ExtraBuff.ToString(PercentLine, data.PercentBuff);
        txtAtt.Value = attributes.Length > 0 ? attributes.TrimEnd() : "无属性加成";
    }
}

/// <summary>A skill as a small picture with its name.</summary>
public class CommonSkillIcon : BaseItem
{
    public Image imgIcon, imgFrame;
    public Text txtName;
    [State] public SkillInfo? info { get; private set; }

    public void SetData(SkillInfo info)
    {
        this.info = info;
        ResumItem();
    }

    public override void ResumItem(Action? onDone = null)
    {
        if (info?.Data is { } data)
        {
            txtName.Value = data.Name;
            imgIcon.Show(data.Icon);
            imgFrame.Sprite = SkillTexts.Frame("Frame_FG_Hero_", info);
        }
        // Runs without data too, so that whoever waits for the drawing can go on.
        onDone?.Invoke();
    }
}

/// <summary>The same with a button, which whoever shows it labels.</summary>
public class UpGradeSkillItem : CommonSkillIcon
{
    public Button btn;

    public void SetButton(string txt, bool interactable, bool gary)
    {
        // The two flags are independent: gary only changes how the picture looks, so a grey button
        // can still be pressed.
        btn.Interactable = interactable;
        UIGrey.SetGreyMaterail(btn.Get<Image>(), gary);
        if (btn.GetBelow<Text>() is { } label) label.Value = txt;
    }
}
