/*
 * Runs the content builder on small source trees and checks its error messages, its incremental
 * builds and the tables, packs and atlases it writes. Each test writes sources into a TempContent,
 * calls Build, and then looks at the returned errors and job count or at the files in the output
 * folder. Square supplies drawings, and Read opens the built database as the checks need it.
 */
namespace Tests.Content;

using System.Text;
using System.Text.Json.Nodes;
using ContentBuilder;
using ContentBuilder.Sprites;
using Microsoft.Data.Sqlite;

public sealed class BuilderTests : IDisposable
{
    /// <summary>
    /// The test framework makes a new instance of the class for each test, so no test sees the
    /// sources or output of another.
    /// </summary>
    private readonly TempContent content = new();

    public void Dispose() => content.Dispose();

    [Theory]
    [InlineData("tables/Hero.csv", "ID:int,Name:text\n1,a\nx,b\n", "content/tables/Hero.csv:3: expected ID as int, not x")]
    [InlineData("tables/Hero.csv", "ID:int!,Name:text\n1,\"a\nb\"\n1,c\n", "content/tables/Hero.csv:4: expected a new ID")]
    [InlineData("tables/Hero.csv", "ID:int,Name:text\n1,\"a\n", "content/tables/Hero.csv:2: expected a closing quote")]
    [InlineData("tables/Hero.csv", "ID:int,Exp:int\n1..3,=n *\n", "content/tables/Hero.csv:2: expected SQL")]
    [InlineData("tables/Hero.csv", "ID:int,Friend:int>Hero\n1,2\n2,0\n3,9\n", "content/tables/Hero.csv:4: expected Friend to name a row of Hero")]
    [InlineData("tables/Hero.csv", "ID:int,Friend:int>Hero\n1..3,0\n4..6,=n * 2\n", "content/tables/Hero.csv:3: expected Friend to name a row of Hero")]
    [InlineData("sprites/UI_Atlas_Menu/a.svg", "<svg width=\"4\" height=\"4\">\n<g>\n</svg>", "content/sprites/UI_Atlas_Menu/a.svg:3: expected")]
    [InlineData("sprites/UI_Atlas_Menu/a.svg", "<svg width=\"4\" height=\"4\">\n<text>a</text></svg>", "content/sprites/UI_Atlas_Menu/a.svg:2: expected")]
    [InlineData("sprites/UI_Atlas_Menu/slices.json", "{\n\"a\": [1,\n}", "content/sprites/UI_Atlas_Menu/slices.json:3: expected")]
    [InlineData("sounds/a.txt", "[A] loop\nflute .2: D5 | H5\n", "content/sounds/a.txt:2: expected a note")]
    [InlineData("sprites/names.csv", "Atlas:text,Name:text,Sprite:text\nUI_Atlas_Menu,Icon_A,nothing\n", "content/sprites/names.csv:2: expected a sprite")]
    public void A_broken_source_is_named_with_its_line(string path, string text, string error)
    {
        // A good drawing in the same atlas shows that only the broken source is reported.
        content.Write("sprites/UI_Atlas_Menu/b.svg", Square(8, 8));
        content.Write(path, text);
        var result = content.Build();
        Assert.StartsWith(error, Assert.Single(result.Errors));
        // A failed build must not leave half-written files behind.
        Assert.Empty(Directory.GetFiles(content.Output, "*.tmp", SearchOption.AllDirectories));
    }

    [Fact]
    public void All_numbers_that_lead_nowhere_are_named_at_once()
    {
        content.Write("tables/Hero.csv", "ID:int,Pet:int>Pet,Friend:int>Hero\n1,7,9\n");
        content.Write("tables/Pet.csv", "ID:int,Owner:int>Hero\n6,5\n");
        // Pet 7, Friend 9 and Owner 5 lead nowhere, so the check must go on after the first error
        // and into the second table.
        Assert.Equal(3, content.Build().Errors.Count);
    }

    [Fact]
    public void The_table_and_the_sound_of_the_guide_are_built_as_they_stand()
    {
        var guide = File.ReadAllText(Path.GetFullPath("../../../../../content/README.md", AppContext.BaseDirectory));
        // The samples are the parts of the guide indented by four spaces and set apart by empty
        // lines. Their order matters: the table comes first, the sound second. The count below
        // fails when the guide gains or loses one.
        var samples = guide.Split("\n\n").Where(part => part.StartsWith("    ", StringComparison.Ordinal)).Select(part => part.Replace("    ", "")).ToList();
        content.Write("tables/Item.csv", "ID:int\n101\n");
        content.Write("tables/Level.csv", samples[0]);
        content.Write("sounds/guide.txt", samples[1]);
        Assert.Equal((2, 0), (samples.Count, content.Build().Errors.Count));
    }

