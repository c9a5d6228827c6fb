/*
 * Runs the plugin's HTTP helper against a local server and checks what each callback is told. One
 * game is played through three stages: a good, a missing and an unreadable address, then a silent
 * relay whose request times out, then a closed connection.
 */
namespace Tests.Core;

using LocalServer;
using NorPlugin.Http;

[Collection("client")]
public class HttpTests
{
    [Fact]
    public void Each_request_is_answered_once_with_what_became_of_it()
    {
        using var game = new GameHost();
        game.ExpectLosses();
        game.Expect("a bad callback");
        using var silent = new Relay(game.Server.Port);
        silent.Behave(Relay.Manner.StaySilent);
        game.Play(1);
        List<string> answers = [];
        // Eight characters are enough to know the good answer, since {"Code": is exactly eight
        // long.
        OnHttpResponse Note(string name) => (error, www) => answers.Add($"{name} {error ?? www.Text[..8]}");
        var progress = 0f;

        HttpManager.SimplePost(game.Server.Endpoints["Config"], new WebForm(), Note("good"), value => progress = value);
        HttpManager.SimplePost(game.Server.BackendUrl + "/nowhere", new WebForm(), Note("missing"));
        HttpManager.SimpleGet("no address", (error, _) => answers.Add(error is null ? "?" : "unreadable"));
        game.Play(1);
        // Sorted, because the three requests may end in any order.
        Assert.Equal(["good {\"Code\":", "missing 404 Not Found", "unreadable"], answers.OrderBy(a => a));
        Assert.Equal(1, progress);

        answers.Clear();
        HttpManager.SimpleGet($"http://127.0.0.1:{silent.Port}/", (error, _) =>
        {
            answers.Add(error!);
            throw new InvalidOperationException("a bad callback");
        });
        // The timeout must fall after 19 and within the next 5.
        game.Play(19, step: 0.5f);
        Assert.Empty(answers);
        game.Play(5, step: 0.5f);
        Assert.Equal([HttpManager.TIMEOUT_ERROR], answers);
        Assert.Contains("a bad callback", Assert.Single(game.Errors));

        game.Server.HttpFaults.Next(Fault.Close);
        HttpManager.SimplePost(game.Server.Endpoints["Config"], new WebForm(), (error, _) => answers.Add(error is null ? "?" : "dropped"));
        // The timeout is still listed, so the dropped request becomes the second entry.
        game.Until(() => answers.Count == 2, 2);
        Assert.Equal("dropped", answers[1]);
    }
}
