/*
 * Keeps the local copy of friends, black list and open requests, and the marks that announce them.
 * InitInfo registers a handler for each push, and both lists are loaded whole when the connection
 * is made or a screen calls Reload. Befriend, Part, Block and DropRequest are the shared steps
 * through which pushes and full loads change the lists, so that requests and marks stay in line.
 * Events go out after the change, and the screens then read the lists again.
 */
namespace GameClient;

using NorPlugin.Data.Json;
using NorPlugin.Data.SQLite;

/// <summary>Friends, requests and the black list. The server owns them all: the client asks, and the change comes as a push.</summary>
public class ModFriend : ClientModule
{
    /// <summary>
    /// Both are keyed by player ID. A friend's record is refilled in place, while one on the black
    /// list is replaced whenever Block reads it anew.
    /// </summary>
    private readonly Dictionary<string, FriendInfo> FriendList = [], BlackFriendList = [];
    /// <summary>
    /// IDs go in when the server has accepted the request and come out when the player becomes a
    /// friend. ResetInfo forgets them.
    /// </summary>
    private readonly HashSet<string> AskAddFriendList = [];

    public NotifyMark NotifyMark { get; } = new();

    /// <summary>Some friend's experience waits.</summary>
    public NotifyMark FriendMark { get; } = new();
    /// <summary>
    /// On while RequestList has entries. Code that changes the list must call CheckRequestNotify
    /// afterwards.
    /// </summary>
    public NotifyMark RequestMark { get; } = new();
    public List<FriendRequest> RequestList { get; } = [];

    /// <summary>The item that friends send each other once a day.</summary>
    public int SendExpID => Client.System.GetMiscValue<int>("Friend.SendExpID");
    public int SendExpAmoun => Client.System.GetMiscValue<int>("Friend.SendExpAmount");
    public int GetDailyExpLimit => Client.System.GetMiscValue<int>("Friend.DailyGetExpLimit");
    public string ExpName => Client.Item.Item(SendExpID)?.Name ?? "";
    public int BlackListCount => BlackFriendList.Count;

    public SystemFunc? GetFunc() => Client.FuncMgr.GetFunc("Friend");

    public override void InitData(DbAccess db)
    {
        // The marks form a chain: a friend's own mark, FriendMark, NotifyMark, then the main mark.
        // RequestMark joins at NotifyMark.
        NotifyMark.SetParentNotify(Client.System.NotifyMarkMain);
        FriendMark.SetParentNotify(NotifyMark);
        RequestMark.SetParentNotify(NotifyMark);
    }

    /// <summary>
    /// Takes nothing from json. It sets up the handlers, and the lists come later with their own
    /// requests.
    /// </summary>
    public override void InitInfo(JObject json)
    {
        var wire = Client.DataPack;
        wire.RegisterRPC("Friend.OnRequest", OnRequest);
        wire.RegisterRPC("Friend.OnNewFriend", OnNewFriend);
        wire.RegisterRPC("Friend.OnDelete", About(OnDelete));
        wire.RegisterRPC("Friend.OnNewBlackList", args => Block(args[0]));
        // An ID that isn't on the list changes nothing.
        wire.RegisterRPC("Friend.OnBlackListDelete", args => BlackFriendList.Remove(args[0].AsString()));
        wire.RegisterRPC("Friend.OnReceiveGift", About(OnReceiveGift));
        wire.RegisterRPC("Friend.OnGiftGet", About((friend, _) => Client.EventMgr.SendEvent(EventEnum.Friend_OnGiftGet, friend)));
        wire.RegisterRPC("Friend.OnReceiveExp", About(OnReceiveExp));
        // Pushes are lost while the connection is.
        Listen(() =>
        {
            InitMyFriends(isNotShowWating: true);
            InitMyBlackFriends(isNotShowWating: true);
        }, EventEnum.System_WsClientConnected);
    }

    /// <summary>
    /// Forgets the player's data; the marks are reset in ResetData.
    /// </summary>
    public override void ResetInfo()
    {
        FriendList.Clear();
        BlackFriendList.Clear();
        RequestList.Clear();
        AskAddFriendList.Clear();
    }

    public override void ResetData()
    {
        foreach (var mark in new[] { FriendMark, RequestMark, NotifyMark }) mark.Reset();
    }

    public FriendInfo? Item(string playerID) => FriendList.GetValueOrDefault(playerID);
    public List<FriendInfo> GetFriendList() => SortedFriendList(FriendList.Values);
    public List<FriendInfo> GetBlackFriendList() => SortedFriendList(BlackFriendList.Values);
    /// <summary>
    /// Friends of equal level keep the order in which the dictionary yields them, as the sort is
    /// stable.
    /// </summary>
    private static List<FriendInfo> SortedFriendList(IEnumerable<FriendInfo> list) => [.. list.OrderByDescending(friend => (int)friend.Level)];

