using Engine;

/// <summary>Loading beside the frame, and scenes from packs.</summary>
public sealed partial class ResManager
{
    /// <summary>Who waits for a path; one load serves all of them.</summary>
    [State] public Dictionary<string, Queue<Action<object?>?>> AsyncLoadingQueue { get; } = [];
    [State] public Dictionary<string, Queue<Action<bool>?>> AsyncLoadingSceneQueue { get; } = [];

    /// <summary>Packs whose scene can be loaded, until the next scene stands.</summary>
    [State] public Dictionary<string, AssetPack> CachedSceneBundles { get; } = [];

    public void LoadAsync(string path, Type type, Action<object?>? onDone)
    {
        if (CachedObjects.TryGetValue(path, out var known))
        {
            onDone?.Invoke(known);
            return;
        }
        if (AsyncLoadingQueue.TryGetValue(path, out var waiting))
        {
            waiting.Enqueue(onDone);
            return;
        }
        AsyncLoadingQueue[path] = new([onDone]);
        var file = patches.GetValueOrDefault(path) ?? resources.GetValueOrDefault(path);
        if (file is null) Resources.LoadAsync(path, type, found => Answer(AsyncLoadingQueue, path, found));
        else
            Background.Run(() => Open(file), (pack, _) =>
            {
                if (pack is null)
                {
                    Answer(AsyncLoadingQueue, path, Load(path, type));
                    return;
                }
                var found = Take(pack, path, type);
                if (found is not null) CachedObjects.TryAdd(path, found);
                Answer(AsyncLoadingQueue, path, found);
            });
    }

    /// <summary>Callers that come while the others are told still belong to them.</summary>
    private static void Answer<T>(Dictionary<string, Queue<Action<T>?>> queues, string path, T answer)
    {
        var waiting = queues[path];
        while (waiting.TryDequeue(out var onDone))
        {
            try
            {
                onDone?.Invoke(answer);
            }
            catch (Exception e)
            {
                Log.Exception(e);
            }
        }
        queues.Remove(path);
    }

    public bool ReqScene(string path)
    {
        if (!CachedSceneBundles.ContainsKey(path) && DownloadedFiles.TryGetValue(path, out var file)) Keep(path, Open(file));
        return Scenes.CanLoad(path);
    }

    public void ReqSceneAsync(string path, Action<bool>? onDone)
    {
        if (CachedSceneBundles.ContainsKey(path) || !DownloadedFiles.TryGetValue(path, out var file))
        {
            onDone?.Invoke(Scenes.CanLoad(path));
            return;
        }
        if (AsyncLoadingSceneQueue.TryGetValue(path, out var waiting))
        {
            waiting.Enqueue(onDone);
            return;
        }
        AsyncLoadingSceneQueue[path] = new([onDone]);
        Background.Run(() => Open(file), (pack, _) =>
        {
            Keep(path, pack);
            Answer(AsyncLoadingSceneQueue, path, Scenes.CanLoad(path));
        });
    }

    private void Keep(string scene, AssetPack? pack)
    {
        if (pack?.Scenes.Contains(scene) == true) CachedSceneBundles.TryAdd(scene, pack);
    }

    private SceneObject? SceneFromPack(string name) =>
        CachedSceneBundles.TryGetValue(name, out var pack) ? Resources.LoadFrom(pack, "Scenes/" + name, typeof(SceneObject)) as SceneObject : null;

    private void OnSceneLoaded(string scene) => this.Delay(() =>
    {
        CachedObjects.Clear();
        CachedSceneBundles.Clear();
    }, 0);
}
