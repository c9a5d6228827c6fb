namespace GameUI;

using System.Numerics;
using Engine;
using GameClient;

/// <summary>The card of a hero of the team. In a fight it shows his health, otherwise it leads to him; either way it shows the skills he casts.</summary>
public class AdventureHeroItem : Component, IPointerClick
{
    private const string Vacant = "待上阵";
    private const float SkillSeconds = 1.2f, TrailShare = 0.15f;

    public CommonHeroIconBase heroIconBase;
    public Image imgFrame, skillIcon;
    public CommonRedPoint redPoint;
    public Text txtHeroName;
    public SceneObject goNoHero, goHero, goSkill, goStar, goSlider, goDie;

    /// <summary>Marks the hero whom the player leads, where no skill button does.</summary>
    public SceneObject? goLed;
    public Slider foreSlider, centerSlider;

    /// <summary>They bring the picture of a skill in.</summary>
    public TweenScale tweenScale;
    public TweenRotation tweenRotation;
    public TweenCanvasGroupAlpha tweenAlpha;

    [State] private HeroInfo? heroInfo;
    [State] private bool isFightBoss, canAdd;

    /// <summary>He himself, while he is on the field.</summary>
    [State] public Hero? hero { get; private set; }

    /// <param name="canAdd">Empty, it leads to the team's set-up.</param>
    public void SetData(HeroInfo? info, bool canAdd) => Show(info, canAdd, isFight: false);

    public void SetFightData(HeroInfo? info) => Show(info, canAdd: false, isFight: true);

    private void Show(HeroInfo? info, bool canAdd, bool isFight)
    {
        heroInfo = info;
        hero = null;
        this.canAdd = canAdd;
        isFightBoss = isFight;
        bool isFilled = info is not null;
        goHero.Active = isFilled;
        goNoHero.Active = !isFilled && canAdd;
        goSlider.Active = isFilled && isFight;
        goSkill.Active = goDie.Active = false;
        goLed.SetShown(false);
        txtHeroName.Host.Active = !goSlider.Active;
        txtHeroName.Value = info?.Data.NameColored ?? Vacant;
        foreSlider.Value = centerSlider.Value = 1;
        redPoint.SetData(isFight ? null : info?.NotifyMark);
        heroIconBase.SetData(info);
        if (info is not null) imgFrame.Sprite = CardFor(info.GetIcon().Frame);
    }

    /// <summary>Frames of icons are numbered from 0, those of cards from 1.</summary>
    private static Sprite? CardFor(SpriteData frame) =>
        Sprites.Find($"card-frame-{Math.Clamp(char.GetNumericValue(IconPictures.Find(frame)!.Name[^1]) + 1, 1, 6)}");

    protected override void OnFrame()
    {
        if (heroInfo is null || !hero.Exists() && !FindHero(heroInfo.Data.ID) || !isFightBoss) return;
        var health = hero!.characterHealth;
        goLed.SetShown(hero.isControled && health.isAlive);
        if (health.HP <= 0)
        {
            HeroDie();
            return;
        }
        goDie.Active = false;
        foreSlider.Value = health.HP / health.HPMax;
        centerSlider.Value = Smoothing.Towards(Smoothing.Blend(centerSlider.Value, foreSlider.Value, TrailShare), foreSlider.Value, 1e-5f);
    }

    /// <summary>A card that is shown again takes its hero's skills back from the card that was shown meanwhile.</summary>
    protected override void OnEnabled() => hero = null;

    /// <summary>Asked until he is there: boards open before their scenes.</summary>
    private bool FindHero(int id)
    {
        foreach (var candidate in Hero.HeroList)
            if (candidate.Exists() && candidate.info.Data.ID == id)
            {
                hero = candidate;
                hero.characterSkill.OnActionUseSkill = SetSkill;
                return true;
            }
        return false;
    }

    public void SetSkill(CharacterSkillSlot slot)
    {
        if (!this.Exists() || !Host.ActiveInTree) return;
        skillIcon.Show(slot.clientInfo?.Data?.Icon);
        goSkill.Active = true;
        goStar.Active = false;
        foreach (var tween in (ReadOnlySpan<Tween>)[tweenScale, tweenAlpha, tweenRotation])
        {
            tween.PlayForward();
            tween.ResetToBeginning();
        }
        this.Delay(SkillEnd, SkillSeconds);
    }

    /// <summary>The picture has grown to its size.</summary>
    public void SetEffect() => goStar.Active = true;

    public void SkillEnd() => tweenAlpha.PlayReverse();

    public void OnSkillFaded()
    {
        if (!tweenAlpha.IsForward)
        {
            goSkill.Active = false;
            goStar.Active = false;
            goSkill.LocalScale = Vector3.Zero;
        }
    }

    public void HeroDie()
    {
        goDie.Active = true;
        foreSlider.Value = 0;
        centerSlider.Value = 0;
    }

    public void OnPointerClick(PointerEvent e)
    {
        if (isFightBoss) return;
        if (heroInfo is not null) CharacterBoard.Show(heroInfo, 0, false);
        else if (canAdd) CampaignPreparation.Open();
    }
}
