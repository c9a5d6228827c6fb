namespace GameUI;

using Engine;
using GameClient;

/// <summary>Lets pictures of items drift from right to left through its place. Those that have passed come again as others.</summary>
[UiElement]
public class AltarBarrage : Component
{
    public CommonItemIcon icon;

    /// <summary>The heights of the lanes.</summary>
    public float[] pos = [];
    public float speed = -150;

    private readonly List<CommonItemIcon> barrageList = [];
    private readonly List<ItemData> rewardList = [];
    [State] private float spawnTime;

    /// <summary>From the middle to where an icon is out of sight.</summary>
    private float Reach => Host.Rect!.Width / 2 + 60;

    public void SetItems(IEnumerable<ItemData> items)
    {
        rewardList.Clear();
        rewardList.AddRange(items);
        // The stream is under way when the player comes.
        if (barrageList.Count == 0)
            for (float x = -Reach; x < Reach + speed; x -= speed * Dice.Range(1f, 1.5f)) Spawn(x);
    }

    protected override void OnFrame()
    {
        foreach (var drifting in barrageList)
        {
            drifting.Host.Rect!.AnchoredPosition += new System.Numerics.Vector2(speed * Clock.Delta, 0);
            if (drifting.Host.Rect.AnchoredPosition.X < -Reach) drifting.Host.Active = false;
        }
        spawnTime -= Clock.Delta;
        if (spawnTime > 0) return;
        spawnTime = Dice.Range(1f, 2f);
        Spawn(Reach);
    }

    private void Spawn(float x)
    {
        if (rewardList.Count == 0) return;
        var next = barrageList.Find(static passed => !passed.Host.Active);
        if (next is null)
        {
            next = Templates.CopyInto(icon.Host, Host).Get<CommonItemIcon>()!;
            barrageList.Add(next);
        }
        next.Host.Active = true;
        next.Host.Rect!.AnchoredPosition = new(x, pos[Dice.Range(0, pos.Length)]);
        next.SetItemIconData(rewardList[Dice.Range(0, rewardList.Count)]);
    }
}
