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
// What most screens draw lies together on one sheet, which the first frame waits for. The few large drawings are read once they are shown.
var drawings = Baked.Icons().ToLookup(entry => entry.Picture.Width > Baked.IconSize);
sheets.Add("interface", [.. Shapes.All(), .. drawings[false]], 2048);
foreach (var drawing in drawings[true])
    Png.Save(drawing.Picture, Art.Pictures(drawing.Name + ".png"));
sheets.Add("eyes", Baked.BallDrawings("eyes"));
sheets.Add("marbles", [.. Baked.Marbles(Marble.ReadAll()), .. Baked.BallDrawings("zombies")]);
sheets.WriteList();

// The other folders hold pictures that aren't made here.
foreach (string file in Directory.EnumerateFiles(Art.Pictures(), "*.png").Concat(Directory.EnumerateFiles(Art.Pictures("large"), "*.png")))
    if (File.GetLastWriteTimeUtc(file) < begun)
        File.Delete(file);
