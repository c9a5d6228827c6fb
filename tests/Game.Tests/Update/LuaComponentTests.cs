/*
 * Tests components whose behaviour is a Lua class: their life cycle, their contacts, the fields
 * they load and save, and delegates made from Lua functions. The constructor starts the Lua state
 * and defines Test.Lantern, which notes each callback in the global Calls. Run executes a script
 * and returns its answer, and Make puts a component of a given class into the world. All of this
 * rests on one static Lua state and world, so the class shares a collection with the other client
 * tests.
 */
namespace Tests.Update;

using Engine;
using GameClient;

[Collection("client")]
public sealed class LuaComponentTests : IDisposable
{
    private readonly GameHost game = new();

    /// <summary>
    /// Runs before each test, so Calls starts empty. Tests that need other callbacks overwrite them
    /// on Test.Lantern before they make a component.
    /// </summary>
    public LuaComponentTests()
    {
        LuaApp.Ins.Init();
        Run("""
            Calls = {}
            Test = { Lantern = Class("Test.Lantern") }
            for _, name in ipairs { "Awake", "OnEnable", "Start", "Update", "OnDisable", "OnDestroy", "OnClick" } do
              Test.Lantern[name] = function(self) Calls[#Calls + 1] = name end
            end
            """);
    }

    public void Dispose() => game.Dispose();

    /// <summary>
    /// Throws when the script fails, so a broken test script can't pass for one that answers nil.
    /// </summary>
    private static object? Run(string script) =>
        LuaApp.Ins.DoString(script, "test", out var answer) ? answer : throw new InvalidOperationException("The script failed");

    /// <summary>
    /// The class and its stored data are set before the object enters the world, as the script
    /// instance is built from them then.
    /// </summary>
    private static LuaComponent Make(string json = "", string name = "Test.Lantern")
    {
        var made = new SceneObject("Lantern").Add<LuaUIEvent>();
        made.Class = name;
        made._json = json;
        World.Enter(made.Host);
        return made;
    }

