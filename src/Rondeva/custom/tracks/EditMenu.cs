using System.Numerics;
using Rondeva.Engine;
using Rondeva.Tracks;
using Group = Rondeva.Engine.Group;

namespace Rondeva.Custom;

/// <summary>What can be done to the selected obstacle, and the panels of the tools that need more than a drag.</summary>
sealed class EditMenu(LevelBuilder builder)
{
    /// <summary>Buttons in a row.</summary>
    const int Columns = 5;

    const float Wide = 1400, Bottom = -1270;

    static readonly Vector2 cell = new(278, 168);

    static readonly (float, float) size = (ObstacleData.Smallest, ObstacleData.Largest);

    /// <summary>Beside the track: how far below the top of their column the buttons begin, and from row to row.</summary>
    public static float Under => Desk.IsNarrow ? 560 : 456;

    const float Pitch = 150;

    public const float TextBeside = 38;

    Panel buttons = null!;
    Panel[] panels = [];

    /// <summary>Upper edge of the buttons. Over the track, the panels stand above it.</summary>
    public float Top => buttons.At.Y + buttons.Size.Y / 2 + 10;

    /// <summary>Beside it they stand below them, so far below the top.</summary>
    public float End => Under + buttons.Children.Count / ColumnsBeside * Pitch;

    /// <summary>From here down their column is free.</summary>
    public float Free => !buttons.Visible ? Under : End + (Array.Find(panels, panel => panel.Shown)?.Size.Y ?? 0);

    static int ColumnsBeside => Desk.IsNarrow ? 2 : Columns;

    public Control Build()
    {
        buttons = Buttons();
        panels = [Size(), Path(), Spin(), Push()];
        var menu = new Group { Children = { buttons } };
        menu.Children.AddRange(panels);
        return menu.Follows(it => it.Shown = !builder.IsAsking && !builder.IsTrying && !builder.IsAdding && builder.Selected is not null);
    }

    Panel Buttons()
    {
        Button[] cells =
        [
            Choice("MoveButton", "Move", "level_move", Tool.Move),
            Choice("RotateButton", "Turn", "level_rotate", Tool.Rotate),
            Choice("ScaleButton", "Size", "level_scale", Tool.Scale),
            new("MirrorButton", "Mirror", "icon_mirror") { Pressed = { builder.MirrorClick } },
            new("DuplicateButton", "Copy", "icon_plus") { Pressed = { builder.DuplicateClick } },
            Choice("MovementAnimationButton", "Path", "level_movement_animation", Tool.MovementAnimation, builder.MovementAnimationClick),
            Choice("RotationAnimationButton", "Spin", "level_rotation_animation", Tool.RotationAnimation),
            Choice("VelocityButton", "Push", "icon_lightning", Tool.Velocity),
            new Button("KillerButton", "Deadly", "icon_skull") { Pressed = { () => builder.Set(it => it.isKiller = !it.isKiller) } }
                .Follows(it => it.Colour = builder.Selected?.Data.isKiller == true ? Look.Danger : null),
            new("RemoveButton", "Remove", "icon_trash") { Pressed = { builder.RemoveClick } },
        ];
        var rows = (cells.Length + Columns - 1) / Columns;
        var high = 22 + rows * cell.Y;
        var panel = new Panel("EditMenu") { At = new(0, Bottom + high / 2), Size = new(Wide + 20, high) };
        foreach (var (i, button) in cells.Index())
        {
            button.At = cell * new Vector2(i % Columns - (Columns - 1) / 2f, (rows - 1) / 2f - i / Columns);
            (button.Size, button.Corner, button.HasIconAbove) = (cell - new Vector2(10), 30, true);
            panel.Children.Add(button.Beside(() => Desk.Cell(Desk.Right, Under, Pitch, ColumnsBeside, i)).Follows(it => it.TextHeight = Desk.IsBeside ? TextBeside : 50));
        }
        return panel.Beside(() => Desk.Row(Desk.Right, Under, End - Under - Desk.Gap)).Follows(it => it.HasShadow = !Desk.IsBeside);
    }

    Button Choice(string name, string text, string icon, Tool tool, Action? open = null) =>
        new Button(name, text, icon) { Pressed = { open ?? (() => builder.Tool = tool) } }.Follows(it => it.IsSelected = builder.Tool == tool);

