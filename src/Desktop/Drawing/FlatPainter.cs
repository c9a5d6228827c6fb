namespace Desktop.Drawing;

using System.Numerics;
using Engine;
using Raylib_cs;

/// <summary>Draws runs of the vertex stream: textured, tinted, blended, with the looks that materials name.</summary>
sealed class FlatPainter(TextureStore textures, VertexStream stream)
{
    readonly ShaderProgram? plain = ShaderProgram.Load("flat.vs", "flat.fs");
    ShaderProgram? used;
    Matrix4x4 viewProjection;

    public void Begin(in Matrix4x4 viewProjection)
    {
        this.viewProjection = viewProjection;
        used = null;
    }

    /// <summary>Another painter was at work: programs have to be chosen anew.</summary>
    public void Forget() => used = null;

    public void Draw(in UiBatch batch)
    {
        if (plain is null) return;
        if (used != plain)
        {
            used = plain;
            plain.Use();
            plain.Set("viewProj", viewProjection);
        }
        Rlgl.EnableTexture(textures.Find(batch.Texture));
        stream.Draw(batch.First, batch.Count);
    }
}
