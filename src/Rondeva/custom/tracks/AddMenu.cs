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
            new Label("", "Press an obstacle, or drag it onto the track") { At = new(0, 620), Height = Look.Small },
            new Button("AddClose", icon: "icon_close")
            {
                At = new(600, 620), Size = new(Look.Touch), IsWayOut = true, Pressed = { () => builder.IsAdding = false },
            },
            Pages(),
        ]);
        for (var form = 0; form < ObstacleCatalogue.All.Count; form++)
        {
            var (of, i) = (form / OnPage + 1, form % OnPage);
            menu.Children.Add(new FormTile(builder, form)
            {
                At = new((i % Columns - (Columns - 1) / 2f) * (Side + 12), 425 - i / Columns * (Side + 6)), Size = new(Side, Side - 6),
            }.Follows(it => it.Shown = page == of));
        }
        return menu.Follows(it =>
        {
            it.Shown = builder.IsAdding;
            // Whoever drags a form wants to see the track.
            it.Cover = menu.Children.OfType<FormTile>().Any(tile => tile.IsCarrying) ? 0.08f : 1;
        });

        Group Pages()
        {
            var turner = Kit.Turner("AddGoPage1", "AddGoPage2", () => page, () => (ObstacleCatalogue.All.Count + OnPage - 1) / OnPage, turned => page = turned,
                onGround: false);
            turner.At = new(0, -630);
            return turner;
        }
    }

    sealed class FormTile(LevelBuilder builder, int form) : Tile($"Item{form}", () => { })
    {
        readonly Sketch sketch = new([new() { obsID = form }]);
        Vector2 grabbed;
        Placed? carried;

        public bool IsCarrying => carried is not null;

        public override void Grabbed(Vector2 point) => grabbed = point;

        public override void Dragged(Vector2 point)
        {
            if (carried is null && Vector2.Distance(point, grabbed) > 40)
            {
                carried = builder.Add(form, Pointer.InWorld);
                builder.IsAdding = carried is not null;
            }
            if (carried is not null)
                builder.Set(it => it.MoveTo(Pointer.InWorld));
        }

        public override void Released(bool isPress)
        {
            if (carried is not null)
                (carried, builder.IsAdding) = (null, false);
            else if (isPress)
                builder.Add(form);
        }

        public override void Draw(Painter painter)
        {
            base.Draw(painter);
            // Forms have the colour of the track, and where that is dark they need its ground.
            var ground = builder.Colour.EdgeOn(Look.Field) is null ? Look.Field : builder.Scene.Camera.Ground;
            painter.Round(Position, Size, 28, ground.Mix(builder.Colour, 0.12f * Glow));
            var (lowest, highest) = ObstacleCatalogue.All[form].Box;
            var room = Size * 0.82f / (highest - lowest);
            sketch.Draw(painter, Position, Math.Min(160, Math.Min(room.X, room.Y)), builder.Colour, (lowest + highest) / 2);
        }

        public override string Tip => ObstacleCatalogue.All[form].Name;
    }
}
