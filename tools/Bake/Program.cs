using Rondeva.Bake;

if (args is ["sheet", var folder])
{
    ContactSheet.Write(folder);
    ControlsSheet.Write(folder);
    return;
}

var begun = DateTime.UtcNow;
Art.InstallPackages();
Fonts.Unpack();
Directory.CreateDirectory(Art.Pictures("large"));

var sheets = new Sheets();
// What the first screen draws comes first, as its first frame waits for it. The few large drawings are read once they are shown.
var drawings = Baked.Icons().ToLookup(entry => entry.Picture.Width > Baked.IconSize);
sheets.Add("interface", [.. Shapes.All(), .. drawings[false]], 544);
foreach (var drawing in drawings[true])
    Png.Save(drawing.Picture, Art.Pictures(drawing.Name + ".png"));
Icon.Save(drawings[true].First(drawing => drawing.Name == "logo").Picture, Path.Combine(Art.Root, "src", "Rondeva", "Rondeva.ico"));
// A race shows a hundred marbles at once, none of them large: half as wide, they lie on few sheets. These come first in the list.
Entry[] balls = [.. Baked.BallDrawings("eyes"), .. Baked.BallDrawings("zombies"), .. Baked.Marbles(Marble.ReadAll()), Baked.Unknown()];
sheets.Add("small", [.. balls.Select(ball => ball with { Picture = ball.Picture.Shrink(2) })], 544);
sheets.Add("marbles", balls);
sheets.WriteList();

// The other folders hold pictures that aren't made here.
foreach (var file in Directory.EnumerateFiles(Art.Pictures(), "*.png").Concat(Directory.EnumerateFiles(Art.Pictures("large"), "*.png")))
    if (File.GetLastWriteTimeUtc(file) < begun)
        File.Delete(file);
