using Rondeva.Engine;
using Rondeva.Hub.Pages;
using Rondeva.Parts;

namespace Rondeva.Classic.Pages;

/// <summary>What can be set for a mode.</summary>
static class OptionsPage
{
    public static Group Build(ClassicMenu menu) => new("ClassicOptions")
    {
        Children =
        {
            Pieces.Header(() => menu.Mode.Name, "ClassicOptionsBack", menu.Back),
            new Label { At = new(0, 1020), Width = Pieces.Width, OnGround = true }.Follows(it => it.Text = menu.Mode.Aim),
            new Button("ClassicSelect", "MARBLES", "icon_marble") { At = new(0, -1000), Size = new(800, 230), Colour = Look.Emerald, TextHeight = 100, Corner = 70, Pressed = { () => menu.Go(Face.Roster) } },
            RuleRows.Build(910, Edition.All.SelectMany(edition => edition.Modes), () => menu.Mode),
        },
    };
}
