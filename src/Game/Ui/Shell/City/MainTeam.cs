/*
 * Keeps the hero models in the city in step with the campaign team. Both events it listens for
 * lead to ShowCharacters, which keeps, replaces or removes the model at each place, while
 * HidCharacters only deactivates models so that they can come back. Characters and CharacterID run
 * in parallel by place, with an ID of 0 where no hero stands. GetCharacter is independent of this,
 * a static cache by name.
 */
namespace GameUI;

using System.Numerics;
using Engine;
using GameClient;

/// <summary>The campaign team in the main city, one hero at each place; a ray marks an empty one.</summary>
public class MainTeam : Component
{
    private static Dictionary<string, SceneObject>? CharacterGO;

    public static MainTeam? instance => Newest.Of<MainTeam>();

    public SceneObject[] CharacterPos = [], Rays = [];

    [State] private CharacterUIShow?[] Characters = new CharacterUIShow?[3];
    [State] private int[] CharacterID = new int[3];

    protected override void OnCreated() => this.ListenAcrossLogouts(OnTeamChange, EventEnum.System_ClientInited, EventEnum.Game_Campaign_SaveTeam);

    private void OnTeamChange(EventEnum type, object?[] args) => ShowCharacters();

    public void ShowCharacters()
    {
        var team = Client.Campaign.Team?.Heros;
        for (int i = 0; i < Math.Min(CharacterPos.Length, Characters.Length); i++)
        {
            // Without a team the comparison with a null count is false, so each place ends up
            // empty with its ray lit.
            var hero = i < team?.Count ? team[i]?.Data : null;
            // A place whose model could not be made has nothing that exists, so the next call
            // tries the same hero again.
            bool isSame = hero is not null && hero.ID == CharacterID[i] && Characters[i].Exists();
            if (isSame) Characters[i]!.Host.Active = true;
            else
            {
                if (Characters[i].Exists()) Characters[i]!.Host.Destroy();
                Characters[i] = hero is null ? null : Place(hero, CharacterPos[i]);
                CharacterID[i] = hero?.ID ?? 0;
            }
            if (i < Rays.Length) Rays[i].Active = hero is null;
        }
    }

    private static CharacterUIShow? Place(HeroData hero, SceneObject place)
    {
        if (UIInterface.ShowUIHero(hero.Data.Prefab, true) is not { } shown) return null;
        shown.Host.SetParent(place, keepWorld: false);
        shown.Host.LocalPosition = Vector3.Zero;
        shown.Host.Rotation = place.Rotation;
        shown.Host.SetLayerBelow(place.Layer);
        return shown;
    }

    public void HidCharacters()
    {
        foreach (var ray in Rays) ray.Active = false;
        for (int i = 0; i < Math.Min(CharacterPos.Length, Characters.Length); i++)
        {
            // A slot without a model takes over whatever stands first at its place, so that it is
            // hidden as well.
            if (!Characters[i].Exists() && CharacterPos[i].Children is [var first, ..]) Characters[i] = first.Get<CharacterUIShow>();
            if (Characters[i].Exists()) Characters[i]!.Host.Active = false;
        }
    }

    public static SceneObject? GetCharacter(string name)
    {
        if ((CharacterGO ??= []).TryGetValue(name, out var known)) return known;
        // Only a successful load is stored; a failed name is looked up anew next time.
        if (Resources.Load<SceneObject>(name) is { } loaded) return CharacterGO[name] = loaded;
        return null;
    }
}
