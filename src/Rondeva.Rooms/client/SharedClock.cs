namespace Rondeva.Rooms;

/// <summary>The service's clock, as a player's game reads it: the answer that came back soonest tells it best.</summary>
sealed class SharedClock
{
    double asked = double.NegativeInfinity;
    double bestTrip = double.PositiveInfinity;
    double ahead;
    double shown = double.NegativeInfinity;

    /// <summary>When the questions were asked that came after the last one with an answer.</summary>
    readonly Queue<double> open = new();

    /// <summary>
    /// Whoever had the service's address before it can go on talking in its name, and the player would never come to it. But what the player asks
    /// now goes to the service.
    /// </summary>
    public bool AsksInVain => open.TryPeek(out var first) && Uptime.Now - first > 8;

    /// <summary>Seconds. Never goes backwards.</summary>
    public double Time => shown = Math.Max(shown, Uptime.Now + ahead);

    /// <summary>Often until the first good answer, then from time to time.</summary>
    public bool MustAsk => Uptime.Now - asked > (open.Count > 0 ? 1.5 : bestTrip < 1 ? 2 : 0.2);

    public Message Ask()
    {
        open.Enqueue(asked = Uptime.Now);
        // In a race nobody looks whether there are answers.
        if (open.Count > 10)
            open.Dequeue();
        return new(What.Time) { Asked = asked };
    }

    public void Hear(Message answer)
    {
        // An answer on a slow line may come after the next question. Whoever has never heard one can't repeat it.
        if (open.Contains(answer.Asked))
            while (open.Dequeue() != answer.Asked) ;
        var trip = Uptime.Now - answer.Asked;
        if (trip <= bestTrip * 1.2)
            (bestTrip, ahead) = (Math.Min(trip, bestTrip), answer.Time + trip / 2 - Uptime.Now);
        else
            // A line that has become slower is believed again after a while.
            bestTrip *= 1.02;
    }
}
