using System.Numerics;
using Rondeva.Engine;
using Rondeva.Parts;
using Rondeva.Tracks;
using Group = Rondeva.Engine.Group;

namespace Rondeva.Custom;

/// <summary>All forms, page by page. A tap puts one into the track, a drag puts it where it is let go.</summary>
static class AddMenu
{
    const int Columns = 6, OnPage = 30;
    const float Side = 216;

    public static Control Build(LevelBuilder builder)
    {
        var page = 1;
        var menu = new Panel("AddMenu") { At = new(0, -560), Size = new(1400, 1400) };
        menu.Children.AddRange(
        [
            new Label { At = new(0, 620), Height = Look.Small }
                .Beside(() => Desk.Row(Desk.Left, 0, Desk.Head, Desk.Corner))
                .Follows(it =>
                {
                    (it.Width, it.Wraps, it.Height) = Desk.IsBeside ? (it.Size.X - 20, true, Desk.IsNarrow ? 36 : Look.Small) : (0, false, Look.Small);
                    // Over so many small tiles, a name beside each would hide its neighbours.
                    it.Text = menu.Children.OfType<FormTile>().FirstOrDefault(tile => tile.IsHovered && Desk.IsBeside)?.Form
                        ?? "Press an obstacle, or drag it onto the track";
                }),
            new Button("AddClose", icon: "icon_close")
            {
                At = new(600, 620), Size = new(Look.Touch), IsWayOut = true, Pressed = { () => builder.IsAdding = false },
            }.Follows(it => it.Shown = !Desk.IsBeside),
            Pages().Follows(it => it.Shown = !Desk.IsBeside),
        ]);
        foreach (var form in Enumerable.Range(0, ObstacleCatalogue.All.Count))
        {
            var (of, i) = (form / OnPage + 1, form % OnPage);
            menu.Children.Add(new FormTile(builder, form)
            {
                At = new((i % Columns - (Columns - 1) / 2f) * (Side + 12), 425 - i / Columns * (Side + 6)), Size = new(Side, Side - 6),
            }.Beside(() => Cell(form)).Follows(it => it.Shown = page == of || Desk.IsBeside));
        }
        return menu.Beside(() => Desk.Ground(Desk.Left)).Follows(it =>
        {
            // Beside the track it never has to be opened.
            builder.IsAdding &= !Desk.IsBeside;
            it.Shown = builder.IsAdding || Desk.IsBeside;
            // Whoever drags a form wants to see the track.
            it.Cover = !Desk.IsBeside && menu.Children.OfType<FormTile>().Any(tile => tile.IsCarrying) ? 0.08f : 1;
        });

        Group Pages()
        {
            var turner = Kit.Turner("AddGoPage1", "AddGoPage2", () => page, () => (ObstacleCatalogue.All.Count + OnPage - 1) / OnPage, turned => page = turned,
                onGround: false);
            turner.At = new(0, -630);
            return turner;
        }
    }

    /// <summary>Beside the track there is room for all at once. They are as large as they can be, and most are wider than high.</summary>
    static Area Cell(int form)
    {
        const float under = Desk.Head + Desk.Gap;
        int Rows(int columns) => (ObstacleCatalogue.All.Count + columns - 1) / columns;
        float High(int columns) => (2 * Desk.Top - under + Desk.Gap) / Rows(columns);
        var columns = Enumerable.Range(2, 12).MaxBy(columns => Math.Min((Desk.Wide + Desk.Gap) / columns / 1.3f, High(columns)));
        return Desk.Cell(Desk.Left, under, High(columns), columns, form);
    }

    sealed class FormTile(LevelBuilder builder, int form) : Tile($"Item{form}", () => { })
    {
        readonly Sketch sketch = new([new() { obsID = form }]);
        Vector2 grabbed;
        Placed? carried;
        bool isDragged;

        /// <summary>Escape takes a form out of the hand, and nobody tells of that.</summary>
        public bool IsCarrying => IsHeld && carried is not null;

        public override void Grabbed(Vector2 point) => (grabbed, isDragged, carried) = (point, false, null);

        public override void Dragged(Vector2 point)
        {
            isDragged |= Vector2.Distance(point, grabbed) > 40;
            var isOverTrack = Math.Abs(point.X) < Scene!.CanvasSize.X / 2;
            if (carried is null && isDragged && isOverTrack)
            {
                carried = builder.Add(form, Pointer.InWorld);
                builder.IsAdding = carried is not null;
            }
            if (carried is not null && isOverTrack)
                builder.Set(it => it.MoveTo(Pointer.InWorld));
            else if (carried is not null)
            {
                // Whoever brings it back doesn't want it.
                builder.RemoveClick();
                carried = null;
            }
        }

        public override void Released(bool isPress)
        {
            if (carried is not null)
                (carried, builder.IsAdding) = (null, false);
            else if (isPress && !isDragged)
                builder.Add(form);
        }

        public override void Draw(Painter painter)
        {
            base.Draw(painter);
            // Forms have the colour of the track, and where that is dark they need its ground.
            var ground = builder.Colour.EdgeOn(Look.Field) is null ? Look.Field : builder.Scene.Camera.Ground;
            painter.Round(Position, Size, 28, ground.Mix(builder.Colour, 0.3f * Glow));
            var (lowest, highest) = ObstacleCatalogue.All[form].Box;
            var room = Size * 0.82f / (highest - lowest);
            sketch.Draw(painter, Position, Math.Min(160, Math.Min(room.X, room.Y)), builder.Colour, (lowest + highest) / 2);
        }

        /// <summary>On its way to the track.</summary>
        public override void DrawOver(Painter painter)
        {
            if (IsHeld && isDragged && carried is null)
                sketch.Draw(painter, Pointer.At, Scene!.OnCanvas(default).Unit, builder.Colour, default);
            else if (IsHeld || !Pointer.IsHeld)
                base.DrawOver(painter);
        }

        public string Form => ObstacleCatalogue.All[form].Name;

        public override string Tip => Desk.IsBeside ? "" : Form;
    }
}
