namespace GameUI;

using Engine;
using GameClient;

/// <summary>A player's head with his name and level.</summary>
public class CommonPlayerIcon : Component
{
    public Text? labName, labLevel;

    public virtual void SetData(MeInfo info)
    {
        if (labName.Exists()) labName.Value = info.GetNickName();
        if (labLevel.Exists()) labLevel.Value = info.Level.NowLevel.ToString();
    }
}
