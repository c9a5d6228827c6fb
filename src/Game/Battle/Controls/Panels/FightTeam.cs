namespace GameUI;

using Engine;
using GameClient;
using NorPlugin.Focus;

/// <summary>
/// The cards of the team that fights, each under the button of its hero's first skill. While they are shown that skill is the
/// player's to cast, unless the fight is automatic. It finds team and heroes by itself.
/// </summary>
public class FightTeam : Component
{
    /// <summary>One of each for each place of the team.</summary>
    public AdventureHeroItem[] cards;
    public SkillButton[] buttons;

    [State] private bool hasOfferedFocus;

    protected override void OnEnabled()
    {
        hasOfferedFocus = false;
        Show(Client.Game.GameInfo.Team);
    }

    protected override void OnDisabled()
    {
        foreach (var (card, button) in cards.Zip(buttons)) Bind(button, card.hero, null);
    }

    public void Show(TeamInfo? team)
    {
        foreach (var (place, card) in cards.Index()) card.SetFightData(team?.GetHero(place));
    }

    protected override void OnFrame()
    {
        for (int place = 0; place < cards.Length; place++)
        {
            var (hero, button) = (cards[place].hero, buttons[place]);
            bool isThere = hero.Exists() && hero.characterHealth.isAlive;
            var slot = isThere ? hero!.characterSkill.skillSlots.Find(static slot => slot is { isPassive: false, unlocked: true }) : null;
            if (slot != button.skillInfo) Bind(button, hero, slot);
            button.Host.Active = slot is not null;
            button.ChangeControled();
            if (slot is not null && !hasOfferedFocus) OfferFocus(button);
            // Whatever ended the cast, the button is free again.
            if (isThere && !IsOnHisWayToCast(hero!.characterState)) button.UnlockSkill();
        }
    }

    /// <summary>The buttons come later than their board, by when a remote control has found nothing, or the way out.</summary>
    private void OfferFocus(SkillButton button)
    {
        hasOfferedFocus = true;
        if (FocusManager.Ins.Enable) FocusManager.Ins.FocusDelayed(button.Get<FocusItem>());
    }

    private static bool IsOnHisWayToCast(CharacterState state) =>
        state.IsCurrentState(CharacterFSM.State.Run) || state.IsCurrentState(CharacterFSM.State.Skill);

    private static void Bind(SkillButton button, Hero? hero, CharacterSkillSlot? slot)
    {
        button.skillInfo?.controlByPlayer = false;
        button.skillInfo = slot;
        if (slot is not null)
        {
            slot.controlByPlayer = true;
            button.heroIndex = hero!.index;
            button.skillIndex = slot.index;
        }
        if (hero.Exists()) hero.characterAi.AI?.UpdateUseableSkill();
    }
}
