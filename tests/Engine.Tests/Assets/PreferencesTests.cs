/*
 * Checks that preferences outlive a damaged or lost file and stay private to the user. The tests
 * write through Preferences, tamper with the files on disk, and call StartAgain to make the next
 * read come from disk. They share the static Storage.DataFolder.
 */
namespace Tests.Assets;

using Engine;

public class PreferencesTests : EngineTest
{
    private static string Kept => Path.Combine(Storage.DataFolder, "preferences.json");

    [Theory]
    [InlineData("")]
    [InlineData("null")]
    [InlineData("{\"DeviceID\":\"abc")]
    [InlineData(null)]
    public void Whoever_loses_the_file_is_still_known(string? left)
    {
        Preferences.SetText("DeviceID", "abc");
        Preferences.Save();
        Preferences.SetInt("IsMusicOn", 1);
        Preferences.Save();
        // The second accident shows that the Save below restored a usable state, and that the
        // damaged copies are numbered, so the second doesn't overwrite the first.
        for (int accident = 1; accident <= 2; accident++)
        {
            if (left is null) File.Delete(Kept);
            else File.WriteAllText(Kept, left);
            StartAgain();
            Assert.Equal(("abc", 1), (Preferences.GetText("DeviceID"), Preferences.GetInt("IsMusicOn")));
            // What couldn't be read is there for whoever can.
            if (left is not null) Assert.Equal(left, File.ReadAllText($"{Kept}.damaged-{accident}"));
            Preferences.Save();
        }
        // With the second file gone, the main one must be enough by itself.
        File.Delete(Kept + ".last");
        StartAgain();
        Assert.Equal("abc", Preferences.GetText("DeviceID"));
    }

    [Fact]
    public void Nobody_else_can_read_who_the_player_is()
    {
        Preferences.SetText("DeviceID", "abc");
        Preferences.Save();
        string[] files = [Kept, Kept + ".last"];
        Assert.All(files, file => Assert.True(Storage.IsPrivate(file)));
        if (OperatingSystem.IsWindows()) return;
        // As they come from an old backup.
        foreach (var file in files) File.SetUnixFileMode(file, UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.OtherRead);
        // Files that others may read are still accepted, and the next Save has to make them
        // private again.
        StartAgain();
        Assert.Equal("abc", Preferences.GetText("DeviceID"));
        Preferences.Save();
        Assert.All(files, file => Assert.True(Storage.IsPrivate(file)));
    }

    /// <summary>The folder stays.</summary>
    private static void StartAgain()
    {
        // The folder is carried over the reset, so that the new start finds the files of the one
        // before.
        var folder = Storage.DataFolder;
        World.Reset();
        Storage.DataFolder = folder;
    }

    public override void Dispose()
    {
        // Deleted first, while Storage still names this test's folder.
        Directory.Delete(Storage.DataFolder, recursive: true);
        base.Dispose();
    }
}
