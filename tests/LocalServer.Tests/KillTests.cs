/*
 * Kills the server while gems pass from one player to another, then opens the same state folder
 * again and compares both bags with the number of gifts in the diary. The test starts its own
 * assembly as a program, so Main is the entry of the process that dies. Main prints one answer
 * code per gift, and the test counts these lines as confirmed gifts.
 */
namespace Tests;

using System.Diagnostics;
using LocalServer;

/// <summary>The server in a process of its own, killed in the middle of requests that touch two players. KILLS=100 in the environment is the long form.</summary>
public sealed class KillTests : ServerTest
{
    private const int Start = 1_000_000;

    [Fact]
    public async Task A_gift_leaves_one_bag_and_reaches_the_other_or_neither()
    {
        foreach (var name in new[] { "giver", "taker" })
            (await Play(name, level: 10, state => state["Bag"]![$"{Gem}"]!["Amount"] = Start)).Dispose();
        // The fixed seed repeats the number of answers and the length of each wait, though timing
        // still moves the point where a kill lands.
        var dice = new Random(1);
        var (kills, confirmed) = (Setting("KILLS", 5), 0);
        for (int kill = 0; kill < kills; kill++)
        {
            Restart();
            var command = new ProcessStartInfo("dotnet", [typeof(KillTests).Assembly.Location, State]) { RedirectStandardOutput = true, RedirectStandardError = true };
            using (var process = Process.Start(command)!)
            {
                for (int answers = dice.Next(1, 40); answers > 0; answers--, confirmed++)
                {
                    // ReadLineAsync gives null once the child has closed its output. Then its
                    // error text becomes the answer, fails the comparison with "0" and is shown as
                    // the message.
                    var answer = await process.StandardOutput.ReadLineAsync() ?? await process.StandardError.ReadToEndAsync();
                    Assert.True(answer == "0", answer);
                }
                // A short wait of random length lets the kill fall at different points of the gift
                // then under way.
                Thread.SpinWait(dice.Next(50_000));
                process.Kill();
                await process.WaitForExitAsync();
            }
            using TestClient giver = await Play("giver"), taker = await Play("taker");
            var (given, taken) = (await giver.Call("Probe.Look"), await taker.Call("Probe.Look"));
            var gifts = (int)given.Value(1);
            // Both bags and the counter must tell the same story: after 37 gifts they hold 999,963
            // and 1,000,037.
            Assert.Equal((Start - gifts, Start + gifts), ((int)given.Value(0), (int)taken.Value(0)));
            // More gifts than confirmed are fine, as a kill may come after the storing and before
            // the answer is read. Both numbers run on over all the kills, because the state folder
            // stays the same.
            Assert.True(gifts >= confirmed, "What was answered must be kept.");
        }
    }

    /// <summary>The process that is killed: it gives until then, and tells each answer's code.</summary>
    internal static async Task Main(string[] folder)
    {
        using var server = Server.Start(new ServerOptions
        {
            StateFolder = folder[0],
            TableFile = Path.Combine(Resources, "GameData.bytes"),
            TablePassword = Password,
            Clock = new TestClock(),
            Population = Population.None,
            Catalogue = Probe.Catalogue,
        });
        using TestClient giver = await new TestClient(server).Enter("giver"), taker = new(server);
        await taker.Account("login", "taker", TestClient.Digest("taker"));
        // Should the test die first, this ends by itself.
        for (var watch = Stopwatch.StartNew(); watch.Elapsed.TotalSeconds < 30;)
            Console.WriteLine((await giver.Ask("Probe.Give", taker.UserId)).Code());
        Console.Error.WriteLine("Nobody has killed the server for 30 seconds.");
    }
}
