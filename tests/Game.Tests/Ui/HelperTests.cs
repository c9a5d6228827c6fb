/*
 * Tests small interface helpers one at a time on a running GameHost: the drop-down list, sprite
 * lookup across atlases, the clipped image, elements that depend on TV mode, and the ring effect.
 * Most tests add a template or atlas through ExtraFiles, copy or load it, let the game play for a
 * moment and then compare the outcome. Errors that a test provokes on purpose are announced with
 * game.Expect beforehand.
 */
namespace Tests.Ui;

using System.Numerics;
using Engine;
using GameUI;
using NorPlugin.UI;

/// <summary>
/// Keeps these tests from running beside others that use the same static UI, Resources and Client.
/// </summary>
[Collection("client")]
public sealed class HelperTests : IDisposable
{
    private readonly GameHost game = new();

    public void Dispose() => game.Dispose();

    [Fact]
    public void A_choice_folds_out_and_tells_of_another_value_once()
    {
        Resources.AddSource(new ExtraFiles(("UI/Test/Choice.xml", """
            <DropDownList size="300 60">
              <Image name="imgOpen"/><Image name="imgClose"/><Text name="labCaption"/>
              <ScrollView name="goTemplate" size="300 400"><LoopListContent name="lpcTemplates" item="LevelDownListItem" cellHeight="60" IsIEnumerator="false" size="300 400"/></ScrollView>
            </DropDownList>
            """)));
        var choice = Templates.CopyInto(Resources.Load<SceneObject>("UI/Test/Choice")!, UI.Dialog.Host).Get<DropDownList>()!;
        var values = new List<string>();
        choice.onValueChange = values.Add;
        game.Play(0.1f);
        // The null entry stands for no restriction: it is shown as "全部装备" and reported as "-1".
        choice.SetItemData([null, 1, 5]);
        // Picking "5" twice must be told once; going on to the null entry is a change again, hence
        // two values from three choices.
        foreach (var text in new[] { "5", "5", "全部装备" })
        {
            UiInput.Click(choice.Host);
            game.Play(0.2f);
            // Looked up after each opening, once the list has had time to make its entries.
            var entries = choice.AllBelow<LevelDownListItem>();
            Assert.Equal(["全部装备", "1", "5"], entries.Select(e => e.labValue!.Value));
            UiInput.Click(entries.Find(e => e.labValue!.Value == text)!.Host);
            // The list folds in on a choice even if the value stays the same.
            Assert.False(choice.isOpen);
        }
        Assert.Equal(["5", "-1"], values);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void A_later_atlas_replaces_sprites_everywhere_until_logout()
    {
        game.Expect("获取Atlas：UI_Atlas_None失败！");
        var shipped = AtlasManager.GetSprite("dim");
        Assert.Same(shipped, AtlasManager.GetSprite("UI_Atlas_Menu", "dim"));
        Assert.Equal(shipped!.Size, SizeInTemplate());
        // The later atlas shrinks "dim" to 9 by 9. The source has to be added before Init(true),
        // which reads it.
        Resources.AddSource(new ExtraFiles(("Atlas/UI_Atlas_Update.json",
            """{ "pages": ["UI_Atlas_Menu-0"], "sprites": { "dim": { "page": 0, "x": 0, "y": 0, "w": 9, "h": 9 } } }""")));
        AtlasManager.Init(true);
        Assert.Equal(new Vector2(9), AtlasManager.GetSprite("UI_Atlas_Menu", "dim")!.Size);
        Assert.Equal(new Vector2(9), Sprites.Find("dim")!.Size);
        // The game reads screens before they are opened, and so before there is a later atlas.
        Assert.Equal(new Vector2(9), SizeInTemplate());
        AtlasManager.Reset();
        // The very same sprite object is back, so Reset uncovers the shipped one and doesn't load
        // another.
        Assert.Same(shipped, AtlasManager.GetSprite("dim"));
        Assert.Equal(shipped.Size, SizeInTemplate());

        Assert.Null(AtlasManager.GetSprite("UI_Atlas_None", "dim"));
        // Asked twice on purpose: the failure is reported on both calls, which makes the two
        // errors counted below.
        Assert.Null(AtlasManager.GetSprite("UI_Atlas_None", "dim"));
        Assert.Equal(2, game.Errors.Count(e => e.EndsWith("获取Atlas：UI_Atlas_None失败！")));

        // Reads the size through a screen's template, to show that sprites already placed there
        // follow the change too.
        static Vector2 SizeInTemplate() => Resources.Load<SceneObject>("UI/Load/SelectServer")!.GetBelow<Image>()!.Sprite!.Size;
    }

    [Fact]
    public void A_clipped_image_keeps_its_picture_and_loses_two_corners()
    {
        var o = new SceneObject("picture");
        o.AddRect().SizeOffset = new(100);
        var image = o.Add<Image>();
        o.Add<ClipImageEffect>();
        // The rectangle is 100 wide and high around its centre, so its corners lie at -50 and 50.
        // Two opposite ones are cut off, and (-50, -25) is where one cut meets the left edge.
        var points = image.Mesh.Vertices.Select(v => v.Position).Distinct().ToList();
        Assert.Equal(12, image.Mesh.Vertices.Count);
        Assert.DoesNotContain(new Vector2(-50), points);
        Assert.DoesNotContain(new Vector2(50), points);
        Assert.Contains(new Vector2(-50, -25), points);
    }

    /// <summary>
    /// In TV mode "moved" goes from 100 to -40, a shift of -140. Its ignored child keeps its place
    /// on screen, so its own position becomes 10 + 140 = 150.
    /// </summary>
    [Theory]
    [InlineData(false, "touch finger", 100, 10)]
    [InlineData(true, "keys remote", -40, 150)]
    public void Elements_are_there_and_stand_where_the_way_of_playing_wants_them(bool isTv, string shown, float place, float child)
    {
        // The mode is set before the restart and the template loaded after it, so its components
        // start in the wanted mode.
        game.Configure(settings => settings["TVMode"] = isTv);
        game.Restart();
        Resources.AddSource(new ExtraFiles(("UI/Test/Ways.xml", """
            <Node size="100 100">
              <Node name="keys"><with.EnableOnFocusable/></Node><Node name="touch"><with.DisableOnFocusable/></Node>
              <Node name="remote"/><Node name="finger"/>
              <Node name="moved" size="50 50" pivot=".5 .5" at="100 0"><with.TransformPosOnTV pos="-40 0" IgnoreObjects="#stays"/><Node name="stays" size="10 10" pivot=".5 .5" at="10 0"/></Node>
              <with.DisableOnTV><add.objects gameObject="#remote"/><add.objects gameObject="#finger" isDisable="true"/></with.DisableOnTV>
            </Node>
            """)));
        var root = Templates.CopyInto(Resources.Load<SceneObject>("UI/Test/Ways")!, UI.Dialog.Host);
        game.Step();
        var moved = root.Find("moved")!;
        Assert.Equal(shown, string.Join(' ', root.Children.Where(o => o.Active && o != moved).Select(o => o.Name)));
        Assert.Equal(place, moved.Rect!.AnchoredPosition.X);
        Assert.Equal(child, moved.Find("stays")!.Rect!.AnchoredPosition.X, 0.01f);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void Four_rings_run_over_the_screen_at_once_and_then_it_is_still()
    {
        var rings = World.Enter(new SceneObject("eye")).Add<MFExplosionPostFX>();
        game.Step();
        Assert.False(rings.IsEnabled);
        var late = new MFExplosionPostFX.S_WaveParams { m_Delay = 1 };
        // Four slots for five waves: the delayed one takes slot 0, the next three start at once,
        // and the fifth is dropped with the log line checked at the end.
        for (int i = 0; i < 5; i++) rings.EmitGrenadeExplosionWave(new(0.5f), i == 0 ? late : new());
        game.Play(0.5f);
        // At 0.5 seconds slot 0 still waits out its delay of 1 while slot 3 is running.
        Assert.Equal((0f, true), (rings.EffectMaterial.GetVector("_Wave0").W, rings.EffectMaterial.GetVector("_Wave3") is { Z: > 0, W: > 0 }));
        game.Play(1.2f);
        // At 1.7 seconds it is the other way round: slot 3 has ended and the delayed ring is on
        // its way.
        Assert.Equal((true, 0f), (rings.EffectMaterial.GetVector("_Wave0").W > 0, rings.EffectMaterial.GetVector("_Wave3").W));
        game.Play(1);
        // By 2.7 seconds the delayed ring is over as well, and the effect switches itself off.
        Assert.False(rings.IsEnabled);
        Assert.Single(game.Log, line => line.Contains("Out of free wave-emitter slots"));
    }
}
