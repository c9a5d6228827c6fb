using Engine;
using GameClient;
using GameUI;

/// <summary>A bar of health, with a pale band that trails behind what was lost.</summary>
public class HUDProgressBase : Component
{
    private const float TrailShare = 0.15f, Unread = -1;

    public static readonly Color Red = new(1, 0, 0), Green = new(0, 1, 0), Blue = new(0.27f, 0.729412f, 1);

    /// <summary>What is hidden while the health rests, if <see cref="isNeedHided"/>.</summary>
    public SceneObject? hud;

    /// <summary>A bar on a card has none.</summary>
    [Own] public UIFollowTarget? followTargetCom;
    public bool isNeedHided;
    public float ShowTime = 0.5f;
    public Slider ForeSlider, CenterSlider;
    public Text? valueLabel;
    public Image? iconCareer;

    [State] public CharacterHealth? characterHealth;
    [State] private float lastRecordHp = Unread;
    [State] private Countdown show;

    protected override void OnStarted() => Follow(characterHealth);

    /// <summary>Begins anew with the health of a character.</summary>
    public virtual void Follow(CharacterHealth? health)
    {
        characterHealth = health;
        lastRecordHp = Unread;
        ForeSlider.Value = CenterSlider.Value = 1;
        hud.SetShown(!isNeedHided);
    }

    public void InitHeroInfo(HeroInfo heroInfo) => iconCareer.Show(heroInfo.Data.Data.Career?.Icon);

    public virtual void ChangeProgressColor(Color color) => ForeSlider.GetBelow<Image>(hiddenToo: true)!.Color = color;

    protected override void OnFrame()
    {
        if (characterHealth is null) return;
        float hp = characterHealth.HP;
        if (hp != lastRecordHp) ShowChange(hp, characterHealth.HPMax);
        CenterSlider.Value = Smoothing.Towards(CenterSlider.Value + (ForeSlider.Value - CenterSlider.Value) * TrailShare, ForeSlider.Value, 1e-5f);

        if (!isNeedHided || hud is not { Active: true }) return;
        if (hp <= 0) Host.Active = false;
        else if (show.IsDue()) hud.Active = false;
    }

    private void ShowChange(float hp, float most)
    {
        ForeSlider.Value = hp / most;
        if (valueLabel is not null) valueLabel.Value = $"{hp:0}/{most:0}";
        show = new(ShowTime);
        if (isNeedHided && lastRecordHp != Unread) hud.SetShown(true);
        lastRecordHp = hp;
    }
}

/// <summary>The bar of a hero, which can carry his player's name and a count of kills.</summary>
public class HUDCharacterProgress : HUDProgressBase
{
    public Text NickNameLabel, KillCountLable;

    public override void ChangeProgressColor(Color color)
    {
        base.ChangeProgressColor(color);
        NickNameLabel.Color = color;
    }

    public void InitName(string name)
    {
        NickNameLabel.Value = name;
        NickNameLabel.Host.Active = name.Length > 0;
    }

    public void SetKillCount(int killCount)
    {
        KillCountLable.Host.Active = killCount >= 1;
        if (killCount >= 1) KillCountLable.Value = killCount + "杀";
    }
}
