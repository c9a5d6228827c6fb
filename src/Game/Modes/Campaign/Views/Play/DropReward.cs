namespace GameUI;

using System.Collections;
using System.Numerics;
using Engine;
using GameClient;

/// <summary>The part of the board on which things that the idle level drops lie, in boxes, for a while.</summary>
[UiElement]
public class DropReward : Component
{
    /// <summary>Where what is picked up flies.</summary>
    public SceneObject EndTrans;
    public DropRewardBox[] DropBoxList;

    /// <summary>How many units one box holds; the last one takes the rest. A drop that is much too large for all of them raises it for good.</summary>
    public int maxBoxCount = 5;

    protected override void OnEnabled() => this.ListenWhileShown(OnRandomDrop, EventEnum.Game_Campaign_RandomDropReward);

    private void OnRandomDrop(EventEnum type, object?[] args) => SetData(new ItemAmount((int)args[0]!, (int)args[1]!));

    public void SetData(ItemAmount item)
    {
        if (item.Amount / maxBoxCount > DropBoxList.Length) maxBoxCount = (item.Amount + DropBoxList.Length - 1) / DropBoxList.Length;
        var left = item.Amount;
        var lane = Whim.Range(0, DropBoxList.Length);
        foreach (var box in DropBoxList.TakeWhile(_ => left > 0))
        {
            var held = box == DropBoxList[^1] ? left : Math.Min(maxBoxCount, left);
            box.SetData(new ItemAmount(item.Data, held), GetRandomPos(lane++ % DropBoxList.Length), EndTrans);
            left -= held;
        }
    }

    /// <summary>The boxes of one drop keep to lanes of their own, so that none hides another.</summary>
    private Vector2 GetRandomPos(int lane) =>
        new(((lane + Whim.Range(0.3f, 0.7f)) / DropBoxList.Length - 0.5f) * Host.Rect!.Width, Whim.Range(-0.5f, 0.5f) * Host.Rect.Height);
}

/// <summary>A tap claims it; then what it held shows, and flies away piece by piece.</summary>
[UiElement]
public class DropRewardBox : Component
{
    private const int MostFlying = 8;
    private const float SecondsShown = 0.8f, SecondsApart = 0.1f, SecondsOfFlight = 0.5f;

    public CommonItemIcon ComIcon;
    public SceneObject GoEffect;
    public Image Img;

    [State] private readonly List<SceneObject> icons = [];
    [State] private SceneObject? end;
    private ItemAmount? reward;

    public void SetData(ItemAmount reward, Vector2 startPos, SceneObject end)
    {
        Host.Active = false;
        Host.Active = true;
        this.reward = reward;
        this.end = end;
        Host.Rect!.AnchoredPosition = startPos;
        ComIcon.SetItemIconData(reward.Data, reward.Amount);
        SetOpen(false);
        this.StartRoutine(Vanish());
    }

    private void SetOpen(bool isOpen)
    {
        ComIcon.Host.Active = isOpen;
        Img.Host.Active = !isOpen;
        GoEffect.Active = !isOpen;
    }

    private IEnumerator Vanish()
    {
        yield return Wait.Seconds(Client.System.GetMiscValue<int>("Campaign.RandomDropOffTime"));
        Host.Active = false;
    }

    public void OnClick()
    {
        if (reward is not { } claimed || !Img.Host.Active) return;
        // Once it was tapped, it no longer vanishes by itself.
        this.StopRoutines();
        Client.Campaign.GetDropReward([claimed], (success, _) =>
        {
            if (success && this.Exists() && reward == claimed && Host.ActiveInTree) this.StartRoutine(Fly(claimed));
        });
    }

    private IEnumerator Fly(ItemAmount claimed)
    {
        SetOpen(true);
        yield return Wait.Seconds(SecondsShown);
        ComIcon.HideAmount();
        for (int i = 0; i < Math.Min(claimed.Amount, MostFlying); i++) icons.Add(Templates.CopyInto(ComIcon.Host, Host));
        ComIcon.Host.Active = false;
        for (float time = 0; time < SecondsOfFlight + SecondsApart * icons.Count; time += Clock.Delta)
        {
            for (int i = 0; i < icons.Count; i++)
            {
                var share = Math.Clamp((time - i * SecondsApart) / SecondsOfFlight, 0, 1);
                icons[i].Position = Vector3.Lerp(Host.Position, end!.Position, share * share);
                icons[i].SetUniformLocalScale(1 - share * share);
            }
            yield return null;
        }
        Host.Active = false;
    }

    protected override void OnDisabled()
    {
        icons.ForEach(icon => icon.Destroy());
        icons.Clear();
        Host.Active = false;
    }
}
