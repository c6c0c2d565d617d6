using System.Numerics;
using Raylib_cs;

namespace Rondeva.Engine;

/// <summary>Lets the player choose one of the own pictures: from the picture folder, or by dropping a file onto the window.</summary>
public sealed class PictureChooser : Component
{
    /// <summary>What all pictures of a page share.</summary>
    static readonly Vector2 room = new(1312, 1900);

    static readonly string[] endings = [".png", ".jpg", ".jpeg"];
    static readonly Lock reading = new();

    /// <summary>Photographs often lie in a folder of their year, month and day.</summary>
    static readonly EnumerationOptions threeDeep = new() { RecurseSubdirectories = true, MaxRecursionDepth = 3 };

    readonly Action<string?> chosen;
    readonly string[] files = Find(UserFolders.Pictures);
    readonly List<Picture> thumbnails = [];
    readonly Group grid = new("Pictures");
    readonly Label pages = new("Pages") { At = new(0, -1060), OnGround = true };

    /// <summary>Few pictures are large.</summary>
    readonly int columns, rows;

    /// <summary>For each picture: square, as large as they fit.</summary>
    Vector2 Cell => new(Math.Min(room.Y / rows, room.X / columns));

    int page;

    PictureChooser(Action<string?> chosen)
    {
        this.chosen = chosen;
        (columns, rows) = files.Length switch
        {
            <= 2 => (1, Math.Max(1, files.Length)),
            <= 6 => (2, (files.Length + 1) / 2),
            _ => (3, Math.Clamp((files.Length + 2) / 3, 3, 4)),
        };
    }

    /// <summary>Opens the page above everything else.</summary>
    /// <param name="backdrop">Lies behind it and keeps presses from what is there.</param>
    /// <param name="chosen">Is told the file's path once, or none when the player goes back.</param>
    public static void Open(Control backdrop, Action<string?> chosen)
    {
        var chooser = new PictureChooser(chosen);
        var canvas = Scenes.Current.Canvas;
        canvas.Children.Add(new Group("PictureChooser")
        {
            Parts = { chooser },
            Children =
            {
                backdrop,
                new Button("ChooserBack", icon: "icon_back")
                {
                    IsWayOut = true, At = new(-600, 1180), Size = new(128, 128), Pressed = { () => chooser.End(null) },
                },
                new Label("", "Select Image") { At = new(0, 1180), Height = Look.Heading, OnGround = true },
                new Label("", "or drop a PNG or JPEG file onto the window") { At = new(0, 1080), Height = Look.Small, OnGround = true },
                chooser.grid,
                new Group
                {
                    Children =
                    {
                        new Image("", "icon_image") { At = new(0, 240), Size = new(520), Tint = Look.SoftText },
                        new Label("", "No pictures yet") { At = new(0, -160), Height = Look.Title, OnGround = true },
                        new Label("", $"They are looked for in {UserFolders.Pictures}")
                        {
                            At = new(0, -280), Height = Look.Small, Width = 1312, OnGround = true,
                        },
                    },
                }.Follows(it => it.Shown = chooser.files.Length == 0),
                new Button("ChooserPrevious", icon: "icon_back") { Turns = -1, At = new(-260, -1060), Size = new(128, 128), Pressed = { () => chooser.Turn(-1) } }
                    .Follows(it => it.Shown = chooser.page > 0),
                chooser.pages,
                new Button("ChooserNext", icon: "icon_next") { Turns = 1, At = new(260, -1060), Size = new(128, 128), Pressed = { () => chooser.Turn(1) } }
                    .Follows(it => it.Shown = chooser.page < chooser.Last),
            },
        });
        chooser.Turn(0);
    }

    public override void Frame()
    {
        var dropped = Window.TakeDropped();
        if (Array.Find(dropped, file => PictureHead.SizeOf(file) is not null) is { } picture)
            End(picture);
        else if (dropped.Length > 0)
            Notice.Show("This can't be a marble. Only PNG and JPEG pictures can.");
    }

    public override void Removed() => Forget();

    void End(string? path)
    {
        Node.Remove();
        chosen(path);
    }

    int Last => Math.Max(0, (files.Length - 1) / (columns * rows));

    void Turn(int by)
    {
        page = Math.Clamp(page + by, 0, Last);
        pages.Text = Last == 0 ? "" : $"{page + 1} / {Last + 1}";
        Forget();
        grid.Children.Clear();
        foreach (var (file, i) in files.Skip(page * columns * rows).Take(columns * rows).Select((file, i) => (file, i)))
            Show(file, Cell * new Vector2(i % columns - (columns - 1) / 2f, (rows - 1) / 2f - i / columns) + new Vector2(0, Last == 0 ? -90 : 50));
    }

    void Show(string file, Vector2 at)
    {
        // What turns out to be no picture can't be chosen.
        var button = new Button(Path.GetFileName(file)) { At = at, Size = Cell - new Vector2(28), Enabled = !Window.IsOpen, Pressed = { () => End(file) } };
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
            var photo = Photograph.Read(file, 960 / columns);
            Game.Post(() => Put(photo, button));
        });
    }

    void Put(Raylib_cs.Image photo, Button button)
    {
        if (photo.Width > 0 && button.Exists())
        {
            var (whole, frame) = (new Vector2(photo.Width, photo.Height), new Vector2(28, 40));
            var room = button.Size - frame;
            // The middle of it, which is what comes onto a marble first.
            var seen = room * Math.Min(whole.X / room.X, whole.Y / room.Y);
            var picture = new Picture(new Sheet(photo), (whole - seen) / 2, seen);
            thumbnails.Add(picture);
            var image = new Image { Picture = picture, Size = room, At = new(0, 6) };
            button.Children.Add(image);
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
            return
            [
                .. from file in new DirectoryInfo(folder).EnumerateFiles("*", threeDeep)
                   where endings.Contains(file.Extension.ToLowerInvariant())
                   orderby file.LastWriteTimeUtc descending
                   select file.FullName,
            ];
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            Log.Write($"Can't look into {folder}: {fault.Message}");
            return [];
        }
    }
}
