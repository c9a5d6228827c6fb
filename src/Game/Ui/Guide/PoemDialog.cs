namespace GameUI;

using Engine;

/// <summary>A poem that comes up line by line. Its lines call <see cref="ShowSentence"/> when they have faded in.</summary>
public abstract class PoemDialog : DialogUI
{
    public TweenCanvasGroupAlpha twePoem;
    public Text[] txtSentences = [];

    /// <summary>The poem is over and gone.</summary>
    public Action? _onDone;

    /// <summary>The poem has faded in or out.</summary>
    public void PoemFinish()
    {
        if (twePoem.value == 1) ShowSentence();
        else if (twePoem.value == 0) twePoem.Host.Active = false;
    }

    /// <summary>The next line; after the last one the poem fades out.</summary>
    public void ShowSentence()
    {
        if (Array.Find(txtSentences, line => !line.Host.Active) is { } next)
        {
            next.Host.Active = true;
            return;
        }
        twePoem.AddOnFinished(() => _onDone?.Invoke());
        twePoem.PlayReverse();
    }
}
