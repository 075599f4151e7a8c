namespace Vantrel.Game;

/// <summary>
/// Where the events of a match come from, and what is special about its kind. The driver takes them one by one, shows each,
/// and answers it; a ball enters the cards in between, at the moment in which everybody sees what it brings.
/// </summary>
public abstract class MatchSource(MatchClient client)
{
    protected readonly MatchClient client = client;

    /// <summary>Null when there is no such kind of match.</summary>
    public static MatchSource? Of(MatchClient client) =>
        client.bundle.getBool("has_roulette_match", false) ? new RouletteMatch(client)
        : client.match_simulation_type == "LocalCaptMode" ? new CaptainMatch(client)
        : null;

    /// <summary>What brings the match with its players.</summary>
    public abstract Address Data(int match_id);

    /// <summary>The match is there, and its teams have been introduced.</summary>
    public abstract void Start();

    /// <summary>The last event has been taken.</summary>
    public abstract bool HasEnded { get; }

    /// <summary>The next event, or null while there is none yet.</summary>
    public abstract MatchEvent? TakeEvent();

    /// <summary>What decides the manager's own balls in place of the engine; none in most matches.</summary>
    public virtual RouletteWheel? Wheel => null;

    /// <summary>How fast an innings is shown that begins now; null: as fast as the one before.</summary>
    public virtual float? UsualSpeed => null;

    /// <summary>How boldly the opponent sets his field, as in <see cref="Aggression"/>.</summary>
    public virtual int OpponentsField => client.match.getCurrentInnings().powerplay_start ? Aggression.Aggressive : Aggression.Neutral;

    /// <summary>Makes sure what a ball brings, before it is shown.</summary>
    /// <param name="decision">What the manager had to do with it, if anything.</param>
    public virtual void Settle(MatchEvent ball, Bundle? decision) { }

    public abstract void Enter(MatchEvent ball);

    /// <summary>An event has been shown, and the manager may have decided something.</summary>
    public abstract void Answer(MatchEvent match_event, Bundle? decision);

    /// <summary>Whether the manager is asked this in such a match; otherwise the question gets what it proposes.</summary>
    public virtual bool Asks(MatchEvent question) => true;
}
