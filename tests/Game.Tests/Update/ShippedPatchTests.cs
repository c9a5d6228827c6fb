/*
 * Copies the patches in the content folder into a fresh host's patch folder, subfolders included,
 * before the game first starts, then checks in one run that the announcement, the scene and the
 * nickname rule have arrived.
 */
namespace Tests.Update;

using Engine;
using GameClient;

/// <summary>The patches that the local server brings along: a text, a scene, a rule.</summary>
[Collection("client")]
public class ShippedPatchTests
{
    [Fact]
    public void Each_kind_of_patch_can_be_seen_at_work()
    {
        using var game = new GameHost();
        var source = Path.Combine(GameHost.Content, "patches");
        foreach (var file in Directory.EnumerateFiles(source, "*", SearchOption.AllDirectories))
        {
            var target = Path.Combine(game.PatchFolder, Path.GetRelativePath(source, file));
            Directory.CreateDirectory(Path.GetDirectoryName(target)!);
            File.Copy(file, target);
        }
        game.See("新春活动：城外茶馆开张");
        game.See("账号登录");

        // Opens the scene's pack, without which Scenes.Load has nothing to load.
        Assert.True(UResources.ReqScene("Teahouse"));
        Scenes.Load("Teahouse");
        game.Until(() => Scenes.Current == "Teahouse");

        Client.Words.InitRandomNickName();
        // Nicknames are drawn at random, so many are needed for both patched parts to turn up.
        var names = Enumerable.Range(0, 2000).Select(_ => Client.Words.GetNextNickName()).ToList();
        Assert.Contains(names, name => name.Contains("说书人"));
        Assert.Contains(names, name => name.StartsWith("春日", StringComparison.Ordinal));
        Assert.Empty(game.Errors);
    }
}