    [Fact]
    public void A_script_class_lives_as_a_component_does()
    {
        var lantern = Make();
        // The first step brings Awake, OnEnable, Start and one Update.
        game.Step();
        ((LuaUIEvent)lantern).OnClick();
        Assert.Same(lantern, lantern.Script!["Com"]);
        // A component keeps the functions that its class had when it was made. The next step must
        // note a second Update and not raise this error.
        Run("Test.Lantern.Update = function() error('a later change is not seen') end");
        game.Step();
        lantern.Host.Active = false;
        var script = lantern.Script;
        // Keeps the table alive in Lua beyond its component, whose link Com must be cut all the
        // same.
        LuaApp.Ins.Global!["Kept"] = script;
        lantern.Host.DestroyNow();
        Assert.Equal("Awake OnEnable Start Update OnClick Update OnDisable OnDestroy", Run("return table.concat(Calls, ' ')"));
        Assert.Null(script["Com"]);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void A_script_puts_its_own_instance_onto_an_object_even_a_hidden_one()
    {
        game.Expect("LuaComponent");
        var hidden = World.Enter(new SceneObject("Hidden") { Active = false });
        LuaApp.Ins.Global!["Hidden"] = hidden;
        // Makes the instance in Lua first, gives it a value of its own, and then hangs it onto a
        // hidden object.
        Run("Mine = Test.Lantern.new(Test.Lantern) Mine.light = 5 import('LuaComponent').AddToTarget(Mine, Hidden, typeof 'LuaUIEvent')");
        var other = Make();
        // The value belongs to that one instance and must not leak into the class, which the
        // second lantern shares.
        Assert.Null(other.Script!["light"]);
        hidden.Active = true;
        var mine = hidden.Get<LuaUIEvent>()!;
        // Once shown, the object must carry the very instance that was handed over, not a fresh
        // one.
        Assert.Equal((5L, "Test.Lantern"), (mine.Script!["light"], mine.Class));
        Assert.Null(Run("return import('LuaComponent').AddToTarget(Mine, nil)"));
        Assert.Contains("Error: LuaComponent:AddToTarget() target is null !", game.Errors);
    }

    [Fact]
    public void Components_end_with_their_state_and_unknown_classes_do_nothing()
    {
        game.Expect("Lua Class Test.Nobody can not be loaded!");
        // Two ordinary lanterns, one with a class that no script defines, and one without a name;
        // only the undefined class is reported.
        var (first, second, unknown, bare) = (Make(), Make(), Make(name: "Test.Nobody"), Make(name: ""));
        game.Step();
        Assert.Equal(["Error: Lua Class Test.Nobody can not be loaded!"], game.Errors);
        // Ending the Lua state takes the components with it but leaves their objects in the world.
        LuaApp.Ins.Destroy();
        Assert.All([first, second, unknown, bare], component => Assert.False(component.Exists()));
        Assert.True(first.Host.Exists());
        Assert.Null(first.Script?["Com"]);
        // A world without its Lua state must still be able to go on.
        game.Step();
    }

    [Fact]
    public void Triggers_notice_and_solid_volumes_are_touched()
    {
        // Trigger callbacks get the other side directly, collision callbacks get an object whose
        // Other is that side. Each stores the name of the object it met.
        Run("""
            Heard = {}
            for _, name in ipairs { "OnTriggerEnter", "OnTriggerStay", "OnTriggerExit", "OnCollisionEnter", "OnCollisionStay", "OnCollisionExit" } do
              Test.Lantern[name] = function(self, other) Heard[name] = (name:find("Trigger") and other or other.Other).Host.Name end
            end
            """);
        var (gate, guest) = (new SceneObject("Gate"), new SceneObject("Guest"));
        // Both boxes stand at the same place, so they overlap from the start. Only the gate is a
        // trigger: it hears the trigger callbacks and names Guest, while the solid guest hears the
        // collision ones and names Gate.
        gate.Add<BoxVolume>().trigger = true;
        guest.Add<BoxVolume>();
        foreach (var side in new[] { gate, guest })
        {
            side.Add<LuaComponent>().Class = "Test.Lantern";
            World.Enter(side);
        }
        game.Play(0.1f);
        // Moves the guest far out of the gate, which brings the two exit callbacks.
        guest.Position += new System.Numerics.Vector3(50, 0, 0);
        game.Play(0.1f);
        Assert.Equal("Guest Guest Guest Gate Gate Gate", Run("""
            return table.concat({ Heard.OnTriggerEnter, Heard.OnTriggerStay, Heard.OnTriggerExit, Heard.OnCollisionEnter, Heard.OnCollisionStay, Heard.OnCollisionExit }, " ")
            """));
    }

    /// <summary>
    /// Declares one field of each supported type. EType describes what a list or an object holds,
    /// and the last field has no Type, which causes the expected error.
    /// </summary>
    private const string Everything = """
        Test.Inner = Class("Test.Inner", { { Name = "size", Type = typeof "System.Int32", Value = 1 } })
        Test.All = Class("Test.All", {
          { Name = "count", Type = typeof "System.Int32", Value = 3 },
          { Name = "large", Type = typeof "System.Int64", Value = 3 },
          { Name = "speed", Type = typeof "System.Single", Value = 0.5 },
          { Name = "exact", Type = typeof "System.Double", Value = 0.1 },
          { Name = "isOn", Type = typeof "System.Boolean", Value = true },
          { Name = "title", Type = typeof "System.String", Value = "灯" },
          { Name = "state", Type = typeof "GameClient.EventEnum", Value = 2 },
          { Name = "at", Type = typeof "System.Numerics.Vector3", Value = import "System.Numerics.Vector3"(1, 2, 3) },
          { Name = "tint", Type = typeof "Engine.Color", Value = import "Engine.Color"(1, 0.5, 0.25, 1) },
          { Name = "curve", Type = typeof "Engine.Curve" },
          { Name = "lamp", Type = typeof "Engine.SceneObject" },
          { Name = "numbers", Type = typeof "System.Collections.IList", EType = { Type = typeof "System.Int32" } },
          { Name = "parts", Type = typeof "System.Collections.IList", EType = { Type = typeof "System.Object", EType = Test.Inner } },
          { Name = "inner", Type = typeof "System.Object", EType = Test.Inner },
          { Name = "unknown" },
        })
        """;

    /// <summary>
    /// Keeps the order of the declaration, as it is compared as text after saving. The value of
    /// large doesn't fit into 32 bits, the fractions are exact in binary, and lamp is an index into
    /// the component's object list.
    /// </summary>
    private const string Saved =
        """{"count":7,"large":5000000000,"speed":0.25,"exact":0.125,"isOn":false,"title":"wick","state":5,"at":[4,5,6],"tint":[0,0,0,1],"curve":[4,1,[0,0,0,1],[1,1,1,0]],"lamp":1,"numbers":[1,2,3],"parts":[{"size":8},{"size":9}],"inner":{"size":4}}""";

    [Fact]
    public void Declared_fields_are_loaded_and_saved()
    {
        game.Expect("A field has no type");
        Run(Everything);
        var lamp = World.Enter(new SceneObject("Lamp"));
        var made = new SceneObject("Lantern").Add<LuaComponent>();
        made.Class = "Test.All";
        made._json = Saved;
        // JSON can't hold a scene object, so "lamp":1 refers to the entry with index 1 here.
        made._objects.Add(new LuaComSerializer.ObjectSet { index = 1, node = lamp });
        // The copy is made and enters first; the original must load and save its own values
        // regardless.
        World.Enter(Templates.Copy(made.Host));
        World.Enter(made.Host);
        var script = made.Script!;
        Assert.Equal((7L, 0.25, "wick", false), (script["count"], script["speed"], script["title"], script["isOn"]));
        Assert.Same(lamp, script["lamp"]);
        made.Save();
        // Whole numbers in floating-point fields are saved as 4.0, so the ending is dropped before
        // comparing.
        Assert.Equal(Saved, made._json.Replace(".0", ""));

        lamp.DestroyNow();
        made.Save();
        // An object that no longer exists is saved as index 0.
        Assert.Contains("\"lamp\":0", made._json);
    }

    /// <summary>
    /// The values are count, title, at.X, the length of numbers and inner.size. Data that is
    /// missing, of the wrong kind or unreadable leaves the defaults 3, 灯, 1, 0 and 1; the last row
    /// changes just the three fields it names.
    /// </summary>
    [Theory]
    [InlineData("""{}""", "3 灯 1 0 1")]
    [InlineData("""{"count":"x","at":[1,2],"tint":[1],"numbers":5,"inner":7}""", "3 灯 1 0 1")]
    [InlineData("""not JSON""", "3 灯 1 0 1")]
    [InlineData("""{"count":4,"at":[9,2,1],"numbers":[6]}""", "4 灯 9 1 1")]
    public void What_the_stored_data_lacks_stays_as_the_class_gave_it(string json, string values)
    {
        game.Expect("A field has no type");
        Run(Everything);
        LuaApp.Ins.Global!["It"] = Make(json, "Test.All").Script;
        Assert.Equal(values, Run("return string.format('%d %s %d %d %d', It.count, It.title, It.at.X, #It.numbers, It.inner.size)"));
    }

    [Fact]
    public void A_default_of_the_wrong_kind_harms_no_other_field()
    {
        // Each new field goes to the front, so title comes last and is reached only if none of the
        // 15 unfit defaults stops the loading. They are a text, a table and a number far too
        // large, for each of five types.
        Run("""
            local fields = { { Name = "title", Type = typeof "System.String", Value = "灯" } }
            for i, type in ipairs { "System.Int32", "System.Int64", "System.Single", "System.Boolean", "GameClient.EventEnum" } do
              table.insert(fields, 1, { Name = "a" .. i, Type = typeof(type), Value = "many" })
              table.insert(fields, 1, { Name = "b" .. i, Type = typeof(type), Value = Test })
              table.insert(fields, 1, { Name = "c" .. i, Type = typeof(type), Value = 1e300 })
            end
            Test.Odd = Class("Test.Odd", fields)
            """);
        var odd = Make("""{"title":"docht"}""", "Test.Odd");
        // The title still comes from the stored data, and the number whose default was a text is
        // 0.
        Assert.Equal(("docht", 0L), (odd.Script!["title"], odd.Script["a1"]));
        odd.Save();
        Assert.Empty(game.Errors);
    }

    private delegate object? FiveObjects(object a, object b, object c, object d, object e);
    private delegate string? OwnKind(object value);

    [Fact]
    public void Callbacks_are_made_for_types_of_objects()
    {
        game.Expect("参数包含值类型", "返回值是值类型", "还没有支持这么多参数的委托", "LuaDelegate.Create");
        // Returns the number of its arguments followed by the first one, so "4a" shows that all
        // four arrived.
        var function = (LuaFunction)Run("return function(...) return select('#', ...) .. tostring((...)) end")!;
        Assert.Equal("1灯", ((OwnKind)LuaDelegate.Create(typeof(OwnKind), function)!)("灯"));
        Assert.Equal("4a", ((Func<string, string, string, string, string>)LuaDelegate.Create(typeof(Func<string, string, string, string, string>),
            function)!)("a", "b", "c", "d"));
        var silent = (LuaFunction)Run("return function(value) Heard = value end")!;
        ((Action<string>)LuaDelegate.Create(typeof(Action<string>), silent)!)("灯");
        Assert.Equal("灯", LuaApp.Ins.Global!["Heard"]);
        // A function that returns nothing gives null, and may be called with fewer arguments than
        // it names.
        Assert.Null(((Func<string>)LuaDelegate.Create(typeof(Func<string>), silent)!)());

        // Makes sure that the errors compared below come from the refusals alone.
        Assert.Empty(game.Errors);
        // In turn: a parameter of a value type, a result of a value type, too many parameters, and
        // no type at all.
        Type?[] refused = [typeof(Action<int>), typeof(Func<bool>), typeof(FiveObjects), null];
        Assert.All(refused, type => Assert.Null(LuaDelegate.Create(type, function)));
        // Cuts each line down to the text between "Error: " and the next colon; the order follows
        // the list above.
        Assert.Equal(["参数包含值类型", "返回值是值类型", "还没有支持这么多参数的委托", "LuaDelegate.Create"], game.Errors.Select(line => line["Error: ".Length..].Split(':')[0]));
    }
}
