using Rondeva.Classic;
using Rondeva.Engine;
using Rondeva.Race;
using Rondeva.Tracks;

namespace Rondeva.Tests.Races;

/// <summary>What the player has mixed for obstacles is worn as it is, and not half of the ground.</summary>
public sealed class OwnColours
{
    static readonly Colour red = new(255, 0, 0);

    static (string, int)[] Own => [("currenttheme", 101), (Theme.Key(1, "Obs", "Red"), 1), (Theme.Key(1, "BG", "Blue"), 1)];

    /// <summary>All that takes a theme's colour, but for pictures behind the marbles.</summary>
    static Colour[] Worn => [.. Scenes.Current.FindAll<ObstacleColors>().Where(it => it.Cover == 1).Select(it => it.Node.Get<Form>()!).Select(form => form.Trim ?? form.Colour)];

    [Fact]
    public void On_every_track_something_wears_them_and_so_do_its_side_walls()
    {
        using var race = new Track(Mode.Elimination, Own);

        foreach (var track in TrackLibrary.All.Concat(TrackPool.Official))
        {
            Level.Load(Venue.Stacked, [track], Theme.Current);

            Assert.NotEmpty(Worn);
            Assert.All(Worn, colour => Assert.Equal(red, colour));
            Assert.Equal(red, TrackColours.Sides(track, Theme.Current));
        }
    }

    [Fact]
    public void On_pitches_everything_wears_them_down_to_the_edge_of_the_stands()
    {
        foreach (var mode in new[] { Mode.Football, Mode.Beat })
        {
            using var match = new Track(mode, Own);

            Assert.True(Worn.Length > 2);
            Assert.All(Worn, colour => Assert.Equal(red, colour));
        }
    }
}
