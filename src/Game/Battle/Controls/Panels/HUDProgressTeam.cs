/*
 * Sums the health of the listed characters in each frame and draws it as one bar that empties
 * layer after layer. OnFrame cuts the layers anew when the summed maximum changes and redraws when
 * the sum itself does, while a second slider trails behind the first. OnEnabled resets the
 * remembered values to Unread, so the list may be filled before or after the bar is enabled.
 */
namespace GameUI;

using Engine;
using Game;
using GameClient;

/// <summary>The great bar of a boss or of a whole wave. Their health is cut into layers, each of which fills it once in a colour of its own.</summary>
public class HUDProgressTeam : Component
{
    private const float TrailShare = 0.075f, Unread = -1;

    /// <summary>With so little left of a layer, the next is shown.</summary>
    private const float UsedUp = 0.01f;

    private static readonly Color[] colors =
        [new(0.93f, 0.17f, 0.17f), new(1, 0.55f, 0), new(1, 0.84f, 0), new(0.6f, 0.8f, 0.2f), new(0.12f, 0.56f, 1), new(0.48f, 0.41f, 0.93f)];

    private static readonly Color[] centerColors =
        [new(0.93f, 0.51f, 0.56f), new(1, 0.89f, 0.51f), new(1, 0.96f, 0.54f), new(0.73f, 0.8f, 0.73f), new(0.2f, 1, 0.42f), Color.White];

    /// <summary>What is hidden while the health rests, if <see cref="isNeedHided"/>.</summary>
    public SceneObject? hud;
    public bool isNeedHided;
    public float ShowTime = 0.5f;
    public Slider ForeSlider, CenterSlider;
    public Text? valueLabel, txtCount, txtName;
    public Image? imageFore, imgCenter, imageBg, iconCareer;
    public TweenScale? tweenScale;

    /// <summary>The most that a layer holds.</summary>
    public int hpSub = 5000;

    /// <summary>The characters whose health is summed. The board fills and empties the list.</summary>
    [State] public readonly List<CharacterHealth> characterHealths = [];
    [State] private int hpSubCount, curHpMax, shownLayers;
    [State] private float lastRecordHp, layeredMax;
    [State] private Countdown show;

    /// <summary>Shows the bar for one boss.</summary>
    public void Show(EnemyDef boss, CharacterHealth health)
    {
        characterHealths.Clear();
        characterHealths.Add(health);
        InitBossIcon(boss);
        Host.Active = true;
    }

    public void InitBossIcon(EnemyDef enemy)
    {
        iconCareer.SetShown(enemy.HeroData is not null);
        if (enemy.HeroData is not { } data) return;
        iconCareer.Show(enemy.GetIcon().Content);
        txtName.SetText(data.Data.Name);
    }

    public void OnTextCountChange()
    {
        tweenScale?.ResetToBeginning();
        tweenScale?.PlayForward();
    }

    protected override void OnEnabled()
    {
        ForeSlider.Value = CenterSlider.Value = 1;
        lastRecordHp = Unread;
        layeredMax = Unread;
        // ShowChange never yields 0 layers, so the first reading always draws the count and the
        // colours.
        shownLayers = 0;
        hud.SetShown(!isNeedHided);
    }

    protected override void OnFrame()
    {
        if (characterHealths.Count == 0) return;
        float hp = 0, most = 0;
        foreach (var health in characterHealths)
        {
            hp += health.HP;
            most += health.HPMax;
        }
        if (most != layeredMax) CutLayers(most);
        if (hp != lastRecordHp) ShowChange(hp);
        CenterSlider.Value = Smoothing.Towards(Smoothing.Blend(CenterSlider.Value, ForeSlider.Value, TrailShare), ForeSlider.Value, 1e-5f);

        // Only a bar that hides itself, and is out at the moment, goes on from here: it closes
        // wholly at no health, or hides hud once ShowTime has passed without a change.
        if (!isNeedHided || hud is not { Active: true }) return;
        if (hp <= 0) Host.Active = false;
        else if (show.IsDue()) hud.Active = false;
    }

    private void CutLayers(float most)
    {
        // With hpSub at 5000, a sum of 12000 gives 3 layers of 4000 each. Both results are kept at
        // 1 or more, because ShowChange divides by curHpMax.
        hpSubCount = Math.Max(1, (int)MathF.Ceiling(MathF.Truncate(most) / hpSub));
        curHpMax = Math.Max(1, (int)((long)most / hpSubCount));
        layeredMax = most;
        // Makes OnFrame redraw in this same frame, but as a first reading, which doesn't bring a
        // hidden hud out.
        lastRecordHp = Unread;
    }

    private void ShowChange(float hp)
    {
        // At 9000 in layers of 4000 the third layer is up, with a share of 0.25. The division in
        // CutLayers can drop a remainder: 10001 makes 3 layers of 3333, which would read as a
        // fourth layer and a share above 1, so both are capped.
        int layers = Math.Clamp((int)MathF.Ceiling(hp / curHpMax), 1, hpSubCount);
        float share = MathF.Min(1, (hp - (layers - 1f) * curHpMax) / curHpMax);
        ForeSlider.Value = layers > 1 && share <= UsedUp ? 1 : share;
        valueLabel.SetText($"{hp:0}/{curHpMax}");
        txtCount.SetShown(hp > 0);
        if (layers != shownLayers) ShowLayers(layers);
        show = new(ShowTime);
        if (isNeedHided && lastRecordHp != Unread) hud.SetShown(true);
        lastRecordHp = hp;
    }

    private void ShowLayers(int layers)
    {
        shownLayers = layers;
        txtCount.SetText($"x{layers}");
        OnTextCountChange();
        // The background has the colour of the layer beneath, or black under the last. Both tables
        // are indexed by the length of colors, so they must stay equally long.
        imageFore?.Color = colors[layers % colors.Length];
        imgCenter?.Color = centerColors[layers % colors.Length];
        imageBg?.Color = layers == 1 ? Color.Black : colors[(layers - 1) % colors.Length];
    }
}