    [Fact]
    public void Only_what_changed_is_built_and_what_lost_its_source_goes()
    {
        content.Write("texts/A.txt", "a");
        content.Write("texts/B.txt", "b");
        Assert.Empty(content.Build().Errors);
        // Nothing has changed since the first build, so no job may run.
        Assert.Equal(0, content.Build().Done);

        content.Write("texts/A.txt", "changed");
        File.Delete(Path.Combine(content.Output, "../content/texts/B.txt"));
        // Only the changed text counts as done. Removing the output of the deleted source isn't
        // counted.
        Assert.Equal(1, content.Build().Done);
        Assert.Equal("changed", File.ReadAllText(Path.Combine(content.Output, "Resources/A.txt")));
        Assert.False(File.Exists(Path.Combine(content.Output, "Resources/B.txt")));

        // No drawing changes when a name leads to another one.
        foreach (var name in new[] { "a", "b" }) content.Write($"sprites/UI_Atlas_Menu/{name}.svg", Square(8, name == "a" ? 8 : 12));
        // Only names.csv differs between the two rounds, so the height of Icon_A, first 8 and then
        // 12, tells whether the atlas was built again.
        foreach (var (sprite, height) in new[] { ("a", 8), ("b", 12) })
        {
            content.Write("sprites/names.csv", $"Atlas:text,Name:text,Sprite:text\nUI_Atlas_Menu,Icon_A,{sprite}\n");
            Assert.Empty(content.Build().Errors);
            var atlas = JsonNode.Parse(File.ReadAllText(Path.Combine(content.Output, "Resources/Atlas/UI_Atlas_Menu.json")))!;
            Assert.Equal(height, (int)atlas["sprites"]!["Icon_A"]!["h"]!);
        }
    }

    /// <summary>The game's own font may come after the first build, and the one before it may lack letters.</summary>
    [Fact]
    public void Pictures_with_characters_are_made_anew_with_another_font()
    {
        content.Write("sprites/names.csv", "Atlas:text,Name:text,Sprite:text\nUI_Atlas_Menu,Icon_A,VIP3-badge\n");
        // A job is run again when one of its sources changes, so the font has to be among the
        // sources of the atlas.
        Assert.Contains(Glyphs.Fonts[0], ContentPlan.Jobs(content.Source).Single(job => job.Name == "atlas UI_Atlas_Menu").Sources);
    }

    [Fact]
    public void The_database_opens_with_its_password_only()
    {
        // The formulas are SQL, with n as the number in the range: 1 gives 10 and 0.25, 100 gives
        // 100000 and 25. Dividing by 4.0 matters, as whole numbers would give 0 for 1 / 4. The
        // empty Exp of row 0 is stored as null and read back as an empty text.
        content.Write("tables/Level.csv", "Level:int,Exp:int,Rate:float,Name:text\n0,,0.5,\"\"\n1..100,=10 * n * n,=n / 4.0,级\n");
        Assert.Empty(content.Build().Errors);
        var path = Path.Combine(content.Output, "Resources/GameData.bytes");

        Assert.Throws<SqliteException>(() => Read(path, "wrong"));
        Assert.Throws<SqliteException>(() => Read(path, ""));
        Assert.Equal(["0||0.5|", "1|10|0.25|级", "100|100000|25|级"], Read(path, "open sesame"));
        // An unencrypted SQLite file holds its schema as readable text. Latin1 turns each byte
        // into one character, so the whole file can be searched.
        Assert.DoesNotContain("CREATE TABLE", Encoding.Latin1.GetString(File.ReadAllBytes(path)));
    }

    [Fact]
    public void Lists_and_waves_are_folded_into_their_rows_with_checked_ids()
    {
        // The files Level.Drops and Level.Waves become columns of Level. The range 0..1 gives each
        // level its own number as a drop, and level 1 gets 100 as well; an empty IsShow is left
        // out. Waves are ordered by number and keep the file's order within: 2, 1, 2 becomes 8
        // first, then 7 and 9. A level without entries has null.
        content.Write("tables/Level.csv", "Level:int\n0..1\n100\n");
        content.Write("tables/Level.Drops.csv", "Level:int>Level,ID:int>Level,IsShow:bool\n0..1,=n,\n1,100,true\n");
        content.Write("tables/Level.Waves.csv", "Level:int>Level,Wave:int,ID:int\n100,2,7\n100,1,8\n100,2,9\n");
        Assert.Empty(content.Build().Errors);
        Assert.Equal(
            ["""0|[{"ID":0}]|""", """1|[{"ID":1},{"ID":100,"IsShow":true}]|""",
                """100||{"EnemyGroups":[{"Enemys":[{"ID":8}]},{"Enemys":[{"ID":7},{"ID":9}]}]}"""],
            Read(Path.Combine(content.Output, "Resources/GameData.bytes"), "open sesame"));

        // The ID column is declared as a reference to Level, and no row 5 exists. The IDs of the
        // waves above have no such mark, so 7, 8 and 9 pass.
        content.Write("tables/Level.Drops.csv", "Level:int>Level,ID:int>Level\n1,5\n");
        Assert.StartsWith("content/tables/Level.Drops.csv:2: expected ID to name a row of Level", Assert.Single(content.Build().Errors));
    }

