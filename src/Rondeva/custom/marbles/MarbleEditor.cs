using System.Numerics;
using Rondeva.Engine;
using Rondeva.Parts;

namespace Rondeva.Custom;

/// <summary>Makes a marble of a photograph: the page, and the work on it.</summary>
sealed class MarbleEditor
{
    /// <summary>Powers of ten: the middle of the slider leaves the photograph as it is.</summary>
    static readonly (float, float) sizes = (-1, 1);

    /// <summary>What there is so far, for each slot. It waits while the player is elsewhere.</summary>
    static readonly MarblePicture?[] works = new MarblePicture?[Looks.Customs.Count + 1];

    /// <summary>Height of all buttons below the marble, where two pages lie open.</summary>
    const float Foot = 356;

    /// <summary>Pixels from side to side of the preview.</summary>
    const int Sharp = 750;

    static int madeFor;

    /// <summary>The picture that is being read for it.</summary>
    static string? coming;

    /// <summary>What the preview shows.</summary>
    MarblePicture? drawn;

    /// <summary>Takes longer than a frame may.</summary>
    Task<(MarblePicture Work, Pixels Ball)>? drawing;

    /// <summary>The slot being made, 1..32, which outlives a test on a track.</summary>
    public static int numberMarble { get; private set; }

    public static MarblePicture? Work
    {
        get => works[madeFor];
        private set => works[madeFor] = value;
    }

    public static bool IsBegun(int slot) => works[slot] is not null;

    /// <summary>The ball as it would be saved now.</summary>
    public static Picture? Preview { get; private set; }

    public string Fault { get; private set; } = "";

    public static void Open(int slot)
    {
        if (slot != madeFor)
            coming = null;
        numberMarble = madeFor = slot;
    }

    public static void Close() => numberMarble = 0;

    void UploadSprite() => PictureChooser.Open(Rolling.Backdrop(() => Theme.Current), path =>
    {
        if (path is null)
            return;
        // A phone's largest takes seconds.
        coming = path;
        Task.Run(() =>
        {
            var photo = Pixels.Open(path, MarblePicture.Longest);
            Game.Post(() => Take(path, photo));
        });
    });

    /// <summary>Whoever has chosen another one meanwhile, or begun another marble, no longer wants this one.</summary>
    void Take(string path, Pixels? photo)
    {
        if (path != coming)
            return;
        coming = null;
        if (photo is null)
            Fault = "That file can't be read as a picture.";
        else
            (Work, Fault) = (new(photo), "");
    }

    void SaveClick()
    {
        try
        {
            Directory.CreateDirectory(UserFolders.Data);
            Work!.Finish().Save(Looks.CustomFile(numberMarble));
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            Log.Write(fault.Message);
            Fault = "It could not be saved. Is the disk full?";
            return;
        }
        Looks.SetMade(numberMarble, true);
        (Work, coming) = (null, null);
        Close();
    }

    public Control Build()
    {
        var ball = new Ball();
        var page = new Group("PageMarbleEditorUI")
        {
            Children =
            {
                Kit.Header("Your marble", "BackMarbleEditor", Close),
                Blank().Follows(it => it.Shown = Work is null),
                new Image("", "ui_circle") { Tint = Look.PanelEdge }
                    .Follows(it => (it.Shown, it.At, it.Size) = (Work is not null, ball.At, ball.Size + new Vector2(26))),
                ball.Follows(it =>
                {
                    (it.At, it.Size) = Place(it.Scene!);
                    if (drawing is { IsCompleted: true })
                        (drawn, Preview, drawing) = (drawing.Result.Work, drawing.Result.Ball.Show(Preview), null);
                    it.Shown = Work is not null && Work.Photo == drawn?.Photo;
                    if (Work is null || Work == drawn || drawing is not null)
                        return;
                    var work = Work with { };
                    drawing = Task.Run(() => (work, work.Draw(Sharp)));
                }),
                Reading(),
                new Button("UploadSprite", "", "icon_image") { Pressed = { UploadSprite } }
                    .Follows(it =>
                    {
                        var open = Spread.On(it.Scene!);
                        (it.At, it.Size) = Work is null ? new Area(open is { } all ? new(Spread.Pitch, all.At.Y - 330) : new(0, -700), new(1180, 230))
                            : new Area(new(0, open?.Bottom + Foot - 64 ?? 310), new(Kit.Width, 128));
                        it.Text = Work is null ? "UPLOAD IMAGE FROM GALLERY" : "OR PICK ANOTHER IMAGE";
                        (it.Colour, it.TextHeight) = (Work is null ? Look.Emerald : null, Work is null ? Look.Body : Look.Small);
                    }),
                Tools(),
                // No button hides it.
                Trouble(),
            },
        };
        return page.Follows(it => it.Shown = numberMarble > 0);
    }

    /// <summary>A marble without a picture says what can be on it.</summary>
    static Group Blank()
    {
        var ball = new Marble { Size = new(1140) };
        ball.Wear(Looks.Plain);
        return new Group
        {
            Children =
            {
                ball,
                new PhotoMarble { Size = new(1240, 600) }.Follows(it => (it.Shown, it.At) = (it.Scene!.HasTwoPages, new(Spread.Pitch, 160))),
                new Group
                {
                    Children =
                    {
                        new Image("", "icon_image") { At = new(0, 150), Size = new(300), Tint = Look.Button },
                        new Label("", "A face, a pet, a logo:\nany picture can be a marble.") { At = new(0, -120), Width = 860, Colour = Look.Field },
                    },
                }.Follows(it => it.Shown = coming is null),
            },
        }.Follows(it => it.At = Place(it.Scene!).At);
    }

