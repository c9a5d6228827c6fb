namespace LocalServer.Backend;

using System.Text.Json.Nodes;
using LocalServer.Game;
using Microsoft.AspNetCore.Http;

sealed partial class HttpBackend
{
    const string Visitor = "游客";

    JsonObject Login(string action, IFormCollection form)
    {
        string name = form["account"].ToString(), digest = form["password"].ToString();
        switch (action)
        {
            case "register":
                if (name.Length is < 1 or > 32 || name.Any(char.IsControl) || name.Contains(Visitor))
                    throw new Refusal("账号格式错误！");
                if (digest.Length is < 1 or > 64)
                    throw new Refusal("密码格式错误！");
                return Session(accounts.Register(name, digest) ?? throw new Refusal("账号已存在！"), digest);
            case "login":
                return Session(accounts.Login(name, digest) ?? throw new Refusal("账号或密码错误！"), digest);
            case "quick_login":
                var device = form["dvID"].ToString();
                if (device.Length is < 1 or > 200)
                    throw new Refusal("设备信息错误！");
                var (visitor, drawn) = accounts.Visit("device:" + device, Visitor, isVisitor: true);
                return Session(visitor, drawn);
            default:
                throw new Refusal("未知的操作！");
        }
    }

    JsonObject Session(Account account, string digest) => Success(new()
    {
        ["userID"] = account.UserId,
        ["token"] = accounts.NewToken(account),
        ["userType"] = 0,
        ["account"] = account.Name,
        ["password"] = digest,
        ["openUID"] = "",
        ["is_gm"] = false,
        ["is_test"] = false,
        ["speak"] = "",
        ["is_bindcard"] = account.Age > 0,
        ["age"] = account.Age,
        ["antiAddict"] = 0,
        ["visitor"] = account.IsVisitor ? 1 : 0,
        ["phone"] = "",
        ["ext"] = new JsonObject { ["nickname"] = "", ["icon"] = "" },
    });
}
