/*
 * Edits copies of the guild's icon, policy, level and name. OnEnabled loads them from the guild,
 * the buttons change only the page's own values, and SaveGuildSetting sends them. Icon, policy and
 * level go in one request; a new name goes in a second one, sent from the callback of the first.
 */
namespace GameUI;

using Engine;
using GameClient;
using static GameClient.GuildCallBackMsg;

/// <summary>Picture, name and who may join. Nothing is sent before it is saved.</summary>
public class GuildOptionPage : Component
{
    /// <summary>
    /// The policies must be numbered 0 to 2 without gaps, since SetJoinType casts the remainder
    /// back to the enum.
    /// </summary>
    private const int PolicyCount = 3;

    public Image sprIcon, leftRequireLevelBtn, rightRequireLevelBtn;
    public Text labJoinType, labJoinLevel;
    public InputField inputName;
    [State] private int iconID, joinLevel;
    [State] private GuildJoinPolicy joinPolicy;

    protected override void OnEnabled()
    {
        if (Client.Me.Guild is not { } guild) return;
        joinPolicy = guild.JoinPolicy;
        joinLevel = guild.RequireLevel;
        inputName.Value = guild.Name;
        SetGuildIcon(guild.IconID);
        // A step of 0 keeps the policy and only writes its label.
        SetJoinType(0);
        ShowJoinLevel();
    }

    /// <param name="value">A step through the policies, which go round.</param>
    public void SetJoinType(int value)
    {
        // Adding PolicyCount keeps the remainder from going negative: from policy 0 a step of -1
        // gives (0 - 1 + 3) % 3 = 2, and from 2 a step of 1 gives 0. Steps below -3 could still
        // turn negative.
        joinPolicy = (GuildJoinPolicy)(((int)joinPolicy + value + PolicyCount) % PolicyCount);
        labJoinType.Value = GetGuildJoinPolicy(joinPolicy);
    }

    public void SetJoinLevel(int value)
    {
        // The level stops at both ends, where ShowJoinLevel greys the matching arrow. With limits
        // of 10 and 50, a step of 10 from 45 gives 50.
        joinLevel = Math.Clamp(joinLevel + value, Client.Guild.JoinGuildRequireLevel, Client.Player.MaxLevel);
        ShowJoinLevel();
    }

    private void ShowJoinLevel()
    {
        labJoinLevel.Value = $"{joinLevel}";
        UIGrey.SetGreyMaterailAll(leftRequireLevelBtn, joinLevel == Client.Guild.JoinGuildRequireLevel);
        UIGrey.SetGreyMaterailAll(rightRequireLevelBtn, joinLevel == Client.Player.MaxLevel);
    }

    public void SetGuildIcon(int iconID)
    {
        // Also the callback of GuildIconDialog, so a picked icon stays on the page until the
        // settings are saved.
        this.iconID = iconID;
        sprIcon.Show(Client.Icon.Item(iconID));
    }

    public void ChangeIconButton() => GuildIconDialog.Show(SetGuildIcon);

    public void SaveGuildSetting()
    {
        if (RequireGuild() is not { } guild || GuildTexts.ReadName(inputName) is not { } name) return;
        int cost = Client.Guild.ChangeNameCost;
        // The cleaned name is compared with the current one. If they match, the settings go out at
        // once and cost nothing; otherwise the gems are checked and the player is asked first.
        if (name == guild.Name) ChangeOptionRequest(guild, Saved);
        else if (UI.Interface.CheckGems(cost))
            GuildNoticeTip.Show(new($"是否消耗{cost}元宝进行本次修改", () => ChangeOptionRequest(guild, () => guild.ChangeName(name, Then(Saved)))));

        static void Saved() => TextTip.Show("保存设置成功");
    }

    /// <summary>
    /// The current menu is refreshed before onDone runs, and onDone either reports success or sends
    /// the rename.
    /// </summary>
    private void ChangeOptionRequest(GuildInfo guild, Action onDone) => guild.ChangeSetting(iconID, joinPolicy, joinLevel, Then(() =>
    {
        GuildMenu.Current?.RefreshInfo();
        onDone();
    }));
}
