/*
 * Renders a posed figure in software, one colour for each raster point. Draw places and lights the
 * vertices, pushes the ink outwards, and builds a shadow map as seen from the sun. It then finds
 * the nearest face at each point from the camera and blends the corners' light across that face.
 * Sunlight is kept apart from the rest until the end, because the shadow takes away only the sun.
 * The poser must already hold the wanted pose, as its bones are read but not set here.
 */
namespace Engine;

using System.Numerics;

/// <summary>Draws one posed figure into a picture, with its own shadow on it.</summary>
internal sealed class FigurePicture(FigurePoser poser, PortraitCamera camera, SceneLight light, int size, int samples)
{
    /// <summary>Turned towards the camera, the weapon hand a little ahead.</summary>
    public static readonly Matrix4x4 Stance = ArtReader.TurnMatrix(new Vector3(0, 196, 0));

    private const float InkWidth = 1.2f, ShadowBias = .02f;

    private readonly MeshData mesh = poser.Model.Mesh;

    /// <summary>
    /// Vertices in the stance, before the ink is pushed outwards. The array is new on each call, so
    /// Draw may change its own.
    /// </summary>
    public static Vector3[] Places(FigurePoser poser)
    {
        var bones = Bones(poser);
        return Array.ConvertAll(poser.Model.Mesh.Vertices, vertex => Vector3.Transform(vertex.Position, bones[vertex.Bone]));
    }

    /// <summary>Colour and opacity of each sample.</summary>
    public Vector4[] Draw()
    {
        var places = Places(poser);
        var bones = Bones(poser);
        var shines = new FigureLight.Shine[places.Length];
        for (int i = 0; i < places.Length; i++)
        {
            ref readonly var vertex = ref mesh.Vertices[i];
            var normal = Vector3.Normalize(Vector3.TransformNormal(vertex.Normal, bones[vertex.Bone]));
            var toEye = camera.Eye - places[i];
            var distance = toEye.Length();
            shines[i] = FigureLight.Of(vertex, normal, toEye / distance, light);
            // Done after lighting and before projection. The last factors stand for the width of
            // one raster point at this distance, so the line stays about InkWidth * samples points
            // wide, near or far: 4.8 points for 4 samples.
            if (vertex.Surface == Surface.Ink)
                places[i] += normal * (InkWidth * samples * camera.Half * 2 / size * distance);
        }

        var shadow = new Shadow(places, mesh, light.Direction, size);
        var points = Array.ConvertAll(places, place => camera.Project(place, size));
        var raster = new FaceRaster(size);
        for (int face = 0; face < mesh.Indices.Length; face += 3)
        {
            var (a, b, c) = Corners(face);
            // Keeps faces whose corners run counter-clockwise as seen from the eye. Ink faces run
            // the other way round, so those in front of the figure drop out instead of covering
            // it.
            if (Vector3.Dot(Vector3.Cross(places[b] - places[a], places[c] - places[a]), camera.Eye - places[a]) > 0)
                raster.Draw(face, points[a], points[b], points[c]);
        }

        var picture = new Vector4[size * size];
        for (int y = 0; y < size; y++)
            for (int x = 0; x < size; x++)
            {
                var face = raster.Face(x, y);
                // Points without a face keep the zero vector and are fully transparent.
                if (face < 0) continue;
                var (a, b, c) = Corners(face);
                // Nearness evens out the perspective: what is far away takes up less of the picture.
                var weights = FaceRaster.Weights(points[a], points[b], points[c], x, y) * new Vector3(points[a].Z, points[b].Z, points[c].Z);
                weights /= weights.X + weights.Y + weights.Z;
                var place = places[a] * weights.X + places[b] * weights.Y + places[c] * weights.Z;
                var sun = shines[a].Sun * weights.X + shines[b].Sun * weights.Y + shines[c].Sun * weights.Z;
                var rest = shines[a].Rest * weights.X + shines[b].Rest * weights.Y + shines[c].Rest * weights.Z;
                picture[y * size + x] = new Vector4(rest + sun * shadow.Light(place), 1);
            }
        return picture;
    }

