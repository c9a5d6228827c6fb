/*
 * Tests what the server offers and withstands at its edges: patch files, signed scripts, malformed
 * packets and forms, foreign host names and pages, and faults switched on deliberately. The first
 * two tests put their files into the Patches folder before they ask for them. The others send
 * requests through the game socket or plain HTTP and then ask something ordinary, or read the
 * status or exception, to see how the server took it.
 */
namespace Tests;

using System.Net.WebSockets;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json.Nodes;
using LocalServer;

public sealed class OutsideTests : ServerTest
{
    private static readonly HttpClient http = new();

    [Fact]
    public async Task Patches_are_offered_and_handed_out()
    {
        var content = RandomNumberGenerator.GetBytes(3000);
        Directory.CreateDirectory(Path.Combine(Patches, "files"));
        File.WriteAllBytes(Path.Combine(Patches, "files", "UI_!_Load_!_Login"), content);
        // "Old" is listed without a file on the disk, and is offered with an empty MD5. The other
        // entry has its file, so its digest must match the bytes that are downloaded.
        File.WriteAllText(Path.Combine(Patches, "index.json"), """{"PatchVersion":3,"Files":{"UI_!_Load_!_Login":{"Version":2},"Old":{"Version":3}}}""");

        using TestClient client = new(Server);
        var behind = await client.Post("Update", ("Data", """{"Version":1,"PatchVersion":0}"""));
        Assert.Equal((2, 3), ((int)behind["Type"]!, (int)behind["PatchVersion"]!));
        Assert.Equal("", (string?)behind["Patches"]!["Old"]!["MD5"]);
        var file = behind["Patches"]!["UI_!_Load_!_Login"]!;
        // The URL is a pattern: {0} takes the file's name and {1} its version, 2 in this case.
        var address = ((string)behind["URL"]!).Replace("{0}", "UI_!_Load_!_Login").Replace("{1}", file["Version"]!.ToString());
        var received = await http.GetByteArrayAsync(address);
        Assert.Equal((string?)file["MD5"], Convert.ToHexStringLower(MD5.HashData(received)));
        Assert.Equal(content, received);

        // A client that already has patch version 3 is offered nothing, which is Type 0.
        Assert.Equal(0, (int)(await client.Post("Update", ("Data", """{"Version":1,"PatchVersion":3}""")))["Type"]!);
        // The slash is escaped so that the client library does not fold the ".." away before
        // sending. Decoded, the name would lead out of the files folder to index.json beside it.
        using var outside = await http.GetAsync(Server.BackendUrl + "/download/..%2Findex.json-1");
        Assert.False(outside.IsSuccessStatusCode);
    }

