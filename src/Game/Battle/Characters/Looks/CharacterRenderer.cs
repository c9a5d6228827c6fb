using System.Numerics;
using Engine;
using GameClient;

[Record]
public class GradeTexture
{
    public int Grade;
    public Texture? Texture;
}

/// <summary>How a character looks: the materials of his body and weapons, and the flash and flinch when he is hit.</summary>
public class CharacterRenderer : CharacterCom
{
    private const float FlashTime = 0.05f;

    public Renderer MainRenderer;

    /// <summary>Only for weapons that aren't part of the figure.</summary>
    public Renderer? WeaponRenderer, ViceWeaponRenderer;

    /// <summary>Moves the body, while the character keeps his place.</summary>
    public SceneObject BodyScale;

    /// <summary>How far forward the body is over a flinch. A lunge goes the other way.</summary>
    public Curve HurtAnimCurve = new();
    public float HurtAnimTime = 0.1f;

    /// <summary>Least seconds between two flashes, for somebody whom many strike at once.</summary>
    public float FlashRest;

    /// <summary>For skills that go off at his death.</summary>
    public Renderer[] ShouldHideOnDeath = [];

    /// <summary>Glows and sparks on his weapons.</summary>
    public SceneObject[] WeaponParties = [];
    public GradeTexture[] characGradeTexture = [], weaponGradeTexture = [];
    public List<Material> _normalMat = [], _playerMat = [], _selectedMat = [], _hurtMat = [], _goldMat = [];

    /// <summary>The usual one, then the special one.</summary>
    public List<Material> _weaponMaterials = [], _viceWeaponMaterials = [];

    /// <summary>Other looks of his body, worn by turns.</summary>
    public List<Material> _skins = [];

    /// <summary>The grade whose texture he wears.</summary>
    [State] public int TextureIndex;
    [State] public Vector3 OriginBodyPos;

    [State] private float _hurtAnimTimer = float.PositiveInfinity;
    [State] private double nextFlash;
    [State] private Countdown flash;
    [State] private int hitInFrame = -1, skin;

    public bool ShowWeaponPartical
    {
        set
        {
            foreach (var effect in WeaponParties) effect.Active = value;
        }
    }

    private List<Material>[] BodySets => [_normalMat, _playerMat, _hurtMat, _goldMat, _selectedMat];

    protected override void OnCreated()
    {
        base.OnCreated();
        OriginBodyPos = BodyScale.LocalPosition;
        foreach (var set in BodySets.Append(_weaponMaterials))
            for (int i = 0; i < set.Count; i++) set[i] = set[i].Copy();
    }

    protected override void OnStarted() => InitTexture();

    public override void OnApplyHeroInfo(HeroInfo heroInfo, bool applyIntensity) => TextureIndex = heroInfo.Data.Data.InitRank;

    public void InitTexture()
    {
        Dress(BodySets.SelectMany(set => set), characGradeTexture);
        Dress(_weaponMaterials, weaponGradeTexture);
        SetAsNormal();
        SetNormalWeapon();
    }

    private void Dress(IEnumerable<Material> materials, GradeTexture[] grades)
    {
        if (grades.Length <= 1 || Array.Find(grades, t => t.Grade >= TextureIndex) is not { } worn) return;
        foreach (var material in materials) material.Texture = worn.Texture;
    }

    public void Select(bool selected) => MainRenderer.Materials = selected ? _selectedMat : _normalMat;
    public void SetAsPlayer() => MainRenderer.Materials = _playerMat;
    public void SetAsNormal(int index = 0) => MainRenderer.Materials = _normalMat;
    public void SetAsGold() => MainRenderer.Materials = _goldMat;

    public void SetAsBlink()
    {
        if (_hurtMat.Count == 0) this.LogError("hurt blink materail is null or length =0");
        else MainRenderer.Materials = _hurtMat;
    }

    public void SetAsNext()
    {
        if (_skins.Count <= 1) return;
        skin = (skin + 1) % _skins.Count;
        _normalMat = [_skins[skin].Copy()];
        SetAsNormal();
    }

    public void SetNormalBody() => SetAsNormal();
    public void SetSpecialBody(Material? material) => Wear(MainRenderer, material);
    public void SetNormalWeapon() => Wear(WeaponRenderer, _weaponMaterials.ElementAtOrDefault(0));
    public void SetSpecialWeapon(Material? material = null) => Wear(WeaponRenderer, material ?? _weaponMaterials.ElementAtOrDefault(1));
    public void SetNormalViceWeapon() => Wear(ViceWeaponRenderer, _viceWeaponMaterials.ElementAtOrDefault(0));
    public void SetSpecialViceWeapon(Material? material = null) => Wear(ViceWeaponRenderer, material ?? _viceWeaponMaterials.ElementAtOrDefault(1));

    /// <summary>Each call ends by itself, also when a later one still has time left.</summary>
    public void SetSpecialBodyWithTimeLimit(float time, Material? material)
    {
        SetSpecialBody(material);
        this.Delay(SetNormalBody, time);
    }

    public void SetSpecialWeaponWithTimeLimit(float time, Material? material = null)
    {
        SetSpecialWeapon(material);
        this.Delay(SetNormalWeapon, time);
    }

    public void SetSpecialViceWeaponWithTimeLimit(float time, Material? material = null)
    {
        SetSpecialViceWeapon(material);
        this.Delay(SetNormalViceWeapon, time);
    }

    private static void Wear(Renderer? part, Material? material)
    {
        if (material is not null) part?.Material = material;
    }

    /// <summary>He flashes and flinches in the next frame. A blow of the led hero shakes the picture.</summary>
    public void HurtBlink(float damage, CharacterCom? murderer, bool critical, IReadOnlyDictionary<string, object>? args)
    {
        if (!IsEnabled || !Host.ActiveInTree) return;
        if (murderer is not null && murderer.c == Hero.currentControledHero?.c) CameraShake.Shake(3, Vector3.One, Vector3.Zero, 0.02f, 50, 0.5f);
        // A handler may have turned the hit into a heal.
        if (Client.Game.Mode == GameMode.Tutorial || damage < 0 || Clock.GameTime < nextFlash) return;
        SetAsNormal();
        hitInFrame = Clock.Frame;
        flash = default;
        nextFlash = Clock.GameTime + FlashRest;
    }

    /// <summary>Moves the body forward from its usual place.</summary>
    public void ShiftBody(float forward) => BodyScale.SetLocalPositionZ(OriginBodyPos.Z + forward);

    protected override void OnFrame()
    {
        if (flash.IsDue()) SetAsNormal();
        if (hitInFrame >= 0 && hitInFrame != Clock.Frame)
        {
            SetAsBlink();
            hitInFrame = -1;
            flash = new(FlashTime);
            _hurtAnimTimer = 0;
        }
        if (_hurtAnimTimer >= HurtAnimTime) return;
        _hurtAnimTimer += Clock.Delta;
        ShiftBody(HurtAnimCurve.At(_hurtAnimTimer / HurtAnimTime));
    }
}
