using System.Numerics;
using Rondeva.Engine;
using Rondeva.Parts;

namespace Rondeva.Race;

/// <summary>Who rolls ahead, and as which one the player's marble does: for races in which nothing but the place counts.</summary>
public sealed class Chase : Control
{
    /// <summary>Places change all the time, and must still be read.</summary>
    const double Patience = 0.3;

    /// <summary>So far ahead another one must be to take the crown.</summary>
    const float Lead = 0.4f;

    readonly StagedRace race;
    MarbleScript? first;
    int place;
    double lookedAt;

    public Chase(StagedRace race)
    {
        this.race = race;
        var own = race.Setup.Field.FirstOrDefault(racer => racer.Number == race.Mode.Steered);
        Parts.Add(new ScoreBar(
        [
            new("FirstPlace", () => 2) { Face = () => first?.Racer, Text = () => "#1", IsIn = () => IsRunning && (race.IsWatched || first!.Racer != own) },
            new("OwnPlace", () => 1)
            {
                Face = () => own, IsOwn = true, Text = () => $"#{place}", Colour = () => place > race.Wanted ? Look.Danger : null,
                IsIn = () => IsRunning && !race.IsWatched,
            },
        ]));
        this.Follows(_ => Watch());
    }

    bool IsRunning => race.IsOpen && first.Exists() && race.Controls.View is View.Race or View.Finish;

    public override void Draw(Painter painter)
    {
        // The crown is seen on the track too.
        if (!IsRunning || first!.Place > 0 || first.Node.Get<MoveOnSwipe>() is not null)
            return;
        var (at, unit) = Scene!.OnCanvas(first.Node.At);
        painter.Draw("crown", at + new Vector2(0, 0.2f * unit), new(0.22f * unit));
    }

    void Watch()
    {
        if (Clock.RealNow - lookedAt < Patience && first.Exists())
            return;
        lookedAt = Clock.RealNow;
        var ahead = race.Winner ?? race.Runners.MinBy(runner => runner.Node.At.Y);
        if (!first.Exists() || ahead is null || ahead.Place > 0 || ahead.Node.At.Y < first.Node.At.Y - Lead)
            first = ahead;
        // Whoever wears the crown is first, until another one has taken it.
        if (race.Runner(race.Mode.Steered) is { } own)
            place = first == own ? 1 : Math.Max(2, race.PlaceOf(own));
    }
}
