using Engine;

/// <summary>A gust that bends what grows around it.</summary>
public class WindObjcetControler : Component
{
    public void Play() { }
}
