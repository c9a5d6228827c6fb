namespace GameUI;

using Engine;

/// <summary>Particles on an element that play when they are told to. Their template is hidden until then.</summary>
public class UIEffect_Particle_Load : UIEffect_LoadOnStart
{
    public void Set(bool isShow)
    {
        if (!goEffect.Exists() || goEffect.Get<UIEffect_Particle_Set>() is not { } effectSet) return;
        goEffect.Active = true;
        if (isShow) effectSet.PlayAll();
        else effectSet.StopAll();
    }
}
