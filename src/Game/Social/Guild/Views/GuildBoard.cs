/*
 * Shows the guild's level, its progress and salary beside those of the next level, and lets the
 * player draw the salary of the day. SetData redraws it all from the guild it is given, with
 * ShowLevel filling the present and the next column alike. The salary is asked for through the
 * guild's GetDailyReward, and the lines it yields are shown in an item dialog.
 */
namespace GameUI;

using Engine;
using GameClient;
using static GameClient.GuildCallBackMsg;

/// <summary>The hall: the guild's level and what it brings, the salary, and the ways to devotion and shop.</summary>
public class GuildBoard : GuildMenu
{
    public const string ITEM_NAME = "UI/Dialog/Guild/GuildBoard";
    public static readonly BaseUIInfo ThisInfo = Describe(UIType.Menu_Guild, ITEM_NAME, changeStack: true);

    public Text txtUpgrade, txtNowDevotion, txtExp, txtLevel, txtNowTitle, txtNextTitle;
    public ValueTable txtNowAttr, txtNextAttr;
    public RewardRow nowDailyReward, nextDailyReward;
    public SceneObject goNextLevel;
    public Image sprIcon, imgWelfareButton;
    public Slider sliExp;
    public CommonRedPoint redPointGetWelfare;

    /// <summary>A player without a guild gets the list of guilds.</summary>
    public static void Show() => Open(ThisInfo);

    protected override void SetData(GuildInfo info)
    {
        var level = info.Level;
        sprIcon.Show(info.Crest);
        txtLevel.Value = $"Lv.{level}";
        txtNowDevotion.Value = $"{Client.Me.GuildCoin.Amount}";
        // The highest level gets a full bar without any division. Below it the cast keeps the
        // fraction: 30 of 120 gives 0.25, where a division of integers would give 0.
        sliExp.Value = level.IsMaxLevel ? 1 : (float)level.NowLevelExp / level.NowLevelMaxExp;
        txtExp.Value = level.IsMaxLevel ? "已满级" : $"{level.NowLevelExp}/{level.NowLevelMaxExp}";
        txtUpgrade.Value = level.IsMaxLevel ? $"帮会已达最大等级（{level}）" : $"帮会升级进度（Lv.{level} -> Lv.{level + 1}）";
        redPointGetWelfare.SetData(Client.Guild.DailyRewardMark);
        UIGrey.SetGreyMaterailAll(imgWelfareButton, info.TodayGetGuildReward);

        goNextLevel.Active = !level.IsMaxLevel;
        txtNowTitle.Value = $"当前等级属性 Lv.{level}";
        ShowLevel(info.LevelData, txtNowAttr, nowDailyReward);
        // At the highest level the next column is already hidden, so its old texts don't matter
        // and NextLevelData is not read.
        if (level.IsMaxLevel) return;
        txtNextTitle.Value = $"下一级等级属性 Lv.{level + 1}";
        ShowLevel(info.NextLevelData, txtNextAttr, nextDailyReward);
    }

    public void BtnGetDailyReward()
    {
        if (RequireGuild() is not { } guild) return;
        // Tested here as well as for the grey of the button, so that a tap after the salary was
        // drawn gets a message and no request.
        if (guild.TodayGetGuildReward) TextTip.Show("今日俸禄已领取");
        else
            guild.GetDailyReward((state, lines) =>
            {
                if (Passes(state)) GetItemDialog.Show("帮会俸禄", lines);
            });
    }

    public void BtnDonate() => GuildDevotionDialog.Show();

    private static void ShowLevel(GuildLevelData level, ValueTable values, RewardRow salary)
    {
        values.Show(level.GetLevelDesc().Select(line => (line.Name, UIData.StrColorDarkGreen + line.Value + UIData.StrColorEnd)));
        salary.Show(level.DailyReward);
    }
}
