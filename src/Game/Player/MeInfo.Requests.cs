namespace GameClient;

using NorPlugin.Data.Json;

/// <summary>What the player changes about himself, and what he reports of himself.</summary>
public partial class MeInfo
{
    /// <summary>Only the first change of the name is free.</summary>
    public int RenameGemCost => string.IsNullOrEmpty(Nickname) || !IsChangeName ? 0 : Client.System.GetMiscValue<int>("Player.RenameGemCost");
    public bool CanRename => Gem.Amount >= RenameGemCost;

    /// <summary>Without enough gems nothing is sent; whoever asks for the name says so.</summary>
    public void Rename(string name, Action<bool>? onDone)
    {
        if (!CanRename)
        {
            onDone?.Invoke(false);
            return;
        }
        Change("ChangeName", name, reply =>
        {
            int cost = RenameGemCost;
            Nickname = name;
            Client.Login.LoginServer(1);
            if (reply[0].GetInt() is { } gems) Gem.SetAmount(gems, null);
            IsChangeName = true;
            Client.EventMgr.SendEvent(EventEnum.Player_ChangeName, cost > 0);
        }, onDone);
    }

    public void ChangeAvatar(int iconID, Action<bool>? onDone) => Change("ChangeAvatar", iconID, _ =>
    {
        AvatarID = iconID;
        Role = Client.Hero.GetHeroData(AvatarID);
        Client.EventMgr.SendEvent(EventEnum.Player_ChangeIcon, AvatarID);
    }, onDone);

    public void ChangeFrame(int iconID, Action<bool>? onDone) => Change("ChangeFrame", iconID, _ =>
    {
        FrameID = iconID;
        Client.EventMgr.SendEvent(EventEnum.Player_ChangeFrame, FrameID);
    }, onDone);

    /// <param name="itemID">0 takes the title off.</param>
    public void ChangeTitle(int itemID, Action<bool>? onDone) => Change("ChangeTitle", itemID, _ =>
    {
        TitleID = itemID;
        Client.EventMgr.SendEvent(EventEnum.Player_ChangeTitle, TitleID);
    }, onDone);

    private static void Change(string action, JToken value, Action<Reply> apply, Action<bool>? onDone) =>
        Client.DataPack.Request("Player", action, [value], apply, onDone);

    public void SyncComboSkill(JArray comboJson, Action<bool>? onDone = null) =>
        Client.DataPack.AddPack("Player", "SyncComboSkill", [comboJson], onDone, showWaiting: false);

    public void SyncPlayerLevel(Action<bool>? onDone = null) =>
        Client.DataPack.AddPack("Player", "SyncPlayerLevel", onDone: onDone, showWaiting: false);

    /// <summary>The player has reached the last level.</summary>
    public void FullLevel(Action<bool>? onDone = null) =>
        Client.DataPack.Request("Player", "UserLevelFull", [], _ => Client.EventMgr.SendEvent(EventEnum.Player_FullLevel), onDone);

    public void SyncTotalBattlePower(Action<bool>? onDone = null)
    {
        int power = GetTotalBattlePower();
        Client.DataPack.Request("Player", "SyncBattlePower", [power], _ => TotalBattlePower = power, onDone, showWaiting: false);
    }

    /// <summary>Fetches what the levels since the last time have brought.</summary>
    /// <param name="onDone">Success, whether there is a reward, the level before, and the reward's lines.</param>
    public void GetLevelUpReward(Action<bool, bool, int, List<RewardItemInfo>>? onDone) =>
        Client.DataPack.RequestValue<(int From, List<RewardItemInfo>? Lines)>("Player", "GetLevelUpReward", null,
            reply => reply[0].OptBool() ? (reply[1].AsInt(), Client.Bag.TakeIn(reply[2], reply[3])) : default,
            (success, rise) => onDone?.Invoke(success, rise.Lines is not null, rise.From, rise.Lines ?? []), showWaiting: false);
}
