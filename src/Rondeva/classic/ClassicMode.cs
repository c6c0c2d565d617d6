namespace Rondeva.Classic;

public enum Kind
{
    Levels,
    Elimination,
    Battle,
    Teams,
    Beat,
    Multiply,
    Tournament,
    Zombie,
    League,
    Duels,
}

/// <summary>A way to race in the classic game.</summary>
public sealed class ClassicMode(Edition edition, Kind kind, string name, string scene) : Mode(100 + (int)kind, name, edition.Scene + scene)
{
    public Edition Edition => edition;

    public Kind Kind => kind;

    public override string Picture => "mode_" + kind.ToString().ToLowerInvariant();

    /// <summary>Zombies let go in each race.</summary>
    public Option? Zombies { get; init; }

    /// <summary>Counts the games won, in both editions together. None for the levels, which have medals.</summary>
    public string? WinsKey { get; init; }

    /// <summary>Where the best scores are kept.</summary>
    public required string Board { get; init; }

    /// <summary>Races run on tracks of the pool; two modes have an arena of their own.</summary>
    public bool HasTracks { get; init; } = true;

    /// <summary>A level has its own track. Any other race draws one from the pool.</summary>
    public override IReadOnlyList<int[]> Levels => kind == Kind.Levels ? [[TrackPool.Level(Rule)]] : HasTracks ? TrackPool.Levels : [];

    public override bool IsTimed => kind == Kind.Beat;

    public override int Fielded => kind switch { Kind.Levels => 15, Kind.Duels => Marbles + 1, Kind.Tournament => Marbles * 4, _ => Marbles };

    public override IEnumerable<Racer> Field => kind switch
    {
        // In a level the opponents are drawn anew each time. All look different, and the first skin is left to newcomers.
        Kind.Levels => DrawField(),
        // Countries have flags, not colours: there the player has chosen one for everybody's tiles.
        Kind.Multiply when !edition.HasColours => base.Field.Select(racer => racer with { Trail = Tiles.Of(racer.Number) }),
        _ => base.Field,
    };

    IEnumerable<Racer> DrawField()
    {
        var own = edition.Own.Racer;
        int[] skins = [.. from skin in Looks.All
                          where skin.Family == edition.Families[0] && skin.Number != own.Skin && skin.Number != edition.First
                          select skin.Number];
        Engine.Chance.Shuffle(skins);
        return skins.Take(Fielded - 1).Select((skin, i) => new Racer(i + 2, skin, Looks.NoEyes, Looks.TrailOf(skin))).Prepend(own);
    }

    public override bool IsClassic => true;

    /// <summary>Added up one by one: stored balances hold sums of just these amounts.</summary>
    public override float? Prize =>
        Rules.OfType<Choice>().SelectMany(choice => Enumerable.Repeat(choice.Price, choice.Option.Steps)).Aggregate(0f, (sum, step) => sum + step);

    /// <summary>Counts a won game, and keeps it as a best score.</summary>
    public override Action? CountWin => WinsKey is not { } key ? null : () =>
    {
        Engine.Settings.Set(key, Engine.Settings.GetInt(key) + 1);
        Engine.Leaderboard.Report(Board, Engine.Settings.GetInt(key));
    };
}
