namespace LocalServer.Backend;

using System.Text.Json.Nodes;
using LocalServer.Game;
using Microsoft.AspNetCore.Http;

/// <summary>The HTTP end: form posts answered with JSON. Whatever can't be read is refused, never an error page.</summary>
sealed partial class HttpBackend(Accounts accounts, GameServer game, Func<int> port, Faults faults, Counters counters, Func<Task> delay, Action<string> log)
{
    public async Task Serve(HttpContext context)
    {
        counters.Received();
        try
        {
            var fault = faults.Draw();
            if (fault == Fault.Delay)
                await delay();
            var form = context.Request.HasFormContentType ? await context.Request.ReadFormAsync() : FormCollection.Empty;
            var answer = Answer(context.Request, form);
            if (fault is Fault.Drop or Fault.Close)
            {
                context.Abort();
                return;
            }
            if (answer is null)
            {
                context.Response.StatusCode = StatusCodes.Status404NotFound;
                return;
            }
            var text = Wire.Text(answer);
            context.Response.ContentType = "application/json; charset=utf-8";
            await context.Response.WriteAsync(fault == Fault.Garble ? Faults.Garble(text) : text);
        }
        catch (Exception e) when (e is BadHttpRequestException or InvalidDataException or IOException or OperationCanceledException)
        {
            context.Response.StatusCode = StatusCodes.Status400BadRequest;
        }
        catch (Exception e)
        {
            log($"{context.Request.Path} failed: {e}");
            context.Response.StatusCode = StatusCodes.Status500InternalServerError;
        }
        finally
        {
            counters.Answered();
        }
    }

    JsonObject? Answer(HttpRequest request, IFormCollection form)
    {
        try
        {
            return request.Path.Value switch
            {
                "/device" or "/mark" when form.ContainsKey("sID") => Mark(form),
                "/device" => Success([]),
                "/login" => Login(request.Query["a"].ToString(), form),
                "/gate" => Gate(form),
                "/config" => new() { ["Code"] = 0, ["Data"] = new JsonObject(), ["Msg"] = "" },
                "/update" => new() { ["code"] = 0, ["Type"] = 0, ["IsInReview"] = false },
                "/hotfix" => [],
                "/notice" => Success([]),
                "/order" => [],
                _ => null,
            };
        }
        catch (Refusal refusal)
        {
            return new()
            {
                ["code"] = refusal.Code,
                ["error"] = new JsonObject { ["type"] = (int)refusal.Reaction, ["info"] = refusal.Message, ["desc"] = refusal.Message },
            };
        }
    }

    static JsonObject Success(JsonObject result) => new() { ["code"] = 0, ["result"] = result };

    Account Caller(IFormCollection form) =>
        accounts.ByToken(form["userID"].ToString(), form["token"].ToString())
        ?? throw new Refusal("登录已失效，请重新登录！", Reaction.Logout);

    JsonObject Gate(IFormCollection form)
    {
        var account = Caller(form);
        return Success(new()
        {
            ["last"] = account.LastServer,
            ["servers"] = ServerList.ToJson(port(), server => game.Peek(server, account.UserId.ToString())),
            ["notice"] = new JsonObject(),
        });
    }

    JsonObject Mark(IFormCollection form)
    {
        var account = Caller(form);
        var server = form["sID"].ToString();
        if (int.TryParse(server, out var id) && ServerList.IsOpen(id))
            accounts.Change(() => account.LastServer = id.ToString());
        return Success([]);
    }
}
