namespace Rondeva.Rooms;

/// <summary>The service's clock, as a player's game reads it: the answer that came back soonest tells it best.</summary>
sealed class SharedClock
{
    double asked = double.NegativeInfinity;
    double bestTrip = double.PositiveInfinity;
    double ahead = double.NegativeInfinity;
    double shown = double.NegativeInfinity;

    /// <summary>Seconds. Never goes backwards. Endlessly long ago until the first answer.</summary>
    public double Time => shown = Math.Max(shown, Uptime.Now + ahead);

    /// <summary>Often until the first good answer, then from time to time.</summary>
    public bool MustAsk => Uptime.Now - asked > (bestTrip < 1 ? 2 : 0.2);

    public Message Ask() => new(What.Time) { Asked = asked = Uptime.Now };

    public void Hear(Message answer)
    {
        var trip = Uptime.Now - answer.Asked;
        if (trip <= bestTrip * 1.2)
            (bestTrip, ahead) = (Math.Min(trip, bestTrip), answer.Time + trip / 2 - Uptime.Now);
        else
            // A line that has become slower is believed again after a while.
            bestTrip *= 1.02;
    }
}
