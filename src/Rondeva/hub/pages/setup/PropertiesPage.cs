using System.Numerics;
using Rondeva.Engine;
using Rondeva.Parts;

namespace Rondeva.Hub.Pages;

/// <summary>The rules of each mode.</summary>
static class PropertiesPage
{
    public static Group Build(MainMenu menu)
    {
        var page = new Group("PropertiesUI") { Children = { Kit.Header("Rules", "PlayClick", menu.PlayClick) } };
        page.Children.AddRange(Mode.All.Append(Mode.Online).Select(mode => RuleRows
            .Page(mode, -1230, null, mode.Entrants == Entrants.Sides ? [Names()] : [])
            .Follows(it => it.Shown = menu.Mode == mode)));
        return page;
    }

    static Panel Names() => new() { Size = new(Kit.Width, 450), Children = { Team("Team1", "YOUR TEAM", 0, 108), Team("Team2", "THE OTHER TEAM", 2, -102) } };

    static Group Team(string team, string title, int first, float height) => new()
    {
        At = new(0, height),
        Children =
        {
            new Label(team + "NameText", title) { At = new(RuleRows.Edge - Kit.Width / 2, 66), Height = Look.Small, Align = Align.Left },
            new Label(team + "ShortText", "ON THE SCORE") { At = new(462, 66), Height = Look.Small },
            Name(team + "NameInput", first, new(-150, -32), 880, 20),
            Name(team + "ShortInput", first + 1, new(462, -32), 260, 3),
        },
    };

    /// <summary>An emptied field, or one with nothing but blanks, leaves the name that the team had at first.</summary>
    static TextField Name(string name, int index, Vector2 at, float width, int longest)
    {
        var (key, start) = TeamData.Football[index];
        return new TextField(name)
        {
            At = at, Size = new(width, 128), Longest = longest, Changed = { text => Settings.Set(key, string.IsNullOrWhiteSpace(text) ? start : text) },
        }.Reads(() => Settings.GetText(key));
    }
}
