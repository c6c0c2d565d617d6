using Rondeva.Bake;

if (args is ["sheet", var folder])
{
    ContactSheet.Write(folder);
    return;
}

Art.InstallPackages();
Fonts.Unpack();
Directory.CreateDirectory(Art.Pictures("large"));
var sheets = new Sheets();
sheets.Add("interface", [.. Shapes.All(), .. Baked.Icons()]);
sheets.Add("eyes", Baked.BallDrawings("eyes"));
sheets.Add("marbles", [.. Baked.Marbles(Marble.ReadAll()), .. Baked.BallDrawings("zombies")]);
sheets.WriteList();
