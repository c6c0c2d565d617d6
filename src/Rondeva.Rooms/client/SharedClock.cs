namespace Rondeva.Rooms;

/// <summary>The service's clock, as a player's game reads it: the answer that came back soonest tells it best.</summary>
sealed class SharedClock
{
    double asked = double.NegativeInfinity;
    double bestTrip = double.PositiveInfinity;
    double ahead;
    double shown = double.NegativeInfinity;

    /// <summary>Since when the last question, or those before it, have no answer.</summary>
    double? waitsSince;

    /// <summary>
    /// Whoever had the service's address before it can go on talking in its name, and the player would never come to it. But what the player asks
    /// now goes to the service.
    /// </summary>
    public bool AsksInVain => Uptime.Now - waitsSince > 8;

    /// <summary>Seconds. Never goes backwards.</summary>
    public double Time => shown = Math.Max(shown, Uptime.Now + ahead);

    /// <summary>Often until the first good answer, then from time to time. On a slow line each answer takes its time: only the last question's counts.</summary>
    public bool MustAsk => Uptime.Now - asked > (waitsSince is not null ? 1.5 : bestTrip < 1 ? 2 : 0.2);

    public Message Ask()
    {
        waitsSince ??= Uptime.Now;
        return new(What.Time) { Asked = asked = Uptime.Now };
    }

    public void Hear(Message answer)
    {
        if (answer.Asked == asked)
            waitsSince = null;
        var trip = Uptime.Now - answer.Asked;
        if (trip <= bestTrip * 1.2)
            (bestTrip, ahead) = (Math.Min(trip, bestTrip), answer.Time + trip / 2 - Uptime.Now);
        else
            // A line that has become slower is believed again after a while.
            bestTrip *= 1.02;
    }
}
