/*
 * Handles lines that fly over a fight, in two ways. Insert stores them under the map's number, and
 * GetMsg returns them to whoever opens that map later. SendWorldBossMsg stores nothing and pushes
 * straight to those watching the boss. Both build the line with Read and share one JSON form, told
 * apart by its type.
 */
namespace LocalServer.Modules;

using System.Text.Json.Nodes;
using LocalServer.Game;

/// <summary>Lines over boss fights: kept for each map of the campaign, passed on at once in the room of the world boss.</summary>
internal sealed class BulletScreen : Module
{
    private const int Kept = 100, Longest = 20, LastSecond = 300, InCampaign = 0, AtWorldBoss = 1;

    private sealed record Bullet(string Player, string Text, long Second, int Vip);

    private sealed class Bullets { public List<Bullet> All { get; set; } = []; }

    /// <summary>
    /// Muted players' lines are left out on reading but stay stored, so they show again once the
    /// mute ends.
    /// </summary>
    public JsonArray GetMsg(Player me, int map) =>
        [(World.Read<Bullets>($"{map}")?.All ?? []).Where(bullet => !World.IsMuted(bullet.Player)).ToJson(bullet => ToJson(bullet, map, InCampaign))];

    [Needs("BulletScreen")]
    public void Insert(Player me, int map, string text, long second)
    {
        Check.That(Tables.Find("Campaign", map) is not null);
        var bullets = World.Change<Bullets>($"{map}");
        bullets.All = [.. bullets.All.Append(Read(me, text, second)).TakeLast(Kept)];
    }

    [Needs("WorldBoss")]
    public void SendWorldBossMsg(Player me, int map, string text, long second)
    {
        var (bullet, room) = (Read(me, text, second), World.Get<WorldBoss>().Watching);
        // Whoever isn't in the room can't send to it; the sender is then left out of the push.
        Check.That(room.Contains(me.Id));
        World.Push(room.Except([me.Id]), "WorldBossBulletMsg.OnMsg", ToJson(bullet, map, AtWorldBoss));
    }

    /// <summary>
    /// The second is clamped, not refused: 450 becomes 300 and -5 becomes 0.
    /// </summary>
    private static Bullet Read(Player me, string text, long second) => new(me.Id, me.Say(text, Longest), Math.Clamp(second, 0, LastSecond), me.VipLevel);

    private static JsonObject ToJson(Bullet bullet, int map, int type) => new()
    {
        ["PlayerID"] = bullet.Player,
        ["Level"] = map,
        ["Content"] = bullet.Text,
        ["StartTime"] = bullet.Second,
        ["Type"] = type,
        ["VipLevel"] = bullet.Vip,
    };
}
