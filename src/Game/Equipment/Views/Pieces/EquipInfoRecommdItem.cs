namespace GameUI;

using Engine;
using GameClient;

/// <summary>A piece with what matters when one is chosen, and a button.</summary>
[UiElement]
public class EquipInfoRecommdItem : Component
{
    public Text txtName, txtLevel, txtScore;
    public Text? txtType;

    /// <summary>Somebody wears it.</summary>
    public SceneObject? gmEquipTag;
    public CommonHeroIconBase? Hero;
    public ShowEqupInfo equipInfo;
    public Button? btnButton;
    [State] public EquipInfo? info { get; private set; }

    public void SetData(EquipInfo info)
    {
        this.info = info;
        txtName.Value = info.Title();
        txtType.SetText(info.Kind());
        txtLevel.Value = info.Level();
        gmEquipTag.SetShown(info.IsBind);
        txtScore.Value = info.Score(UIData.StrColorDarkRed);
        if (Hero.Exists()) Hero.SetData(info.Hero);
        equipInfo.SetData(info);
    }

    /// <param name="onClick">Without one, the button keeps what it does.</param>
    public void SetButton(bool isShown, string text, Action<EquipInfo>? onClick)
    {
        if (!btnButton.Exists()) return;
        btnButton.Host.Active = isShown;
        if (btnButton.GetBelow<Text>() is { } label) label.Value = text;
        if (onClick is not null) btnButton.click.Set(() => onClick(info!));
    }
}

/// <summary>The same as an entry of a list.</summary>
public class EquipInfoRecommListItem : BaseLoopListItem<EquipInfo>, IPointerClick
{
    [Own] public EquipInfoRecommdItem item;
    public Action<EquipInfo>? OnClick;

    protected override void Draw(EquipInfo piece)
    {
        Host.Name = piece.ReadID;
        item.SetData(piece);
    }

    public void OnPointerClick(PointerEvent e)
    {
        if (item.info is not null) OnClick?.Invoke(item.info);
    }
}
