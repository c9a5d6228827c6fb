/*
 * Checks what goes on in the city and in fights without input: buildings that appear by level,
 * drifting clouds, sounds and falling leaves. Each test begins its own game, since the level and
 * the server's population differ, and stores it in the field that Dispose clears up. The city is
 * judged by two signs, a playing sound of its own and its ground layer being active.
 */
namespace Tests.Shell;

using Engine;
using Game;
using GameClient;
using GameUI;
using Tests.Campaign;

/// <summary>What moves in places without anybody's doing, and when it rests.</summary>
[Collection("client")]
public sealed class LivingPlacesTests : IDisposable
{
    /// <summary>
    /// Stays null until a test has begun its game, so Dispose must cope with a test that failed
    /// before that.
    /// </summary>
    private GameHost? game;

    public void Dispose() => game?.Dispose();

    private static SceneObject CityGround => BackGroundMovement.instance!.Layers[0].Layer.Host;

    /// <summary>The arena opens at level 11.</summary>
    [Theory]
    [InlineData(5, false, false)]
    [InlineData(6, true, true)]
    [InlineData(10, true, true)]
    [InlineData(11, true, false)]
    public void A_building_appears_five_levels_before_it_opens_and_is_grey_until_then(int level, bool isThere, bool isGrey)
    {
        game = new GameHost();
        game.Begin(level, LocalServer.Population.None);
        game.Login();
        MainUI.Show();
        game.Play(1);
        // A building that is not there yet is still a child, only inactive. With the opening at 11
        // it appears at 11 - 5 = 6: hidden at 5, grey at 6 and 10, in colour at 11.
        var arena = CityGround.GetBelow<SceneryRenderer>()!.Host.Children.First(part => part.Name == "arena");
        Assert.Equal(isThere, arena.Active);
        if (isThere) Assert.Equal(isGrey, arena.Get<Renderer>()!.CurrentMaterials.Contains(Material.Grey));
    }

    [Fact]
    public void The_city_rests_while_a_fight_is_watched_and_lives_again_after_it()
    {
        game = CampaignPlay.Begin(30);
        GoToCity(game);
        Assert.True(IsCityHeard);
        var cloud = CityGround.GetBelow<CloudMove>()!;
        float before = cloud.Pos;
        game.Play(1);
        Assert.NotEqual(before, cloud.Pos);

        AdventurePlayBoard.Show();
        game.Play(1);
        // The ground is inactive as a whole, which also stops what moves on it.
        Assert.Equal((false, false), (IsCityHeard, CityGround.ActiveInTree));
        GoToCity(game);
        Assert.True(IsCityHeard);
    }

    /// <summary>What greets the player there covers it.</summary>
    private static void GoToCity(GameHost game)
    {
        MainUI.Show();
        game.Play(1);
        while (UI.Dialog.CurrentDialog != UIType.None) UI.Dialog.CloseUI();
        game.Play(1);
    }

    /// <summary>
    /// Sources without a clip do not count, and the prefix keeps the sounds of fights and of the
    /// interface out.
    /// </summary>
    private static bool IsCityHeard => AudioSource.All.Any(static source => source is { IsPlaying: true, clip: { } clip } && clip.Name.StartsWith("City_"));

    [Fact]
    public void Leaves_fall_where_the_team_fights_however_the_fight_goes()
    {
        game = CampaignPlay.Begin(30);
        game.Play(3);
        var fallen = GameModeCampaignCamera.Ins!.AllBelow<Particles>();
        Assert.NotEmpty(fallen);
        // After three seconds each emitter must have more than three leaves in the air, so one
        // that has run dry fails.
        Assert.All(fallen, petals => Assert.True(petals.Live.Length > 3));
    }

    /// <summary>The boards of several fights open before their scenes are there.</summary>
    [Fact]
    public void The_air_of_a_place_is_heard_though_its_board_was_first()
    {
        game = new GameHost();
        game.Begin(60, LocalServer.Population.None);
        game.Login();
        // Announces the fight before its scene exists; the scene is copied in afterwards and must
        // still start its sound.
        Client.EventMgr.SendEvent(EventEnum.UI_EnterGameSight, true);
        var scene = Templates.CopyInto(Resources.Load<SceneObject>("Scenes/mihunta")!, UI.Ins.Host);
        // The search includes hidden objects because the source may not be active before the next
        // step.
        var air = scene.AllBelow<AudioSource>(hiddenToo: true).First(static source => source.Host.Name == "air");
        game.Step();
        Assert.True(air.Host.ActiveInTree);
    }
}
