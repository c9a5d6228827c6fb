/*
 * Fills in a function's icon and name, then plays two separate tweens, one of scale and one of
 * movement, whose completion callbacks let the caller chain the steps.
 */
namespace GameUI;

using System.Numerics;
using Engine;
using GameClient;

/// <summary>Presents a function that was just unlocked.</summary>
public class MainLockShowItem : Component
{
    public TweenPosition tweMove;
    public TweenScale tweScale;
    public Image imgIcon;
    public Text txtName;

    public void SetInfo(SystemFunc func)
    {
        imgIcon.Sprite = AtlasManager.GetSprite(func.Icon, true);
        txtName.Value = func.DisplayName;
    }

    public void ShowInfo(Action? onDone)
    {
        tweScale.SetOnFinished(onDone);
        tweScale.PlayForward();
    }

    public void StartMove(Vector3 toPos, Action? onDone)
    {
        tweMove.to = toPos;
        // Both tweens are rewound before the callback, so the callback finds the item ready for
        // another run.
        tweMove.SetOnFinished(() =>
        {
            tweScale.ResetToBeginning();
            tweMove.ResetToBeginning();
            onDone?.Invoke();
        });
        tweMove.PlayForward();
    }
}
