/*
 * Dresses a character in the texture of his grade when he starts, and switches his weapon effects;
 * a later change of TextureIndex shows only after another InitTexture.
 */
using Engine;

[Record]
public class GradeTexture
{
    public int Grade;
    public Texture? Texture;
}

/// <summary>How a character looks.</summary>
public class CharacterRenderer : Component
{
    public Renderer MainRenderer;
    public GradeTexture[] characGradeTexture = [];

    /// <summary>Glows and sparks on his weapons.</summary>
    public SceneObject[] WeaponParties = [];

    /// <summary>The grade whose texture he wears.</summary>
    [State] public int TextureIndex;

    public bool ShowWeaponPartical
    {
        set
        {
            foreach (var effect in WeaponParties) effect.Active = value;
        }
    }

    protected override void OnStarted() => InitTexture();

    public void InitTexture()
    {
        // The first match wins, so grades must rise: with 1, 3, 5 and index 2, grade 3 is worn.
        if (characGradeTexture.Length > 1 && Array.Find(characGradeTexture, t => t.Grade >= TextureIndex) is { } worn)
            MainRenderer.Material.Texture = worn.Texture;
    }
}
