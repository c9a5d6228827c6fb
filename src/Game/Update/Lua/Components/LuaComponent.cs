using Engine;

/// <summary>
/// Behaviour written in Lua: an instance of a script class, whose functions are called as the engine calls a component's own.
/// The values of its declared fields are authored with the component.
/// </summary>
public class LuaComponent : Component, IContactEnter, IContactStay, IContactExit
{
    private enum Moment
    {
        Awake, OnEnable, OnDisable, Start, Update, FixedUpdate, LateUpdate,
        OnTriggerEnter, OnTriggerStay, OnTriggerExit, OnCollisionEnter, OnCollisionStay, OnCollisionExit, OnDestroy,
    }

    private const string ComField = "Com", AssemblyField = "Assembly", ClassField = "Class";

    private static LinkedList<LuaComponent>? LuaComList;

    /// <summary>The script assembly that defines the class; empty when it is loaded anyway.</summary>
    public string LuaAsm = "";

    /// <summary>Where the class lies in the global table, such as "Game.Lantern".</summary>
    public string Class = "";

    /// <summary>The values of the fields, and the objects that they refer to by number.</summary>
    public string _json = "";
    public List<LuaComSerializer.ObjectSet> _objects = [];

    [State] private readonly LuaFunction?[] functions = new LuaFunction?[(int)Moment.OnDestroy + 1];

    /// <summary>An instance that a script has made itself; the component needs no other.</summary>
    [State] private LuaTable? given;

    /// <summary>Null while the component has no class, or none that can be found.</summary>
    [State] public LuaTable? Script { get; private set; }

    /// <summary>For scripts: puts an instance that they have made onto an object.</summary>
    public static LuaComponent? AddToTarget(LuaTable script, SceneObject? target, Type? type = null)
    {
        if (!target.Exists())
        {
            Log.Error("LuaComponent:AddToTarget() target is null !");
            return null;
        }
        var made = (Component)Activator.CreateInstance(type ?? typeof(LuaComponent))!;
        if (made is LuaComponent own) own.given = script;
        return target.Add(made) as LuaComponent;
    }

    public static T? AddToTarget<T>(LuaTable script, SceneObject? target) where T : LuaComponent => (T?)AddToTarget(script, target, typeof(T));

    /// <summary>Before the Lua state is closed. The oldest go first.</summary>
    public static void DestroyAll()
    {
        while (LuaComList?.First is { Value: var oldest })
        {
            LuaComList.RemoveFirst();
            oldest.DestroyNow();
        }
    }

    protected override void OnCreated()
    {
        (LuaComList ??= []).AddLast(this);
        if (given is null) Init();
        else
        {
            Script = given;
            given = null;
            LuaAsm = Script[AssemblyField] as string ?? "";
            Class = Script[ClassField] as string ?? "";
            FindLuaFunction();
        }
        Call(Moment.Awake);
    }

    /// <summary>Makes a new instance of the class and gives it the authored values.</summary>
    public virtual void Init()
    {
        Script = null;
        if (Class.Length == 0) return;
        LuaApp.Ins.Init();
        if ((FindClass() ?? (LuaAsm.Length > 0 && LuaAssembly.Load(LuaAsm) is not null ? FindClass() : null)) is not { } found)
        {
            Log.Error($"Lua Class {Class} can not be loaded!");
            return;
        }
        Script = LuaTableExt.New(found);
        if (Script is null)
        {
            Log.Error($"Lua Class {Class} create instance failed!");
            return;
        }
        var data = new LuaComSerializer(this);
        foreach (var field in LuaTableExt.GetLFields(Script)) field.Init(data);
        FindLuaFunction();
    }

    private LuaTable? FindClass()
    {
        var at = LuaApp.Ins.Global;
        foreach (var part in Class.Split('.')) at = at?[part] as LuaTable;
        return at;
    }

    /// <summary>Writes the instance's present values back into the component.</summary>
    public virtual void Save()
    {
        if (Script is null) return;
        _json = "";
        _objects = [];
        var data = new LuaComSerializer(this);
        foreach (var field in LuaTableExt.GetLFields(Script)) field.Save(data);
        data.Flush();
    }

    public void Reset() => Script = null;

    /// <summary>Takes the instance's functions as they are now; later changes aren't seen.</summary>
    public virtual void FindLuaFunction()
    {
        Script![ComField] = this;
        for (int i = 0; i < functions.Length; i++) functions[i] = Function(((Moment)i).ToString());
    }

    private protected LuaFunction? Function(string name) => Script?[name] as LuaFunction;

    private void Call(Moment moment) => functions[(int)moment]?.Call(Script);
    private void Call(Moment moment, object argument) => functions[(int)moment]?.Call(Script, argument);

    protected override void OnEnabled() => Call(Moment.OnEnable);
    protected override void OnDisabled() => Call(Moment.OnDisable);
    protected override void OnStarted() => Call(Moment.Start);
    protected override void OnFrame() => Call(Moment.Update);
    protected override void OnPhysicsStep() => Call(Moment.FixedUpdate);
    protected override void OnLateFrame() => Call(Moment.LateUpdate);

    public void OnContactEnter(Contact contact) => Touch(contact, Moment.OnTriggerEnter, Moment.OnCollisionEnter);
    public void OnContactStay(Contact contact) => Touch(contact, Moment.OnTriggerStay, Moment.OnCollisionStay);
    public void OnContactExit(Contact contact) => Touch(contact, Moment.OnTriggerExit, Moment.OnCollisionExit);

    /// <summary>A trigger of this object notices what comes in; a solid volume is touched.</summary>
    private void Touch(Contact contact, Moment noticed, Moment touched)
    {
        if (contact.Own.trigger) Call(noticed, contact.Other);
        else Call(touched, contact);
    }

    protected override void OnDestroyed()
    {
        LuaComList?.Remove(this);
        try
        {
            Call(Moment.OnDestroy);
        }
        finally
        {
            if (Script is not null) Script[ComField] = null;
        }
    }
}

/// <summary>Also draws by plain calls, in the function "OnGUI".</summary>
public class LuaGUIComponent : LuaComponent
{
    [State] private LuaFunction? onGUI;

    public override void FindLuaFunction()
    {
        base.FindLuaFunction();
        onGUI = Function("OnGUI");
    }

    protected override void OnEnabled()
    {
        Sketches.Drawing += Draw;
        base.OnEnabled();
    }

    protected override void OnDisabled()
    {
        Sketches.Drawing -= Draw;
        base.OnDisabled();
    }

    private void Draw() => onGUI?.Call(Script);
}

/// <summary>Takes the click of a control, in the function "OnClick".</summary>
public class LuaUIEvent : LuaComponent
{
    [State] private LuaFunction? onClick;

    public override void FindLuaFunction()
    {
        base.FindLuaFunction();
        onClick = Function("OnClick");
    }

    public void OnClick() => onClick?.Call(Script);
}
