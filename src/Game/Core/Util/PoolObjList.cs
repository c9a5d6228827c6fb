namespace BrsUtility;

using System.Numerics;
using Engine;

/// <summary>The copies of one template.</summary>
internal sealed class PoolObjList
{
    private readonly List<SceneObject> spawned = [];
    private readonly Queue<SceneObject> despawned = [];

    public SceneObject Spawn(SceneObject template, Vector3 pos, Quaternion rot)
    {
        SceneObject? ins;
        while (despawned.TryDequeue(out ins) && !ins.Exists())
            Log.Error($"生成物体:{template.Name}时出错，回收池中的一个实例为空，你是否手动的销毁了该物体");
        if (ins is null)
        {
            ins = Templates.Copy(template);
            ins.Active = true;
        }
        ins.Position = pos;
        ins.Rotation = rot;
        spawned.Add(ins);
        return ins;
    }

    public void Despawn(SceneObject ins)
    {
        spawned.Remove(ins);
        despawned.Enqueue(ins);
    }

    public void Clean(bool destroy)
    {
        if (destroy)
            foreach (var ins in spawned.Concat(despawned).Where(ins => ins.Exists()).ToList())
            {
                // Hidden at once, or in the rest of this frame it might try to return to a pool that has forgotten it.
                ins.Active = false;
                ins.Destroy();
            }
        spawned.Clear();
        despawned.Clear();
    }

    public bool ContainActiveIns() => spawned.Exists(static ins => ins.Exists() && ins.ActiveInTree);
}
