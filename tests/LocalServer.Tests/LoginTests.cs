namespace Tests;

using LocalServer;

public sealed class LoginTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("server").FullName;

    public void Dispose() => Directory.Delete(folder, true);

    [Theory]
    [InlineData(null, null)]
    [InlineData("0123456789abcdef", "fedcba9876543210")]
    public async Task A_new_player_enters_a_server(string? key, string? iv)
    {
        using var server = Server.Start(new() { StateFolder = folder, PacketKey = key, PacketIV = iv });
        using var client = new TestClient(server, key, iv);
        await client.Enter("player");
        Assert.Equal(client.UserId, (string?)client.Snapshot["Player"]!["ID"]);
        Assert.True(SpinWait.SpinUntil(() => server.Received == server.Answered, 5000));
    }
}
