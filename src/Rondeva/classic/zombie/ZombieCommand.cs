using System.Numerics;
using Rondeva.Engine;
using Rondeva.Race;
using Rondeva.Tracks;

namespace Rondeva.Classic.Zombie;

/// <summary>
/// Zombies follow the field down the track. Whoever they touch becomes one of them, and once one takes the finish,
/// nobody else gets through. Who has lived through the last race has won.
/// </summary>
public sealed class ZombieCommand(Setup setup) : RaceDriver(setup)
{
    static readonly Colour green = new(110, 210, 80);

    /// <summary>Where the zombies come in.</summary>
    static readonly Vector2[] graves = [new(0.869f, 4.31f), new(-1.42f, 2.97f), new(-1.165f, 2.97f)];

    /// <summary>The skins of all zombies, by their marbles.</summary>
    readonly Dictionary<MarbleScript, int> zombies = [];

    /// <summary>Skins of those who were infected. They may come back in every further race.</summary>
    readonly List<int> infected = [];

    readonly List<Node> risen = [];
    int race;
    float hold;
    bool isOver;

    bool IsLastRace => race >= Setup.Rule;

    /// <summary>Seconds until the zombies come, 0 once they are there.</summary>
    public float Hold => Math.Max(0, hold);

    public int Infected => Runners.Count(zombies.ContainsKey);

    public override void Started()
    {
        base.Started();
        Clear(Setup.Field.Count);
        StartRace(Setup.Field);
        Await();
    }

    /// <summary>The more are lost, the longer the zombies wait, and twice so if the lost ones come back: otherwise nobody would live through the last races.</summary>
    void Await()
    {
        var lost = 1 - (float)Places / Setup.Field.Count;
        hold = Scene.Find<Starter>()!.Remaining + Holds.Draw(Tracks[0], Places) * (1 + lost * (Setup.HasMoreZombies ? 2 : 1));
    }

    void Clear(int living)
    {
        race++;
        Places = living;
        isOver = false;
        zombies.Clear();
        foreach (var zombie in risen)
            zombie.Remove();
        risen.Clear();
    }

    public override void Step()
    {
        if (hold > 0 && (hold -= Clock.StepLength) <= 0)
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
        zombies[marble] = skin;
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
        if (!zombies.ContainsKey(marble))
        {
            base.Touched(marble, other);
            // Who is through is through.
            if (marble.Place == 0 && other.Get<MarbleScript>() is { } zombie && zombies.TryGetValue(zombie, out var skin))
                Infect(marble, skin);
        }
        else if (other.Name != "finish(Clone)")
            base.Touched(marble, other);
        else if (Through < Places)
        {
            // The zombies have taken the finish: nobody else gets through.
            Places = Through;
            other.Parts.Add(new Form(Polygon.Box(2 * Walls.Inner, 0.5f, new(0, 0.25f))) { Colour = green.Fade(0.75f), Layer = 3 });
            Burst.At(other.At, green, 2, 9);
        }
    }

    void Infect(MarbleScript marble, int skin)
    {
        Turn(marble, skin);
        Burst.At(marble.Node.At, green, 0.3f, 1.4f);
        Places--;
        if (marble.Number != Own)
            infected.Add(skin);
        else if (!IsWatched)
            Lose("You were infected!", Places, Places > 0);
    }

    protected override bool MayFinish(MarbleScript marble) => !zombies.ContainsKey(marble);

    protected override string Result => Alive(Through);

    static string Alive(int living) => $"Alive marbles: {living}";

    void Lose(string how, int living, bool othersGoOn) =>
        Show(new(Mode.Verdict.Out, othersGoOn ? [WatchOn, Menu] : [Menu]) { Face = Runner(Own)!.Racer, Note = othersGoOn ? how : $"{how}\n{Alive(living)}" });

    protected override void EndRace()
    {
        isOver = true;
        if (IsWatched && Through > 0 && !IsLastRace)
            NextStageClick();
        else if (IsWatched)
            Show(new(Alive(Through), Menu)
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
            Show(new("You advanced to the next stage", WaysOn) { Face = Runner(Own)!.Racer, Note = Alive(Through) });
    }

    public override void NextStageClick()
    {
        Clear(Through);
        base.NextStageClick();
        Await();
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
