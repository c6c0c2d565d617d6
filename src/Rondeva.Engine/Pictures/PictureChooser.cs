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

    /// <summary>Height of the buttons that turn the pages.</summary>
    const float Foot = 128;

    PictureChooser(Action<string?> chosen) => this.chosen = chosen;

    /// <summary>What all pictures of a page share.</summary>
    Area Room => Spread.On(Scene)?.Below(40).Above(Foot) ?? new(new(0, files.Length > 12 ? 50 : -90), new(Area.Wide, 1900));

    /// <summary>How they are arranged there. Few are large.</summary>
    (int Columns, int Rows) Order => (files.Length, Scene.HasTwoPages) switch
    {
        ( <= 3, true) => (Math.Max(1, files.Length), 1),
        ( <= 8, true) => ((files.Length + 1) / 2, 2),
        (_, true) => (6, 3),
        ( <= 2, _) => (1, Math.Max(1, files.Length)),
        ( <= 6, _) => (2, (files.Length + 1) / 2),
        _ => (3, Math.Clamp((files.Length + 2) / 3, 3, 4)),
    };

    int Last => Math.Max(0, (files.Length - 1) / (Order.Columns * Order.Rows));

    /// <summary>From 0.</summary>
    int Page { get => Math.Clamp(field, 0, Last); set; }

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
                new Group("Pictures").Fills(_ => (chooser.Room, chooser.Page), chooser.Fill),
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
                        new Button("ChooserPrevious", icon: "icon_back") { Turns = -1, At = new(-260, 0), Size = new(Foot), Pressed = { () => chooser.Page-- } }
                            .Follows(it => it.Shown = chooser.Page > 0),
                        new Label("Pages") { OnGround = true }.Follows(it => it.Text = chooser.Last == 0 ? "" : $"{chooser.Page + 1} / {chooser.Last + 1}"),
                        new Button("ChooserNext", icon: "icon_next") { Turns = 1, At = new(260, 0), Size = new(Foot), Pressed = { () => chooser.Page++ } }
                            .Follows(it => it.Shown = chooser.Page < chooser.Last),
                    },
                }.AtFoot(Foot),
            },
        };
        Scenes.Current.Canvas.Children.Add(new Book("PictureChooser") { Parts = { chooser }, Children = { page } });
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

    void Fill(Group grid)
    {
        Forget();
        // As large as they fit, and nearly square: that is what comes onto a marble.
        const float longest = 1.5f;
        var ((columns, rows), (middle, size)) = (Order, Room);
        var (wide, high) = (size.X / columns, size.Y / rows);
        var cell = new Vector2(Math.Min(wide, high * longest), Math.Min(high, wide));
        foreach (var (i, file) in files.Skip(Page * columns * rows).Take(columns * rows).Index())
            grid.Children.Add(Show(file, cell * new Vector2(i % columns - (columns - 1) / 2f, (rows - 1) / 2f - i / columns) + middle, cell - new Vector2(28)));
    }

    Button Show(string file, Vector2 at, Vector2 size)
    {
        // What turns out to be no picture can't be chosen.
        var button = new Button(Path.GetFileName(file)) { At = at, Size = size, Enabled = !Window.IsOpen, Pressed = { () => End(file) } };
        if (!Window.IsOpen)
            return button;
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
        return button;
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
