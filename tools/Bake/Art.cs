using System.Diagnostics;
using SkiaSharp;
using Svg.Skia;

namespace Rondeva.Bake;

/// <summary>The drawings that pictures are made from: this project's own, and those of the packages in package.json.</summary>
static class Art
{
    public static readonly string Root = FindRoot();
    static readonly string packages = Path.Combine(Root, "tools", "Bake", "node_modules");

    public static string Own(params string[] parts) => Path.Combine([Root, "assets", "art", .. parts]);

    public static string Pictures(params string[] parts) => Path.Combine([Root, "assets", "pictures", .. parts]);

    public static string Package(params string[] parts) => Path.Combine([packages, .. parts]);

    public static void InstallPackages()
    {
        if (Directory.Exists(packages))
            return;
        var install = new ProcessStartInfo("npm", ["ci", "--ignore-scripts", "--no-audit", "--no-fund"])
        {
            WorkingDirectory = Path.GetDirectoryName(packages)!,
        };
        using var npm = Process.Start(install)!;
        npm.WaitForExit();
        if (npm.ExitCode != 0)
            throw new InvalidOperationException("npm could not install the art packages");
    }

    public static IEnumerable<string> OwnDrawings(string folder) =>
        Directory.Exists(Own(folder)) ? Directory.GetFiles(Own(folder), "*.svg").Order(StringComparer.Ordinal) : [];

    public static SKSvg Load(string path, string? colour = null)
    {
        var text = File.ReadAllText(path);
        // The ball is round by itself; a round mask would only leave a pale seam.
        if (path.Contains("circle-flags"))
            text = text.Replace("mask=\"url(#a)\"", "");
        if (colour is not null)
            text = text.Replace("currentColor", colour);
        var drawing = new SKSvg();
        if (drawing.FromSvg(text) is null)
            throw new InvalidDataException($"{path} is no drawing");
        return drawing;
    }

    /// <summary>Draws a whole drawing, as large as fits, into the middle of a rectangle.</summary>
    public static void Fit(SKCanvas canvas, SKSvg drawing, float width, float height)
    {
        var bounds = drawing.Picture!.CullRect;
        var scale = Math.Min(width / bounds.Width, height / bounds.Height);
        canvas.Save();
        canvas.Translate((width - bounds.Width * scale) / 2, (height - bounds.Height * scale) / 2);
        canvas.Scale(scale);
        canvas.Translate(-bounds.Left, -bounds.Top);
        canvas.DrawPicture(drawing.Picture);
        canvas.Restore();
    }

    static string FindRoot()
    {
        var folder = Environment.CurrentDirectory;
        while (folder is not null && !File.Exists(Path.Combine(folder, "Rondeva.slnx")))
            folder = Path.GetDirectoryName(folder);
        return folder ?? throw new DirectoryNotFoundException("Run this inside the project");
    }
}
