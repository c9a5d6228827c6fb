/*
 * Checks how licence texts are gathered for published files: from a package's own facts or files,
 * or from the list of works, and that a gap stops the build with a telling name. The constructor
 * lays out the list and one licence text, and the helper Notices adds a package around a single
 * file.
 */
namespace Tests.Content;

using ContentBuilder;
using ContentBuilder.Publishing;

public sealed class NoticesTests : IDisposable
{
    private readonly TempContent content = new();

    public NoticesTests()
    {
        // The first column is matched with file names, so drum is found in libdrum.so. Flute is
        // the work the helper asks for by name.
        content.Write("licences/works.csv", "in,work,licence,copyright\ndrum,The Drum,MIT,By the drummers\nFlute,Flute,MIT,By a flautist\n");
        content.Write("licences/MIT.txt", "MIT\n<copyright>\nAs is.");
    }

    public void Dispose() => content.Dispose();

    [Theory]
    [InlineData("<license type='expression'>MIT</license><copyright>By Ann</copyright>", null, "a.dll", "MIT\nBy Ann\nAs is.")]
    [InlineData("<license type='expression'>MIT</license><authors>Bob</authors>", null, "native/libdrum.so", "The Drum\n\nMIT\nBy the drummers\nAs is.")]
    [InlineData("", "LICENCE.md", "a.dll", "Its own words")]
    [InlineData("", "THIRD-PARTY-NOTICES.txt", "native/new.dll", "Its own words")]
    public void A_package_brings_its_licence_or_names_it(string facts, string? own, string file, string expected) =>
        Assert.Contains(expected, Notices("Lute", facts, own, file));

    /// <summary>
    /// GPL-3.0 is named by the package, but only MIT has a text here. The package's own LICENSE
    /// doesn't speak for a native library in it, whereas the third-party notices above do.
    /// </summary>
    [Theory]
    [InlineData("", null, "a.dll", "Lute")]
    [InlineData("<license type='expression'>GPL-3.0</license>", null, "a.dll", "GPL-3.0")]
    [InlineData("", "LICENSE", "native/new.dll", "new")]
    public void A_missing_licence_stops_the_build_by_name(string facts, string? own, string file, string missing) =>
        Assert.Contains(missing, Assert.Throws<ContentException>(() => Notices("Lute", facts, own, file)).Message);

    private string Notices(string id, string facts, string? own, string file)
    {
        content.Write("lute/lute.nuspec", $"<package><metadata><id>{id}</id><version>1.2</version>{facts}</metadata></package>");
        if (own is not null) content.Write("lute/" + own, "Its own words");
        content.Write("lute/" + file, "");
        var files = new SourceTree(content.Source);
        return new Notices(files).Of([files.Full("lute/" + file), files.Full("settings.json")], "Flute");
    }
}
