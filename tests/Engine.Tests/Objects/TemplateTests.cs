/*
 * Checks how XML templates turn into objects and how living copies relate to them. Load puts the
 * XML of a test into an in-memory source and loads it by path through Resources. Scribe, Slot and
 * Leaf are the targets: their fields span numbers, enums, vectors, lists and references, and their
 * private methods are what events get bound to. The tests then compare the filled objects with
 * what the XML says, or look at the problems it caused.
 */
namespace Tests;

using System.Numerics;
using System.Text;
using Engine;

public enum Mood { Calm, Wild }

/// <summary>
/// Slot is a class, so a copied template needs slots of its own: if they were shared, a change in
/// the copy would reach the template.
/// </summary>
[Record]
public sealed class Slot
{
    public string move = "";
    public Vector2 reach;
    public Scribe? owner;
}

public class Scribe : Component
{
    /// <summary>
    /// The kit test expects this 2, together with Calm, from a scribe whose element sets neither.
    /// </summary>
    public float speed = 2;
    public Mood mood;
    public string? text;
    public Vector3 offset;
    public Curve? curve;
    public int[] numbers = [];
    public List<Slot> slots = [];
    public Slot first = new();
    /// <summary>
    /// No attribute sets this field or leaves. They are filled from elements that carry the field's
    /// name, so renaming either one breaks the templates below.
    /// </summary>
    public Leaf? leaf;
    public Leaf[] leaves = [];
    public SceneObject? other;
    /// <summary>
    /// Ends up holding the scribe itself, though no template mentions it.
    /// </summary>
    [Own] public Scribe? self;
    public readonly UiEvent done = new();
    [State] internal int calls;

    /// <summary>
    /// Bound by name through done="Finish"; Count is bound through fall="Count 4", where the 4
    /// becomes the argument. A rename here has to be made in the XML too.
    /// </summary>
    private void Finish() => calls++;
    private void Count(int by) => calls += by;
}

public sealed class Leaf : Component
{
    public Color color;
    public readonly UiEvent fall = new();
}

public sealed class TemplateTests : EngineTest
{
    private sealed class FileTable(Dictionary<string, string> files) : AssetSource
    {
        public override byte[]? Read(string file) => files.TryGetValue(file, out var text) ? Encoding.UTF8.GetBytes(text) : null;
        public override IEnumerable<string> Files => files.Keys;
    }

    /// <summary>
    /// Types are registered before loading, so that element names such as Scribe can be resolved.
    /// Paths are asked for without the extension, hence "kit/Branch" is stored as "kit/Branch.xml".
    /// </summary>
    private static SceneObject Load(string xml, params (string path, string xml)[] others)
    {
        ComponentTypes.Register(typeof(TemplateTests).Assembly);
        var files = others.ToDictionary(o => o.path + ".xml", o => o.xml);
        files["test/Tree.xml"] = xml;
        Resources.AddSource(new FileTable(files));
        return Resources.Load<SceneObject>("test/Tree")!;
    }

    /// <summary>What every reader of a template relies on, in the template and in a living copy.</summary>
    [Fact]
    public void Fills_fields_of_every_kind_and_copies_keep_them()
    {
        var template = Load("""
            <Scribe speed="3.5" mood="Wild" text="two\nlines" offset="1 2 3" curve="0 0, 1 4" numbers="4, 5" first.move="run" first.reach="1 2" other="#Twig" done="Finish" tag="hero">
              <add.slots move="a" owner="#.Scribe"/><add.slots move="b" reach="3"/>
              <Node name="Twig" at="0 1 0" active="false">
                <Leaf name="leaf leaves" color="#FF0000"/>
                <Leaf name="leaves" fall="Count 4"/>
              </Node>
            </Scribe>
            """);
        Assert.Empty(problems);
        Assert.True(template.IsTemplate);

        // Copied before the loop raises events on the template, so both counters start at 0 and
        // reach 1 from Finish + 4 from Count = 5.
        var copy = World.Enter(Templates.Copy(template));
        foreach (var o in new[] { template, copy })
        {
            var scribe = o.Get<Scribe>()!;
            var twig = o.Find("Twig")!;
            // The root has no name attribute and gets Tree from the end of its path. The backslash
            // and n of the raw string arrive as a real line break.
            Assert.Equal(("Tree", "hero", 3.5f, Mood.Wild, "two\nlines", new Vector3(1, 2, 3)),
                (o.Name, o.Tag, scribe.speed, scribe.mood, scribe.text, scribe.offset));
            Assert.Equal(2, scribe.curve!.At(0.5f), 0.001f);
            Assert.Equal([4, 5], scribe.numbers);
            Assert.Equal(("run", new Vector2(1, 2)), (scribe.first.move, scribe.first.reach));
            // A lone 3 fills both parts of the vector. The owner has to be the scribe of the same
            // tree: a copy that still pointed into its template would fail here.
            Assert.Equal([("a", Vector2.Zero, scribe), ("b", new Vector2(3, 3), null)], scribe.slots.Select(s => (s.move, s.reach, s.owner)));
            Assert.Same(scribe, scribe.self);
            Assert.Same(twig, scribe.other);
            Assert.Equal(twig.Children.Select(c => c.Get<Leaf>()), scribe.leaves);
            Assert.Same(scribe.leaves[0], scribe.leaf);
            Assert.Equal((Color.Red, false, new Vector3(0, 1, 0)), (scribe.leaf!.color, twig.Active, twig.LocalPosition));
            scribe.done.Invoke();
            scribe.leaves[1].fall.Invoke();
            Assert.Equal(5, scribe.calls);
        }
        copy.Get<Scribe>()!.slots[0].move = "changed";
        Assert.Equal("a", template.Get<Scribe>()!.slots[0].move);
    }

