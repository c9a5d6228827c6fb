/*
 * Checks where UResources and ResManager take a resource, scene or raw file from when shipped
 * content and two download folders could all supply it. Tests put packs straight into a folder
 * through Install, which makes ResManager read the folders again, and then load by path.
 * ResManager.Ins is shared by the whole process, so the class belongs to the "client" collection,
 * whose tests don't run side by side. The last test deals with pages fetched from the backend and
 * kept on disk.
 */
namespace Tests.Update;

using Engine;
using GameUI;

[Collection("client")]
public sealed class ResourceTests : IDisposable
{
    /// <summary>
    /// xUnit creates the class anew for each test case, so each one has its own host and disposes
    /// of it.
    /// </summary>
    private readonly GameHost game = new();

    public ResourceTests() => game.See("账号登录");

    public void Dispose() => game.Dispose();

    /// <summary>Puts a pack into a download folder, as an update would.</summary>
    private static void Install(string folder, string name, byte[] pack)
    {
        // Both folders are read again whichever one got the pack, so callers needn't say which it
        // was.
        File.WriteAllBytes(Path.Combine(folder, name), pack);
        ResManager.Ins.ReadDownloadDir();
        ResManager.Ins.ReadResDownloadDir();
    }

    /// <summary>
    /// The path makes both names: "Test/Words" becomes the file "Test_!_Words" with the entry
    /// "Words.txt" in it.
    /// </summary>
    private static void InstallText(string folder, string path, string text) =>
        Install(folder, path.Replace("/", "_!_"), Offers.Pack(Path.GetFileName(path) + ".txt", text));

    private static string? Text(string path) => UResources.Load<TextAsset>(path)?.Text;

    [Fact]
    public void Patches_come_before_resources_and_resources_before_what_was_shipped()
    {
        // Each step adds a source that outranks the last while the older ones stay in place, so
        // the text alone tells which one won.
        const string path = "Test/Words";
        Resources.AddSource(new Ui.ExtraFiles((path + ".txt", "shipped")));
        Assert.Equal("shipped", Text(path));
        InstallText(ResManager.Res_FullDownloadDir, path, "resource");
        Assert.Equal("resource", Text(path));
        Assert.Same(UResources.Load<TextAsset>(path), UResources.Load<TextAsset>(path));
        InstallText(ResManager.FullDownloadDir, path, "patch");
        Assert.Equal("patch", Text(path));
        // The path exists, but as a text; asking for another type gives null.
        Assert.Null(UResources.Load<SceneObject>(path));

        // A damaged pack, and one that has gone, leave the older version.
        Install(ResManager.FullDownloadDir, "Test_!_Words", [1, 2, 3]);
        Assert.Equal("resource", Text(path));
        // The load just above may have left its object in the cache. Emptying it makes the next
        // load look for the pack, which is then gone although the folder hasn't been read again.
        ResManager.Ins.CachedObjects.Clear();
        File.Delete(Path.Combine(ResManager.Res_FullDownloadDir, "Test_!_Words"));
        Assert.Equal("shipped", Text(path));
    }

