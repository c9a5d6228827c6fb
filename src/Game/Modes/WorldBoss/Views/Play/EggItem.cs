namespace GameUI;

using System.Collections;
using System.Numerics;
using Engine;
using Game;

/// <summary>An egg on the board. Tapped in time, it tells its name and is cast.</summary>
[UiElement]
public class EggItem : Component
{
    private const float CrackSeconds = 0.4f, NameSeconds = 0.5f;

    public Image imgEgg;
    public Text nameText;

    /// <summary>All that is seen and can be tapped until then.</summary>
    public SceneObject goShell;

    [State] private WorldBossEgg eggData;
    [State] private IEggsGetter getter;
    [State] private bool isUsing;
    [State] private Countdown stay;

    /// <param name="place">As shares of the board's width and height.</param>
    public static void ShowDropItem(WorldBossEgg egg, SceneObject board, Vector2 place, IEggsGetter getter)
    {
        if (GameObjectManager.Ins.bossEggPrefab.Obj is not { } template) return;
        var item = Templates.CopyInto(template, board);
        item.Rect!.AnchorMin = item.Rect.AnchorMax = place;
        item.Get<EggItem>()!.Show(egg, getter);
    }

    public void Show(WorldBossEgg egg, IEggsGetter receiver)
    {
        eggData = egg;
        stay = new(egg.Duration);
        getter = receiver;
        nameText.Value = egg.SkillData.Name;
        imgEgg.Show(egg.SkillData.Icon);
    }

    protected override void OnFrame()
    {
        if (!isUsing && stay.IsDue()) Despawn();
    }

    protected override void OnDisabled() => Despawn();

    public void Tap()
    {
        if (isUsing) return;
        isUsing = true;
        this.StartRoutine(Use());
    }

    private IEnumerator Use()
    {
        goShell.Active = false;
        yield return Wait.Seconds(CrackSeconds);
        nameText.Host.Active = true;
        yield return Wait.Seconds(NameSeconds);
        getter.GetEggs(eggData);
        Despawn();
    }

    public void Despawn() => Host.Destroy();
}
