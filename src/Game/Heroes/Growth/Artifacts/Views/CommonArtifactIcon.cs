namespace GameUI;

using Engine;
using GameClient;

/// <summary>An artifact in its frame. Every part may be missing.</summary>
[UiElement]
public class CommonArtifactIcon : Component
{
    public Image? sprIcon, sprFrame, sprRating, sprSkillIcon;

    /// <summary>The level stands on a plate, which goes with it.</summary>
    public Text? labLevel, labName, labPower;

    [State] public ArtifactInfo? info { get; private set; }

    /// <summary>Null leaves everything as it is.</summary>
    public void SetData(ArtifactInfo? _info)
    {
        if (_info is null) return;
        info = _info;
        var data = info.Data;
        sprIcon.Show(data.Icon);
        sprFrame.Show(data.Grade.Frame);
        sprRating.SetShown(!data.IsMat);
        sprRating.Show(data.Grade.Icon);
        labLevel?.Host.Parent.SetShown(!data.IsMat);
        labLevel.SetText($"Lv.{info.Level}");
        labName.SetText(data.Name);
        labPower.SetText($"战斗力：{info.GetBattlePoint()}");
        if (info.MainSkill.Data is { IsNullSkill: false } skill) sprSkillIcon.Show(skill.Icon);
    }

    /// <summary>For a template to bind to a tap.</summary>
    public void ShowArtifactDetailsDialog()
    {
        if (info is not null) ArtifactDetailsDialog.Show(info);
    }
}
