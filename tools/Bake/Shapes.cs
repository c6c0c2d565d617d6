using SkiaSharp;

namespace Rondeva.Bake;

/// <summary>White shapes that panels, buttons and glows are cut from and tinted.</summary>
static class Shapes
{
    const int Size = 128;
    const float Corner = 48;

    public static IEnumerable<Entry> All()
    {
        yield return Make("ui_round", (canvas, paint) => canvas.DrawRoundRect(0, 0, Size, Size, Corner, Corner, paint));
        yield return Make("ui_tile", (canvas, paint) => canvas.DrawRoundRect(0, 0, Size, Size, 20, 20, paint));
        yield return Make("ui_ring", (canvas, paint) => canvas.DrawRoundRect(4, 4, Size - 8, Size - 8, Corner - 4, Corner - 4, Line(paint)));
        yield return Make("ui_circle", (canvas, paint) => canvas.DrawCircle(Size / 2f, Size / 2f, Size / 2f, paint));
        yield return Make("ui_circlering", (canvas, paint) => canvas.DrawCircle(Size / 2f, Size / 2f, Size / 2f - 4, Line(paint)));
        // Somebody in the stands, seen from above: a tint colours the head, and leaves the shadow under it dark.
        yield return Make("ui_head", (canvas, paint) =>
        {
            canvas.Scale(Size / 0.302f);
            using var shadow = new SKPaint { Color = SKColors.Black.WithAlpha(64), IsAntialias = true };
            canvas.DrawCircle(0.151f, 0.175f, 0.1265f, shadow);
            canvas.DrawCircle(0.151f, 0.115f, 0.115f, paint);
        });
        yield return Make("ui_shadow", (canvas, paint) =>
        {
            paint.MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 9);
            canvas.DrawRoundRect(24, 24, Size - 48, Size - 48, 24, 24, paint);
        });
        yield return Make("ui_glow", (canvas, paint) =>
        {
            paint.Shader = SKShader.CreateRadialGradient(new(Size / 2f, Size / 2f), Size / 2f,
                [SKColors.White, SKColors.White.WithAlpha(140), SKColors.White.WithAlpha(40), SKColors.White.WithAlpha(0)],
                [0, 0.3f, 0.65f, 1], SKShaderTileMode.Clamp);
            canvas.DrawPaint(paint);
        });
    }

    static Entry Make(string name, Action<SKCanvas, SKPaint> draw)
    {
        using var paint = new SKPaint { Color = SKColors.White, IsAntialias = true };
        return new(Picture.Draw(Size, Size, canvas => draw(canvas, paint)), name);
    }

    static SKPaint Line(SKPaint paint)
    {
        paint.Style = SKPaintStyle.Stroke;
        paint.StrokeWidth = 8;
        return paint;
    }
}
