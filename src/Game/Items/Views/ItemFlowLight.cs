using Engine;

/// <summary>The band of light that runs over the picture beside it.</summary>
[UiElement]
public class ItemFlowLight : Component
{
    private const float Speed = 1.17f;

    // Pictures under the same light share its material, so that a grid of them is drawn at once.
    private static Dictionary<(Color, float, float), Material>? lights;

    /// <summary>The light goes out after so many seconds; 0 keeps it.</summary>
    public float diableDelayTime;

    public void SetShader(Color color, float flowHight, float flowSpeedX = Speed)
    {
        if (this.Get<Graphic>() is not { } picture) return;
        picture.Material = Find(color, flowHight, flowSpeedX);
        if (diableDelayTime > 0) this.Delay(DisVisibleShader, diableDelayTime);
    }

    private static Material Find(Color color, float height, float speed)
    {
        lights ??= [];
        if (lights.TryGetValue((color, height, speed), out var known)) return known;
        var light = new Material("flow") { Name = "flow" };
        light.Set("_Visibility", 1);
        light.Set("_RaisedValue", height);
        light.Set("_FlashColor", color);
        light.Set("_FlashSpeedX", speed);
        return lights[(color, height, speed)] = light;
    }

    public void DisVisibleShader()
    {
        if (this.Get<Graphic>() is { Material.Name: "flow" } picture) picture.Material = null;
    }
}
