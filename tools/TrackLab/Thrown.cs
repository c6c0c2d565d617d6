using System.Numerics;
using Rondeva.Engine;
using Rondeva.Modes;
using Rondeva.Race;
using Rondeva.Tracks;

namespace Rondeva;

/// <summary>
/// Tracks as the wildest player builds them: obstacles thrown on at random, with random animations. Each must be read
/// back as it was saved, and a race over it must always come to an end.
/// </summary>
static class Thrown
{
    const int Slot = 3, Marbles = 120;

    /// <summary>So many seconds without a marble coming through, and a player does something about it.</summary>
    const float Patience = 20;

    /// <summary>So often a player tries in vain before chance has to decide. Nobody watches one for longer than this.</summary>
    const int Tries = 8;
    const float Longest = 240;

    /// <param name="Helped">How often the marbles had to be shaken, or the own one nudged.</param>
    /// <param name="End">What ended the race.</param>
    /// <param name="Step">Milliseconds that a step took.</param>
    public sealed record Result(int Obstacles, float Seconds, int Helped, string End, double Step);

    /// <summary>With up to 60 obstacles, or as many as are asked for.</summary>
    /// <param name="forms">Only so many of the catalogue, for a track that stays the same when others come.</param>
    public static List<ObstacleData> Track(int seed, int? obstacles = null, int? forms = null)
    {
        var chance = new Random(seed);
        return [.. Enumerable.Range(0, obstacles ?? chance.Next(61)).Select(_ => Obstacle(chance, forms ?? ObstacleCatalogue.All.Count))];
    }

    static ObstacleData Obstacle(Random chance, int forms)
    {
        float Between(float from, float to) => from + (to - from) * chance.NextSingle();
        float In((float From, float To) range) => Between(range.From, range.To);
        Vector2 Spot() => new(In((ObstacleData.Lowest.X, ObstacleData.Highest.X)), In((ObstacleData.Lowest.Y, ObstacleData.Highest.Y)));
        var at = Spot();
        return new()
        {
            obsID = chance.Next(forms), position = at, rotation = Between(-179, 180), scale = new(Between(0.3f, 2) * (chance.Next(2) * 2 - 1), Between(0.3f, 2)),
            isVelocity = chance.Next(6) == 0, velocityHor = In(ObstacleData.HorizontalPush), velocityVer = In(ObstacleData.VerticalPush), isKiller = chance.Next(12) == 0,
            isRotation = chance.Next(4) == 0, rotationMode = chance.Next(1, 4), rotationSpeed = In(ObstacleData.TurnSpeed), rotationTime = In(ObstacleData.TurnTime),
            rotationPause = In(ObstacleData.Pause),
            isMovement = chance.Next(4) == 0, movementMode = chance.Next(1, 3), movementSpeed = In(ObstacleData.Speed), movementPause = In(ObstacleData.Pause),
            coordinates = [at, .. Enumerable.Range(0, chance.Next(4)).Select(_ => Spot())],
        };
    }

    static string Told(IEnumerable<ObstacleData> obstacles) => string.Join('\n', obstacles.Select(it => $"{it with { coordinates = [] }} {string.Join(' ', it.coordinates)}"));

    public static bool IsReadBack(List<ObstacleData> track)
    {
        OwnTracks.Save(Slot, track);
        return Told(track) == Told(OwnTracks.Load(Slot));
    }

    /// <summary>A race over the track that was saved last.</summary>
    public static void Build(Scene scene, bool isWatched) => RaceScreen.Build(scene, new EliminationCommand(new(Mode.Elimination)
    {
        Field = [.. Enumerable.Range(1, Marbles).Select(number => new Racer(number, Looks.Plain, Looks.NoEyes, Colour.White))],
        Marbles = Marbles, Rule = 10, Levels = [[Playlist.Customs.NumberOf(Slot)]], IsWatched = isWatched, HasTrails = false, Theme = Theme.Of(1),
    }));

    /// <summary>Lets it run to its end, with a marble of the player's own or without.</summary>
    public static Result Race(int seed, bool isWatched)
    {
        Chance.Seed(seed);
        Scenes.Register("Thrown", scene => Build(scene, isWatched));
        Scenes.Load("Thrown");
        Game.Frame(Clock.StepLength);
        var race = Scenes.Current.Find<StagedRace>()!;
        var (time, waited, through, helped, inVain, steps) = (0f, 0f, 0, 0, 0, 0);
        var began = Environment.CpuUsage.UserTime;
        Result Ended(string how) => new(ObstacleCount(), time, helped, how, (Environment.CpuUsage.UserTime - began).TotalMilliseconds / steps);
        while (true)
        {
            Game.Frame(Clock.StepLength);
            (time, waited, steps) = (time + Clock.StepLength, waited + Clock.StepLength, steps + 1);
            if (race.Runners.Any(runner => !float.IsFinite(runner.Node.At.X + runner.Node.At.Y)))
                return Ended("a marble is nowhere");
            if (race.Controls.View != View.Race)
                return Ended("all through");
            if (race.Through > through)
                (through, waited, inVain) = (race.Through, 0, 0);
            if (waited < Patience && time < Longest)
                continue;
            waited = Patience - 2;
            if ((++inVain <= Tries || !race.CanFree) && time < Longest)
            {
                helped++;
                Help(race);
            }
            else if (!race.CanFree)
                return Ended("still racing");
            else
            {
                race.RandomClick();
                return Ended("chance");
            }
        }
    }

    static int ObstacleCount() => Scenes.Current.FindAll<Obstacle>().Count;

    /// <summary>With the pointer, as a player would.</summary>
    static void Help(StagedRace race)
    {
        void Drag(Vector2 way)
        {
            Pointer.Report(default, true);
            Game.Frame(Clock.StepLength);
            Pointer.Report(way, false);
            Game.Frame(Clock.StepLength);
        }
        if (!race.CanFree)
            Drag(new(Chance.Int(-1, 2) * 300, Chance.Int(0, 2) * 600 - 300));
        else
        {
            Drag(default);
            Drag(default);
        }
    }
}
