/*
 * Gives the program static access to the feature modules and fills these properties by reflection.
 * OnCreated calls FindModules after setting Ins and before InitClient, which already uses Config,
 * Notification and Words. FindModule gets or adds the component and enters it in modulesList,
 * which the login stages walk forwards and the resets backwards. Declaring a property here
 * therefore registers a module, and its place among the others decides when its stages run.
 */
namespace GameClient;

using Engine;

/// <summary>The feature modules, in the order in which the client makes and walks them; resets go backwards.</summary>
public sealed partial class Client
{
    /// <summary>
    /// Null until FindModules reaches the property, so code that runs while the modules are being
    /// made can rely only on those declared further up.
    /// </summary>
    public static ModLua ModLua { get; private set; } = null!;
    /// <summary>
    /// Loaded by InitClient, ahead of the login stages: Begin, Note and the loading text read its
    /// flags.
    /// </summary>
    public static ModConfig Config { get; private set; } = null!;
    public static ModSetting Setting { get; private set; } = null!;
    public static ModUpdate Update { get; private set; } = null!;
    public static ModLogin Login { get; private set; } = null!;
    public static ModAnchor Anchor { get; private set; } = null!;
    public static ModNotice Notice { get; private set; } = null!;
    public static ModDataPack DataPack { get; private set; } = null!;
    /// <summary>
    /// In expressions inside Client the name System means this module, not the namespace.
    /// SetInfoJson carries its TimeOffset across ResetInfo when a new snapshot arrives in
    /// mid-session.
    /// </summary>
    public static ModSystem System { get; private set; } = null!;
    public static ModTimer Timer { get; private set; } = null!;
    public static ModWords Words { get; private set; } = null!;
    public static ModNotification Notification { get; private set; } = null!;
    public static ModNetwork Network { get; private set; } = null!;
    /// <summary>
    /// Listening takes the manager from here when a listener starts, so the property must be set by
    /// then. Its ResetData empties the table of normal listeners, after ResetInfo has let the
    /// modules end their own.
    /// </summary>
    public static ModEventManager EventMgr { get; private set; } = null!;
    public static ModIcon Icon { get; private set; } = null!;
    public static ModEmoji Emoji { get; private set; } = null!;
    public static ModItem Item { get; private set; } = null!;
    public static ModSkill Skill { get; private set; } = null!;
    public static ModBuff Buff { get; private set; } = null!;
    public static ModOfficer Officer { get; private set; } = null!;
    public static ModPlayer Player { get; private set; } = null!;
    public static ModFriend Friend { get; private set; } = null!;
    public static ModInvite Invite { get; private set; } = null!;
    public static ModShop Shop { get; private set; } = null!;
    public static ModBag Bag { get; private set; } = null!;
    public static ModTalent Talent { get; private set; } = null!;
    public static ModHistory History { get; private set; } = null!;
    public static ModEquip Equip { get; private set; } = null!;
    public static ModMantra Mantra { get; private set; } = null!;
    public static ModHero Hero { get; private set; } = null!;
    public static ModArtifact Artifact { get; private set; } = null!;
    public static ModVIP VIP { get; private set; } = null!;
    public static ModCampaign Campaign { get; private set; } = null!;
    public static ModArena Arena { get; private set; } = null!;
    public static ModTrial Trial { get; private set; } = null!;
    public static ModWorldBoss WorldBoss { get; private set; } = null!;
    public static ModConquest Conquest { get; private set; } = null!;
    public static ModGame Game { get; private set; } = null!;
    public static ModSignIn SignIn { get; private set; } = null!;
    public static ModMailbox Mailbox { get; private set; } = null!;
    public static ModGuild Guild { get; private set; } = null!;
    public static ModIAP IAP { get; private set; } = null!;
    public static ModMainTask MainTask { get; private set; } = null!;
    public static ModFuncManager FuncMgr { get; private set; } = null!;
    public static ModTask Task { get; private set; } = null!;
    public static ModMall Mall { get; private set; } = null!;
    public static ModActivity Activity { get; private set; } = null!;
    public static ModGuide Guide { get; private set; } = null!;
    public static ModChat Chat { get; private set; } = null!;
    public static ModAnalytics Analytics { get; private set; } = null!;
    public static ModLeaderboard Leaderboard { get; private set; } = null!;
    public static ModMeridian Meridian { get; private set; } = null!;
    public static ModCarnival Carnival { get; private set; } = null!;
    public static ModLimitHero LimitHero { get; private set; } = null!;
    public static ModActivityShop ActivityShop { get; private set; } = null!;
    public static ModMoneyTree MoneyTree { get; private set; } = null!;
    public static ModGlory Glory { get; private set; } = null!;
    public static ModQuestionHelper Helper { get; private set; } = null!;
    public static ModImmortalTask ImmortalTask { get; private set; } = null!;
    public static ModMine Mine { get; private set; } = null!;
    public static ModChest Chest { get; private set; } = null!;
    public static ModAltar Altar { get; private set; } = null!;
    public static ModRingTask RingTask { get; private set; } = null!;
    public static ModTurntable Turntable { get; private set; } = null!;
    public static ModDevotionValue DevotionValue { get; private set; } = null!;
    public static ModAd Ad { get; private set; } = null!;
    public static ModScript Script { get; private set; } = null!;
    public static ModHome Home { get; private set; } = null!;
    public static ModLimitTimeTask LimitTimeTask { get; private set; } = null!;
    public static ModBulletScreen BulletScreen { get; private set; } = null!;
    public static ModMaze Maze { get; private set; } = null!;
    public static ModAntiAddiction AntiAddiction { get; private set; } = null!;

    /// <summary>The local player.</summary>
    public static MeInfo Me => Player.Me;

    /// <summary>
    /// Runs before anything walks modulesList. A module added here lengthens a login by three
    /// frames, one each in InitData, InitInfo and InitEnd.
    /// </summary>
    private void FindModules()
    {
        // GetProperties returns only public properties, so a module behind a private one would be
        // left out. The type test passes over others, such as Ins and Inited.
        var modules = typeof(Client).GetProperties().Where(property => property.PropertyType.IsSubclassOf(typeof(ClientModule)));
        // Reflection promises no order, so the metadata token stands in for the order of
        // declaration; that works while the module properties stay together in one file. SetValue
        // takes null because they are static, and it reaches the private setters.
        foreach (var property in modules.OrderBy(property => property.MetadataToken)) property.SetValue(null, FindModule(property.PropertyType));
    }

    /// <summary>
    /// Returns the module even when it is a duplicate, so the property is set in either case.
    /// </summary>
    private ClientModule FindModule(Type type)
    {
        // A component already on the host is reused, and only a missing one is added.
        var module = (ClientModule)(Host.Get(type) ?? Host.Add(type));
        // Keeps a module from being walked twice. If two properties had the same type, the second
        // would get the first one's component: the error is logged, both properties refer to it,
        // and its stages still run once per login.
        if (modulesList.Contains(module)) Log.Error($"Client module [{type.FullName}] exists already!");
        else modulesList.Add(module);
        return module;
    }
}
