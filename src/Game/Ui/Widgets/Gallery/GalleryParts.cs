namespace GameUI;

using System.Collections;
using Engine;
using GameClient;

/// <summary>Gives the icon beside it the item of a number.</summary>
[UiElement]
public class GalleryItem : Component
{
    public int id, amount;

    protected override void OnStarted() => this.Get<CommonItemIcon>()?.SetItemIconData(Client.Item.Item(id), amount);
}

/// <summary>A figure that plays one clip after the other, seen by a camera of its own.</summary>
[UiElement]
public class GalleryStage : Component
{
    private const int Side = 900;
    private static readonly string[] Clips = ["stand", "run", "attack1", "attack2", "stun", "death"];

    public string stage = "";
    public RawImage picture = null!;
    public Text? caption;
    private SceneObject? made;

    protected override void OnEnabled()
    {
        if (Resources.Load<SceneObject>(stage) is not { } template) return;
        made = World.Enter(Templates.Copy(template));
        var texture = new RenderTexture(Side, Side, "Gallery");
        made.GetBelow<Camera>()!.target = texture;
        picture.Show(texture);
        this.StartRoutine(Play(made.GetBelow<Animator>()!));
    }

    protected override void OnDisabled()
    {
        if (made.Exists()) made.Destroy();
    }

    private IEnumerator Play(Animator animator)
    {
        for (int i = 0; ; i++)
        {
            var clip = Clips[i % Clips.Length];
            animator.Play(clip);
            if (caption.Exists()) caption.Value = clip;
            yield return Wait.Seconds(2);
        }
    }
}
