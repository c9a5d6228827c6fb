namespace GameUI;

using Engine;
using GameClient;

/// <summary>A place of the team. A tap empties it; where the order is the player's own, heroes are dragged from one to another.</summary>
public class TeamMemberButton : Component, IPointerClick, IDragBegin, IDrag, IDrop
{
    public int index;
    [Own] public FightPrepareBoard board;

    /// <summary>Where the hero's icon stands.</summary>
    public SceneObject anchor;
    public SceneObject goFilled;
    public Text txtName;
    public Tween light;

    public void Show(HeroInfo? hero, bool isOpen)
    {
        Host.Active = isOpen;
        goFilled.Active = hero is not null;
        txtName.Value = hero?.Data.Data.Name ?? "";
    }

    public void ShowLight()
    {
        light.ResetToBeginning();
        light.PlayForward();
    }

    public void OnPointerClick(PointerEvent e) => board.RemoveTeamMember(index);
    public void OnDragBegin(PointerEvent e) => board.Lift(index);

    /// <summary>The icon follows by itself; an element is only dragged at all if it listens to this.</summary>
    public void OnDrag(PointerEvent e) { }

    public void OnDrop(PointerEvent e) => board.Drop(index);
}
