namespace Rondeva.Race;

/// <summary>Fewer and fewer marbles get through, until a last race with a single place left.</summary>
public abstract class StagedRace(Setup setup) : RaceDriver(setup)
{
    protected bool IsLastRace { get; private set; }

    /// <summary>So many may get through. With no more than the given number it is the last race.</summary>
    protected void Admit(int finishers, int last = 1) => (Places, IsLastRace) = (Math.Max(1, finishers), finishers <= last);

    public override void NextStageClick()
    {
        Admit(Places - Setup.Rule);
        base.NextStageClick();
    }
}
