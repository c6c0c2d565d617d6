using SkiaSharp;

namespace Rondeva.Bake;

/// <summary>The inlay of a colour marble, in a lighter or darker shade of its own colour.</summary>
static class Patterns
{
    public static void Draw(SKCanvas canvas, int size, SKColor colour, string pattern)
    {
        canvas.Clear(colour);
        using var paint = new SKPaint { Color = Shade(colour), IsAntialias = true };
        // Patterns are drawn in a square from -1 to 1.
        canvas.Translate(size / 2f, size / 2f);
        canvas.Scale(size / 2f);
        switch (pattern)
        {
            case "plain":
                break;
            case "pearl":
                // White needs a shade to look round, and for the highlight to be seen.
                paint.Shader = SKShader.CreateRadialGradient(new(0, 0.16f), 1.16f, [colour, colour, new(0xDE, 0xE7, 0xF9), new(0xA2, 0xB6, 0xDE)], [0, 0.42f, 0.68f, 1], SKShaderTileMode.Clamp);
                canvas.DrawPaint(paint);
                break;
            case "belt":
                canvas.DrawRect(-1, -0.26f, 2, 0.52f, paint);
                break;
            case "halves":
                canvas.RotateDegrees(-35);
                canvas.DrawRect(-2, 0, 4, 2, paint);
                break;
            case "stripes":
                canvas.RotateDegrees(-45);
                for (var y = -1.35f; y < 1.5f; y += 0.6f)
                    canvas.DrawRect(-2, y, 4, 0.3f, paint);
                break;
            case "checks":
                for (var x = 0; x < 4; x++)
                    for (var y = x % 2; y < 4; y += 2)
                        canvas.DrawRect(x * 0.5f - 1, y * 0.5f - 1, 0.5f, 0.5f, paint);
                break;
            case "ring":
                Stroke(paint, 0.26f);
                canvas.DrawCircle(0, 0, 0.52f, paint);
                break;
            case "dots":
                canvas.DrawCircle(0, 0, 0.2f, paint);
                Around(canvas, 6, () => canvas.DrawCircle(0, -0.6f, 0.2f, paint));
                break;
            case "cross":
                canvas.RotateDegrees(45);
                canvas.DrawRect(-2, -0.17f, 4, 0.34f, paint);
                canvas.DrawRect(-0.17f, -2, 0.34f, 4, paint);
                break;
            case "pinwheel":
                Around(canvas, 4, () => Shape(canvas, paint, "M0 0C.1 -.5 .5 -.9 1.1 -1.1L0 -1.6C-.1 -.9 -.1 -.4 0 0Z"));
                break;
            case "sun":
                canvas.DrawCircle(0, 0, 0.32f, paint);
                Around(canvas, 8, () => Shape(canvas, paint, "M-.11 -.42L0 -.82L.11 -.42Z"));
                break;
            case "snow":
                Stroke(paint, 0.11f);
                Around(canvas, 6, () => Shape(canvas, paint, "M0 0V-.76M-.2 -.7L0 -.48L.2 -.7"));
                break;
            case "moon":
                canvas.DrawCircle(-0.06f, 0.06f, 0.68f, paint);
                paint.Color = colour;
                canvas.DrawCircle(0.24f, -0.16f, 0.56f, paint);
                break;
            case "anchor":
                Stroke(paint, 0.13f);
                Shape(canvas, paint, "M0 -.36V.62M-.28 -.16H.28M-.58 .14C-.5 .46 -.3 .62 0 .62C.3 .62 .5 .46 .58 .14");
                canvas.DrawCircle(0, -0.52f, 0.15f, paint);
                break;
            case "flower":
                Around(canvas, 5, () => canvas.DrawOval(0, -0.42f, 0.23f, 0.34f, paint));
                paint.Color = colour;
                canvas.DrawCircle(0, 0, 0.17f, paint);
                break;
            case "petal":
                Around(canvas, 4, () => Shape(canvas, paint, "M0 -.06C.42 -.3 .34 -.7 0 -.86C-.34 -.7 -.42 -.3 0 -.06Z"));
                break;
            case "clover":
                Around(canvas, 3, () => canvas.DrawCircle(0, -0.34f, 0.29f, paint));
                Shape(canvas, paint, "M-.05 0C0 .4 -.05 .6 -.2 .8H.05C.15 .6 .12 .3 .05 0Z");
                break;
            case "medal":
                Stroke(paint, 0.08f);
                canvas.DrawCircle(0, 0, 0.78f, paint);
                canvas.Scale(0.88f);
                Shape(canvas, paint, shapes["star"]);
                paint.Style = SKPaintStyle.Fill;
                paint.Color = Bright(colour);
                Shape(canvas, paint, shapes["star"]);
                break;
            default:
                Shape(canvas, paint, shapes[pattern]);
                break;
        }
    }

