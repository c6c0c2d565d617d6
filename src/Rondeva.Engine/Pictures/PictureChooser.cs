using System.Numerics;
using Raylib_cs;

namespace Rondeva.Engine;

/// <summary>Lets the player choose one of the own pictures: from the picture folder, or by dropping a file onto the window.</summary>
public sealed class PictureChooser : Component
{
    static readonly string[] endings = [".png", ".jpg", ".jpeg"];
    static readonly Lock reading = new();

    /// <summary>Photographs often lie in a folder of their year, month and day.</summary>
    static readonly EnumerationOptions threeDeep = new() { RecurseSubdirectories = true, MaxRecursionDepth = 3 };

    readonly Action<string?> chosen;
    readonly string[] files = Find(UserFolders.Pictures);
    readonly List<Picture> thumbnails = [];
    readonly Group grid = new("Pictures");
    readonly Label pages = new("Pages") { OnGround = true };

    /// <summary>Height of the buttons that turn the pages.</summary>
    const float Foot = 128;

    /// <summary>What all pictures of a page share, and how they are arranged there.</summary>
    Area area;
    int columns, rows;

    int page;

    PictureChooser(Action<string?> chosen) => this.chosen = chosen;

    /// <summary>Few pictures are large.</summary>
    void Arrange()
    {
        var open = Spread.On(Scene);
        var now = open?.Below(40).Above(Foot) ?? new(new(0, files.Length > 12 ? 50 : -90), new(Area.Wide, 1900));
        if (area == now)
            return;
        area = now;
        (columns, rows) = (files.Length, IsOpen: open is not null) switch
        {
            ( <= 3, true) => (Math.Max(1, files.Length), 1),
            ( <= 8, true) => ((files.Length + 1) / 2, 2),
            (_, true) => (6, 3),
            ( <= 2, _) => (1, Math.Max(1, files.Length)),
            ( <= 6, _) => (2, (files.Length + 1) / 2),
            _ => (3, Math.Clamp((files.Length + 2) / 3, 3, 4)),
        };
        Turn(0);
    }

    /// <summary>Opens the page above everything else.</summary>
    /// <param name="backdrop">Lies behind it and keeps presses from what is there.</param>
    /// <param name="chosen">Is told the file's path once, or none when the player goes back.</param>
    public static void Open(Control backdrop, Action<string?> chosen)
    {
        var chooser = new PictureChooser(chosen);
        var page = new Group
        {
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
                }.WhenOpen(open => open.At).Follows(it => it.Shown = chooser.files.Length == 0),
                new Group
                {
                    At = new(0, -1060),
                    Children =
                    {
                        new Button("ChooserPrevious", icon: "icon_back") { Turns = -1, At = new(-260, 0), Size = new(Foot), Pressed = { () => chooser.Turn(-1) } }
                            .Follows(it => it.Shown = chooser.page > 0),
                        chooser.pages,
                        new Button("ChooserNext", icon: "icon_next") { Turns = 1, At = new(260, 0), Size = new(Foot), Pressed = { () => chooser.Turn(1) } }
                            .Follows(it => it.Shown = chooser.page < chooser.Last),
                    },
                }.AtFoot(Foot),
            },
        };
        Scenes.Current.Canvas.Children.Add(new Book("PictureChooser") { Parts = { chooser }, Children = { page } });
        chooser.Arrange();
    }

    public override void Frame()
    {
        Arrange();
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
        // As large as they fit, and nearly square: that is what comes onto a marble.
        const float longest = 1.5f;
        var (wide, high) = (area.Size.X / columns, area.Size.Y / rows);
        var cell = new Vector2(Math.Min(wide, high * longest), Math.Min(high, wide));
        foreach (var (file, i) in files.Skip(page * columns * rows).Take(columns * rows).Select((file, i) => (file, i)))
            Show(file, cell * new Vector2(i % columns - (columns - 1) / 2f, (rows - 1) / 2f - i / columns) + area.At, cell - new Vector2(28));
    }

    void Show(string file, Vector2 at, Vector2 size)
    {
        // What turns out to be no picture can't be chosen.
        var button = new Button(Path.GetFileName(file)) { At = at, Size = size, Enabled = !Window.IsOpen, Pressed = { () => End(file) } };
        grid.Children.Add(button);
        if (!Window.IsOpen)
            return;
        // Photographs take a while to read, and much memory: the page is there at once, and they appear one by one.
        Task.Run(() =>
        {
            // Whoever has turned the page meanwhile needs none of the last one.
            using var turn = reading.EnterScope();
            if (!button.Exists())
                return;
            var photo = PictureHead.SizeOf(file) is null ? default : Photograph.Read(file, (int)Math.Max(size.X, size.Y));
            Game.Post(() =>
            {
                if (button.Exists())
                    Put(photo, button);
                Raylib.UnloadImage(photo);
            });
        });
    }

    void Put(Raylib_cs.Image photo, Button button)
    {
        if (photo.Width == 0)
        {
            button.Children.Add(new Label("", "Can't be read") { Height = Look.Small, Width = button.Size.X - 40, Colour = Look.SoftText });
            return;
        }
        var (whole, frame) = (new Vector2(photo.Width, photo.Height), new Vector2(28, 40));
        var room = button.Size - frame;
        // The middle of it, which is what comes onto a marble first.
        var seen = room * Math.Min(whole.X / room.X, whole.Y / room.Y);
        var picture = new Picture(new Sheet(photo), (whole - seen) / 2, seen);
        thumbnails.Add(picture);
        button.Children.Add(new Image { Picture = picture, Size = room, At = new(0, 6) });
        button.Enabled = true;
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
                   orderby Written(file) descending
                   select file.FullName,
            ];
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            Log.Write($"Can't look into {folder}: {fault.Message}");
            return [];
        }
    }

    /// <summary>Some disks hold dates beyond the calendar.</summary>
    static DateTime Written(FileInfo file)
    {
        try
        {
            return file.LastWriteTimeUtc;
        }
        catch (ArgumentOutOfRangeException)
        {
            return default;
        }
    }
}