    /// <summary>
    /// Here a face is the position of its first index, a multiple of 3, and the raster stores the
    /// same number.
    /// </summary>
    private (int A, int B, int C) Corners(int face) => (mesh.Indices[face], mesh.Indices[face + 1], mesh.Indices[face + 2]);

    private static Matrix4x4[] Bones(FigurePoser poser)
    {
        var rows = new float[poser.RowLength];
        poser.WriteBones(Stance, rows);
        var bones = new Matrix4x4[poser.Model.Skeleton.Count];
        for (int i = 0; i < bones.Length; i++)
        {
            var row = rows.AsSpan(i * 12, 12);
            // Each bone takes 12 floats, three rows of four with the translation at the end of
            // each row. System.Numerics multiplies row vectors, so the matrix is transposed and
            // the translation goes into the last row.
            bones[i] = new Matrix4x4(
                row[0], row[4], row[8], 0, row[1], row[5], row[9], 0, row[2], row[6], row[10], 0, row[3], row[7], row[11], 1);
        }
        return bones;
    }

    /// <summary>The figure as the sun sees it.</summary>
    private sealed class Shadow
    {
        private readonly FaceRaster raster;
        private readonly Matrix4x4 toMap;

        /// <summary>
        /// The sun must have length 1 and must not point straight up or down, or across would have
        /// no direction.
        /// </summary>
        public Shadow(Vector3[] places, MeshData mesh, Vector3 sun, int size)
        {
            var radius = 0f;
            var middle = places.Aggregate(Vector3.Zero, (sum, place) => sum + place) / places.Length;
            foreach (var place in places)
                radius = MathF.Max(radius, Vector3.Distance(place, middle));
            var across = Vector3.Normalize(Vector3.Cross(Vector3.UnitY, sun));
            var up = Vector3.Cross(sun, across);
            // Fits a ball around all places into the map: with size 400 and radius 1, scale is 200
            // and the middle lands at 200. Depth along the sun stays unscaled, so ShadowBias is a
            // length in the figure's space.
            var scale = size / (2 * radius);
            toMap = new Matrix4x4(
                across.X * scale, up.X * scale, sun.X, 0,
                across.Y * scale, up.Y * scale, sun.Y, 0,
                across.Z * scale, up.Z * scale, sun.Z, 0,
                size / 2f - Vector3.Dot(across, middle) * scale, size / 2f - Vector3.Dot(up, middle) * scale, 0, 1);
            raster = new FaceRaster(size);
            var points = Array.ConvertAll(places, place => Vector3.Transform(place, toMap));
            // Only the first SolidCount indices cast a shadow. Both sides of a face do, since the
            // raster accepts either winding.
            for (int face = 0; face < mesh.SolidCount; face += 3)
                raster.Draw(face, points[mesh.Indices[face]], points[mesh.Indices[face + 1]], points[mesh.Indices[face + 2]]);
        }

        /// <summary>How much of the sun reaches a place, from four points around it.</summary>
        public float Light(Vector3 place)
        {
            var point = Vector3.Transform(place, toMap);
            float reached = 0;
            ReadOnlySpan<(float X, float Y)> around = [(2, .8f), (-.8f, 2), (-2, -.8f), (.8f, -2)];
            // A place counts as lit unless something lies more than the bias nearer to the sun:
            // against .50 in the map, .49 is lit and .40 is not. Points outside the map are lit.
            // Four tests give steps of a quarter, which soften the edge.
            foreach (var (x, y) in around)
                if (raster.Nearness((int)(point.X + x), (int)(point.Y + y)) <= point.Z + ShadowBias)
                    reached += .25f;
            return reached;
        }
    }
}
