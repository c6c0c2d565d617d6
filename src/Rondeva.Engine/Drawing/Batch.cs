using System.Numerics;
using Raylib_cs;

namespace Rondeva.Engine;

/// <summary>Gathers what is drawn and hands it to the graphics card in large pieces. Corner by corner would cost most of a frame.</summary>
sealed unsafe class Batch
{
    // As many as numbers of 16 bits can count the corners of.
    const int Most = 16384;

    // The card may still be reading the last one while the next one is filled.
    readonly (uint Array, uint Buffer)[] buffers = new (uint, uint)[4];
    readonly Corner[] corners = new Corner[Most * 4];
    readonly List<(uint Sheet, bool HasDepth, bool Covers, int From)> runs = [];
    Shader plain;
    int count;
    int turn;

    /// <summary>
    /// No sheet: what is drawn has the colours of its corners, which a computer without a graphics card fills in twice as fast.
    /// It is seen as far as the lower of its two places on the sheet says, and whole from 1 on: so one piece has two soft edges.
    /// </summary>
    public static uint Plain => Rlgl.GetTextureIdDefault();

    public void Begin()
    {
        if (buffers[0].Array == 0)
            Create();
        Rlgl.SetBlendMode(BlendMode.AlphaPremultiply);
        Rlgl.DisableBackfaceCulling();
    }

    /// <summary>The four corners to fill in, one way round or the other.</summary>
    /// <param name="hasDepth">Is hidden by whatever else has a depth and lies nearer.</param>
    /// <param name="covers">Nothing shines through, so what lies behind needn't be read. Without a graphics card that takes as long as drawing.</param>
    public Span<Corner> Quad(uint sheet, bool hasDepth = false, bool covers = false)
    {
        if (count == Most)
            Flush();
        if (runs.Count == 0 || (runs[^1].Sheet, runs[^1].HasDepth, runs[^1].Covers) != (sheet, hasDepth, covers))
            runs.Add((sheet, hasDepth, covers, count));
        return corners.AsSpan(count++ * 4, 4);
    }

    public void Flush()
    {
        if (count == 0)
            return;
        var (array, buffer) = buffers[turn = (turn + 1) % buffers.Length];
        fixed (Corner* first = corners)
            Rlgl.UpdateVertexBuffer(buffer, first, count * 4 * sizeof(Corner), 0);
        var locations = Rlgl.GetShaderLocsDefault();
        var full = Vector4.One;
        var shader = Rlgl.GetShaderIdDefault();
        Rlgl.EnableShader(shader);
        Rlgl.SetUniformMatrix(locations[(int)ShaderLocationIndex.MatrixMvp], Matrix4x4.Identity);
        Rlgl.SetUniform(locations[(int)ShaderLocationIndex.ColorDiffuse], &full, (int)ShaderUniformDataType.Vec4, 1);
        Rlgl.ActiveTextureSlot(0);
        Rlgl.EnableVertexArray(array);
        for (var i = 0; i < runs.Count; i++)
        {
            var until = i + 1 < runs.Count ? runs[i + 1].From : count;
            if (runs[i].HasDepth)
                Rlgl.EnableDepthTest();
            else
                Rlgl.DisableDepthTest();
            if (runs[i].Covers)
                Rlgl.DisableColorBlend();
            else
                Rlgl.EnableColorBlend();
            var its = runs[i].Sheet == Plain ? plain.Id : Rlgl.GetShaderIdDefault();
            if (its != shader)
                Rlgl.EnableShader(shader = its);
            Rlgl.EnableTexture(runs[i].Sheet);
            Rlgl.DrawVertexArrayElements(runs[i].From * 6, (until - runs[i].From) * 6, null);
        }
        Rlgl.EnableColorBlend();
        Rlgl.DisableVertexArray();
        Rlgl.DisableTexture();
        Rlgl.DisableShader();
        runs.Clear();
        count = 0;
    }

    void Create()
    {
        var order = new ushort[Most * 6];
        for (var i = 0; i < order.Length; i++)
            order[i] = (ushort)(i / 6 * 4 + (i % 6) switch { 0 or 3 => 0, 1 => 1, 2 or 4 => 2, _ => 3 });
        var locations = Rlgl.GetShaderLocsDefault();
        for (var i = 0; i < buffers.Length; i++)
        {
            var array = Rlgl.LoadVertexArray();
            Rlgl.EnableVertexArray(array);
            buffers[i] = (array, Rlgl.LoadVertexBuffer(null, corners.Length * sizeof(Corner), true));
            Attribute(locations[(int)ShaderLocationIndex.VertexPosition], 3, Rlgl.FLOAT, false, 0);
            Attribute(locations[(int)ShaderLocationIndex.VertexTexcoord01], 2, Rlgl.FLOAT, false, 12);
            Attribute(locations[(int)ShaderLocationIndex.VertexColor], 4, Rlgl.UNSIGNED_BYTE, true, 20);
            fixed (ushort* first = order)
                Rlgl.LoadVertexBufferElement(first, order.Length * sizeof(ushort), false);
        }
        Rlgl.DisableVertexArray();
        plain = Raylib.LoadShaderFromMemory(null, """
            #version 330
            in vec2 fragTexCoord; in vec4 fragColor; out vec4 colour;
            void main() { colour = fragColor * min(min(fragTexCoord.x, fragTexCoord.y), 1.0); }
            """);
        Rlgl.EnableShader(plain.Id);
        Rlgl.SetUniformMatrix(plain.Locs[(int)ShaderLocationIndex.MatrixMvp], Matrix4x4.Identity);
    }

    static void Attribute(int location, int parts, int type, bool isShare, int offset)
    {
        Rlgl.SetVertexAttribute((uint)location, parts, type, isShare, sizeof(Corner), offset);
        Rlgl.EnableVertexAttribute((uint)location);
    }
}

/// <summary>A place in the window, -1..1, a depth, which grows away from the eye, a place on the sheet, 0..1, and a colour.</summary>
readonly record struct Corner(Vector2 At, float Depth, Vector2 OnSheet, Color Colour)
{
    public Corner(Vector2 at, Vector2 onSheet, Color colour) : this(at, 0, onSheet, colour) { }
}
