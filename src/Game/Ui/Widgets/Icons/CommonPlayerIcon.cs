namespace GameUI;

using Engine;
using GameClient;
using NorPlugin.UI;

/// <summary>A player's head with his name, level and badges. The local player's follows his changes. Every part may be missing.</summary>
[UiElement]
public class CommonPlayerIcon : Component
{
    private static readonly EventEnum[] Changes =
    [
        EventEnum.Player_ChangeIcon, EventEnum.Player_ChangeFrame, EventEnum.Player_ChangeName, EventEnum.Player_ChangeTitle,
        EventEnum.Player_TitleRobed, EventEnum.Player_VIPLevelUp, EventEnum.Player_LevelUp,
    ];

    /// <summary>Covers the whole icon.</summary>
    public CanvasGroup? groIcon;

    /// <summary>The picture, square or round.</summary>
    public Image? imgIcon, sprIcon;
    public Image? sprFrame, sprVIP, sprTitle;
    public SceneObject? goNoTitle;
    public Text? labID, labName, labLevel;

    [State] protected PlayerInfo? info;

    protected override void OnEnabled() => this.ListenWhileShown(OnPlayerInfoChange, Changes);

    public void OnPlayerInfoChange(EventEnum eventEnum, object?[] args)
    {
        if (info is { IsMe: true }) SetData(Client.Me);
    }

    /// <summary>Shows a player; null makes the icon transparent.</summary>
    public virtual void SetData(PlayerInfo? info)
    {
        groIcon ??= this.Get<CanvasGroup>();
        if (groIcon.Exists()) groIcon.alpha = info is null ? 0 : 1;
        if (info is null) return;
        // Rows of a ranking may be older than what the client knows of its own player.
        var shown = this.info = info.IsMe ? Client.Me : info;
        (imgIcon.Exists() ? imgIcon : sprIcon).Show(info.Avatar.Content);
        sprFrame.Show(shown.Avatar.Frame);
        labLevel.SetText(shown.Level.NowLevel.ToString());
        if (labName.Exists())
        {
            // A name is what somebody typed.
            if (labName.HasTags) labName.HasTags = false;
            labName.Value = shown.GetNickName();
        }
        labID.SetText(shown.PlayerID);
        if (sprVIP.Exists())
        {
            sprVIP.Host.Active = shown.VIPLevel > 0;
            if (shown.VIPLevel > 0) sprVIP.Sprite = AtlasManager.GetSprite("Icon_level_" + shown.VIPLevel);
        }
        if (sprTitle.Exists())
        {
            sprTitle.Host.Active = shown.Title is not null;
            if (shown.Title is { } title) sprTitle.Show(title);
        }
        goNoTitle.SetShown(shown.Title is null);
    }
}

/// <summary>A label that disappears when it has nothing to say.</summary>
[UiElement]
public class CommonPlayerIconText : Component
{
    public Text labText;

    public void SetData(string? text)
    {
        labText.Host.Active = !string.IsNullOrEmpty(text);
        labText.Value = text ?? "";
    }
}
