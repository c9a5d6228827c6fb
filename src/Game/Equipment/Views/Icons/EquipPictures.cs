namespace GameUI;

using Engine;
using GameClient;

/// <summary>How every screen draws a piece: its picture, the frame of its grade, and a light for the highest grades.</summary>
internal static class EquipPictures
{
    public static void ShowEquip(this Image? icon, Image? frame, EquipData data, int grade)
    {
        icon.ShowInFrame(data.Icon);
        frame.ShowGrade(grade);
    }

    /// <param name="grade">0 for an empty frame.</param>
    public static void ShowGrade(this Image? frame, int grade)
    {
        if (frame.Exists()) frame.Sprite = AtlasManager.GetSprite(UIData.RuneStoneFrameName + grade);
    }

    /// <summary>Makes the light when a piece first needs it; the caller keeps it.</summary>
    public static ItemEffect? ShowLight(this ItemEffect? effect, Component owner, EquipInfo? info, Image? icon, Image? frame)
    {
        if (!icon.Exists() || !frame.Exists()) return effect;
        if (!effect.Exists() && ItemEffect.Shows(info)) effect = owner.Host.GetOrAdd<ItemHeroEffectAutoLoad>().LoadEff(true, frame.Host) as ItemEffect;
        if (effect.Exists()) effect.SetEquipInfo(info, icon);
        return effect;
    }
}
