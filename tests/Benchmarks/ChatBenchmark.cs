/*
 * Fills the public chat with lines while the board is open, and compares memory and the cost of
 * playing at two lengths. Both measurements use one game, so After builds on the lines already
 * there.
 */
namespace Benchmarks;

using GameClient;
using GameUI;
using NorPlugin.Data.Json;
using Tests;

/// <summary>The open world channel after 10,000 lines, against the same after 100.</summary>
internal sealed class ChatBenchmark : IBenchmark
{
    private const int Rounds = 15, FramesOfARound = 60;

    public void Run()
    {
        using var game = new GameHost();
        game.Begin(level: 30);
        game.Login();
        var speaker = JObject.Parse(game.Join(30).Snapshot["Player"]!.ToJsonString());
        MainUI.Show();
        ChatBoard.Show(1);
        game.Play(120);

        // Evaluated from left to right: 100 lines first, then 9,900 more, which makes 10,000.
        var (early, late) = (After(100), After(9_900));
        Console.WriteLine($"chat: after 10,000 lines {(double)late.Memory / early.Memory:0.000} times the memory of after 100, "
            + $"and {late.Frame / early.Frame:0.000} times the cost of a frame (budget 1.1)");

        (long Memory, double Frame) After(int lines)
        {
            for (int i = 0; i < lines; i++)
            {
                var line = new ChatMsg { Msg = $@"第{i}句\1" };
                if (i % 7 == 0) line.AddEmojiInfo(Client.Emoji.AllHaveEmojis[0]);
                Client.Chat.PublicChat.OnMsg([speaker, line.Msg, Client.System.NowTimeStamp, line.ToJsonObject()["AttachInfo"]]);
                if (i % 5 == 0) game.Step();
            }
            // The quickest of 15 rounds is the one least disturbed by other work on the machine.
            double frame = Enumerable.Range(0, Rounds).Min(_ => Measure.Time(() => game.Play(FramesOfARound / 30f)));
            // Cleared first, so that the log's own growth doesn't count as the chat's memory.
            game.Log.Clear();
            return (GC.GetTotalMemory(forceFullCollection: true), frame);
        }
    }
}