    [Fact]
    public void Callers_who_wait_for_one_path_share_a_load_that_outlives_an_update()
    {
        game.Expect("one that raises");
        InstallText(ResManager.FullDownloadDir, "Test/Words", "patch");
        var answers = new List<object?>();
        UResources.LoadAsync<TextAsset>("Test/Words", answers.Add);
        UResources.LoadAsync<TextAsset>("Test/Words", _ => throw new InvalidOperationException("one that raises"));
        UResources.LoadAsync<TextAsset>("Test/Words", answers.Add);
        UResources.LoadAsync<TextAsset>("Test/None", answers.Add);
        // No callback runs inside LoadAsync itself, not even for a path that doesn't exist.
        Assert.Empty(answers);
        // Reads the folder while the loads are still pending; they must be answered all the same.
        ResManager.Ins.ReadDownloadDir();
        // Four requests, three answers: the callback that raises adds nothing, and the one after
        // it must still be called.
        game.Until(() => answers.Count == 3);
        Assert.Single(answers, answer => answer is null);
        Assert.Single(answers.OfType<TextAsset>().Distinct());
        Assert.Same(answers.OfType<TextAsset>().First(), UResources.Load<TextAsset>("Test/Words"));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_scene_comes_from_its_pack_which_is_released_afterwards(bool isAsync)
    {
        // The pack's file name is what ReqScene is asked for, and the entry must be the scene of
        // that name. "Cellar" holds "Attic" and is therefore refused.
        Install(ResManager.FullDownloadDir, "Teahouse", Offers.Pack("Scenes/Teahouse.xml", "<Node><Node name=\"Kettle\"/></Node>"));
        Install(ResManager.FullDownloadDir, "Cellar", Offers.Pack("Scenes/Attic.xml", "<Node/>"));
        Assert.False(UResources.ReqScene("Cellar"));
        // Having the pack in the folder isn't enough: the scene can be loaded only once ReqScene
        // has opened it, or LoadSceneAsync has been used.
        Assert.False(Scenes.CanLoad("Teahouse"));
        if (isAsync) UI.Interface.LoadSceneAsync("Teahouse");
        else if (UResources.ReqScene("Teahouse")) Scenes.Load("Teahouse");
        game.Until(() => Scenes.Current == "Teahouse");
        Assert.NotNull(World.Roots.Single(o => o.Name == "Teahouse").Find("Kettle"));
        // Gives the game time to release the pack. That it can be requested again afterwards shows
        // that only the opened pack was dropped, not the file.
        game.Play(0.1f);
        Assert.Empty(ResManager.Ins.CachedSceneBundles);
        Assert.True(UResources.ReqScene("Teahouse"));
    }

    [Fact]
    public void A_raw_file_is_replaced_by_its_bare_name()
    {
        Assert.NotEqual("other", UResources.LoadStreamingAsset("GameConfig.bytes").Text);
        // The bytes are written as they are, not as a zip, and under a name without folder or
        // extension. "Some/GameConfig.bytes" finds them by "GameConfig", while LoadShippedAsset
        // passes them over.
        Install(ResManager.FullDownloadDir, "GameConfig", "other"u8.ToArray());
        Assert.Equal("other", UResources.LoadStreamingAsset("Some/GameConfig.bytes").Text);
        Assert.NotEqual("other", UResources.LoadShippedAsset("GameConfig.bytes").Text);
        Assert.Equal("file://" + Path.Combine(ResManager.FullDownloadDir, "GameConfig"), ResManager.Ins.GetUpdatedStreamingAssetPath("Some/GameConfig.bytes"));
        // No download replaces PkgID, so the path must lead to an existing file; it is a file URI,
        // which Uri turns back into a local path.
        Assert.True(File.Exists(new Uri(ResManager.Ins.GetUpdatedStreamingAssetPath("PkgID")).LocalPath));
        Assert.NotNull(UResources.LoadStreamingAsset("None").Error);
    }

    [Fact]
    public void A_fetched_file_is_kept_until_it_is_removed()
    {
        var dir = Path.Combine(game.PlayerFolder, "Notice") + "/";
        var url = game.Server.BackendUrl + "/page";
        var fetched = UResources.LoadAsset(dir, url);
        Assert.Null(fetched.Error);
        Assert.True(UResources.SaveAsset(dir, url, fetched));
        var file = Assert.Single(Directory.GetFiles(dir));
        // Changes the copy on disk, so that later answers show whether they come from there or
        // from the server. The second SaveAsset reports success but must not overwrite it.
        File.WriteAllText(file, "kept");
        Assert.True(UResources.SaveAsset(dir, url, fetched));
        Assert.Equal("kept", UResources.LoadAsset(dir, url).Text);
        var later = "";
        UResources.LoadAssetAsync(dir, url, www => later = www.Text);
        game.Until(() => later == "kept");
        // Removing a file that has already gone counts as success too.
        Assert.True(UResources.RemoveAsset(dir, url) && UResources.RemoveAsset(dir, url));
        Assert.Empty(Directory.GetFiles(dir));
    }
}
