/*
 * Puts the figures and scenes of the world folder through posing, portraits and loading, so that
 * faulty art fails here. The theories take their names from one shared WorldArt, and a figure or
 * scene it lists is tested without new code. Figures are posed by a FigurePoser, which is cleared,
 * given weighted clips and then asked for bones or mounts; LowestPoint turns those bones into a
 * height above the ground. The tests of caching and of broken files make a WorldArt of their own.
 */
namespace Tests;

using System.Numerics;
using System.Runtime.CompilerServices;
using Engine;

public sealed class WorldArtTests
{
    private const float Sinking = .1f, Floating = .05f;

    private static readonly WorldArt art = new(Folder);

    private static string Folder => ContentFolder.Of("world");

    public static TheoryData<string> Figures => [.. art.FigureNames];
    public static TheoryData<string> Scenes => [.. art.SceneNames];

    [Theory]
    [MemberData(nameof(Figures))]
    public void Stands_on_the_ground_in_every_clip(string name)
    {
        var poser = new FigurePoser(art.Figure(name));
        foreach (var clip in poser.Model.Clips.Values)
            for (int step = 0; step < 10; step++)
            {
                // Ten moments from the start to nine tenths of the clip.
                var time = clip.Length * step / 10;
                poser.Clear();
                poser.Add(clip, time);
                // The Move track tells how far a clip lifts the figure on purpose, and a clip
                // without it counts as 0. At a lowest point of 0.60 and a leap of 0.58, only 0.02
                // counts as floating.
                var (lowest, leap) = (LowestPoint(poser), clip.Track(Clip.Move)?.At(time).Y ?? 0);
                Assert.True(lowest - leap < Floating, $"{clip.Name} at {time:F2} s floats {lowest:F2} m");
                // Robes are stiff and sink in when someone lies down.
                Assert.True(lowest > -Sinking || clip.Name == "death", $"{clip.Name} at {time:F2} s sinks {-lowest:F2} m");
            }
    }

    [Theory]
    [MemberData(nameof(Figures))]
    public void Stays_whole_while_clips_mix(string name)
    {
        var poser = new FigurePoser(art.Figure(name));
        var clips = poser.Model.Clips;
        // An eighth is exact in binary, so the loop reaches 1 and tries nine mixes. The weights
        // add up to 1 each time: at a half they are .5, .25 and .25.
        for (float share = 0; share <= 1; share += .125f)
        {
            poser.Clear();
            poser.Add(clips["run"], .1f, 1 - share);
            poser.Add(clips["attack1"], clips["attack1"].Length / 2, share / 2);
            poser.Add(clips["death"], clips["death"].Length, share / 2);
            Assert.InRange(LowestPoint(poser), -.5f, .3f);
            // Divided by the scale, so that one range fits small and large figures. A hand that
            // falls into the body or flies off leaves the range.
            var reach = Vector3.Distance(Mount(FigureMount.RightHand), Mount(FigureMount.Body)) / poser.Model.Scale;
            Assert.InRange(reach, .05f, 1.2f);
        }

        Vector3 Mount(FigureMount mount) => poser.Mount(mount, Matrix4x4.Identity).Translation;
    }

    [Theory]
    [MemberData(nameof(Figures))]
    public void Has_a_portrait_with_the_head_in_the_middle(string name)
    {
        const int size = 32;
        var picture = Portrait.Render(art, name, size, PortraitView.Bust);
        Assert.Equal(255, Opacity(size / 2, size / 2));
        // Every fourth byte is the opacity. Between a fifth and nine tenths of the 1024 pixels
        // must be covered, which rules out an empty picture and a filled one.
        var covered = Enumerable.Range(0, size * size).Count(i => picture[i * 4 + 3] > 0) / (float)(size * size);
        Assert.InRange(covered, .2f, .9f);

        int Opacity(int x, int y) => picture[(y * size + x) * 4 + 3];
    }

    [Fact]
    public void Poses_a_whole_fight_without_allocating()
    {
        var posers = art.FigureNames.Select(name => new FigurePoser(art.Figure(name))).ToArray();
        // One buffer serves all the figures in turn, with twelve numbers for each bone and room
        // for the largest skeleton.
        var rows = new float[Skeleton.MaxBones * 12];
        // A first round lets one-time work, such as compiling methods and filling caches, allocate
        // before the count begins.
        Play(0);
        var before = GC.GetAllocatedBytesForCurrentThread();
        Play(1);
        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());