    public bool IsInBlackList(string id) => BlackFriendList.ContainsKey(id);
    /// <summary>
    /// A record already there wins, unlike in Block, which overwrites it.
    /// </summary>
    public void SetBlackFriendList(string playerId, FriendInfo info) => BlackFriendList.TryAdd(playerId, info);
    public void RemoveBlackList(string playerId) => BlackFriendList.Remove(playerId);
    public bool IsInMyFriendList(string id) => FriendList.ContainsKey(id);

    /// <summary>The player has asked him since he logged in.</summary>
    public bool IsInAskAddFriendList(PlayerInfo player) => AskAddFriendList.Contains(player.PlayerID);

    /// <summary>
    /// Answers from the local list before it returns; no request is sent.
    /// </summary>
    public void CheckMyBlackFriend(string playerId, Action<bool>? onDone) => onDone?.Invoke(IsInBlackList(playerId));
    public void CheckRequestNotify() => RequestMark.ChangeNotify(RequestList.Count > 0);

    public void FindRandom(Action<bool, List<PlayerInfo>?>? onDone) => FindFriend("", onDone);

    /// <param name="name">An id, or a part of a nickname.</param>
    public void FindFriend(string name, Action<bool, List<PlayerInfo>?>? onDone) => Client.DataPack.RequestValue("Friend", "Find", [name], Players, onDone);

    public void FindPlayers(int numberFind, List<string> playerIds, Action<bool, List<PlayerInfo>?>? onDone) =>
        Client.DataPack.RequestValue("Friend", "GetPlayer", [numberFind, new JArray(playerIds)], Players, onDone, showWaiting: false);

    private static List<PlayerInfo> Players(Reply reply) => reply[0].AsArray().ToList(PlayerInfo.Read<PlayerInfo>);

    public void RequestFriend(PlayerInfo player, Action<bool>? onDone)
    {
        // The player himself and present friends get false without a request. Somebody asked
        // before isn't stopped here; FriendFindListItem checks that.
        if (player.IsMe || player.IsMyFriend) onDone?.Invoke(false);
        else Client.DataPack.Request("Friend", "Request", [player.PlayerID], _ => AskAddFriendList.Add(player.PlayerID), onDone);
    }

    public void DeleteFriend(PlayerInfo player, Action<bool>? onDone) => Ask("Delete", player, player.IsMyFriend, onDone);
    public void AddBlackList(PlayerInfo player, Action<bool>? onDone) => Ask("AddBlackList", player, true, onDone);
    public void DeleteBlackList(PlayerInfo player, Action<bool>? onDone) => Ask("DeleteBlackList", player, true, onDone);

    /// <summary>
    /// Success changes no list here. That is left to the push handlers, so a caller can't count on
    /// the lists being up to date in onDone.
    /// </summary>
    private static void Ask(string action, PlayerInfo player, bool makesSense, Action<bool>? onDone)
    {
        if (player.IsMe || !makesSense) onDone?.Invoke(false);
        else Client.DataPack.AddPack("Friend", action, [player.PlayerID], onDone);
    }

    public void InitMyFriends(bool isNotShowWating, Action<bool>? onDone = null) => Client.DataPack.Request("Friend", "GetMyFriends", null, reply =>
    {
        // Requests are cleared first and added last, after Befriend has run for each friend.
        // Otherwise its DropRequest would strike a fresh request that comes from a present friend.
        RequestList.Clear();
        var friends = reply[0].AsArray().ToList(Befriend);
        // Befriend has added the new friends and kept the known ones, so what remains are those
        // the server no longer names. With A and B held and B and C in the reply, C is added and A
        // parted from. ToList finishes the search before Part removes entries.
        foreach (var former in FriendList.Values.Except(friends).ToList()) Part(former);
        RequestList.AddRange(reply[1].AsArray().ToList(json => new FriendRequest(json.AsObject())));
        CheckRequestNotify();
        Client.EventMgr.SendEvent(EventEnum.Friend_OnInitInfo);
    }, onDone, !isNotShowWating);

    public void InitMyBlackFriends(bool isNotShowWating, Action<bool>? onDone = null) => Client.DataPack.Request("Friend", "GetMyBlackFriends", null, reply =>
    {
        // Cleared first, since Block only adds or replaces and would leave those who were taken
        // off.
        BlackFriendList.Clear();
        foreach (var json in reply[0].AsArray()) Block(json);
    }, onDone, !isNotShowWating);

