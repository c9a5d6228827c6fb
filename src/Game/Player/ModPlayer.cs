namespace GameClient;

using NorPlugin.Data.Json;

public class ModPlayer : ClientModule
{
    public MeInfo Me { get; private set; } = new();
    public NotifyMark NotifyMark { get; } = new();

    public void GetHeadIconList() { }
    public void GetHeadFrameList() { }
    public void GetHeadTitleList() { }
    public void GetHeadIcon(int itemID) { }
    public void GetHeadFrame(int itemID) { }
    public void GetHeadTitle(int itemID) { }

    public override void InitInfo(JObject json) => Me.Init(json);

    public void CheckMonthCard(Action<bool>? onDone = null) => Client.DataPack.AddPack("Player", "CheckMonthCard", onDone: onDone);
}
