namespace GameUI;

using System.Numerics;
using Engine;
using GameClient;

/// <summary>
/// The root of everything the player sees: the layers, through which every screen opens, and the main city behind them.
/// It lives as long as the program. It must stand below its children in the template, since it looks for them when created.
/// </summary>
public partial class UI : Component
{
    /// <summary>The template of the main city.</summary>
    public string CityPath = "";

    private readonly List<UIModule> modulesList = [];
    private readonly List<Component> monoList = [];
    [State] private ModHUD hud;
    [State] private ModDialog dialog;
    [State] private ModLoad load;
    [State] private ModTip tip;
    [State] private ModHelp help;
    [State] private ModFocus focus;
    [State] private GameUIInterface uiInterface;
    [State] private UIEventManager eventMgr;
    [State] private UIInputKeyManager input;

    public static UI Ins { get; private set; } = null!;

    public static ModHUD HUD => Ins.hud;
    public static ModDialog Dialog => Ins.dialog;
    public static ModLoad Load => Ins.load;
    public static ModTip Tip => Ins.tip;
    public static ModHelp Help => Ins.help;
    public static ModFocus Focus => Ins.focus;
    public static GameUIInterface Interface => Ins.uiInterface;
    public static UIEventManager EventMgr => Ins.eventMgr;
    public static UIInputKeyManager Input => Ins.input;

    /// <summary>The layers stand ready and the city is there.</summary>
    public bool Inited { get; private set; }

    /// <summary>The layer through which screens of a class open.</summary>
    public static UIModule LayerOf(Type screen) =>
        screen.IsAssignableTo(typeof(TipUI)) ? Tip
        : screen.IsAssignableTo(typeof(LoadUI)) ? Load
        : screen.IsAssignableTo(typeof(HelpUI)) ? Help
        : screen.IsAssignableTo(typeof(FocusUI)) ? Focus
        : Dialog;

    protected override void OnCreated()
    {
        Host.SurvivesScenes = true;
        if (Ins.Exists()) return;
        Ins = this;
        FindModule(ref focus);
        FindModule(ref tip);
        FindModule(ref help);
        FindModule(ref load);
        FindModule(ref hud);
        FindModule(ref dialog);
        FindMono(ref uiInterface);
        FindMono(ref eventMgr);
        FindMono(ref input);
        InitUI();
        // The browser may come up behind the window.
        Links.Opened += static _ => TextTip.Show("请到浏览器中查看");
        // Without the address, which may let whoever reads it into the account.
        Links.Failed += static _ => TextTip.Show("没有找到浏览器，无法打开网页");
    }

    protected override void OnDestroyed()
    {
        if (Ins == this) Ins = null!;
    }

    /// <summary>The first layer of a class below the root.</summary>
    public void FindModule<T>(ref T module) where T : UIModule => Find(ref module, modulesList);

    /// <summary>The first component of a class below the root that is no layer.</summary>
    public void FindMono<T>(ref T component) where T : Component => Find(ref component, monoList);

    private void Find<T, TKind>(ref T field, List<TKind> list) where T : Component, TKind where TKind : Component
    {
        field = this.GetBelow<T>()!;
        if (field is null) Log.Error($"UI module [{typeof(T).FullName}] missing!");
        else if (list.Contains(field)) Log.Error($"UI module [{typeof(T).FullName}] exists already!");
        else list.Add(field);
    }

    public void InitUI()
    {
        if (Inited) return;
        foreach (var module in modulesList) module.InitUI();
        LoadCity();
        Inited = true;
    }

    /// <summary>Empties every layer, at logout. The city stays.</summary>
    public void ResetUI()
    {
        foreach (var module in modulesList)
        {
            module.ClearUI();
            module.ResetData();
        }
        Inited = false;
    }

    public void LoadCity()
    {
        if (UResources.Load<SceneObject>(CityPath) is not { } template)
        {
            Log.Error($"The main city {CityPath} is missing");
            return;
        }
        var city = Templates.Copy(template);
        city.Name = "City";
        city.LocalPosition = Vector3.Zero;
        city.LocalAngles = Vector3.Zero;
        city.LocalScale = new Vector3(0.1f);
        World.Enter(city, Host);
        city.SiblingIndex = 0;
    }
}
