/*
 * Takes every HTTP request through Serve, which draws one fault for it, counts it and has Answer
 * deal with it. Answer sends files and pages for GET; with any other method it reads the form and
 * gives it to AnswerPage or to Reply, which picks the handler by path. Handlers return JSON or
 * throw a Refusal, which Reply turns into JSON as well. Caller ties Gate, Mark and Notices to the
 * token that a login gave out. The drawn fault can delay, cut, spoil or withhold what is sent.
 */
namespace LocalServer.Backend;

using System.Text.Json.Nodes;
using LocalServer.Game;
using Microsoft.AspNetCore.Http;

/// <summary>The HTTP end: form posts answered with JSON, file downloads, and the pages that the game opens in a browser.</summary>
internal sealed partial class HttpBackend(
    Accounts accounts, Accounts passAccounts, GameServer game, PatchFolder patches, ServerOptions options,
    Func<int> port, Faults faults, Counters counters, CancellationToken stop)
{
    /// <summary>Far more than a client waits for at once.</summary>
    private const int MostOrders = 100;

    /// <summary>
    /// Update puts Downloads into the address it gives the client, and Answer cuts it off again. A
    /// patch name without a hyphen, or with its only one in front, finds no file.
    /// </summary>
    private const string Downloads = "/download/", Posters = "/poster/";

    public async Task Serve(HttpContext context)
    {
        counters.Received();
        // Drawn once and outside the try, because Answer and the silence at the end must act on
        // the same fault.
        var fault = faults.Draw();
        try
        {
            // Only postpones the work; afterwards the request is answered as usual.
            if (fault == Fault.Delay)
                await Task.Delay(faults.DelayBy, options.Clock);
            await Answer(context, fault);
        }
        catch (Exception e) when (e is BadHttpRequestException or InvalidDataException or IOException or OperationCanceledException)
        {
            // Not a request that anybody could answer, or nobody waits any more.
            Fail(context, StatusCodes.Status400BadRequest);
        }
        catch (Exception e)
        {
            // Refusals on the JSON routes and pages are caught earlier, so what arrives here is
            // unexpected and gets reported.
            options.Error?.Invoke($"An answer over HTTP failed: {e}");
            Fail(context, StatusCodes.Status500InternalServerError);
        }
        finally
        {
            // Runs before the silence below, so a dropped request counts as answered while its
            // connection is still held open.
            counters.Answered();
        }
        // Answer has returned by now, and returning from here would complete the response. The
        // connection has to be held instead.
        if (fault == Fault.Drop)
            await Silence(context);
    }

    /// <summary>Says nothing until the client gives up.</summary>
    private async Task Silence(HttpContext context)
    {
        // Either the client hanging up or the server stopping ends the wait; without the second, a
        // silent request could hold up the shutdown.
        using var end = CancellationTokenSource.CreateLinkedTokenSource(context.RequestAborted, stop);
        // The wait can end only by being cancelled. The empty continuation takes that in, so the
        // await doesn't throw and Abort is reached.
        await Task.Delay(Timeout.Infinite, end.Token).ContinueWith(_ => { }, TaskScheduler.Default);
        context.Abort();
    }

    private async Task Answer(HttpContext context, Fault fault)
    {
        var request = context.Request;
        var path = request.Path.Value ?? "";
        if (HttpMethods.IsGet(request.Method))
        {
            // A GET changes nothing here, so these faults are dealt with before anything is looked
            // up; a post is carried out first.
            if (fault == Fault.Close)
                context.Abort();
            else if (fault == Fault.Drop)
                return;
            else if (path.StartsWith(Downloads))
                await SendFile(context.Response, FindPatch(path[Downloads.Length..]), fault);
            else if (path.StartsWith(Posters))
                await SendFile(context.Response, FindPoster(path[Posters.Length..]), fault);
            else
                await SendPage(request);
            return;
        }

        // Without a form the handlers get an empty one and read empty strings from it.
        var form = request.HasFormContentType ? await request.ReadFormAsync() : FormCollection.Empty;
        if (path.StartsWith(PageRoutes))
        {
            await AnswerPage(request, path[PageRoutes.Length..], form);
            return;
        }
        var answer = Reply(path, request.Query["a"].ToString(), form);
        // The request is carried out all the same; only its answer is lost.
        if (fault == Fault.Close)
            context.Abort();
        if (fault is Fault.Drop or Fault.Close) return;
        // Null stands for an unknown path only. A refusal is an ordinary answer with a code in it.
        if (answer is null)
        {
            Fail(context, StatusCodes.Status404NotFound);
            return;
        }
        var text = Wire.Text(answer);
        context.Response.ContentType = "application/json; charset=utf-8";
        await context.Response.WriteAsync(fault == Fault.Garble ? Faults.Garble(text) : text);
    }

    private JsonObject? Reply(string path, string action, IFormCollection form)
    {
        try
        {
            return path switch
            {
                "/device" => Success([]),
                "/update" => Update(Json(form["Data"])),
                "/hotfix" => patches.Scripts(Json(form["data"])),
                "/login" => Login(action, form),
                "/gate" => Gate(form),
                "/mark" => Mark(form),
                "/config" => new() { ["Code"] = 0, ["Data"] = new JsonObject(), ["Msg"] = "" },
                "/notice" => Notices(form),
                "/order" => Orders(form["orders"].ToString()),
                "/pay" => game.Pay(form["order"].ToString()) ? Success([]) : throw new Refusal("订单不存在！"),
                _ when path.StartsWith(PassRoutes) => PassLogin(path[PassRoutes.Length..], form),
                _ => null,
            };
        }
        catch (Refusal refusal)
        {
            // Goes out with status 200, as the client looks into the text: its update check takes
            // any code but 0 for an error and reads the details from the error object.
            return new()
            {
                ["code"] = refusal.Code,
                ["msg"] = refusal.Message,
                ["error"] = new JsonObject { ["type"] = (int)refusal.Reaction, ["info"] = refusal.Message, ["desc"] = refusal.Message },
            };
        }
    }

    private static JsonObject Success(JsonObject result) => new() { ["code"] = 0, ["result"] = result };

    private static JsonObject Json(string? text) => Wire.ParseObject(text) ?? throw new Refusal("请求参数错误！");

    private static void Fail(HttpContext context, int status)
    {
        // Once the headers are sent the status can't be changed, and setting it would throw.
        if (!context.Response.HasStarted)
            context.Response.StatusCode = status;
    }

    /// <summary>
    /// User id and token must belong together. Tokens are held in memory only, so after a restart
    /// of the server the older ones end here.
    /// </summary>
    private Account Caller(IFormCollection form) =>
        accounts.ByToken(form["userID"].ToString(), form["token"].ToString())
        ?? throw new Refusal("登录已失效，请重新登录！", Reaction.Logout);

    /// <summary>
    /// Not wrapped by Success, because the client's update check reads its values from the top
    /// level of the answer. The port is asked for at each call.
    /// </summary>
    private JsonObject Update(JsonObject client) => patches.Check(client.Int("PatchVersion"), $"http://127.0.0.1:{port()}{Downloads}");

    /// <summary>The version behind the last hyphen only keeps caches apart.</summary>
    private string? FindPatch(string name) => name.LastIndexOf('-') is > 0 and var end ? patches.Find(name[..end]) : null;

    /// <summary>
    /// Compares the bare names of the files in the folder, so a name with a path in it matches
    /// none. A missing folder gives null, and thus a 404.
    /// </summary>
    private string? FindPoster(string name) =>
        Directory.Exists(options.PosterFolder) ? Directory.EnumerateFiles(options.PosterFolder).FirstOrDefault(file => Path.GetFileName(file) == name) : null;

    private async Task SendFile(HttpResponse response, string? file, Fault fault)
    {
        if (file is null)
        {
            options.Log?.Invoke($"There is no file for {response.HttpContext.Request.Path}");
            Fail(response.HttpContext, StatusCodes.Status404NotFound);
            return;
        }
        var bytes = await File.ReadAllBytesAsync(file);
        // A garbled file is cut to half, 500 of 1001 bytes. The full length can't be announced for
        // it, as the server would notice the missing bytes; without it the short file looks
        // complete to the client.
        if (fault != Fault.Garble)
            response.ContentLength = bytes.Length;
        await response.Body.WriteAsync(fault == Fault.Garble ? bytes.AsMemory(0, bytes.Length / 2) : bytes);
    }

    private JsonObject Gate(IFormCollection form)
    {
        var account = Caller(form);
        return Success(new()
        {
            ["last"] = account.LastServer,
            ["servers"] = ServerList.ToJson(port(), server => game.Peek(server, account.UserId.ToString())),
            ["notice"] = new JsonObject(),
        });
    }

    private JsonObject Mark(IFormCollection form)
    {
        var account = Caller(form);
        // An unknown or closed server is passed over, and the answer is a success all the same.
        // Gate gives the stored one back as the last.
        if (int.TryParse(form["sID"].ToString(), out var id) && ServerList.IsOpen(id))
            accounts.Change(account, () => account.LastServer = id.ToString());
        return Success([]);
    }

    /// <summary>The notices that the client lacks or has in another version, and null for those that are gone.</summary>
    private JsonObject Notices(IFormCollection form)
    {
        // Called only for its refusal; the notices are the same for every account.
        Caller(form);
        JsonObject changes = [];
        // Each entry is an id with its version; shorter ones are skipped, and of two with the same
        // id the last counts. The clone is needed because a JSON node can have only one parent.
        foreach (var held in (Wire.ParseArray(form["data"]) ?? []).OfType<JsonArray>().Where(h => h.Count > 1))
            changes[held[0].AsText() ?? ""] = held[1]?.DeepClone();
        var known = changes.ToDictionary(c => c.Key, c => c.Value.AsLong());
        // Every held notice counts as gone until the loop below finds it. Holding a1, b2 and c1
        // while a1, b3 and d1 exist, the client gets b and d in full, null for c and nothing for
        // a.
        foreach (var id in known.Keys)
            changes[id] = null;
        foreach (var notice in patches.Notices())
            if (known.GetValueOrDefault(notice.Text("id")) == notice.Long("version"))
                changes.Remove(notice.Text("id"));
            else
                changes[notice.Text("id")] = notice.DeepClone();
        return Success(changes);
    }

    private JsonObject Orders(string list)
    {
        JsonObject states = [];
        // A list that can't be read counts as empty and gives an empty object; entries that aren't
        // text are left out. Exactly 100 orders are still accepted.
        var asked = Wire.ParseArray(list) ?? [];
        if (asked.Count > MostOrders) throw new Refusal("查询的订单过多！");
        foreach (var order in asked)
            if (order.AsText() is { } name)
                states[name] = game.IsPaid(name) ? 1 : 0;
        return states;
    }
}
