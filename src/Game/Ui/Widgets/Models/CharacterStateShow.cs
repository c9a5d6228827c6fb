using Engine;

/// <summary>The picture of a screen in which the stage is seen.</summary>
[UiElement]
public class CharacterStateShow : Component
{
    [Own] public RawImage picture;

    [State] private RenderTexture? characterTexture;
    [State] private bool isInited;

    protected override void OnStarted()
    {
        isInited = true;
        Show();
    }

    protected override void OnEnabled()
    {
        Screen.Resized += Show;
        if (isInited) Show();
    }

    protected override void OnDisabled()
    {
        Screen.Resized -= Show;
        CharacterShow.Instance?.Hide();
    }

    private void Show()
    {
        if (CharacterShow.Instance is not { } stage) return;
        characterTexture = DrawnPicture.For(Host, characterTexture);
        picture.Show(characterTexture);
        // Another screen may have had the stage in between.
        stage.SetTexture(characterTexture);
        stage.Show();
    }
}
