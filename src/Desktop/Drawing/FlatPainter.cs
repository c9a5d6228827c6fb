namespace Desktop.Drawing;

using System.Numerics;
using Engine;
using Raylib_cs;

/// <summary>Draws runs of the vertex stream: textured, tinted, blended, with the looks that materials name.</summary>
sealed class FlatPainter(TextureStore textures, VertexStream stream)
{
    readonly ShaderProgram? plain = ShaderProgram.Load("flat.vs", "flat.fs");
    Matrix4x4 viewProjection;

    public void Begin(in Matrix4x4 viewProjection) => this.viewProjection = viewProjection;

    public void Draw(in UiBatch batch, int firstOfList)
    {
        if (plain is null) return;
        plain.Use();
        plain.Set("viewProj", viewProjection);
        Rlgl.ActiveTextureSlot(0);
        Rlgl.EnableTexture(textures.Find(batch.Texture));
        stream.Draw(firstOfList + batch.First, batch.Count);
    }
}
