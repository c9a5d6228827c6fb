namespace GameUI;

using System.Numerics;
using Engine;
using GameClient;

/// <summary>Shows who speaks.</summary>
public class PortraitStateShow : Component
{
    public Image? imgHead;

    public void ShowSingleHero(BaseHeroData data, Vector3 cameraPos, int index)
    {
        if (!imgHead.Exists()) return;
        imgHead.Host.Active = true;
        imgHead.Sprite = AtlasManager.GetSprite(data.Icon.Content);
    }

    public void ShowNoHero()
    {
        if (imgHead.Exists()) imgHead.Host.Active = false;
    }
}