    Panel Size() => Panel("ScaleMenu", Tool.Scale,
        Slide("SliderScale", "Size", size, it => Math.Max(Math.Abs(it.scale.X), Math.Abs(it.scale.Y)),
            (it, value) => it.scale = Vector2.CopySign(new(value), it.scale)),
        Slide("SliderScaleWidth", "Width", size, it => Math.Abs(it.scale.X), (it, value) => it.scale.X = MathF.CopySign(value, it.scale.X)),
        Slide("SliderScaleHeight", "Height", size, it => Math.Abs(it.scale.Y), (it, value) => it.scale.Y = MathF.CopySign(value, it.scale.Y)));

    Panel Path() => Panel("MovementAnimationMenu", Tool.MovementAnimation,
        Switch("MovementSwitchButton", "Moves along its path", it => it.isMovement, builder.MovementSwitchClick),
        ToolPanel.Buttons(
            Mode("MovementAnimationMode2Button", "There and back", "level_movement_mode2", it => it.movementMode == 2, it => it.movementMode = 2),
            Mode("MovementAnimationMode1Button", "Starts over", "level_movement_mode1", it => it.movementMode == 1, it => it.movementMode = 1)),
        Slide("SliderMovementSpeed", "Speed", ObstacleData.Speed, it => it.movementSpeed, (it, value) => (it.movementSpeed, it.isMovement) = (value, true)),
        Slide("SliderMovementPause", "Rest", ObstacleData.Pause, it => it.movementPause, (it, value) => it.movementPause = value),
        ToolPanel.Buttons(
            new Button("MovementAnimationAddPoint", "Add a point", "icon_plus") { Pressed = { builder.MovementAnimationAddPoint } },
            new Button("MovementAnimationRemovePoint", "Remove all", "icon_trash") { Pressed = { builder.MovementAnimationRemovePoint } }));

    Panel Spin() => Panel("RotationAnimationMenu", Tool.RotationAnimation,
        Switch("RotationSwitchButton", "Spins by itself", it => it.isRotation, () => builder.Set(it => it.isRotation = !it.isRotation)),
        ToolPanel.Buttons(
            Mode("RotationAnimationMode1Button", "Right", "level_rotation_mode1", it => it.rotationMode == 1, it => it.rotationMode = 1),
            Mode("RotationAnimationMode2Button", "Left", "level_rotation_mode2", it => it.rotationMode == 2, it => it.rotationMode = 2),
            Mode("RotationAnimationMode3Button", "Both", "level_rotation_mode3", it => it.rotationMode == 3, it => it.rotationMode = 3)),
        Slide("SliderRotationSpeed", "Speed", ObstacleData.TurnSpeed, it => it.rotationSpeed, (it, value) => (it.rotationSpeed, it.isRotation) = (value, true)),
        Slide("SliderRotationTime", "Time", ObstacleData.TurnTime, it => it.rotationTime, (it, value) => (it.rotationTime, it.isRotation) = (value, true)),
        Slide("SliderRotationPause", "Rest", ObstacleData.Pause, it => it.rotationPause, (it, value) => it.rotationPause = value));

    Panel Push() => Panel("VelocityMenu", Tool.Velocity,
        Switch("VelocitySwitchButton", "Pushes marbles", it => it.isVelocity, () => builder.Set(it => it.isVelocity = !it.isVelocity)),
        Slide("SliderVelocityHorizontal", "Sideways", ObstacleData.HorizontalPush, it => it.velocityHor,
            (it, value) => (it.velocityHor, it.isVelocity) = (value, true)),
        Slide("SliderVelocity", "Upwards", ObstacleData.VerticalPush, it => it.velocityVer, (it, value) => (it.velocityVer, it.isVelocity) = (value, true)));

    Panel Panel(string name, Tool tool, params ToolPanel.Row[] rows) => ToolPanel.New(name, builder, tool, this, rows);

    ToolPanel.Row Switch(string name, string text, Func<ObstacleData, bool> read, Action pressed) => ToolPanel.Switch(text,
        new Switch(name) { Pressed = { pressed } }.Follows(it => it.IsOn = builder.Selected is { } selected && read(selected.Data)));

    Button Mode(string name, string text, string icon, Func<ObstacleData, bool> isOn, Action<ObstacleData> choose) =>
        new Button(name, text, icon) { Pressed = { () => builder.Set(choose) } }
            .Follows(it => it.IsSelected = builder.Selected is { } selected && isOn(selected.Data));

    ToolPanel.Row Slide(string name, string text, (float From, float To) range, Func<ObstacleData, float> read, Action<ObstacleData, float> write) =>
        ToolPanel.Slide(name, text, range, () => builder.Selected is { } selected ? read(selected.Data) : 0, value => builder.Set(it => write(it, value)));
}
