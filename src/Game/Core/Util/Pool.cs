namespace BrsUtility;

using System.Numerics;
using Engine;

/// <summary>
/// Keeps copies of templates, so that what lives for a moment is used again: the copy that has rested longest comes
/// first. Pools are reached by name and live with their scene.
/// </summary>
public class Pool : Component
{
    private static Dictionary<string, Pool>? allPool;

    private readonly Dictionary<SceneObject, PoolObjList> templateToList = [], insToList = [];

    /// <summary>The name to reach it by; its object's when left out.</summary>
    public string _name = "";

    /// <summary>Copies hang below the pool while they are in use, and while they rest.</summary>
    public bool _asParentWhenSpawn = true, _asParentAfterDespawn = true;

    public static Pool? Find(string name) => allPool?.GetValueOrDefault(name);
    public static Pool GetPool(string name) => Find(name) ?? throw new KeyNotFoundException($"There is no pool called {name}.");

    /// <summary>Whether an object is in use from a pool that is still there to take it back.</summary>
    public static bool HasHandedOut(SceneObject ins)
    {
        if (allPool is null) return false;
        foreach (var pool in allPool.Values)
            if (pool.insToList.ContainsKey(ins)) return true;
        return false;
    }

    protected override void OnCreated()
    {
        if (_name.Length == 0) _name = Host.Name;
        if (!(allPool ??= []).TryAdd(_name, this)) this.LogError("There is a pool called {0} already", _name);
    }

    protected override void OnDestroyed()
    {
        if (allPool?.GetValueOrDefault(_name) == this) allPool.Remove(_name);
    }

    /// <summary>Hands out an active copy at a place in the world.</summary>
    public SceneObject Spawn(SceneObject template, Vector3 pos = default, Quaternion? rot = null)
    {
        var list = templateToList.Opt(template);
        var ins = list.Spawn(template, pos, rot ?? Quaternion.Identity);
        insToList[ins] = list;
        // Placed and hung before it wakes, so that its first step sees the right surroundings.
        if (_asParentWhenSpawn) ins.SetParent(Host);
        if (!ins.IsLive) World.Enter(ins);
        ins.Active = true;
        return ins;
    }

    public void Despawn(SceneObject ins)
    {
        ArgumentNullException.ThrowIfNull(ins, "ins回收实例不能为空");
        if (!insToList.Remove(ins, out var list))
        {
            ins.LogError("没有找到回收实例对应的列表,将会直接销毁该物体");
            ins.Destroy();
            return;
        }
        list.Despawn(ins);
        ins.Active = false;
        if (_asParentAfterDespawn && ins.Exists()) ins.SetParent(Host);
    }

    /// <summary>Forgets every copy.</summary>
    public void Clean(bool destroy)
    {
        foreach (var list in templateToList.Values) list.Clean(destroy);
        templateToList.Clear();
        insToList.Clear();
    }

    public bool ContainActiveIns(SceneObject template) => templateToList.TryGetValue(template, out var list) && list.ContainActiveIns();
}
