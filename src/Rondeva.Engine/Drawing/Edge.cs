namespace Rondeva.Engine;

/// <summary>
/// Where a form would melt into the ground, a slightly larger one looks out behind it that doesn't. It lies behind all
/// others of its layer, so that it runs around what belongs together.
/// </summary>
public sealed class Edge(Form form) : Visual
{
    const float Width = 0.025f;

    readonly Form larger = new([.. form.Shapes]) { Rim = 0, IsHollow = true };
    (Colour, Colour) chosenFor;
    Colour? colour;

    private protected override int Sheet => -1;

    public override void Draw(Painter painter) => Draw(painter, Scene.Camera.Ground);

    public void Draw(Painter painter, Colour ground)
    {
        if (chosenFor != (form.Colour, ground))
            (chosenFor, colour) = ((form.Colour, ground), form.Colour.EdgeOn(ground));
        // A shadow on another form has none.
        if (colour is not { A: 255 } seen || form.Trim is not null)
            return;
        (larger.Node, larger.Colour, larger.Unit, larger.Bolder) = (Node, seen, form.Unit, Width * form.Unit);
        larger.Draw(painter);
    }
}
