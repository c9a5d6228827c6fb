/*
 * Checks how Options.Parse and StartSettings turn a command line and a configuration file into a
 * choice of server, or refuse with a FormatException. Each test has a temporary file of its own,
 * as xUnit creates the class anew for each case.
 */
namespace Tests;

using Desktop;
using Engine;

/// <summary>The command line and the player's own configuration, without a window.</summary>
[Collection("engine")]
public sealed class SettingsTests : IDisposable
{
    private readonly string file = Path.GetTempFileName();

    public void Dispose() => File.Delete(file);

    /// <summary>
    /// Naming no server means the local one, and a login address under Local or the chosen
    /// Environment means another. An address under Mine that no Environment chooses is refused.
    /// </summary>
    [Theory]
    [InlineData("""{"TVMode": true}""", true)]
    [InlineData("""{"Local": {"URL": {"Login": "http://example.org/"}}}""", false)]
    [InlineData("""{"Environment": "Mine", "Mine": {"URL": {"Login": "http://example.org/"}}}""", false)]
    [InlineData("""{"Mine": {"URL": {"Login": "http://example.org/"}}}""", null)]
    public void A_server_that_the_configuration_names_is_never_passed_over_in_silence(string text, bool? isLocal)
    {
        File.WriteAllText(file, text);
        Resources.AddSource(new AssetFolder(Path.Combine(ShippedContent.Folder, "Resources")));
        StartSettings Read() => new(new AssetFolder(Path.Combine(ShippedContent.Folder, "StreamingAssets")), Options.Parse(["--config", file]));
        if (isLocal is null) Assert.Throws<FormatException>(Read);
        else Assert.Equal(isLocal, Read().IsLocal);
    }

    [Theory]
    [InlineData("--level", "60")]
    [InlineData("--clock", "Sat 20:05")]
    public void What_sets_a_scene_cannot_touch_the_real_game(string option, string value) =>
        Assert.Contains("needs --data", Assert.Throws<FormatException>(() => Options.Parse([option, value])).Message);
}
