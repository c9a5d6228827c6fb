using Engine;

/// <summary>The light around a hero's picture, from grade 3 on.</summary>
[UiElement]
public class HeroIconGradeEffect : Component
{
    private const int Lowest = 3, Highest = 5;

    /// <summary>Flames of the two highest grades.</summary>
    public SceneObject[] Fires = [];

    /// <summary>Running frames of all three.</summary>
    public SceneObject[] RunEffs = [];

    public static bool Shows(int grade) => grade is >= Lowest and <= Highest;

    public void SetHeroData(int Grade, Graphic icon)
    {
        icon.Material = null;
        for (int i = 0; i < RunEffs.Length; i++) RunEffs[i].Active = i == Grade - Lowest;
        for (int i = 0; i < Fires.Length; i++) Fires[i].Active = i == Grade - Lowest - 1;
    }
}
