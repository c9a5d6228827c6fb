using System.Numerics;
using Engine;
using GameClient;
using GameUI;

/// <summary>
/// The stage on which screens show a hero. Its camera draws into the picture of the screen that asked last; while nobody
/// looks, nothing of it is there.
/// </summary>
public class CharacterShow : Component
{
    private readonly Dictionary<CareerType, Texture?> heroBgs = [];

    public Camera characterCamera;

    /// <summary>Where the hero stands; it is turned with him.</summary>
    public SceneObject characterPos;
    public SceneObject? goBackGround;

    /// <summary>The camera's place for heroes that don't name one.</summary>
    public Vector3 iniPos = new(0, 1.1f, 11.5f);

    public static CharacterShow? Instance => Newest.Of<CharacterShow>();

    public void SetCameraPos(float x, float y, float z) => characterCamera.Host.LocalPosition = new(x, y, z);
    public void IniCameraPos() => characterCamera.Host.LocalPosition = iniPos;

    public void SetBGPos(float x, float y, float z)
    {
        if (goBackGround.Exists()) goBackGround.LocalPosition = new(x, y, z);
    }

    public void SetTexture(RenderTexture texture) => characterCamera.target = texture;

    public void Show()
    {
        goBackGround.SetShown(true);
        characterCamera.Host.Active = true;
        if (CharacterBoard.ShowHeroInfo?.Data.Data.Career is not { } career) return;
        if (!heroBgs.TryGetValue(career.CareerType, out var picture)) heroBgs[career.CareerType] = picture = Load(career.CareerType);
        if (goBackGround?.GetBelow<PotSprite>() is { } sprite) sprite.texture = picture;
    }

    private static Texture? Load(CareerType career)
    {
        int number = career switch { CareerType.PAttack => 0, CareerType.MAttack => 1, _ => 2 };
        var picture = UResources.Load<Texture>("HeroBg/HeroBg_" + number);
        if (picture is null) Log.Error("Null HeroBackGround Picture");
        return picture;
    }

    public void Hide()
    {
        goBackGround.SetShown(false);
        characterCamera.SetShown(false);
    }
}
