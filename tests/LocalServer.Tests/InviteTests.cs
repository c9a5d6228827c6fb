/*
 * Plays the invitation routes through connected test clients and judges them by answer codes and
 * by the mail that follows. In both tests the thanks are read as value 1 of Mail.CheckNewMail,
 * which must be exactly 1.
 */
namespace Tests;

using LocalServer;
using LocalServer.Modules;

public sealed class InviteTests : ServerTest
{
    [Fact]
    public async Task An_invited_player_and_his_friend_are_thanked_once()
    {
        using var friend = await Play("friend");
        using var guest = await Play("guest");
        var code = (string)(await friend.Ask("Invite.GetState")).Value(0)!;
        Assert.NotEqual(0, (await friend.Ask("Invite.UseInviteCode", code)).Code());
        // Neither the player's own code nor one with a digit too many may spend the guest's single
        // use, so the right code is still taken after them, and only the second use of it is
        // refused.
        Assert.NotEqual(0, (await guest.Ask("Invite.UseInviteCode", code + "9")).Code());
        Assert.Equal(0, (await guest.Ask("Invite.UseInviteCode", code)).Code());
        Assert.NotEqual(0, (await guest.Ask("Invite.UseInviteCode", code)).Code());
        Assert.True((bool)(await guest.Ask("Invite.GetState")).Value(1));
        foreach (var player in new[] { guest, friend })
            Assert.Equal(1, (int)(await player.Ask("Mail.CheckNewMail")).Value(1));
    }

    [Fact]
    public async Task Whoever_plays_alone_is_invited_by_a_resident()
    {
        Population = Population.Quiet;
        using var guest = await Play("guest");
        var code = "";
        Server.Stage(1, world => code = Invite.CodeOf(world.AnyResident(1)!));
        Assert.Equal(0, (await guest.Ask("Invite.UseInviteCode", code)).Code());
        Assert.Equal(1, (int)(await guest.Ask("Mail.CheckNewMail")).Value(1));
    }
}
