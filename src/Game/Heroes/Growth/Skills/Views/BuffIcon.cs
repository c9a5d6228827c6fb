namespace GameUI;

using System.Globalization;
using System.Numerics;
using Engine;
using GameClient;

/// <summary>The picture of a buff with its level. Held, it says what the buff does.</summary>
public class BuffIcon : Component
{
    public const string ITEM_NAME = "UI/Item/BuffIcon";

    public Image imgIcon;

    /// <summary>A title's buff has no level to show.</summary>
    public Text? txtLevel;
    [Own] public CharacterSkillInfoButton tip;

    [State] public BuffInfo? Info { get; private set; }

    public void SetData(BuffInfo info)
    {
        Info = info;
        if (info.Data is { } skill) imgIcon.Show(skill.Icon);
        txtLevel.SetText(info.Level.ToString(CultureInfo.InvariantCulture));
        tip.SetData(info);
    }

    public static BuffIcon? Instantiate(SceneObject parent) => Instantiate(ITEM_NAME, parent);

    /// <summary>A copy of an icon, beside it.</summary>
    public static BuffIcon Instantiate(BuffIcon icon, Vector3 localPosition)
    {
        var copy = Templates.CopyInto(icon.Host, icon.Host.Parent!);
        copy.LocalPosition = localPosition;
        copy.LocalScale = Vector3.One;
        copy.Active = true;
        return copy.Get<BuffIcon>()!;
    }

    protected static BuffIcon? Instantiate(string path, SceneObject parent)
    {
        if (UResources.Load<SceneObject>(path) is not { } template) return null;
        var copy = Templates.CopyInto(template, parent);
        copy.LocalScale = Vector3.One;
        return copy.Get<BuffIcon>();
    }
}

/// <summary>The same for what a team's heroes do together.</summary>
public class ComboBuffIcon : BuffIcon
{
    public new const string ITEM_NAME = "UI/Item/ComboBuffIcon";

    public static new BuffIcon? Instantiate(SceneObject parent) => Instantiate(ITEM_NAME, parent);
}

/// <summary>The same for what a title gives, without a level.</summary>
public class TitleBuffIcon : BuffIcon
{
    public new const string ITEM_NAME = "UI/Item/TitleBuffIcon";

    public static new TitleBuffIcon? Instantiate(SceneObject parent) => Instantiate(ITEM_NAME, parent) as TitleBuffIcon;
}

/// <summary>A buff as an entry of a list.</summary>
public class BuffIconItem : BaseLoopListItem
{
    public BuffIcon Icon;

    public override void OnSetItemData(int index, object data)
    {
        base.OnSetItemData(index, data);
        if (data is BuffInfo info) Icon.SetData(info);
    }
}

/// <summary>Everything that strengthens a team, as a strip that can be folded away.</summary>
[UiElement]
public class BuffList : Component
{
    public SceneObject transformList, transformArrow, goBg;

    /// <summary>Forward, they fold the strip.</summary>
    public TweenPosition tweenPosition;
    public TweenCanvasGroupAlpha tweenCanvasGroupAlpha;
    public TweenRotation tweenRotation;

    [State] private TeamInfo? shownTeam;

    [State] public bool isOpen { get; private set; } = true;

    protected override void OnCreated() => this.ListenWhileAlive(OnVipLevelUp, EventEnum.Player_VIPLevelUp);

    public void OnVipLevelUp(EventEnum type, object?[] args) => RefreshBuffList();

    /// <summary>For another team than the idle level's.</summary>
    public void Show(TeamInfo team)
    {
        shownTeam = team;
        RefreshBuffList();
    }

    public void RefreshBuffList()
    {
        foreach (var old in transformList.Children.ToArray()) old.DestroyNow();
        foreach (var combo in Client.Skill.GetComboSkillList((shownTeam ?? Client.Campaign.Team)?.Heros) ?? [])
            ComboBuffIcon.Instantiate(transformList)?.SetData(combo.SkillInfo);
        foreach (var buff in Client.Me.VIPLevel.Data.Buffs) BuffIcon.Instantiate(transformList)?.SetData(buff);
        foreach (var buff in Client.Officer.GetNowOfficer()?.Buffs ?? []) BuffIcon.Instantiate(transformList)?.SetData(buff);
        if (Client.Officer.GetNowStamp()?.Buff is { } stamp) BuffIcon.Instantiate(transformList)?.SetData(stamp);
        transformArrow.Active = goBg.Active = transformList.Children.Count > 0;
        if (!isOpen) BtnClick();
    }

    public void BtnClick()
    {
        foreach (Tween tween in (Tween[])[tweenRotation, tweenPosition, tweenCanvasGroupAlpha])
            if (isOpen) tween.PlayForward();
            else tween.PlayReverse();
        isOpen = !isOpen;
    }
}
