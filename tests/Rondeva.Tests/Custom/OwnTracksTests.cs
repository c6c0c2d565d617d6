using System.Numerics;
using Rondeva.Engine;
using Rondeva.Race;
using Rondeva.Tracks;

namespace Rondeva.Tests.Custom;

public sealed class OwnTracksTests : IDisposable
{
    readonly TempFolder folder = new();
    readonly string before = UserFolders.Data;

    public OwnTracksTests() => UserFolders.Data = folder.Path;

    public void Dispose()
    {
        UserFolders.Data = before;
        folder.Dispose();
    }

    string PathOf(string file) => Path.Combine(folder.Path, file);

    static string Told(IEnumerable<ObstacleData> obstacles) => string.Join('\n', obstacles.Select(it => $"{it with { coordinates = [] }} {string.Join(' ', it.coordinates)}"));

    static ObstacleData Random(Random chance)
    {
        float Between(float from, float to) => from + (to - from) * chance.NextSingle();
        Vector2 Place() => new(Between(-2.5f, 2.5f), Between(-15.5f, 1.25f));
        var place = Place();
        return new()
        {
            obsID = chance.Next(ObstacleCatalogue.All.Count), position = place, rotation = Between(-179, 180), scale = new(Between(0.3f, 2) * (chance.Next(2) * 2 - 1), Between(0.3f, 2)),
            isVelocity = chance.Next(6) == 0, velocityHor = Between(-5, 5), velocityVer = Between(0, 10), isKiller = chance.Next(12) == 0,
            isRotation = chance.Next(4) == 0, rotationMode = chance.Next(1, 4), rotationSpeed = Between(0.2f, 12), rotationTime = Between(0.1f, 10), rotationPause = Between(0, 5),
            isMovement = chance.Next(4) == 0, movementMode = chance.Next(1, 3), movementSpeed = Between(0.2f, 6), movementPause = Between(0, 5),
            coordinates = [place, .. Enumerable.Range(0, chance.Next(4)).Select(_ => Place())],
        };
    }

    [Fact]
    public void Any_track_is_read_back_as_it_was_saved_and_can_be_raced_on()
    {
        var chance = new Random(5);
        for (var track = 0; track < 200; track++)
        {
            List<ObstacleData> saved = [.. Enumerable.Range(0, chance.Next(60)).Select(_ => Random(chance))];
            OwnTracks.Save(3, saved);
            Assert.Equal(Told(saved), Told(OwnTracks.Load(3)));
            if (track % 20 != 0)
                continue;
            Game.Begin(folder.Path);
            Settings.Set("eliminationLevel1_1", 1003);
            Settings.Set("countdownTime", 1);
            Scenes.Load("Elimination");
            Races.Track.Run(12);
            Assert.True(Scenes.Current.FindAll<MarbleScript>().Count == 120 && Races.Track.Running.Front < -2, $"track {track} holds all marbles");
            Game.End();
        }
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
        Game.End();

        Assert.Equal(expected, string.Join(' ', passed));
    }
}
