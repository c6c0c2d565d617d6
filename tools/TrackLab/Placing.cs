using Rondeva.Engine;
using Rondeva.Race;
using Rondeva.Tracks;

namespace Rondeva.TrackLab;

/// <summary>How often a player comes in among the first three of fifteen: without a nudge, with wild ones, with sensible ones.</summary>
static class Placing
{
    const int Marbles = 15, Winners = 3;
    const float Reaction = 0.15f, ClearGain = 0.35f, Patience = 60;

    public static void Head() => Console.WriteLine("   # name                    none  random  sensible  nudges   a race lasts");

    /// <param name="onlySensible">Without the other two, which take most of the time.</param>
    public static void Run(int track, int races, int seed, bool onlySensible)
    {
        var practice = new Practice(track, 30);
        var times = 0f;
        var nudges = 0;
        int Share(Func<Node, (string, float)> choose)
        {
            var won = 0;
            (times, nudges) = (0, 0);
            for (var race = 0; race < races; race++)
            {
                Field.Open([track], Marbles, seed + race, isSteered: true);
                won += Race(choose, ref nudges) ? 1 : 0;
                times += Field.Time / races;
            }
            return 100 * won / races;
        }
        var none = onlySensible ? 0 : Share(_ => ("", 0));
        var random = onlySensible ? 0 : Share(_ => Chance.Int(0, 25) == 0 ? (Chance.Pick(Practice.Directions), 9) : ("", 0));
        var sensible = Share(practice.Best);
        Console.WriteLine($"{track,4} {TrackLibrary.NameOf(track),-22} {none,4} %  {random,4} %    {sensible,4} % {(float)nudges / races,7:0.0} {times,8:0.0} s");
    }

    static bool Race(Func<Node, (string Direction, float Gain)> choose, ref int nudges)
    {
        var player = Field.Laps[0];
        var (planned, at) = ("", 0f);
        while (Field.Time < Patience)
        {
            Field.Step();
            if (player.Finished is not null)
                return Field.Laps.Count(lap => lap.Finished is not null) <= Winners;
            if (Field.Laps.Count(lap => lap.Finished is not null) >= Winners)
                return false;
            var swipes = player.Node.Get<MoveOnSwipe>()!;
            if (planned != "" && Field.Time >= at)
            {
                swipes.Swiped(planned);
                (planned, nudges) = ("", nudges + 1);
            }
            else if (planned == "" && Field.Time > 0.3f && swipes.manaAmount >= MoveOnSwipe.manaMax && choose(player.Node) is (not "", > ClearGain) choice)
                (planned, at) = (choice.Direction, Field.Time + Reaction);
        }
        return false;
    }
}
