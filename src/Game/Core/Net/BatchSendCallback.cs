namespace NorPlugin.Pack;

/// <summary>Joins the outcomes of several packets into one completion.</summary>
public sealed class BatchSendCallback(Action<bool>? onDone)
{
    private int total, count;
    private bool success = true;

    public void AddPack(PackItem pack)
    {
        pack.CallBack += PackCallback;
        total++;
    }

    public void PackCallback(PackItem pack)
    {
        success &= pack.Success;
        if (++count >= total) onDone?.Invoke(success);
    }
}
