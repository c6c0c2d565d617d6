using System.Numerics;
using Raylib_cs;

namespace Rondeva.Engine;

/// <summary>Lets the player choose one of the own pictures: from the picture folder, or by dropping a file onto the window.</summary>
public sealed class PictureChooser : Component
{
    const int Columns = 3;
    const int Rows = 4;
    const int Thumbnail = 320;

    static readonly string[] endings = [".png", ".jpg", ".jpeg"];
    static readonly Lock reading = new();

    readonly Action<string?> chosen;
    readonly string[] files = Find(UserFolders.Pictures);
    readonly List<Picture> thumbnails = [];
    readonly Group grid = new("Pictures");
    readonly Label pages = new("Pages") { At = new(0, -980) };
    int page;

    PictureChooser(Action<string?> chosen) => this.chosen = chosen;

    /// <summary>Opens the page above everything else. The file's path is told once, or none when the player goes back.</summary>
    public static void Open(Action<string?> chosen)
    {
        var chooser = new PictureChooser(chosen);
        var canvas = Scenes.Current.Canvas;
        canvas.Children.Add(new Panel("PictureChooser")
        {
            Size = Scenes.Current.CanvasSize,
            Corner = 0,
            Parts = { chooser },
            Children =
            {
                new Button("ChooserBack", icon: "icon_back") { IsWayOut = true, At = new(-600, 1180), Size = new(128, 128), Pressed = { () => chooser.End(null) } },
                new Label("", "Choose a picture") { At = new(40, 1180), Height = Look.Heading },
                new Label("", "or drop a file onto the window") { At = new(0, 1070), Height = Look.Small, Colour = Look.SoftText },
                chooser.grid,
                new Button("ChooserPrevious", icon: "icon_back") { At = new(-260, -980), Size = new(128, 128), Pressed = { () => chooser.Turn(-1) } }.Follows(it => it.Shown = chooser.page > 0),
                chooser.pages,
                new Button("ChooserNext", icon: "icon_next") { At = new(260, -980), Size = new(128, 128), Pressed = { () => chooser.Turn(1) } }.Follows(it => it.Shown = chooser.page < chooser.Last),
            },
        });
        chooser.Turn(0);
    }

    public override void Frame()
    {
        if (Window.TakeDropped().FirstOrDefault(file => PictureHead.SizeOf(file) is not null) is { } dropped)
            End(dropped);
    }

    public override void Removed() => Forget();

    void End(string? path)
    {
        Node.Remove();
        chosen(path);
    }

    int Last => Math.Max(0, (files.Length - 1) / (Columns * Rows));

    void Turn(int by)
    {
        page = Math.Clamp(page + by, 0, Last);
        pages.Text = files.Length == 0 ? "No pictures yet" : Last == 0 ? "" : $"{page + 1} / {Last + 1}";
        Forget();
        grid.Children.Clear();
        foreach (var (file, place) in files.Skip(page * Columns * Rows).Take(Columns * Rows).Select((file, place) => (file, place)))
            Show(file, new((place % Columns - 1) * 430, 780 - place / Columns * 460));
    }

    void Show(string file, Vector2 at)
    {
        // What turns out to be no picture can't be chosen.
        var button = new Button(Path.GetFileName(file)) { At = at, Size = new(400, 430), Enabled = !Window.IsOpen, Pressed = { () => End(file) } };
        grid.Children.Add(button);
        if (!Window.IsOpen)
            return;
        // Photographs take a while to read, and much memory: the page is there at once, and they appear one by one.
        Task.Run(() =>
        {
            // Whoever has turned the page meanwhile needs none of the last one.
            using var turn = reading.EnterScope();
            if (!button.Exists() || PictureHead.SizeOf(file) is null)
                return;
            var photo = Photograph.Read(file, Thumbnail);
            Game.Post(() => Put(photo, button));
        });
    }

    void Put(Raylib_cs.Image photo, Button button)
    {
        if (photo.Width > 0 && button.Exists())
        {
            var picture = new Picture(new Sheet(photo), default, new(photo.Width, photo.Height));
            thumbnails.Add(picture);
            button.Children.Add(new Image { Picture = picture, Size = picture.Size * (350 / Math.Max(picture.Size.X, picture.Size.Y)) });
            button.Enabled = true;
        }
        Raylib.UnloadImage(photo);
    }

    void Forget()
    {
        foreach (var picture in thumbnails)
            picture.Sheet.Unload();
        thumbnails.Clear();
    }

    static string[] Find(string folder)
    {
        try
        {
            return [.. Directory.EnumerateFiles(folder).Where(file => endings.Contains(Path.GetExtension(file).ToLowerInvariant())).OrderByDescending(File.GetLastWriteTimeUtc)];
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            Log.Write($"Can't look into {folder}: {fault.Message}");
            return [];
        }
    }
}