    [Fact]
    public async Task Scripts_carry_a_signature_that_lasts_over_a_restart()
    {
        Directory.CreateDirectory(Path.Combine(Patches, "scripts"));
        File.WriteAllText(Path.Combine(Patches, "scripts", "3.lua"), "print('你好')\n");
        using TestClient client = new(Server);
        var key = Server.PublicKey;
        // The client sends the digests of the scripts it holds, by number. It has only "4", so "3"
        // comes back in full.
        var script = (string)(await client.Post("Hotfix", ("data", """{"4":"old"}""")))["3"]!;
        Restart();
        Assert.Equal(key, Server.PublicKey);
        // The digest covers the whole answer, signature line included. The restarted server
        // replies {} only if it arrives at the very same bytes, so neither the key nor the
        // signature may change over a restart.
        var digest = Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(script)));
        using TestClient later = new(Server);
        Assert.Equal("{}", (await later.Post("Hotfix", ("data", $$"""{"3":"{{digest}}"}"""))).ToJsonString());

        using var rsa = RSA.Create();
        rsa.ImportSubjectPublicKeyInfo(Convert.FromBase64String(key), out _);
        // The first line holds two leading characters and then the signature in Base64. All that
        // follows the line break is the signed text, so a single added space must make the
        // verification fail.
        var cut = script.IndexOf('\n');
        var (signature, text) = (Convert.FromBase64String(script[2..cut]), script[(cut + 1)..]);
        Assert.True(rsa.VerifyData(Encoding.UTF8.GetBytes(text), signature, HashAlgorithmName.SHA256, RSASignaturePadding.Pkcs1));
        Assert.False(rsa.VerifyData(Encoding.UTF8.GetBytes(text + " "), signature, HashAlgorithmName.SHA256, RSASignaturePadding.Pkcs1));
    }

    [Fact]
    public async Task Nothing_that_comes_in_stops_the_server()
    {
        using var client = await Play("player");
        // The list runs from broken JSON through wrong types, numbers too large and doubled names
        // to deep nesting and half a million characters.
        string[] packets =
        [
            "", "{", "null", "[]", "7", "{}", """{"id":"x"}""", """{"id":900}""", """{"id":901,"M":5,"A":[],"P":{}}""",
            """{"id":902,"M":"System","A":"Login","P":[1]}""", """{"id":903,"M":"System","A":"Login","P":[99999999999,{},[]]}""",
            """{"id":904,"M":"Player","A":"ChangeName","P":[]}""", """{"id":905,"M":"Player","A":"ChangeName","P":[{"a":1,"a":2}]}""",
            """{"id":906,"M":"Campaign","A":"GetDropReward","P":[1,[[1],[null,null],7,[4,99999999999999999999]]]}""",
            """{"id":907,"M":"Player","A":"GetPlayerTeam","P":["../../accounts"]}""", """{"id":908,"M":"Nobody","A":"Knows","P":[]}""",
            """{"id":909,"id":909,"M":"a","A":"b"}""", new string('[', 5000), new string('x', 500_000),
        ];
        // No answer is awaited for these packets. The question after the loop is what proves that
        // the same connection is still being served.
        foreach (var packet in packets)
            await client.Send(packet);
        Assert.Equal(0, (await client.Ask("System.TimeStamp")).Code());

        // Each address gets an empty body, one with broken escapes and one with fields of the
        // wrong form. Refusing them is fine, a status of 500 or more is not, and the log is
        // searched at the end for exceptions that no answer showed.
        foreach (var endpoint in Server.Endpoints.Values.Append(Server.BackendUrl + "/nowhere").Append(Server.PaymentUrl))
            foreach (var body in (string[])["", "%%%=&=", "Data=[&data={&orders=5&order=1-2-3-4&args=null&a=%00"])
                using (var answer = await http.PostAsync(endpoint, new StringContent(body, Encoding.UTF8, "application/x-www-form-urlencoded")))
                    Assert.True((int)answer.StatusCode < 500, $"{endpoint} {body}");
        Assert.Equal(0, (await client.Ask("System.TimeStamp")).Code());
        Assert.DoesNotContain("Exception", Log);
    }

    [Theory]
    [InlineData("127.0.0.1", null, true)]
    [InlineData("localhost", "http://localhost", true)]
    [InlineData("elsewhere.example", null, false)]
    [InlineData("127.0.0.1", "http://elsewhere.example", false)]
    [InlineData("127.0.0.1", "http://localhost", false)]
    public async Task Only_its_own_names_and_pages_lead_to_the_server(string name, string? page, bool isHeard)
    {
        using ClientWebSocket socket = new();
        using HttpRequestMessage request = new(HttpMethod.Post, Server.BackendUrl + "/device");
        Dictionary<string, string> headers = new() { ["Host"] = $"{name}:{Server.Port}" };
        if (page is not null) headers["Origin"] = $"{page}:{Server.Port}";
        foreach (var (header, value) in headers)
        {
            request.Headers.Add(header, value);
            socket.Options.SetRequestHeader(header, value);
        }
        using var answer = await http.SendAsync(request);
        Assert.Equal(isHeard, answer.IsSuccessStatusCode);
        // The task is kept rather than awaited at once, because a refused handshake surfaces as a
        // WebSocketException that the last case has to catch.
        var opening = socket.ConnectAsync(new Uri($"ws://127.0.0.1:{Server.Port}"), default);
        if (isHeard) await opening;
        else await Assert.ThrowsAsync<WebSocketException>(() => opening);
    }

    [Fact]
    public async Task Faults_hit_the_messages_they_are_set_for()
    {
        using var client = await Play("player");
        Server.GameFaults.Next(Fault.Garble);
        await Assert.ThrowsAnyAsync<System.Text.Json.JsonException>(() => client.Ask("System.TimeStamp"));
        // The first copy of the answer satisfies Ask, and the second stays behind, to be picked up
        // as the next push.
        Server.GameFaults.Next(Fault.Repeat);
        await client.Ask("System.TimeStamp");
        Assert.Equal("OnPackResponse", (string?)(await client.NextPush())["A"]);
        Server.GameFaults.Next(Fault.Close);
        await Assert.ThrowsAnyAsync<WebSocketException>(() => client.Ask("System.TimeStamp"));
        // Close has ended the game socket by now, so the rest uses HTTP. Unlike Next, Chance stays
        // in force until Clear is called.
        Server.HttpFaults.Chance(Fault.Close, 1);
        await Assert.ThrowsAnyAsync<HttpRequestException>(() => client.Post("Device"));
        Server.HttpFaults.Clear();
        Assert.Equal(0, (int)(await client.Post("Device"))["code"]!);
    }
}