    /// <summary>
    /// Folders in a resource's path become _!_ in the name of its pack, while a scene's pack has
    /// the bare name and lists the scene.
    /// </summary>
    [Fact]
    public void A_patch_is_a_pack_named_after_the_resource()
    {
        content.Write("patches/resources/UI/Load/Login.xml", "<Node/>");
        content.Write("patches/scenes/Teahouse.xml", "<Node/>");
        Assert.Empty(content.Build().Errors);
        var login = File.ReadAllBytes(Path.Combine(content.Output, "patches/files/UI_!_Load_!_Login"));
        Assert.Equal("<Node/>"u8.ToArray(), Engine.AssetPack.Open(login)!.Read("Login.xml"));
        Assert.Equal(["Teahouse"], Engine.AssetPack.Open(File.ReadAllBytes(Path.Combine(content.Output, "patches/files/Teahouse")))!.Scenes);

        // The same text written again must leave the pack the same byte for byte, or players would
        // have to download it anew.
        content.Write("patches/resources/UI/Load/Login.xml", "<Node/>");
        content.Build();
        Assert.Equal(login, File.ReadAllBytes(Path.Combine(content.Output, "patches/files/UI_!_Load_!_Login")));
    }

    [Fact]
    public void Sprites_of_an_atlas_lie_apart_on_its_pages()
    {
        // The fixed seed makes the same 150 sizes each time, so a failure can be repeated.
        var dice = new Random(7);
        for (int i = 0; i < 150; i++)
            content.Write($"sprites/UI_Atlas_Menu/s{i}.svg", Square(dice.Next(10, 400), dice.Next(10, 400)));
        content.Write("sprites/UI_Atlas_Menu/slices.json", """{ "s7": { "slice": [1, 2, 3, 4] } }""");
        Assert.Empty(content.Build().Errors);

        var atlas = JsonNode.Parse(File.ReadAllText(Path.Combine(content.Output, "Resources/Atlas/UI_Atlas_Menu.json")))!;
        var boxes = atlas["sprites"]!.AsObject().Select(s => s.Value!)
            .Select(s => (Page: (int)s["page"]!, X: (int)s["x"]!, Y: (int)s["y"]!, W: (int)s["w"]!, H: (int)s["h"]!)).ToList();
        Assert.Equal(150, boxes.Count);
        Assert.Equal(3, (int)atlas["sprites"]!["s7"]!["slice"]![2]!);
        Assert.All(boxes, b => Assert.True(b.X >= 2 && b.Y >= 2 && b.X + b.W <= 2046 && b.Y + b.H <= 2046));
        // Compares each pair once. Sprites on the same page need a gap of 4 in at least one
        // direction: beside one that ends at 12, the next may start at 16 but not at 15.
        for (int i = 0; i < boxes.Count; i++)
            for (int j = 0; j < i; j++)
                Assert.False(boxes[i].Page == boxes[j].Page && boxes[i].X - 4 < boxes[j].X + boxes[j].W && boxes[j].X - 4 < boxes[i].X + boxes[i].W
                    && boxes[i].Y - 4 < boxes[j].Y + boxes[j].H && boxes[j].Y - 4 < boxes[i].Y + boxes[i].H);
    }

    private static string Square(int width, int height) =>
        $"""<svg xmlns="http://www.w3.org/2000/svg" width="{width}" height="{height}"><rect width="{width}" height="{height}" fill="#c00"/></svg>""";

    private static List<string> Read(string path, string password)
    {
        // Without pooling the file is closed together with the connection, so it can be read,
        // rebuilt or deleted afterwards.
        var place = new SqliteConnectionStringBuilder { DataSource = path, Password = password, Mode = SqliteOpenMode.ReadOnly, Pooling = false };
        using var connection = new SqliteConnection(place.ConnectionString);
        connection.Open();
        using var command = connection.CreateCommand();
        // 101 is asked for to show that the range 1..100 ends where it should.
        command.CommandText = "SELECT * FROM Level WHERE Level IN (0, 1, 100, 101)";
        using var reader = command.ExecuteReader();
        var rows = new List<string>();
        while (reader.Read())
            rows.Add(string.Join("|",
                Enumerable.Range(0, reader.FieldCount).Select(i => Convert.ToString(reader.GetValue(i), System.Globalization.CultureInfo.InvariantCulture))));
        return rows;
    }
}
