/*
 * Follows picture notices through paging, opening their links, reuse of the copy on the device and
 * removal. The first of the two notices has a picture on the server, the second one names a file
 * that isn't there. The later half lives on what the first half stored, so the picture is deleted
 * only after it has been shown, and the restart comes last.
 */
namespace Tests.Login;

using Engine;
using GameClient;
using GameUI;

[Collection("client")]
public class NoticeTests
{
    [Fact]
    public void Pictures_take_turns_and_are_fetched_once()
    {
        using var game = new GameHost(settings => settings["IgnoreUpdate"] = true);
        game.Expect("Download Texture Fail! Error");
        Directory.CreateDirectory(game.PatchFolder + "/files");
        // Head and end of a picture say enough: nobody draws it here.
        File.WriteAllBytes(game.PatchFolder + "/files/tea", [0x89, .. "PNG\r\n\x1a\n"u8, 0, 0, 0, 13, .. "IHDR"u8, 0, 0, 1, 64, 0, 0, 0, 200, .. "IEND"u8]);
        string Picture(int id, string file, string link) =>
            $$"""{"id":{{id}},"type":1,"version":1,"title":"","content":"{{game.Server.BackendUrl}}/download/{{file}}-1","sort":{{id}},"url":"{{link}}"}""";
        File.WriteAllText(game.PatchFolder + "/notices.json", $"[{Picture(1, "tea", "https://example.org/tea")},{Picture(2, "gone", "file:///etc/passwd")}]");
        var opened = new List<string>();
        Links.Opened += page => opened.Add(page.AbsoluteUri);

        game.Tap("游客登录");
        game.Tap("继续");
        game.Tap("同意");
        game.See("rawPic");
        Assert.Equal(320, UI.Load.GetBaseUI<GameNotice>(UIType.Load_GameNotice)!.PicPage.rawPic.Texture!.Width);
        game.Tap("rawPic");
        game.Until(() => !GameHost.IsShown("rawPic"), 4);
        game.See("载入中...");
        // The second page is up now, and its link is a file address. Opening it must not add to
        // the list, which ends with the first link alone.
        UI.Load.GetBaseUI<GameNotice>(UIType.Load_GameNotice)!.PicPage.OpenURL();
        game.See("rawPic", 4);
        Assert.Equal(["https://example.org/tea"], opened);

        // Kept on the device, it comes without the server. A withdrawn one leaves nothing behind.
        game.Tap("知道了");
        File.Delete(game.PatchFolder + "/files/tea");
        game.Tap("公告");
        game.See("rawPic");
        game.Tap("知道了");
        File.WriteAllText(game.PatchFolder + "/notices.json", "[]");
        game.Restart();
        game.See("进入游戏");
        Assert.Equal(["Index"], Directory.EnumerateFiles(CommonInfo.CachePath + "Notice").Select(Path.GetFileName));
    }
}
