/*
 * Shows the servers in sections and lets one be chosen. Show opens the panel only after a
 * successful query; SetData then cuts Client.Network.ServerList into sections and shows the first.
 * A tapped ServerSectionItem puts its list into the open panel's nowSection, and the section items
 * compare themselves with that to show which is selected. A tapped ServerItem selects its server
 * in Client.Network and goes to EnterServer.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>The choice of a server, in sections of ten, the newest on top.</summary>
public class ServerList : LoadUI
{
    public const string ITEM_NAME = "UI/Load/SelectServer";
    public static readonly BaseUIInfo ThisInfo = new(UIType.Load_SelectServer, [UIItemName.LOAD_HOMEPAGE, ITEM_NAME]);

    public static ServerList? instance => Newest.Of<ServerList>();

    public LoopListContent lopSections, lopServers;
    public ServerItem lastServer;
    public SceneObject listPos, noServer;
    public int ShowCount = 10;

    /// <summary>The servers that are shown.</summary>
    [State] public List<ServerInfo>? nowSection;

    /// <summary>Asks for the servers anew and opens when they have come.</summary>
    public static void Show() => Client.Network.QueryServer(isSuccess =>
    {
        if (isSuccess) UI.Load.ShowUI<ServerList>(ThisInfo);
    });

    public override void SetData()
    {
        SetLastServer();
        SetSectionData();
    }

    public void SetLastServer() => lastServer.SetServerItemData(Client.Network.LastServer);

    public void SetSectionData()
    {
        var servers = Client.Network.ServerList;
        listPos.Active = servers.Count > 0;
        noServer.Active = servers.Count == 0;
        // Taking sections[0] below needs at least one server.
        if (servers.Count == 0) return;
        // Chunk counts from the start of the list, so the short section ends up on top: 23 servers
        // give sections of 3, 10 and 10. Only the sections are turned round; inside each the
        // servers keep their order.
        var sections = servers.Chunk(ShowCount).Reverse().Select(section => section.ToList()).ToList();
        SetServerListData(sections[0]);
        lopSections.setData([.. sections]);
    }

    public void SetServerListData(List<ServerInfo> list)
    {
        // The very list object matters: section items find out whether they are selected by
        // comparing references, so a copy here would leave them unselected.
        nowSection = list;
        lopServers.setData([.. list]);
    }

    public void ShowEnterServer() => EnterServer.Show();
}

/// <summary>Ten servers; a tap shows them.</summary>
public class ServerSectionItem : BaseLoopListItem, IPointerClick
{
    /// <summary>The same text in both looks.</summary>
    public Text labSectionName, labNormalName;
    public SceneObject selected, nonSelected;
    [State] private List<ServerInfo>? data;

    public override void OnSetItemData(int index, object obj)
    {
        base.OnSetItemData(index, obj);
        // The same list again needs no new label, and an object of another kind leaves the old
        // section in place.
        if (obj == data || obj is not List<ServerInfo> section) return;
        data = section;
        if (section.Count == 0) return;
        // Index counts from 0 and the label from 1: a section with Index 10 to 19 reads
        // "011--020区".
        labSectionName.Value = labNormalName.Value = $"{section[0].Index + 1:000}--{section[^1].Index + 1:000}区";
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        var isSelected = ServerList.instance.Exists() && ServerList.instance.nowSection == data;
        selected.Active = isSelected;
        nonSelected.Active = !isSelected;
    }

    public void OnPointerClick(PointerEvent e)
    {
        if (data is not null && ServerList.instance.Exists() && ServerList.instance.nowSection != data) ServerList.instance.SetServerListData(data);
    }
}

/// <summary>A server with the account's character there; a tap chooses it.</summary>
public class ServerItem : BaseLoopListItem, IPointerClick
{
    private const string HeadAtlas = "UI_Atlas_Icon_Head", SomeHead = "Icon_Head_500001";

    public Text txtName, txtLevel;

    /// <summary>Its frame goes with it.</summary>
    public Text txtTag;
    public Image imgState, imgVip, imgIcon;
    public SceneObject? imgSelectedTag, goNewTag, goPlayerInfo;
    [State] private ServerInfo? serverInfo;

    public override void OnSetItemData(int index, object obj)
    {
        base.OnSetItemData(index, obj);
        SetServerItemData(obj as ServerInfo);
    }

    /// <summary>
    /// Serves the rows of the list and, called by ServerList, the entry for the last server. With
    /// null it hides the state, tag, marks and player info and empties the name.
    /// </summary>
    public void SetServerItemData(ServerInfo? info)
    {
        serverInfo = info;
        imgState.Host.Active = txtTag.Host.Parent!.Active = info is not null;
        txtName.Value = "";
        imgSelectedTag.SetShown(info is not null && Client.Network.NowServer?.ID == info.ID);
        goNewTag.SetShown(info is { State: ServerState.NewServer });
        goPlayerInfo.SetShown(info?.MeInfo is not null);
        if (info is null) return;
        imgState.Sprite = AtlasManager.GetSprite(UIData.GetServerStateTag(info.State), true);
        txtName.Value = $"{info.ID}区 {info.Name}";
        txtTag.Value = info.ShownTag;
        if (info.MeInfo is { } me) ShowPlayer(me);
    }

    private void ShowPlayer(ServerPlayerInfo me)
    {
        // Who hasn't chosen a first hero yet has no face either.
        var head = me.AvatarID == 0 ? null : AtlasManager.GetSprite(HeadAtlas, "Icon_Head_" + me.AvatarID, true);
        // Two cases end at SomeHead: an AvatarID of 0, and an avatar for which the atlas gave no
        // sprite.
        imgIcon.Sprite = head ?? AtlasManager.GetSprite(HeadAtlas, SomeHead, true);
        txtLevel.Value = me.Level.ToString();
        imgVip.Host.Active = me.VIPLevel >= 2;
        if (me.VIPLevel >= 2) imgVip.Sprite = AtlasManager.GetSprite("Icon_level_" + me.VIPLevel, true);
    }

    public void OnPointerClick(PointerEvent e)
    {
        if (serverInfo is null) return;
        // SelectServer takes Index, not the ID that the label shows; the two must not be
        // exchanged.
        Client.Network.SelectServer(serverInfo.Index);
        EnterServer.Show();
    }
}
