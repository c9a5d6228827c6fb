namespace GameUI;

using System.Numerics;
using Engine;
using Game;
using GameClient;

public enum SkillType { Normal, Artifact }

/// <summary>
/// Shows how long a skill still rests, and casts it: a tap at the hero's opponent, a drag off the button at the point where the finger lifts.
/// Dragging back onto the button takes it back.
/// </summary>
[UiElement]
public class SkillButton : Component, IPointerDown, IPointerUp, IPointerEnter, IPointerExit, IPointerClick
{
    /// <summary>A rest of more seconds than this is one for good, and has no number.</summary>
    private const float LongestShown = 1000;

    /// <summary>Dims the picture, so that the seconds can be read on it.</summary>
    private static readonly Color Resting = new(0.42f, 0.42f, 0.42f);

    public int skillIndex, heroIndex;
    public SkillType whoSkill;
    public Image cdTag;
    public Text cdTimeLabel;
    [Own] public CanvasGroup canGroup;

    /// <summary>Shown from an aimed cast until the hero is done with it.</summary>
    public Image? lockTag;

    /// <summary>A flash at the end of a rest, and the glow of a skill that is ready.</summary>
    public SceneObject? goSkillLight, goCDOverLight;
    public Image? IconControled, imgIcon;

    /// <summary>The artifact whose skill it is.</summary>
    public CommonArtifactIcon? artifactIcon;

    /// <summary>Shown while a passive skill works.</summary>
    public SceneObject? passiveEffect;

    /// <summary>Seconds of a whole rest, and those left of it.</summary>
    [State] public float cdTime, mCDTime;
    [State] private bool isDied, _pressing, _neverOut;

    /// <summary>A press ends in a release and then a click; only a click without one, as a remote control sends it, casts by itself.</summary>
    [State] private long releaseFrame = -1;

    /// <summary>What the label shows, in tenths of a second; below 0 for nothing.</summary>
    [State] private int shownTenths = -1;

    [State]
    public CharacterSkillSlot? skillInfo
    {
        get;
        set
        {
            field = value;
            canGroup.interactable = true;
            passiveEffect.SetShown(false);
            if (value?.clientInfo?.Data is { } skill) imgIcon.Show(skill.Icon);
        }
    }

    private bool IsBusy => lockTag is { Host.Active: true };
    private bool TakesPresses => !isDied && !IsBusy && skillInfo is { currentCD: <= 0 };
    private Hero? Caster => Hero.HeroList.ElementAtOrDefault(heroIndex) is var hero && hero.Exists() ? hero : null;

    protected override void OnStarted()
    {
        UnlockSkill();
        ChangeControled();
    }

    protected override void OnDisabled() => EndPress();

    public void ChangeControled() => IconControled.SetShown(whoSkill == SkillType.Normal && Caster is { isControled: true });

    /// <summary>Without a skill there is no button.</summary>
    public void ShowArtifact(CharacterSkillSlot? skill, ArtifactInfo? artifact)
    {
        Host.Active = skill is not null;
        skillInfo = skill;
        artifactIcon?.SetData(artifact);
    }

    public void UnlockSkill() => lockTag.SetShown(false);

    public void ThisDied()
    {
        isDied = true;
        SetSkillActive(false);
    }

    public void SetSkillActive(bool active)
    {
        if (active) isDied = false;
        else skillInfo = null;
        canGroup.interactable = active;
    }

    protected override void OnFrame()
    {
        UpdateCD();
        goCDOverLight.SetShown(TakesPresses && skillInfo is { unlocked: true, isPassive: false });
        if (_pressing && whoSkill == SkillType.Normal && skillInfo is { isPassive: false }) UIInterface.PrepareSkill(heroIndex, skillIndex);
    }

    private void UpdateCD()
    {
        if (skillInfo is not { } slot)
        {
            ShowRest(0, 0);
            return;
        }
        // A hero counts his own skills down; an artifact has only its button.
        bool isRunningArtifact = whoSkill == SkillType.Artifact && GameManager.ins is { NotInBattle: false, gameIsOver: false, holdGame: false };
        if (isRunningArtifact) slot.UpdateCd(null);
        if (slot.isPassive) passiveEffect.SetShown(slot.isActive);
        if (mCDTime > 0 && slot.currentCD <= 0) goSkillLight.SetShown(true);
        ShowRest(slot.currentCD, slot.CD);
        if (isRunningArtifact && mCDTime <= 0 && GameManager.ins.AutoUseSkill) ReleaseSkill();
    }

    private void ShowRest(float left, float whole)
    {
        mCDTime = left;
        cdTime = whole;
        cdTag.FillAmount = left <= 0 ? 0 : left < whole ? left / whole : 1;
        imgIcon?.Color = left > 0 ? Resting : Color.White;
        int tenths = left is <= 0 or > LongestShown ? -1 : left <= 1 ? (int)MathF.Round(left * 10) : (int)MathF.Ceiling(left) * 10;
        if (tenths == shownTenths) return;
        shownTenths = tenths;
        cdTimeLabel.Value = tenths < 0 ? "" : tenths <= 10 ? $"{tenths / 10}.{tenths % 10}" : $"{tenths / 10}";
    }

    public void OnPointerDown(PointerEvent e) => _pressing = _neverOut = TakesPresses;

    public void OnPointerExit(PointerEvent e)
    {
        if (!_pressing) return;
        _neverOut = false;
        UIInterface.OnRuneOut();
    }

    public void OnPointerEnter(PointerEvent e)
    {
        if (_pressing) UIInterface.OnRuneIn();
    }

    public void OnPointerUp(PointerEvent e)
    {
        releaseFrame = Clock.Frame;
        if (_pressing && TakesPresses)
        {
            if (_neverOut || whoSkill == SkillType.Artifact || skillInfo!.skillObject?.runeInfo.runeType is null or SkillRuneType.None) ReleaseSkill();
            else if (UIInterface.ReleaseSkill(heroIndex, skillIndex)) lockTag.SetShown(true);
        }
        EndPress();
    }

    public void OnPointerClick(PointerEvent e)
    {
        if (releaseFrame != Clock.Frame && TakesPresses) ReleaseSkill();
    }

    private void EndPress()
    {
        if (_pressing) UIInterface.OnRuneIn();
        _pressing = false;
    }

    /// <summary>Casts without aiming: at the hero's opponent, or else at the nearest enemy. He runs up to one whom the skill wouldn't reach.</summary>
    public void ReleaseSkill()
    {
        if (skillInfo is not { } slot) return;
        if (slot.isPassive) TextTip.Show(slot.isActive ? "被动技能，已开启" : "被动技能，未开启");
        else if (whoSkill == SkillType.Artifact) UIInterface.ReleaseArtifactSkill(slot);
        else if (slot.Useable && Caster is { } hero)
        {
            var opponent = hero.characterAttack.attackTarget;
            if ((opponent.Exists() ? opponent : CharacterManager.FindNearstEneny(hero)) is not { } target) return;
            bool mustRun = slot.skillObject?.Strikes(Vector3.Distance(hero.Position, target.Position)) == false;
            hero.characterSkill.Order(skillIndex, target.Position, mustRun, () => GameModeBase.gameUIInterface?.UnlockSkill(heroIndex));
        }
    }
}
