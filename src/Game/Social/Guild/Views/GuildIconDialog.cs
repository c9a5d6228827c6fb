/*
 * Offers the available pictures and hands the ID of the chosen one to the callback given to Show.
 * SetData marks a first choice, and a tap on a picture reaches ChooseAvatar through the static
 * instance. BtnOK closes the dialog and only then calls the receiver.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>Lets the player choose a guild's picture.</summary>
public class GuildIconDialog : DialogUI
{
    public const string ITEM_NAME = "UI/Dialog/Guild/GuildIconDialog";
    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_GuildIcon, [UIItemName.DIALOG_BACKGROUND, ITEM_NAME]);

    public LoopListContent looplistIcon;
    private Action<int>? onSelect;

    public static GuildIconDialog? instance => Newest.Of<GuildIconDialog>();
    public int selectedIconID { get; private set; }

    public static void Show(Action<int> onSelect) => UI.Dialog.ShowUI<GuildIconDialog>(ThisInfo, dialog => dialog.onSelect = onSelect);

    public override void SetData()
    {
        // Starts from the picture of the player's guild, or from the default while he has none.
        selectedIconID = Client.Me.Guild?.IconID ?? Client.Guild.DefaultIconID;
        looplistIcon.setData([.. Client.Guild.GetAvailableIcons()]);
    }

    public void ChooseAvatar(int iconID)
    {
        // Set before the rows are refreshed, because each compares its ID with this to show its
        // tag.
        selectedIconID = iconID;
        // With a remote control the button lies behind a hundred pictures.
        if (Client.Config.IsTVMode) BtnOK();
        else looplistIcon.RefreshItemData();
    }

    public void BtnOK()
    {
        if (selectedIconID <= 0)
        {
            TextTip.Show("请选择");
            return;
        }
        // The callback is taken out and cleared first, so a second press can't deliver the choice
        // twice.
        var receiver = onSelect;
        onSelect = null;
        CloseIfOnTop();
        receiver?.Invoke(selectedIconID);
    }
}

public class GuildIconItem : BaseLoopListItem<HeadIconInfo>, IPointerClick
{
    public Image sprIcon;
    public SceneObject goSelectedTag;

    protected override void Draw(HeadIconInfo icon)
    {
        Host.Name = $"icon{icon.ID}";
        sprIcon.Show(icon.Icon);
        // Once the dialog is gone the right side is null, which equals no ID, so the tag is off.
        goSelectedTag.Active = icon?.ID == GuildIconDialog.instance?.selectedIconID;
    }

    public void OnPointerClick(PointerEvent e) => GuildIconDialog.instance?.ChooseAvatar(info!.ID);
}