    /// <summary>Where the marble is. On a page of its own it takes what the buttons leave.</summary>
    static Area Place(Scene scene)
    {
        var open = Spread.On(scene);
        if (Work is null)
            return new(new(0, open?.At.Y ?? 220), new(1140));
        var size = open is { } all ? Math.Min(1200, all.Size.Y - Foot - Look.Gap) : 680;
        return new(new(0, 1080 - size / 2), new(size));
    }

    static Group Reading() => new Group("ReadingUI")
    {
        Children =
        {
            new Panel { Size = new(760, 260), TakesPointer = false },
            Kit.Busy(new(0, 50), 110),
            new Label("", "Reading your picture ...") { At = new(0, -70), Height = Look.Small },
        },
    }.Follows(it => (it.Shown, it.At) = (coming is not null, Place(it.Scene!).At));

    /// <summary>What went wrong last, until the next press.</summary>
    Panel Trouble()
    {
        var text = new Label("MarbleFault") { Height = Look.Small, Width = 1200 };
        return new Panel { Size = new(1312, 96), Colour = Look.Danger, TakesPointer = false, Children = { text } }.Follows(it =>
        {
            if (Pointer.IsDown)
                Fault = "";
            (it.Shown, text.Text, it.At) = (Fault != "", Fault, new(0, Work is null && !it.Scene!.HasTwoPages ? -480 : Place(it.Scene!).Bottom + 40));
        });
    }

    Group Tools()
    {
        var (sliders, background) = (new Panel { Size = new(Kit.Width, 0) }, new Panel { Size = new(Kit.Width, 0) });
        Control[] rows =
        [
            Stretch("SliderScale", "Size", it => Math.Max(it.scale.X, it.scale.Y), (it, value) => it.scale = new(value)),
            Stretch("SliderScaleWidth", "Width", it => it.scale.X, (it, value) => it.scale.X = value),
            Stretch("SliderScaleHeight", "Height", it => it.scale.Y, (it, value) => it.scale.Y = value),
            Slide("SliderRotate", "Turn", (-180, 180), it => it.turn, (it, value) => it.turn = value),
        ];
        sliders.Children.AddRange(rows);
        var title = new Label("", "Behind the picture") { Size = new(Kit.Width, Look.Body) };
        Control[] channels = [.. Kit.Channels(() => Work?.background ?? default, colour => Change(it => it.background = colour))];
        background.Children.AddRange([title, .. channels]);
        return new Group
        {
            Children =
            {
                new Button("MirrorClick", icon: "icon_mirror")
                {
                    Tip = "Mirror", Size = new(150), Corner = 75, Pressed = { () => Change(it => it.isMirrored = !it.isMirrored) },
                }.Follows(it => it.At = Place(it.Scene!) is var ball ? ball.At + 0.4f * ball.Size * new Vector2(1, -1) : default),
                sliders, background,
                new Group
                {
                    At = new(0, -1250),
                    Children =
                    {
                        new Button("TestClick", "Try it", "icon_play") { At = new(-336, 135), Size = new(640, 120), Pressed = { () => Scenes.Load("TEST") } },
                        new Button("SaveMarble", "Save", "icon_check") { At = new(336, 135), Size = new(640, 120), Colour = Look.Emerald, Pressed = { SaveClick } },
                        new Label("", "Once saved it can be worn, but no longer changed.") { At = new(0, 28), Height = Look.Small, OnGround = true },
                    },
                }.WhenOpen(open => new(0, open.Bottom)),
            },
        }.Follows(it =>
        {
            it.Shown = Work is not null;
            var open = Spread.On(it.Scene!);
            foreach (var row in rows.Concat(channels))
                row.Size = new(Kit.Width, open is null ? 88 : 105);
            sliders.Stack(rows);
            background.Stack([title, .. channels]);
            Columns.Under(open is { } all ? all.At.Y + (sliders.Size.Y + Look.Gap + background.Size.Y) / 2 : 220, [sliders, background],
                x: open is null ? 0 : Spread.Pitch);
        });
    }

    static void Change(Action<MarblePicture> change)
    {
        if (Work is { } work)
            change(work);
    }

    static Control Stretch(string name, string text, Func<MarblePicture, float> read, Action<MarblePicture, float> write) =>
        Slide(name, text, sizes, it => MathF.Log10(read(it)), (it, value) =>
        {
            var before = it.scale;
            write(it, MathF.Pow(10, value));
            // What is in the middle of the marble stays there.
            it.MoveTo(it.middle * it.scale / before);
        });

    static Control Slide(string name, string text, (float, float) range, Func<MarblePicture, float> read, Action<MarblePicture, float> write) =>
        ToolPanel.Slide(name, text, range, () => Work is { } work ? read(work) : 0, value => Change(it => write(it, value)));

    /// <summary>The marble as it will be. Dragging moves the picture on it.</summary>
    sealed class Ball : Control
    {
        Vector2 grabbed, before;

        public Ball() : base("TextureMarble") => TakesPointer = true;

        public override void Grabbed(Vector2 point) => (grabbed, before) = (point, Work?.middle ?? default);

        public override void Dragged(Vector2 point) => Change(it => it.MoveTo(before + (point - grabbed) / (Size.X / 2)));

        public override void Draw(Painter painter)
        {
            if (Preview is { } picture)
                painter.Draw(picture, Position, Size);
        }
    }
}
