using Engine;

/// <summary>The picture of a screen in which the stage is seen.</summary>
[UiElement]
public class CharacterStateShow : Component
{
    [Own] public RawImage picture;

    [State] private RenderTexture? characterTexture;

    protected override void OnStarted()
    {
        characterTexture = new RenderTexture(Math.Max(1, (int)Host.Rect!.Width), Math.Max(1, (int)Host.Rect.Height), Host.Name);
        picture.Show(characterTexture);
        Show();
    }

    protected override void OnEnabled() => Show();
    protected override void OnDisabled() => CharacterShow.Instance?.Hide();

    private void Show()
    {
        if (characterTexture is null || CharacterShow.Instance is not { } stage) return;
        // Another screen may have taken the stage in between.
        stage.SetTexture(characterTexture);
        stage.Show();
    }
}

/// <summary>Carried by templates; does nothing.</summary>
public class CharacterSizeFit : Component;
