/*
 * Draws one artifact's picture, values, main skill and talents from the artifact that Show hands
 * over, and offers nothing that changes it.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>Everything about somebody's artifact, to be read only.</summary>
public class ArtifactDetailsDialog : DialogUI
{
    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_ArtifactDetails, [UIItemName.DIALOG_BACKGROUND, "UI/Dialog/Artifact/ArtifactDetailsDialog"]);

    public CommonArtifactIcon ArtifactIcon;
    public RawImage rawPicture;
    public ValueTable attributes;
    public ArtifactSkillItem skillItem;
    public ArtifactTalentItem[] Talent;
    private ArtifactInfo? info;

    public static void Show(ArtifactInfo artifactInfo) => UI.Dialog.ShowWith<ArtifactDetailsDialog>(ThisInfo, dialog => dialog.info = artifactInfo);

    public override void SetData()
    {
        // Opened without an artifact, it shows the player's main one; without that either, nothing
        // is filled in.
        info ??= Client.Me.Artifact;
        if (info is null) return;
        ArtifactIcon.SetData(info);
        rawPicture.ShowArtifact(info.Data);
        attributes.Show(info.AttrRows());
        skillItem.SetInfo(info);
        foreach (var slot in Talent)
        {
            // Materials show no talent slots; setting this each time brings them back for other
            // artifacts.
            slot.Host.Active = !info.Data.IsMat;
            slot.SetInfo(info);
        }
    }
}
