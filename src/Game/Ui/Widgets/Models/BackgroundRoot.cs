namespace GameUI;

using System.Numerics;
using Engine;

/// <summary>Leads talks to the stages of their speakers.</summary>
public class BackgroundRoot : Component
{
    public static BackgroundRoot? instance => Newest.Of<BackgroundRoot>();

    /// <summary>For a speaker on the left, then for one on the right, then for the ring quest's traveller.</summary>
    public PortraitShow[] portraitShow = [];
    public SceneObject? celebrateEffect;

    public void ShowCelebrateEffect(bool isShow) => celebrateEffect.SetShown(isShow);
}

/// <summary>Where a speaker stands while his side of a talk shows him. Known speakers wait there, hidden.</summary>
public class PortraitShow : Component
{
    private readonly Dictionary<string, CharacterUIShow?> models = [];

    public Camera portraitCamera;
    public SceneObject portraitPos;
    public Vector3 iniPos = new(0, 4, 18);

    public void IniCameraPos() => portraitCamera.Host.LocalPosition = iniPos;
    public void SetCameraPos(float x, float y, float z) => portraitCamera.Host.LocalPosition = new(x, y, z);
    public void SetTexture(RenderTexture? texture) => portraitCamera.target = texture;
    public void SetPortraitAngle(float x, float y, float z) => portraitPos.Angles = new(x, y, z);

    /// <summary>Turns the speaker's place.</summary>
    public void SetPortraitPos(float x, float y, float z) => portraitPos.LocalAngles = new(x, y, z);

    public void Show() => portraitCamera.Host.Active = true;

    public void Hide() => portraitCamera.SetShown(false);

    /// <summary>Hides everybody, also whom another talk has left there.</summary>
    internal void Clear()
    {
        foreach (var model in models.Values)
            if (model.Exists()) model.Host.Active = false;
    }

    /// <summary>Hides everybody and brings the model of that name. Null when there is none.</summary>
    internal CharacterUIShow? Bring(string name)
    {
        // A talk takes its last speaker with it; those who waited for their turn go with him.
        bool isOver = models.Values.Any(static model => !model.Exists());
        Clear();
        if (isOver)
        {
            foreach (var model in models.Values)
                if (model.Exists()) model.Host.DestroyNow();
            models.Clear();
        }
        if (!models.TryGetValue(name, out var speaker)) models[name] = speaker = UIInterface.ShowUIHero(name, showWeaponPartical: false);
        return speaker;
    }
}
