using Rondeva.Engine;
using Rondeva.Parts;

namespace Rondeva.Modes;

public static class BeatScene
{
    public static void Build(Scene scene, Setup setup) => Build(scene, new BeatCommand(setup, BeatArena.Standard), BeatArena.Standard);

    public static void Build(Scene scene, BeatCommand beat, BeatArena arena)
    {
        var scorers = beat.Setup.Field.Select(racer => new Scorer("ScoreMarblesText", () => beat.Goals[racer.Number])
        {
            Face = () => racer,
            IsOwn = beat.IsOwn(racer),
            IsIn = () => beat.Left.Contains(racer),
            IsShining = () => beat.IsShining(racer.Number),
        });
        scene.Camera.Reach = arena.Reach;
        scene.Camera.Put(arena.Middle);
        // In the middle the mana bar would hide thorns.
        PitchScreen.Build(scene, beat, beat.Banner,
            [PitchScreen.Clock(new(850, PitchScreen.Top), () => beat.Time, beat.Length, () => beat.IsOvertime), .. ScoreRow.Of([.. scorers])], -500);
    }
}
