using System.Numerics;
using Rondeva.Engine;
using Rondeva.Tracks;

namespace Rondeva.Tests.Custom;

public sealed class OwnTracksTests : IDisposable
{
    readonly TempFolder folder = new();

    public void Dispose() => folder.Dispose();

    string PathOf(string file) => Path.Combine(folder.Path, file);

    [Fact]
    public void Any_track_is_read_back_as_it_was_saved() => Assert.All(Enumerable.Range(1, 200), track => Assert.True(Thrown.IsReadBack(Thrown.Track(track))));

    /// <summary>The lab races over hundreds of them.</summary>
    [Theory]
    [InlineData(1, false, "all through")]
    [InlineData(2, true, "chance")]
    [InlineData(101, false, "chance")]
    public void A_race_over_any_track_comes_to_an_end(int track, bool isWatched, string end)
    {
        Game.Begin(folder.Path);
        Thrown.IsReadBack(Thrown.Track(track, forms: 60));
        Assert.Equal(end, Thrown.Race(track, isWatched).End);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(2)]
    [InlineData(100)]
    public void Files_have_the_size_that_others_expect(int points)
    {
        OwnTracks.Save(1, [new() { coordinates = [.. new Vector2[points]] }]);

        Assert.Equal(54, new FileInfo(PathOf("customLevel.count1")).Length);
        Assert.Equal(523 + 13 + 12 * points, new FileInfo(PathOf("customLevel1json0")).Length);
    }

    /// <summary>Whatever somebody has put into the folder, the rest of the track is there.</summary>
    [Fact]
    public void Broken_files_are_left_out()
    {
        ObstacleData[] saved = [.. Enumerable.Range(0, 9).Select(i => new ObstacleData { obsID = i })];
        saved[5].rotation = float.NaN;
        saved[6].obsID = 100000;
        OwnTracks.Save(2, saved);
        File.Delete(PathOf("customLevel2json0"));
        File.WriteAllBytes(PathOf("customLevel2json1"), []);
        File.WriteAllText(PathOf("customLevel2json2"), "no obstacle at all");
        File.WriteAllBytes(PathOf("customLevel2json3"), File.ReadAllBytes(PathOf("customLevel2json3"))[..300]);
        File.WriteAllBytes(PathOf("customLevel2json4"), new byte[1 << 20]);

        Assert.Equal([7, 8], OwnTracks.Load(2).Select(obstacle => obstacle.obsID));
        File.WriteAllText(PathOf("customLevel.count2"), "what?");
        Assert.Empty(OwnTracks.Load(2));
    }

    [Theory]
    [InlineData("customLevel.count4")]
    [InlineData("customLevel4json1")]
    public void What_was_kept_while_a_track_was_built_mends_it(string damaged)
    {
        ObstacleData[] track = [new() { obsID = 3 }, new() { obsID = 5 }];
        OwnTracks.Keep(4, track);
        OwnTracks.Save(4, track);
        File.WriteAllText(PathOf(damaged), "what?");

        Assert.Equal([3, 5], OwnTracks.Load(4).Select(obstacle => obstacle.obsID));
    }

    /// <summary>The number of points stands in the file beside the points.</summary>
    [Theory]
    [InlineData(-1)]
    [InlineData(1)]
    [InlineData(int.MaxValue)]
    public void A_damaged_number_of_points_takes_no_memory(int count)
    {
        const int points = 77;
        void Damage(string file)
        {
            var bytes = File.ReadAllBytes(PathOf(file));
            BitConverter.TryWriteBytes(bytes.AsSpan(bytes.AsSpan().IndexOf(BitConverter.GetBytes(points))), count);
            File.WriteAllBytes(PathOf(file), bytes);
        }
        ObstacleData[] track = [new() { coordinates = [.. new Vector2[points]] }];
        OwnTracks.Save(3, track);
        OwnTracks.Keep(4, track);
        Damage("customLevel3json0");
        Damage("customLevel.draft4");

        var before = GC.GetAllocatedBytesForCurrentThread();
        Assert.Empty(OwnTracks.Load(3));
        Assert.Empty(OwnTracks.Unfinished(4));
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 1 << 24);
    }

    [Theory]
    [InlineData(1, "1 2 0 1 2 0")]
    [InlineData(2, "1 2 1 0 1 2")]
    [InlineData(0, "1 2 2 2 2 2")]
    public void An_obstacle_follows_its_path_in_its_own_way(int mode, string expected)
    {
        Scenes.Register("Trial", scene => scene.World.Children.Add(ObstacleCatalogue.Build([new()
        {
            isMovement = true, movementMode = mode, movementSpeed = 1, movementPause = 0, coordinates = [new(0, 0), new(1, 0), new(2, 0)],
        }])));
        Game.Begin(folder.Path, "Trial");
        Races.Track.Run(0.02f);
        var obstacle = Scenes.Current.Find<Obstacle>()!.Node;
        List<int> passed = [];
        for (var step = 0; passed.Count < 6 && step < 400; step++)
        {
            Races.Track.Run(0.02f);
            var near = (int)MathF.Round(obstacle.At.X);
            if (Math.Abs(obstacle.At.X - near) < 0.001f && (passed.LastOrDefault() != near || mode == 0 && step > 100))
                passed.Add(near);
        }

        Assert.Equal(expected, string.Join(' ', passed));
    }
}
