/*
 * Puts the player's walking figure into a city scene and remembers where he stood. Creation reads
 * the stored place, copies the template, enters the copy into the world and then adds and sets up
 * the component. Once started, the figure gets a name label above his head, which later events
 * refresh. Disabling him writes his place back under the same key that creation reads, so writer
 * and reader must agree on the format.
 */
using System.Globalization;
using System.Numerics;
using Engine;
using Game;
using GameClient;
using GameUI;

/// <summary>The player's own figure in a city to walk in. It bears his name and begins where he left it.</summary>
public class MenuCharacter : CharacterCom
{
    public const string Originpos = "originPos";

    private const float GroundHeight = 2.15f, AboveHead = 0.4f;

    [State] private SceneObject? _playerHud;
    [State] private Text? _nameText;

    public static MenuCharacter CreateMenuCharacter(SceneObject template)
    {
        // Only exactly two parts that both parse count: "3.5_40" gives (3.5, 2.15, 40). A missing
        // or malformed entry falls through to a random spot, with X from -8 to 8 and Z from 30 to
        // 45.
        var place = CommonUtil.GetDataString(Originpos, null)?.Split('_') is [var first, var second]
            && float.TryParse(first, CultureInfo.InvariantCulture, out float x) && float.TryParse(second, CultureInfo.InvariantCulture, out float z)
            ? new Vector3(x, GroundHeight, z)
            : new Vector3(Dice.Range(-8f, 8f), GroundHeight, Dice.Range(30f, 45f));
        return CreateMenuCharacter(template, place, Quaternion.Identity);
    }

    public static MenuCharacter CreateMenuCharacter(SceneObject template, Vector3 position, Quaternion rotation)
    {
        var model = Templates.Copy(template);
        model.Position = position;
        model.Rotation = rotation;
        return SetPrefabToMenuCharacter(World.Enter(model));
    }

    public static MenuCharacter SetPrefabToMenuCharacter(SceneObject model)
    {
        var walker = model.Add<MenuCharacter>();
        walker.characterControl.IsEnabled = true;
        walker.characterControl.EnableAgent();
        walker.characterControl.agent.radius = 0;
        walker.characterState.animator.realTime = true;
        walker.characterState.animator.Advance(0);
        model.Tag = LayerManager.ins?.playerTag ?? "player";
        model.SetLayerBelow(LayerNames.Find("player"));
        return walker;
    }

    /// <summary>
    /// Takes nothing from the hero's record: the walking speed is the same whichever hero is
    /// applied.
    /// </summary>
    public override void OnApplyHeroInfo(HeroInfo heroInfo, bool applyIntensity) => characterControl.originMoveSpeed = 20;

    protected override void OnStarted()
    {
        var place = new SceneObject("Name", characterSkill.MountOf(MountPointType.Head));
        place.Position += AboveHead * Vector3.UnitY;
        _playerHud = HUDText.Spawn(GameObjectManager.Ins.hud_name_prefab, place, Client.Me.GetHeadName(), UIData.ComGreen);
        _nameText = _playerHud?.GetBelow<Text>();
        characterControl.agent.stoppingDistance = 0.1f;
        characterControl.agent.speed = 7;
    }

    protected override void OnEnabled() => this.ListenWhileShown(UpdateShowName, EventEnum.Player_ChangeName, EventEnum.Guild_OnInitInfo);
    /// <summary>
    /// Height is left out, since creation puts in GroundHeight. The invariant culture keeps a point
    /// as the decimal sign, as the parser expects.
    /// </summary>
    protected override void OnDisabled() => CommonUtil.SetDataString(Originpos, FormattableString.Invariant($"{Position.X}_{Position.Z}"));

    protected override void OnDestroyed()
    {
        // The label is a separate object held by this field, so it is destroyed here along with
        // its owner.
        if (_playerHud.Exists()) _playerHud.Destroy();
    }

    public void UpdateShowName(EventEnum type, object?[] args) => _nameText.SetText(Client.Me.GetHeadName());
}
