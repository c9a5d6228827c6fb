namespace GameUI;

using Engine;
using GameClient;

/// <summary>A piece in a small space. A tap explains it.</summary>
[UiElement]
public class EquipSimplyItem : Component, IPointerClick
{
    public Image imgIcon = null!, imgFrame = null!;
    public Text txtLevel = null!;
    [State] private ItemEffect? effect;
    [State] public EquipInfo? info { get; private set; }

    public void SetData(EquipInfo? info)
    {
        if (info is null) return;
        this.info = info;
        imgIcon.ShowEquip(imgFrame, info.Data, info.Grade);
        txtLevel.Value = info.HeroLevel.ToString();
        SetEffect();
    }

    public void SetEffect() => effect = effect.ShowLight(this, info, imgIcon, imgFrame);

    public void OnPointerClick(PointerEvent e)
    {
        if (info is not null) EquipInfoTipDialog.Show(info, null);
    }
}

/// <summary>The picture of a piece in a row that tells the rest. A tap explains it.</summary>
[UiElement]
public class ShowEqupInfo : Component, IPointerClick
{
    public Image sprIcon = null!, sprFrame = null!;
    [State] private ItemEffect? effLoad;
    [State] private EquipInfo? mEquipInfo;

    public void SetData(EquipInfo info)
    {
        mEquipInfo = info;
        sprIcon.ShowEquip(sprFrame, info.Data, info.Grade);
        SetEffect();
    }

    public void SetEffect() => effLoad = effLoad.ShowLight(this, mEquipInfo, sprIcon, sprFrame);

    public void OnPointerClick(PointerEvent e)
    {
        if (mEquipInfo is not null) EquipInfoTipDialog.Show(mEquipInfo, null);
    }
}

/// <summary>Lies over an icon and explains what it shows.</summary>
[UiElement]
public class ShowItemInfoTipButton : Component, IPointerClick
{
    public CommonItemIcon? icon;
    public CommonEquipIcon? equip;

    public void OnPointerClick(PointerEvent e)
    {
        if (icon.Exists()) ItemInfoTipDialog.Show(icon.data);
        else if (equip.Exists() && equip.Info is { } info) EquipInfoTipDialog.Show(info, null);
    }
}

/// <summary>The three holes of a piece: dim while locked, white while empty, else in the colour of the gem.</summary>
[UiElement]
public class CommonEquipGems : Component
{
    private static readonly Color Locked = new(0.5f, 0.5f, 0.5f);

    public Image[] imgGems = [];
    [State] private EquipInfo? info;

    public void SetInfo(EquipInfo? _info)
    {
        info = _info;
        Host.Active = info is not null;
        SetGems();
    }

    public void SetGems()
    {
        var holes = info?.GetStoneInfos ?? [];
        for (var i = 0; i < Math.Min(holes.Count, imgGems.Length); i++)
            imgGems[i].Color = holes[i].State switch { StoneState.Lock => Locked, StoneState.Open => Color.White, _ => GetGemColor(holes[i]) };
    }

    public Color GetGemColor(StoneInfo stone) => stone.StoneData is { } gem && Client.Equip.GetGemData(gem.ID) is { } row ? row.Color : Color.White;
}
