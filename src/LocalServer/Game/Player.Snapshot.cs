namespace LocalServer.Game;

using System.Text.Json.Nodes;

internal sealed partial class Player
{
    /// <summary>What the client gets at login: the whole state but for what only the server may know, and what the modules add.</summary>
    public JsonObject Snapshot()
    {
        if (!Profile.ContainsKey("ID"))
        {
            State["Player"] = new JsonObject { ["ID"] = Id, ["Nickname"] = "", ["CreateAt"] = World.Now, ["VipLevel"] = 0, ["VipPaidGem"] = 0 };
            GiveBelongings();
        }
        foreach (var needed in (string[])["Bag", "LimitTimeTask"])
            State.Object(needed);
        _ = Today;
        foreach (var growing in (string[])["Gold", "Exp", "Stamina"])
            Settle(growing);
        Private["EnergyVip"] ??= VipLevel;
        Energy();
        SkillPoints();
        Private["EnergyVip"] = VipLevel;
        foreach (var module in World.Modules)
            module.OnLogin(this);
        CountRooms();

        var snapshot = State.Copy();
        snapshot.Remove("Private");
        snapshot["Player"] = Card();
        snapshot["Buff"] = Buffs();
        foreach (var module in World.Modules)
            module.AddToSnapshot(this, snapshot);
        return snapshot;
    }

    /// <summary>What everybody sets out with.</summary>
    private void GiveBelongings()
    {
        Receipt receipt = new(this);
        foreach (var row in Tables["StartItem"])
            receipt.Give(row.Int("ItemID"), row.Int("Amount"));
    }

    /// <summary>The player object, as others see him and as he does.</summary>
    public JsonObject Card() => MakeCard().Shown;

    public Card MakeCard()
    {
        var card = new Card { Id = Id, Name = Name, Level = Level, Power = Power, IsResident = IsResident, Shown = Profile.Copy() };
        card.Shown["ID"] = Id;
        card.Shown["Nickname"] = card.Name;
        card.Shown["Level"] = card.Level;
        card.Shown["BattlePower"] = card.Power;
        card.Shown["Robot"] = card.IsResident;
        card.Scores["Exp"] = Exp;
        foreach (var module in World.Modules)
            module.AddToCard(this, card);
        return card;
    }

    /// <summary>What the VIP level does for the player's teams.</summary>
    public JsonArray Buffs() =>
        [.. VipRow.Text("Buff").Split(',', StringSplitOptions.RemoveEmptyEntries).Select(buff => buff.Split('|'))
            .Select(buff => new JsonObject { ["ID"] = int.Parse(buff[0]), ["Level"] = int.Parse(buff[1]) })];

    /// <summary>Adds to the total that decides the VIP level. Despite its name it counts yuan, as the recharge dialog says.</summary>
    public void AddPaidGems(long yuan)
    {
        var total = Profile.Increase("VipPaidGem", Math.Max(0, yuan));
        Profile["VipLevel"] = Tables["VIP"].SkipLast(1).Count(level => level.Int("PaidGem") <= total);
        // A counter that was full may have room now, and begins to fill it.
        SkillPoints();
    }
}
