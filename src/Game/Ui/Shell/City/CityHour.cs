namespace GameUI;

using Engine;

/// <summary>Lights the city's lanterns when it is evening where the player is, and sends the market home.</summary>
public class CityHour : Component
{
    [Own] public SceneryRenderer city;
    [Own] public AudioSource air;
    public AudioClip nightAir;

    /// <summary>What is there only by day, and only at night.</summary>
    public SceneObject day, night;

    /// <summary>The city as it looks now.</summary>
    public static string Scenery => IsNight ? "city.night" : "city";

    private static bool IsNight => UISceneName.SCENE_MENU3D == UISceneName.SCENE_MENU3D_NIGHT;

    protected override void OnCreated()
    {
        city.scenery = Scenery;
        day.Active = !IsNight;
        night.Active = IsNight;
        if (IsNight) air.clip = nightAir;
    }
}

/// <summary>Somebody who stands about in the city and moves now and then.</summary>
public class Townsman : Component
{
    private const float Least = 5, Most = 14;

    public string figure = "";
    [State] private Animator? animator;

    protected override void OnCreated()
    {
        Host.Add<FigureRenderer>().figure = figure;
        animator = Host.Add<Animator>();
    }

    protected override void OnStarted() => Wait();

    private void Wait() => this.Delay(Move, Whim.Range(Least, Most));

    private void Move()
    {
        animator!.SetTrigger("idle");
        Wait();
    }
}