        void Play(float time)
        {
            foreach (var poser in posers)
            {
                poser.Clear();
                poser.Add(poser.Model.Clips["run"], time, .4f);
                poser.Add(poser.Model.Clips["skill1"], time, .6f);
                poser.WriteBones(Matrix4x4.Identity, rows);
                poser.Mount(FigureMount.Head, Matrix4x4.Identity);
            }
        }
    }

    [Theory]
    [MemberData(nameof(Scenes))]
    public void Every_scene_can_be_built(string name)
    {
        var scene = art.LoadScene(name);
        Assert.NotEmpty(scene.Meshes);
        foreach (var spawn in scene.Spawns)
            Assert.True(scene.Walkable.Count > 0, $"{spawn.Name} has no ground to walk on");
        foreach (var mesh in scene.Meshes.Concat(scene.Fading))
        {
            // An index past the vertices would make a triangle of foreign memory or fail when
            // drawn.
            Assert.All(mesh.Indices, index => Assert.InRange(index, 0, mesh.Vertices.Length - 1));
            // A single NaN or infinite bound makes the length not finite.
            Assert.True(float.IsFinite((mesh.Max - mesh.Min).Length()));
        }
    }

    [Fact]
    public void A_scene_lasts_as_long_as_it_is_shown_or_soon_returned_to()
    {
        // A WorldArt of its own, so that scenes loaded by other tests do not change what is kept.
        var some = new WorldArt(Folder);
        var shown = some.LoadScene("hero");
        var left = Visit("seal");
        GC.Collect();
        // Nobody here holds the scene any more, so it lives only because the WorldArt keeps those
        // visited lately.
        Assert.True(left.IsAlive);

        // Five other scenes push seal out. Hero was loaded even earlier, yet the same object comes
        // back, because shown still holds it.
        foreach (var name in (string[])["stage", "gallery", "circuit", "altar", "mihunta"]) Visit(name);
        GC.Collect();
        Assert.False(left.IsAlive);
        Assert.Same(shown, some.LoadScene("hero"));

        // Must not be inlined: a reference to the scene could then linger in the frame of the test
        // and keep it alive through the collection.
        [MethodImpl(MethodImplOptions.NoInlining)]
        WeakReference Visit(string name) => new(some.LoadScene(name));
    }

    [Theory]
    [InlineData("<cone r=\"x\"/>", "a number in r; found \"x\"")]
    [InlineData("<cone radius=\"1\"/>", "found 'radius'")]
    [InlineData("<cube/>", "found <cube>")]
    [InlineData("<box c=\"jad\"/>", "a colour of the palette")]
    [InlineData("<use name=\"hat\"/>", "the name of a <part>; found \"hat\"")]
    [InlineData("<box c=>", "well-formed")]
    public void A_broken_file_is_named_with_its_line(string line, string expected)
    {
        // Works on a copy of the whole folder, since a figure draws on several files and only one
        // of them is to be broken.
        var copy = Directory.CreateTempSubdirectory().FullName;
        foreach (var file in Directory.GetFiles(Folder, "*.xml", SearchOption.AllDirectories))
        {
            var target = Path.Combine(copy, Path.GetRelativePath(Folder, file));
            Directory.CreateDirectory(Path.GetDirectoryName(target)!);
            File.Copy(file, target);
        }
        var dress = Path.Combine(copy, "figures", "dress.xml");
        // The bad line is the third, after <gear> and <part>, which is why the message must begin
        // with the path and :3:.
        File.WriteAllText(dress, $"<gear>\n<part name=\"coat\">\n{line}\n</part>\n</gear>");

        var fault = Assert.Throws<ArtException>(() => new WorldArt(copy).Figure("raider"));
        Assert.StartsWith(dress + ":3: expected ", fault.Message);
        Assert.Contains(expected, fault.Message);
        Directory.Delete(copy, recursive: true);
    }

    /// <summary>
    /// Each bone has three rows of four numbers, and the second row gives the height: for bone 2 it
    /// starts at 2 × 12 + 4 = 28. Its product with the position and a 1 is the height of a vertex,
    /// which follows a single bone. The scale of the model is taken out first, so the limits hold
    /// for figures of any size.
    /// </summary>
    private static float LowestPoint(FigurePoser poser)
    {
        var rows = new float[poser.RowLength];
        poser.WriteBones(Matrix4x4.CreateScale(1 / poser.Model.Scale), rows);
        Assert.All(rows, number => Assert.True(float.IsFinite(number)));
        var skeleton = poser.Model.Skeleton;
        // A cape may trail on the ground.
        return poser.Model.Mesh.Vertices.Where(vertex => !skeleton.Name(vertex.Bone).StartsWith("cape")).Min(vertex =>
            Vector4.Dot(new Vector4(rows.AsSpan(vertex.Bone * 12 + 4, 4)), new Vector4(vertex.Position, 1)));
    }
}