    /// <summary>Both lists anew, as a screen wants them before it opens.</summary>
    public void Reload(Action onLoaded) => InitMyFriends(false, hasFriends =>
    {
        // The two loads run one after the other; if the friends fail, the black list isn't asked
        // for and onLoaded isn't called.
        if (hasFriends) InitMyBlackFriends(false, Completion.OnSuccess(onLoaded));
    });

    /// <summary>The newest first.</summary>
    public void GetFriendLog(Action<bool, List<FriendLog>?>? onDone) => Client.DataPack.RequestValue("Friend", "GetLog", null,
        reply => reply[0].OptArray().Select(line => new FriendLog(line.AsObject())).OrderByDescending(line => line.Time).ToList(), onDone);

    /// <summary>A friend keeps his record, which open screens may hold.</summary>
    private FriendInfo Befriend(JToken json)
    {
        // Refilled in place, so the mark keeps its parent and screens that hold the record see the
        // new values.
        if (Item(json["ID"].AsString()) is { } friend) friend.InitInfo(json.AsObject());
        else
        {
            friend = PlayerInfo.Read<FriendInfo>(json);
            FriendList[friend.PlayerID] = friend;
            friend.NotifyMark.SetParentNotify(FriendMark);
        }
        // InitInfo sets ReceivedExp without the mark, so both branches need this.
        friend.CheckNotify();
        AskAddFriendList.Remove(friend.PlayerID);
        DropRequest(friend.PlayerID);
        return friend;
    }

    /// <summary>
    /// Reads a new record each time and closes any request from that player, which also brings
    /// RequestMark up to date.
    /// </summary>
    private void Block(JToken json)
    {
        var player = PlayerInfo.Read<FriendInfo>(json);
        BlackFriendList[player.PlayerID] = player;
        DropRequest(player.PlayerID);
    }

    /// <summary>
    /// Also called by FriendRequest after a decision. With no request from that player the list
    /// stays as it is.
    /// </summary>
    internal void DropRequest(string playerId)
    {
        RequestList.RemoveAll(request => request.Player.PlayerID == playerId);
        CheckRequestNotify();
    }

    private void OnRequest(JArray args)
    {
        var request = new FriendRequest(args[0].AsObject());
        // A player has one open request at most here: if he asks twice, the second takes the first
        // one's place and goes to the end.
        DropRequest(request.Player.PlayerID);
        RequestList.Add(request);
        CheckRequestNotify();
        Client.EventMgr.SendEvent(EventEnum.Friend_OnRequest, request);
    }

    /// <summary>Who was a friend before isn't announced again.</summary>
    private void OnNewFriend(JArray args)
    {
        // Must be read before Befriend, which puts him on the list and would make everybody look
        // known.
        bool isKnown = IsInMyFriendList(args[0]["ID"].AsString());
        var friend = Befriend(args[0]);
        if (!isKnown) Client.EventMgr.SendEvent(EventEnum.Friend_OnNewFriend, friend);
    }

    /// <summary>For a push that names a friend first; one that names anybody else means nothing.</summary>
    private Action<JArray> About(Action<FriendInfo, JArray> handle) => args =>
    {
        // The first argument is the friend's ID, and the handler gets the whole array, so its own
        // values start at index 1.
        if (Item(args[0].AsString()) is { } friend) handle(friend, args);
    };

    private void OnDelete(FriendInfo friend, JArray args)
    {
        // He leaves the list before the event, so pages that refill themselves on it no longer
        // find him.
        Part(friend);
        Client.EventMgr.SendEvent(EventEnum.Friend_OnDelete, friend);
    }

    private void Part(FriendInfo friend)
    {
        // Comes before the removal because later pushes find friends through the list, and none
        // would reach this mark any more.
        friend.NotifyMark.Reset();
        FriendList.Remove(friend.PlayerID);
    }

    private static void OnReceiveGift(FriendInfo friend, JArray args)
    {
        var gift = new FriendGiftInfo(friend, args[1].AsInt(), args[2].AsObject());
        // A gift with an ID already present replaces the old one.
        friend.GiftDict[gift.ID] = gift;
        Client.EventMgr.SendEvent(EventEnum.Friend_OnReceiveGift, friend, gift);
    }

    private static void OnReceiveExp(FriendInfo friend, JArray args)
    {
        int before = friend.ReceivedExp;
        // The push carries the new total, while the event tells the difference. From 30 to 50 it
        // sends 20; a lower total gives a negative number.
        friend.ReceivedExp = args[1].AsInt();
        friend.CheckNotify();
        Client.EventMgr.SendEvent(EventEnum.Friend_OnReceiveExp, friend, friend.ReceivedExp - before);
    }
}
