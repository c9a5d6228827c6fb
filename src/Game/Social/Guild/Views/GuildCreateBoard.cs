/*
 * Founds a guild from a name and a picture. Enabling the page puts back the default picture and
 * shows the cost and the level needed; the icon dialog returns its choice through SetGuildIcon.
 * The button checks the name and the state, asks for confirmation, has CreateGuild send the
 * request and opens the hall on success.
 */
namespace GameUI;

using Engine;
using GameClient;
using static GameClient.GuildCallBackMsg;

/// <summary>The page on which a guild is founded.</summary>
public class GuildCreateBoard : Component
{
    private const string FirstNotice = "欢迎加入联盟";

    public Image sprIcon;
    public Text labCost, labDescribe;
    public InputField inputName;
    [State] private int iconID;

    protected override void OnEnabled()
    {
        SetGuildIcon(Client.Guild.DefaultIconID);
        labCost.Value = $"x{Client.Guild.CreateGuildGemCost}";
        labDescribe.Value = $"（小提示：创建{Client.Guild.Word}需要侠士等级达到{Client.Guild.CreateGuildRequireLevel}级）";
    }

    public void SetGuildIcon(int iconID)
    {
        this.iconID = iconID;
        sprIcon.Show(Client.Icon.Item(iconID));
    }

    public void ChangeIconButton() => GuildIconDialog.Show(SetGuildIcon);

    public void CreateGuildButton()
    {
        if (GuildTexts.ReadName(inputName) is not { } guildName || !Passes(Client.Guild.GetCreateGuildState())) return;
        string word = Client.Guild.Word;
        // CreateGuild checks the state again on confirmation, as gems or guild may have changed
        // while the question was open.
        NoticeTip.Show(new($"{word}创建后，你将自动成为帮主。是否确认创建{word}？", 2, "创建", () => Client.Guild.CreateGuild(guildName, iconID, FirstNotice, Then(() =>
        {
            TextTip.Show($"{word}创建成功");
            GuildBoard.Show();
        }))));
    }
}
