/*
 * Ties what is drawn to Client.System.EffectLevel and holds the option buttons for that level and
 * for reminders. EffectLevelController judges the level only when it is enabled, so a click on
 * EffectLevelToggleButton reaches an effect the next time that effect is enabled. Both buttons
 * write to the client first and then draw what the client holds.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>Shows an effect, or some of its parts, only on devices that draw that much.</summary>
public class EffectLevelController : Component
{
    public EffectLevel ShowOnLevel = EffectLevel.High;
    public Component[] Behaviours = [];

    protected override void OnEnabled()
    {
        // Levels rise from 1 to 3, so an effect set to Middle shows on levels 2 and 3 and not on
        // 1.
        bool isShown = Client.System.EffectLevel >= (int)ShowOnLevel;
        // Without listed parts the whole object is switched. Once it is off, something else has to
        // activate it before the level is judged again.
        if (Behaviours.Length == 0) Host.Active = isShown;
        foreach (var part in Behaviours)
            if (part.Exists()) part.IsEnabled = isShown;
    }
}

/// <summary>Switches between the levels, one click each.</summary>
public class EffectLevelToggleButton : Component, IPointerClick
{
    public Slider? sliEffectLevel;
    public Text? txtDesc;
    [State] private int nowLevel;

    protected override void OnEnabled()
    {
        nowLevel = Client.System.EffectLevel;
        SetSlider(nowLevel);
    }

    public void SetSlider(int level)
    {
        // A level other than Low and Middle, 0 included, is shown as the highest.
        var (value, text) = (EffectLevel)level switch
        {
            EffectLevel.Middle => (0.5f, "中配"),
            EffectLevel.Low => (0f, "低配"),
            _ => (1f, "高配"),
        };
        if (sliEffectLevel.Exists()) sliEffectLevel.Value = value;
        txtDesc.SetText(text);
    }

    /// <summary>
    /// Goes 1, 2, 3 and back to 1. It stores the new level as well as returning it, so each call
    /// moves one step on.
    /// </summary>
    public int ClickLevel() => nowLevel = nowLevel >= (int)EffectLevel.High ? (int)EffectLevel.Low : nowLevel + 1;

    public void OnPointerClick(PointerEvent e)
    {
        Client.System.EffectLevel = ClickLevel();
        // Reads the level back from the client, so the slider shows what was kept there and not
        // merely what was asked for.
        SetSlider(Client.System.EffectLevel);
        TextTip.Show("部分设置会在下次启动时生效");
    }
}

/// <summary>Switches one kind of reminder that the device shows while the game is away.</summary>
public class PushSwitchButton : Component, IPointerClick
{
    public NotificationType type;
    public Text labSwitch;
    public Slider? sliSwitch;

    protected override void OnEnabled() => UpdateData();

    public void UpdateData()
    {
        bool isOn = Client.Notification.GetStatus(type);
        labSwitch.Value = isOn ? "开" : "关";
        if (sliSwitch.Exists()) sliSwitch.Value = isOn ? 1 : 0;
    }

    public void OnPointerClick(PointerEvent e)
    {
        Client.Notification.ChangeStatus(type);
        UpdateData();
    }
}
