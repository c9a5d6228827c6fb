/*
 * Draws a piece with its frame, hero level and light through the shared picture helpers, and
 * remembers it so that a tap can open its tip.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>A piece in a small space. A tap explains it.</summary>
[UiElement]
public class EquipSimplyItem : Component, IPointerClick
{
    public Image imgIcon, imgFrame;
    public Text txtLevel;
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

    /// <summary>
    /// The light is made only when a piece first needs it, so the result is kept and handed in
    /// again next time.
    /// </summary>
    public void SetEffect() => effect = effect.ShowLight(this, info, imgIcon, imgFrame);

    public void OnPointerClick(PointerEvent e)
    {
        if (info is not null) EquipInfoTipDialog.Show(info, null);
    }
}
