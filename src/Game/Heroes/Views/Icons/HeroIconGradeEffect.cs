using Engine;
using GameUI;

/// <summary>The light around a hero's picture, from grade 3 on.</summary>
[UiElement]
public class HeroIconGradeEffect : Component
{
    private const int Lowest = 3, Highest = 5;

    /// <summary>Flames of the two highest grades.</summary>
    public SceneObject[] Fires = [];

    /// <summary>Running frames of all three.</summary>
    public SceneObject[] RunEffs = [];
    [Own] public HeroIconHairDissolveEffect hairDiss;

    public static bool Shows(int grade) => grade is >= Lowest and <= Highest;

    /// <summary>The colour of the names of a grade.</summary>
    public static Color GetColor(int grade) =>
        Color.Parse(grade switch { 1 => "#CDFBFA", 2 => "#6FDD4C", 3 => "#00E5FF", 4 => "#DF55FF", 5 => "#FFEE00", 6 => "#FF2020", _ => "#FFFFFF" });

    /// <summary>Tone and shadow follow the ground that the name stands on.</summary>
    public static void SetNameColor(int grade, Text? name)
    {
        if (name.Exists()) name.Color = GetColor(grade);
    }

    public void SetHeroData(int Grade, Graphic icon)
    {
        for (int i = 0; i < RunEffs.Length; i++) RunEffs[i].Active = i == Grade - Lowest;
        for (int i = 0; i < Fires.Length; i++) Fires[i].Active = i == Grade - Lowest - 1;
        hairDiss.IsEnabled = Grade == Highest;
        icon.Material = Grade == Highest ? hairDiss.Material : null;
    }
}

/// <summary>Lets a portrait fray and come together again.</summary>
public class HeroIconHairDissolveEffect : Component
{
    /// <summary>How far it is dissolved, over the seconds of one round.</summary>
    public Curve brightNess = Curve.Linear(v1: 0);
    [State] private Material? material;
    [State] private float timer;

    public Material Material => material ??= new();

    protected override void OnFrame()
    {
        timer = (timer + Clock.Delta) % brightNess.Length;
        Material.Set("_Ins", brightNess.At(timer));
    }
}
