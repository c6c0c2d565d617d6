using System.Numerics;
using Rondeva.Engine;
using Rondeva.Race;
using Rondeva.Tracks;

namespace Rondeva.Classic.Zombie;

/// <summary>
/// Zombies follow the field down the track. Whoever they touch becomes one of them, and once one takes the finish,
/// nobody else gets through. Who has lived through the last race has won.
/// </summary>
public sealed class ZombieCommand(Setup setup) : StagedRace(setup)
{
    static readonly Colour green = new(110, 210, 80);

    /// <summary>Where the zombies come in.</summary>
    static readonly Vector2[] graves = [new(0.869f, 4.31f), new(-1.42f, 2.97f), new(-1.165f, 2.97f)];

    /// <summary>The part of a field that zombies are after in its first race.</summary>
    const float Share = 0.38f;

    /// <summary>Skins of those who were infected. They may come back in every further race.</summary>
    readonly List<int> infected = [];

    readonly List<Node> risen = [];
    int started;
    float delay;
    bool isOver;

    public override int Laps => Setup.Rule;

    bool IsLastRace => Lap >= Laps;

    /// <summary>Seconds until the zombies come, 0 once they are there.</summary>
    public float Delay => Math.Max(0, delay);

    /// <summary>How many were caught in this race.</summary>
    public int Infected { get; private set; }

    /// <summary>How many they are after in this race. The fewer are left of the whole field, the fewer of those.</summary>
    int Prey => (int)MathF.Round(Share * started * started / Setup.Field.Count);

    /// <summary>How many they still want.</summary>
    public int Appetite => Prey - Infected;

    /// <summary>1 before the first bite, 0 when they have had enough.</summary>
    public float Hunger => Appetite <= 0 ? 0 : (float)Appetite / Prey;

    public override void Started()
    {
        base.Started();
        Clear(Setup.Field.Count);
        StartRace(Setup.Field);
        Await();
    }

    /// <summary>They come when the last marble of the largest field has left the gate.</summary>
    void Await() => delay = Scene.Find<Starter>()!.Remaining + Chance.Float(1.8f, 2.3f);

    void Clear(int living)
    {
        Wanted = started = living;
        isOver = false;
        Infected = 0;
        foreach (var zombie in risen)
            zombie.Remove();
        risen.Clear();
    }

    public override void Step()
    {
        if (delay > 0 && (delay -= Clock.StepLength) <= 0)
            Release();
        base.Step();
    }

    void Release()
    {
        foreach (var (skin, grave) in Setup.Zombies.Zip(graves))
            Rise(skin, grave);
        // They come from one place, and push each other apart.
        if (Setup.HasMoreZombies)
            foreach (var skin in infected)
                Rise(skin, graves[0]);
        Burst.At(Venue.Gate.Centre, green, 1, 6);
    }

    void Rise(int skin, Vector2 at)
    {
        var zombie = MarbleScript.New(new(0, Looks.Plain, Looks.NoEyes, green), hasTrail: Setup.HasTrails);
        zombie.Name = "Zombie";
        zombie.At = at;
        Scene.World.Children.Add(zombie);
        risen.Add(zombie);
        Turn(zombie.Get<MarbleScript>()!, skin);
    }

    void Turn(MarbleScript marble, int skin)
    {
        var hunter = new Hunter(this, skin);
        marble.Node.Parts.Add(hunter);
        marble.Node.Parts.Add(new Wings(hunter) { Layer = 9 });
        // The player shakes only the living.
        marble.Node.Tag = "Zombie";
        var look = marble.Node.Get<Sprite>()!;
        look.Picture = Pictures.Find(Zombies.PictureOf(skin));
        look.Size *= 1.2f;
        marble.Node.Get<Trail>()?.Colour = green;
        // The glow is seen before the zombie is.
        marble.Node.Parts.Add(new Sprite { Picture = Pictures.Find("ui_glow"), Size = new(1.1f), Tint = green, Layer = 8 });
    }

    public override void Touched(MarbleScript marble, Node other)
    {
        if (!IsZombie(marble))
        {
            base.Touched(marble, other);
            // Who is through is through.
            if (marble.Place == 0 && other.Get<Hunter>() is { } zombie)
            {
                Infect(marble, zombie.Skin);
                zombie.Bite();
                marble.Node.Get<Hunter>()!.Bite();
            }
        }
        else if (other.Tag != "Finish")
            base.Touched(marble, other);
        else if (Through < Wanted)
        {
            // The zombies have taken the finish: nobody else gets through.
            Wanted = Through;
            other.Parts.Add(new Form(Polygon.Box(2 * Walls.Inner, 0.5f, new(0, 0.25f))) { Colour = green.Fade(0.75f), Layer = 3 });
            Burst.At(other.At, green, 2, 9);
        }
    }

    void Infect(MarbleScript marble, int skin)
    {
        Turn(marble, skin);
        Burst.At(marble.Node.At, green, 0.3f, 1.4f);
        Wanted--;
        Infected++;
        if (marble.Number != Own)
            infected.Add(skin);
        else if (!IsWatched)
            Lose("You were infected!", Wanted, Wanted > 0);
    }

    /// <summary>All the living get through, so no place is the last.</summary>
    public override int? LastPlaces => null;

    protected override bool MayFinish(MarbleScript marble) => !IsZombie(marble);

    static bool IsZombie(MarbleScript marble) => marble.Node.Get<Hunter>() is not null;

    /// <summary>Whether the marble can still be caught.</summary>
    public static bool IsAlive(MarbleScript marble) => marble.Place == 0 && !IsZombie(marble);

    protected override string Result => Alive(Through);

    static string Alive(int living) => $"Alive marbles: {living}";

    void Lose(string how, int living, bool othersGoOn) =>
        Lose(othersGoOn ? how : $"{how}\n{Alive(living)}", othersGoOn);

    protected override void EndRace()
    {
        isOver = true;
        if (IsWatched && Through > 0 && !IsLastRace)
            NextStageClick();
        else if (IsWatched)
            End(new(Alive(Through))
            {
                Winner = Winner?.Racer,
                Mates = [.. Runners.Where(runner => runner.Place > 1).OrderBy(runner => runner.Place).Select(runner => runner.Racer)],
                IsMerry = Through > 0,
            });
        else if (OwnPlace == 0)
            Lose("The zombies took the finish!", Through, Through > 0 && !IsLastRace);
        else if (IsLastRace)
            Decide(true, Runner(Own)!.Racer);
        else
            Advance("You advanced to the next stage", Alive(Through));
    }

    public override void NextStageClick()
    {
        Clear(Through);
        base.NextStageClick();
        Await();
    }

    /// <summary>Everybody goes to the own place, where the player is the furthest from most of the infected.</summary>
    public override void RestartClick()
    {
        base.RestartClick();
        foreach (var runner in Runners.Where(runner => runner.Place == 0))
            runner.Node.At = Grid[SeatOf(runner.Racer)];
    }

    /// <summary>Those who still run are seen to the end of their race.</summary>
    public override void ContinueWatchingClick()
    {
        GiveUp();
        if (isOver)
            NextStageClick();
        else
            Controls.GoOn();
    }
}
