/*
 * Checks the shared helpers for listening, finding the newest instance, counting down and sending
 * requests. Make puts a component on a fresh object below the tip layer, and the tests then send
 * events, destroy the object or let time pass. Results are collected in strings and lists, so a
 * doubled or missing call shows up.
 */
namespace Tests.Ui;

using Engine;
using GameClient;
using GameUI;

/// <summary>The one-liners that all screens lean on.</summary>
[Collection("client")]
public sealed class IdiomTests : IDisposable
{
    private readonly GameHost game = new();

    public void Dispose() => game.Dispose();

    /// <summary>
    /// Writes "a" for the listener bound to its life and "s" for the one bound to being shown.
    /// </summary>
    private sealed class Ear : Component
    {
        public string heard = "";

        protected override void OnCreated() => this.ListenWhileAlive(() => heard += "a", EventEnum.Player_LevelUp);
        protected override void OnEnabled() => this.ListenWhileShown(() => heard += "s", EventEnum.Player_LevelUp, EventEnum.Login_Visitor);
    }

    private static T Make<T>() where T : Component, new()
    {
        var o = new SceneObject();
        o.AddRect();
        var made = o.Add<T>();
        World.Enter(o, UI.Tip.Host);
        return made;
    }

    [Fact]
    public void Listeners_end_with_their_owner_and_are_never_doubled()
    {
        var ear = Make<Ear>();
        foreach (bool isShown in new[] { true, false, true })
        {
            ear.Host.Active = isShown;
            Client.EventMgr.SendEvent(EventEnum.Player_LevelUp);
            ear.heard += " ";
        }
        ear.Host.DestroyNow();
        Client.EventMgr.SendEvent(EventEnum.Player_LevelUp);
        // Shown, hidden, shown again: the hidden round hears only "a", the third has a single "s"
        // although OnEnabled ran twice, and nothing follows destruction.
        Assert.Equal("as a as ", ear.heard);
    }

    [Fact]
    public void An_older_instance_that_goes_leaves_its_successor()
    {
        Ear old = Make<Ear>(), next = Make<Ear>();
        // The older one must not clear the entry that its successor now holds.
        old.Host.DestroyNow();
        Assert.Same(next, Newest.Of<Ear>());
        next.Host.DestroyNow();
        Assert.Null(Newest.Of<Ear>());
    }

    [Fact]
    public void A_count_down_ends_once_even_when_its_end_begins_it_again()
    {
        var label = Make<Text>();
        double end = Clock.RealTime + 62;
        int ends = 0;
        // The end time is fixed, so a count begun again from onEnd is already over. It must not
        // call onEnd again, or this would never stop.
        void Begin() => label.CountDown(() => (long)Math.Ceiling(end - Clock.RealTime), onEnd: () =>
        {
            ends++;
            Begin();
        });
        Begin();
        game.Until(() => label.Value == "01:01", seconds: 1.5f);
        game.Play(70, step: 1);
        Assert.Equal(("00:00", 1), (label.Value, ends));
    }

    [Fact]
    public void A_refused_request_is_not_applied_and_hands_back_nothing()
    {
        game.Login();
        List<(bool, string?)> outcomes = [];
        Client.DataPack.RequestValue<string>("Hero", "UpgradeRating", [1], _ => "applied", (success, value) => outcomes.Add((success, value)));
        Client.DataPack.RequestValue<string>("Invite", "GetState", [], _ => "applied", (success, value) => outcomes.Add((success, value)));
        game.WaitForAnswers();
        // The refused request never ran its converter and hands back null; the second did, and the
        // answers arrive in the order of asking.
        Assert.Equal([(false, null), (true, "applied")], outcomes);
    }
}
