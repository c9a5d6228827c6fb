namespace Engine;

using System.Numerics;

/// <summary>A living figure: a body from the world art in the pose that its animator asks for.</summary>
public sealed class FigureRenderer : Renderer
{
    [State] private FigurePoser? poser;
    [State] private string loaded = "";

    /// <summary>The name of a figure, such as "spear". Another one may be set at any time.</summary>
    public string figure = "";

    /// <summary>Takes what plays and gives the places of bones and mount points. Null when there is no art at all.</summary>
    public FigurePoser? Poser
    {
        get
        {
            if (loaded != figure)
            {
                loaded = figure;
                poser = WorldArt.Shipped?.FigureOrStandIn(figure) is { } model ? new FigurePoser(model) : null;
            }
            return poser;
        }
    }

    /// <summary>Where a mount point is in the world, and how it is turned.</summary>
    public Matrix4x4 Mount(FigureMount mount) => Poser?.Mount(mount, Host.ToWorld) ?? Host.ToWorld;

    public override (Vector3 centre, float radius) Bounds
    {
        get
        {
            if (Poser?.Model is not { } model) return (Vector3.Zero, 0);
            var (min, max) = (model.Mesh.Min * model.Scale, model.Mesh.Max * model.Scale);
            // Arms and weapons reach further in motion than at rest.
            return ((min + max) / 2, Vector3.Distance(min, max) * 0.75f);
        }
    }
}
