namespace GameUI;

using System.Numerics;
using Engine;
using GameClient;
using NorPlugin.Focus;

/// <summary>Says what a skill does, beside whatever asked for it.</summary>
public class SkillInfoTip : TipUI
{
    /// <summary>How far the box may go to either side in the world, upright and on television, so that it stays on the screen.</summary>
    private const float Margin = 0.25f, TvMargin = 1.45f;

    public const string ITEM_NAME = "UI/Tip/SkillInfoTip";
    public static readonly BaseUIInfo ThisInfo = new(UIType.Tip_SkillInfo, [ITEM_NAME]);

    public Text labDescribe;
    public SceneObject pos, box;

    public static void Show(BuffInfo ShowSkillInfo, SceneObject ShowTipInfoPos) => Show(ShowSkillInfo.GetDescription(), ShowTipInfoPos);
    public static void Show(string ShowDesc, SceneObject ShowTipInfoPos) => UI.Tip.ShowUI<SkillInfoTip>(ThisInfo, tip => tip.SetData(ShowDesc, ShowTipInfoPos));
    public static void Close() => UI.Tip.CloseUI<SkillInfoTip>(ThisInfo);

    public void SetData(string desc, SceneObject pos)
    {
        var limit = Client.Config.IsTVMode ? TvMargin : Margin;
        this.pos.Position = pos.Position with { X = Math.Clamp(pos.Position.X, -limit, limit) };
        // Near the sides of a television the box leans towards the middle, or it would still reach beyond them.
        if (Client.Config.IsTVMode) box.Rect!.Pivot = new(0.5f + this.pos.Position.X / limit / 4, 0);
        labDescribe.Value = desc;
    }
}

/// <summary>Explains a skill or buff for as long as a finger rests on it, or the focus of a remote control.</summary>
[UiElement]
public class CharacterSkillInfoButton : Component, IPointerDown, IPointerUp
{
    /// <summary>Where the box stands; the element itself when nothing is named.</summary>
    public SceneObject? tipPos;
    [State] public BuffInfo? info { get; private set; }
    [State] private bool isOpen;
    [State] private string? text;

    /// <summary>For what is no buff, but can be explained alike.</summary>
    public void SetText(string text)
    {
        SetData(null);
        this.text = text;
    }

    public void SetData(BuffInfo? info)
    {
        this.info = info;
        text = null;
        if (!FocusManager.Ins.Enable || this.Get<FocusItem>() is not { } focus) return;
        focus.OnGetFocus = Open;
        focus.OnLoseFocus = Close;
    }

    public void OnPointerDown(PointerEvent e) => Open();
    public void OnPointerUp(PointerEvent e) => Close();

    private void Open()
    {
        if (isOpen || (info?.Data is null ? text : info.GetDescription()) is not { } words) return;
        isOpen = true;
        SkillInfoTip.Show(words, tipPos ?? Host);
    }

    private void Close()
    {
        if (isOpen) SkillInfoTip.Close();
        isOpen = false;
    }

    /// <summary>A hidden element isn't told that the finger was lifted, so the tip would stay.</summary>
    protected override void OnDisabled() => Close();
}

/// <summary>A hero's skill with all that there is to say.</summary>
public class SkillTipDialog : DialogUI
{
    public const string ITEM_NAME = "UI/Dialog/Character/SkillTipDialog";
    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_SkillTip, [UIItemName.DIALOG_BACKGROUND, ITEM_NAME]);

    public Image imgSkillFrame, imgSkillIcon;
    public Text txtDescribe, txtName, txtSkillType, txtCDTime;
    private SkillInfo? info;

    public static void Show(SkillInfo skillInfo) => UI.Dialog.ShowUI<SkillTipDialog>(ThisInfo, dialog => dialog.info = skillInfo);

    // Opened by name, it explains the first skill of whoever is looked at.
    public override void SetData() => SetData(info ?? CharacterBoard.ShowHeroInfo?.Skills.FirstOrDefault());

    public void SetData(SkillInfo? info)
    {
        if (info?.Data is not { } data) return;
        imgSkillIcon.Show(data.Icon);
        imgSkillFrame.Sprite = SkillTexts.Frame("Frame_FG_Hero_", info);
        txtDescribe.Value = info.GetDescription();
        txtName.Value = data.Name;
        txtCDTime.Value = SkillTexts.CDTime(info);
        txtSkillType.Value = SkillTexts.Kind(data);
    }
}
