namespace GameUI;

using System.Numerics;
using Engine;
using GameClient;

/// <summary>
/// The map over which the hero walks. It keeps no account of its own: where he is follows from the place at which the task began and the time that
/// has passed. The map slides to keep him in view.
/// </summary>
public class RingTaskMap : Component
{
    private const float GlideTime = 0.2f;

    /// <summary>The maps' pictures, which come round again.</summary>
    public string[] Maps = [];

    /// <summary>From the left edge over the places to the right edge, counted from the upper left corner.</summary>
    public Vector2[] road = [];
    public Image MapPos;
    public RingTaskMapItem[] places;
    public RingTaskCharacterShow rawImagePlayer;

    [State] private RingTaskInfo? curInfo;
    [State] private RingPlace start;
    [State] private int mapIndex = -1;
    [State] private float heroX, heroSpeed;

    public void SetData(RingTaskInfo? info)
    {
        curInfo = info;
        start = RingPlace.Stored;
        rawImagePlayer.ShowHero();
    }

    /// <summary>On which map and how far from its left edge the hero is now.</summary>
    public (int Map, float X) Locate()
    {
        if (curInfo is null) return (start.Map, XOf(start));
        var end = start.After(curInfo.Data);
        float share = 1 - (float)curInfo.RemainSecs / curInfo.Data.Time, width = road[^1].X;
        float x = float.Lerp(XOf(start), XOf(end) + (end.Map == start.Map ? 0 : width), share);
        return x > width ? (end.Map, x - width) : (start.Map, x);
    }

    protected override void OnLateFrame()
    {
        var (map, x) = Locate();
        if (map != mapIndex)
        {
            ShowMap(map);
            heroX = x;
            heroSpeed = 0;
        }
        heroX = Smoothing.Damp(heroX, x, ref heroSpeed, GlideTime, Clock.RealDelta);
        bool isWalking = curInfo?.RemainSecs > 0;
        rawImagePlayer.Pose(isWalking, isLeftward: isWalking && start.After(curInfo!.Data) == start with { Index = 0 });
        Put(rawImagePlayer.Host, new(heroX, HeightAt(heroX)));
        float seen = Host.Rect!.Width;
        MapPos.Host.Rect!.AnchoredPosition = new(-Math.Clamp(heroX - seen / 2, 0, road[^1].X - seen), 0);
    }

    private static void Put(SceneObject o, Vector2 point) => o.Rect!.AnchoredPosition = new(point.X, -point.Y);

    private float XOf(RingPlace place) => road[place.Index + 1].X;

    private float HeightAt(float x)
    {
        int next = 1;
        while (next < road.Length - 1 && road[next].X < x) next++;
        var (from, to) = (road[next - 1], road[next]);
        return float.Lerp(from.Y, to.Y, (x - from.X) / (to.X - from.X));
    }

    private void ShowMap(int index)
    {
        mapIndex = index;
        MapPos.Sprite = Sprites.Find(Maps[index % Maps.Length]);
        foreach (var (number, item) in places.Index())
        {
            item.SetData(new RingPlace(index, number));
            Put(item.Host, road[number + 1]);
        }
    }
}

/// <summary>A place beside the road.</summary>
public class RingTaskMapItem : Component
{
    public Image imgPlace;
    public Text txtName;

    public void SetData(RingPlace place)
    {
        imgPlace.Show(place.Icon);
        txtName.Value = place.Name;
    }
}

/// <summary>The player's own hero, filmed on a stage of his own.</summary>
public class RingTaskCharacterShow : Component
{
    /// <summary>Behind those of a talk's two speakers.</summary>
    private const int StageIndex = 2;
    private const float Turn = 45;

    public RawImage rawImage;

    [State] private RenderTexture? characterTexture;
    [State] private CharacterUIShow? hero;

    private static PortraitShow? Stage => BackgroundRoot.instance?.portraitShow[StageIndex];

    public void ShowHero()
    {
        if (Stage is not { } stage || (Client.Me.Role ?? Client.Hero.Item(Client.Me.DefaultRoleID)) is not { } role) return;
        characterTexture = DrawnPicture.For(rawImage.Host, characterTexture);
        rawImage.Show(characterTexture);
        stage.SetTexture(characterTexture);
        stage.IniCameraPos();
        stage.Show();
        hero = stage.Bring(role.Data.Prefab);
        if (!hero.Exists()) return;
        hero.Host.SetParent(stage.portraitPos, keepWorld: false);
        hero.Host.SetLayerBelow(stage.Host.Layer);
        hero.Host.LocalPosition = Vector3.Zero;
        hero.Host.Active = true;
    }

    public void Pose(bool isRunning, bool isLeftward)
    {
        if (!hero.Exists()) return;
        hero.Host.LocalAngles = new(0, isLeftward ? Turn : -Turn, 0);
        if (hero.Animator.GetBool("run") != isRunning) hero.Animator.SetBool("run", isRunning);
    }

    protected override void OnDisabled()
    {
        Stage?.Hide();
        if (hero.Exists()) hero.Host.Destroy();
    }
}