    static readonly Dictionary<string, string> shapes = new()
    {
        ["star"] = "M0 -.68L.17 -.22L.65 -.2L.27 .09L.4 .56L0 .29L-.4 .56L-.27 .09L-.65 -.2L-.17 -.22Z",
        ["heart"] = "M0 .66C-.5 .3 -.72 .02 -.72 -.25C-.72 -.66 -.2 -.74 0 -.34C.2 -.74 .72 -.66 .72 -.25C.72 .02 .5 .3 0 .66Z",
        ["bolt"] = "M.16 -.86L-.46 .1H-.06L-.2 .86L.48 -.16H.06Z",
        ["drop"] = "M0 -.78C.2 -.4 .5 -.1 .5 .22A.5 .5 0 0 1 -.5 .22C-.5 -.1 -.2 -.4 0 -.78Z",
        ["diamond"] = "M0 -.84L.58 0L0 .84L-.58 0Z",
        ["peak"] = "M-1.2 1.2L-.3 -.38L.02 .16L.3 -.14L1.2 1.2Z",
        ["chevron"] = "M-1.2 .3L0 -.6L1.2 .3V.86L0 -.04L-1.2 .86Z",
        ["waves"] = "M-1.2 -.1C-.8 -.5 -.4 -.5 0 -.1S.8 .3 1.2 -.1V.34C.8 .74 .4 .74 0 .34S-.8 -.06 -1.2 .34Z",
        ["swirl"] = "M0 -1.2A.6 .6 0 0 1 0 0A.6 .6 0 0 0 0 1.2A1.2 1.2 0 0 0 0 -1.2Z",
        ["eye"] = "M0 -.95C.44 -.5 .44 .5 0 .95C-.44 .5 -.44 -.5 0 -.95Z",
        ["leaf"] = "M-.6 .62C-.72 -.3 -.1 -.68 .66 -.64C.7 .1 .3 .6 -.36 .44L-.5 .7Z",
        ["crown"] = "M-.62 .46L-.72 -.36L-.32 -.02L0 -.58L.32 -.02L.72 -.36L.62 .46Z",
        ["fish"] = "M-.7 0C-.4 -.5 .14 -.46 .4 -.1L.76 -.4V.4L.4 .1C.14 .46 -.4 .5 -.7 0Z",
        ["cherry"] = "M.2 -.78L.3 -.7C.3 -.4 .36 -.2 .44 -.06A.3 .3 0 1 1 .3 -.06C.22 -.2 .18 -.36 .18 -.5C.06 -.3 -.1 -.1 -.24 .06A.3 .3 0 1 1 -.36 .04C-.1 -.2 .1 -.5 .2 -.78Z",
    };

    static void Shape(SKCanvas canvas, SKPaint paint, string outline)
    {
        using var path = SKPath.ParseSvgPathData(outline);
        canvas.DrawPath(path, paint);
    }

    static void Stroke(SKPaint paint, float width)
    {
        paint.Style = SKPaintStyle.Stroke;
        paint.StrokeWidth = width;
        paint.StrokeCap = SKStrokeCap.Round;
    }

    static void Around(SKCanvas canvas, int times, Action draw)
    {
        for (var i = 0; i < times; i++)
        {
            draw();
            canvas.RotateDegrees(360f / times);
        }
    }

    static SKColor Bright(SKColor colour)
    {
        colour.ToHsl(out var hue, out var saturation, out var light);
        return SKColor.FromHsl(hue, saturation, light + (100 - light) * 0.55f);
    }

    /// <summary>Dark colours get a lighter inlay, light ones a darker one.</summary>
    static SKColor Shade(SKColor colour)
    {
        colour.ToHsl(out var hue, out var saturation, out var light);
        // Greys have no colour to help the eye, so they differ more in light.
        float step = saturation < 20 ? 30 : 24;
        if (light < 42)
            return SKColor.FromHsl(hue, saturation * 0.85f, light + step);
        // Darker yellow would be olive: it goes towards orange instead.
        if (hue is > 38 and < 72 && saturation > 30)
            return SKColor.FromHsl(hue - 14, saturation, light - (light > 75 ? 24 : 14));
        return SKColor.FromHsl(hue, saturation, light - step);
    }
}
