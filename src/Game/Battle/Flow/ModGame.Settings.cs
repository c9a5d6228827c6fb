/*
 * Keeps the formula constants, copied once from the misc table by ReadConstants during InitData,
 * beside values looked up there on each read. The player's switches live in one JSON object, which
 * ReadSetting loads from the cache file during InitInfo and SetSwitch writes back after a change.
 * Each switch is stored under a key that ends in the number of the current Mode, so Mode has to be
 * set before a switch is read or written.
 */
namespace GameClient;

using NorPlugin.Data.Json;

/// <summary>What holds for all battles: the constants from the tables, and the player's switches for each mode.</summary>
public partial class ModGame
{
    private const string SettingFile = "GameSetting";

    private JObject gameSetting = [];

    /// <summary>Seconds between two looks of a fighter at his skills.</summary>
    public float SkillScanIntervalMin = 0.6f, SkillScanIntervalMax = 1.6f;

    /// <summary>
    /// Copies, so a later change in the table doesn't reach them until ReadConstants runs again.
    /// </summary>
    public float SkillRate, Critical, Crirical_a, Crirical_b, DeArmor, DeControl, DeDamage, DeDebuff, Dodge, Hit, Vampirism, Tough, Restraint;

    /// <summary>The skills that lie on everybody in a mode.</summary>
    public Dictionary<GameMode, List<SkillInfo>> RadicalBuff { get; } = [];

    public float BoostTimeScale => Client.System.GetMiscValue<float>("Game.BoostTimeScale");
    public float RunToNextSpeed => Client.System.GetMiscValue<int>("Game.RunToNextSpeed");
    public int DefaultTimeLimit => Client.System.GetMiscValue<int>("Game.TimeLimit");

    public bool IsAutoFight { get => GetSwitch("AutoFight_"); set => SetSwitch("AutoFight_", value); }
    public bool IsBoostFight { get => GetSwitch("BoostFight_"); set => SetSwitch("BoostFight_", value); }

    /// <summary>Null where fighting automatically is open to all.</summary>
    public SystemFunc? GetAutoFightFunc() => Mode == GameMode.Arena ? null : Client.FuncMgr.GetFunc("Game.AutoFight");
    public SystemFunc? GetBoostFightFunc() => Client.FuncMgr.GetFunc("Game.BoostFight");

    /// <summary>
    /// Only GuildAcross takes its number from the table; every other class gets 0.
    /// </summary>
    public int FrontHeroLimit(FightPrepareClass fightClass) =>
        fightClass == FightPrepareClass.GuildAcross ? Client.System.GetMiscValue<int>("GuildAcross.FrontHeroLimit") : 0;

    private void ReadConstants()
    {
        SkillRate = Tunable("Game.SkillRate");
        Critical = Tunable("Game.Critical");
        Crirical_a = Tunable("Game.Critical_a");
        Crirical_b = Tunable("Game.Critical_b");
        DeArmor = Tunable("Game.DeArmor");
        DeControl = Tunable("Game.DeControl");
        DeDamage = Tunable("Game.DeDamage");
        DeDebuff = Tunable("Game.DeDebuff");
        Dodge = Tunable("Game.Dodge");
        Hit = Tunable("Game.Hit");
        Vampirism = Tunable("Game.Vampirism");
        Tough = Tunable("Game.Tough");
        Restraint = Tunable("Game.Restraint");

        static float Tunable(string key) => Client.System.GetMiscValue<float>(key);
    }

    private void ReadSetting()
    {
        string? text = null;
        CacheFile.Read(SettingFile, ref text);
        gameSetting = JObject.OptParse(text);
    }

    /// <summary>
    /// The mode's number is joined to the name: in a mode numbered 3, "AutoFight_" becomes
    /// "AutoFight_3". After ForgetMap, the key is that of GameMode.None.
    /// </summary>
    private bool GetSwitch(string name) => gameSetting[name + (int)Mode].OptBool();

    private void SetSwitch(string name, bool value)
    {
        // An unchanged value returns here, so setting a switch again costs no write to the file.
        if (GetSwitch(name) == value) return;
        gameSetting[name + (int)Mode] = value;
        // Saves the whole object, the switches of the other modes included.
        CacheFile.Save(SettingFile, gameSetting.ToString());
    }
}
