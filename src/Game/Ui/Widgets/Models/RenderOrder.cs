using Engine;

/// <summary>
/// Draws everything below its object at one place of the drawing order. Whoever wants the same material at the same place
/// shares one copy of it.
/// </summary>
public class CommonRenderQ : Component
{
    private sealed class RenderInfo(Material mat, int renderQ)
    {
        public readonly Material mat = mat;
        public readonly int renderQ = renderQ;
        public int count = 1;
    }

    private static Dictionary<string, Dictionary<int, RenderInfo>>? matDictionary;

    public int renderQ;

    [State] private readonly List<Material> mats = [];

    protected override void OnEnabled() => this.Delay(SetMats, 0.01f);

    protected override void OnDisabled()
    {
        this.CancelDelay(nameof(SetMats));
        foreach (var mat in mats) RemoveMat(mat);
        mats.Clear();
    }

    public void SetMats()
    {
        if (mats.Count > 0) return;
        foreach (var renderer in this.AllBelow<Renderer>())
        {
            var own = renderer.Material;
            renderer.Material = CheckMat(own.Name, own, renderQ);
            mats.Add(renderer.Material);
        }
    }

    /// <summary>The shared material of a name and place; the first user's own becomes it.</summary>
    public Material CheckMat(string mName, Material mat, int renQ)
    {
        mat.Name = mName;
        matDictionary ??= [];
        if (!matDictionary.TryGetValue(mName, out var known)) matDictionary[mName] = known = [];
        else if (known.TryGetValue(renQ, out var info))
        {
            info.count++;
            return info.mat;
        }
        else mat = mat.Copy();
        mat.Queue = renQ;
        known[renQ] = new RenderInfo(mat, renQ);
        return mat;
    }

    /// <summary>Gives one use back.</summary>
    public void RemoveMat(Material mat)
    {
        if (matDictionary?.GetValueOrDefault(mat.Name) is not { } known)
        {
            Log.Error($"Could not found Material:{mat.Name}");
            return;
        }
        // Somebody may have moved the material to another place since.
        var info = known.GetValueOrDefault(mat.Queue) ?? known.Values.FirstOrDefault(i => ReferenceEquals(i.mat, mat));
        if (info is not null && --info.count <= 0) known.Remove(info.renderQ);
    }

    /// <summary>Takes the materials as they are, without sharing them.</summary>
    public void AddMats()
    {
        mats.Clear();
        foreach (var renderer in this.AllBelow<Renderer>()) mats.AddRange(renderer.sharedMaterials);
    }
}

/// <summary>Gives materials their place in the drawing order, for everybody who uses them.</summary>
public class RenderQueueSet : Component
{
    public List<Material> materials = [];
    public int renderQueue = 3000;

    protected override void OnStarted()
    {
        foreach (var material in materials) material.Queue = renderQueue;
    }
}

/// <summary>Draws a text of the world with another shader, in its colour.</summary>
public class ChangeTextMeshShader : Component
{
    public string customTextShader = "";
    [Own] public Text text;

    protected override void OnStarted() => this.Delay(Change, 1);

    private void Change() => text.Material = new Material(customTextShader) { Color = text.Color };
}

/// <summary>Lights that are switched by number.</summary>
public class CommonLightController : Component
{
    public List<SceneObject> lights = [];

    public void ShowLight(int index) => Switch(index, true);
    public void DisShowLight(int index) => Switch(index, false);

    private void Switch(int index, bool on)
    {
        if (index >= 0 && index < lights.Count) lights[index].Active = on;
    }
}
