namespace Game;

using Engine;

/// <summary>Where the modes find the road of a scene that is fought place by place.</summary>
public class RoadLineManager : Component
{
    public static RoadLineManager ins => Newest.Of<RoadLineManager>()!;

    [Own] public RoadLineDef roadLineDefs;

    protected override void OnCreated() => roadLineDefs.Host.Active = true;
}

/// <summary>The segments of a road, and which may follow which.</summary>
public class RoadLineDef : Component
{
    /// <summary>The children "Enemys0", "Enemys1" and so on. A segment's number is its place here.</summary>
    [State] public List<RoadLineEnemys> roadLineEnemys = [];

    /// <summary>One for each segment.</summary>
    public List<RoadLineNode> roadLineNodes = [];

    protected override void OnCreated()
    {
        while (Host.Find("Enemys" + roadLineEnemys.Count)?.Get<RoadLineEnemys>() is { } segment)
        {
            segment.ID = roadLineEnemys.Count;
            roadLineEnemys.Add(segment);
        }
    }
}

[Record]
public class RoadLineNode
{
    /// <summary>Where the road leads from here.</summary>
    public List<RoadLineEnemys> libNodes = [];
}

/// <summary>The height of the ground, below which the dead sink away.</summary>
public class LandLine : Component
{
    public static SceneObject? ins => Newest.Of<LandLine>()?.Host;
}