    [Fact]
    public void Kit_parts_take_arguments_and_children_and_keep_their_names_to_themselves()
    {
        var template = Load("""
            <Scribe like="base/Scribe" speed="7">
              <Branch name="twig" tint="blue"><Leaf name="leaf"/></Branch>
              <with.Scribe text="changed"/><with.Scribe text="second"/>
            </Scribe>
            """,
            ("base/Scribe", "<Scribe speed=\"1\" text=\"base\" mood=\"Wild\"><Node name=\"root\"/></Scribe>"),
            ("kit/Branch", "<Node><Leaf name=\"leaf\" color=\"{tint=red}\"/><Node name=\"inner\"><slot/></Node></Node>"));
        Assert.Empty(problems);
        var scribes = template.Components.OfType<Scribe>().ToList();
        // The first with.Scribe changes the scribe already there, which has 7 from the outer
        // element and Wild from the base. The second adds another scribe, with default values.
        Assert.Equal([(7f, Mood.Wild, "changed"), (2f, Mood.Calm, "second")], scribes.Select(s => (s.speed, s.mood, s.text!)));
        Assert.NotNull(template.Find("root"));
        // The caller's child lands where the kit's slot element stands. The kit has a "leaf" of
        // its own at twig/leaf, but the field gets the caller's one.
        Assert.Same(template.Find("twig/inner/leaf"), scribes[0].leaf!.Host);
        Assert.Equal(Color.Blue, template.Find("twig/leaf")!.Get<Leaf>()!.color);
    }

    [Fact]
    public void Of_several_elements_with_a_name_the_one_below_is_meant()
    {
        var template = Load("<Node><Scribe like=\"lamp\" other=\"#light\"/><Scribe like=\"lamp\" other=\"#light\"/></Node>", ("lamp", "<Node><Node name=\"light\"/></Node>"));
        var scribes = template.AllBelow<Scribe>(hiddenToo: true);
        Assert.Equal(2, scribes.Count);
        // Both lamps contain a "light", so a search from the root would give the two scribes the
        // same one.
        Assert.All(scribes, scribe => Assert.Same(scribe.Host, scribe.other!.Parent));
    }

    [Fact]
    public void A_button_finds_its_own_text_by_a_second_name()
    {
        // The word "leaf" stands on the scribe's own element, while the Leaf component sits on its
        // child, so the field is filled from below the named element.
        var scribe = Load("<Node><Scribe name=\"twig leaf\"><Leaf/></Scribe></Node>").GetBelow<Scribe>()!;
        Assert.Same(scribe.GetBelow<Leaf>(), scribe.leaf);
    }

    [Theory]
    [InlineData("<Scribe sped=\"1\"/>", "sped")]
    [InlineData("<Scribe speed=\"fast\"/>", "speed")]
    [InlineData("<Scribe mood=\"1\"/>", "mood")]
    [InlineData("<Scribe other=\"#nobody\"/>", "other")]
    [InlineData("<Scribe done=\"Nothing\"/>", "done")]
    [InlineData("<Scribe><Scribbler/></Scribe>", "Scribbler")]
    [InlineData("<Scribe", "1")]
    public void Names_file_and_line_of_every_mistake(string xml, string what)
    {
        // One mistake must give exactly one problem. A number is no valid mood, and even XML that
        // breaks off must be reported with its line.
        var found = Templates.Check(() => Load(xml));
        Assert.Contains("test/Tree.xml:1", Assert.Single(found));
        Assert.Contains(what, found[0]);
    }
}
