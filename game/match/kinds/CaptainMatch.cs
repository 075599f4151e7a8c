namespace Vantrel.Game;

/// <summary>
/// A five-over match that is played in this program, with the manager as captain. <see cref="MatchClient"/> takes its events one by one, shows
/// each, and answers it; a ball enters the cards in between, at the moment in which everybody sees what it brings. The match is kept until its
/// result is at the server, and whoever leaves it has lost it.
/// </summary>
public class CaptainMatch
{
    /// <summary>Seconds for a ball that the manager doesn't want to see.</summary>
    const double Counted = .08;

    /// <summary>So few balls are over before he has read whether he wants to play them.</summary>
    const int SoonPlayed = 3;

    readonly KeptMatch kept;
    bool isEndOffered;

    /// <summary>What was open when the end was offered.</summary>
    StarAim? star;

    public CaptainMatch(MatchClient client)
    {
        Client = client;
        kept = client.Game.Matches.Keep((ToMatchScene)client.Way, client.MatchData);
        Captained = new(client.MatchData) { Fielders = () => client.Places, FieldedBy = () => client.FieldedBy };
    }

    protected MatchClient Client { get; }

    protected Match Match => Client.Match;

    /// <summary>What brings a match with its players; null when there is no such kind of match.</summary>
    public static Address<MatchViewPage>? Data(ToMatchScene way) => way.MatchSimulationType switch
    {
        ToMatchScene.ByOvers => ApiHelper.GetF5CaptainModeSimulationData(way.Id),
        ToMatchScene.ByBalls => ApiHelper.GetF5CaptainModeSimulationData(way.Id, isAimed: true),
        ToMatchScene.WarmUp => ApiHelper.GetLocalSimulationData(),
        _ => null,
    };

    /// <summary>The match that has come, by its kind.</summary>
    public static CaptainMatch Of(MatchClient client) => client.Match.Type switch
    {
        Match.Roulette => new RouletteMatch(client),
        Match.Aimed => new AimedMatch(client),
        Match.Chase => new ChaseMatch(client),
        _ => new CaptainMatch(client),
    };

    public CaptainedMatch Captained { get; }

    /// <summary>The manager comes back into the middle of it, and nobody is introduced any more.</summary>
    public bool IsUnderWay => kept.Answered.Count > 0;

    /// <summary>The teams have been introduced. What has been played before the manager came is on the cards when this is done.</summary>
    public virtual void Start()
    {
        foreach (var (i, answer) in kept.Answered.Index())
            if (Captained.Follow(answer) is { } step && kept.WordsOf(i) is not "" and var words) step.Commentary = words;
    }

    /// <summary>The next event, or null while there is none yet.</summary>
    public virtual MatchEvent? TakeEvent() => Captained.TakeEvent();

    /// <summary>The manager leaves what comes to his players, and doesn't want to see it: nothing is celebrated until he watches again.</summary>
    public bool Skips { get; protected set; }

    /// <summary>Nobody is introduced, and no over is summed up: there are too many.</summary>
    public virtual bool IsBrief => Skips;

    /// <summary>Whether the manager is asked this in such a match; otherwise the question gets what it proposes.</summary>
    public virtual bool Asks(MatchEvent question) => !Skips;

    /// <summary>Whether the manager's team can play more or less boldly.</summary>
    public virtual bool HasTactics => true;

    /// <summary>How fast an innings is shown that begins now; null: as fast as the one before.</summary>
    public virtual float? UsualSpeed => null;

    /// <summary>How boldly the opponent sets his field, as in <see cref="Aggression"/>.</summary>
    public virtual int OthersField => Match.GetCurrentInnings().PowerplayStart ? Aggression.Aggressive : Aggression.Neutral;

    /// <summary>Shows a ball until all are ready for the next.</summary>
    /// <param name="seen">Called when everybody sees what it brings.</param>
    /// <returns>What the manager had to do with it, if anything.</returns>
    public virtual async Task<Bundle?> Play(MatchEvent ball, Action seen)
    {
        if (Skips)
        {
            Captained.Settle(ball, null);
            await Client.Page.Screen!.Time.Seconds(Counted);
            seen();
            return null;
        }
        var decision = ball.Runs == BallOutcome.Roulette ? await Client.Ask(ball) : null;
        Captained.Settle(ball, decision);
        await Client.PlayOnGround(ball, seen);
        // he may have played on for a star alone
        if (Match is { IsDecided: true, BallsLeft: > SoonPlayed } && (!isEndOffered || star != null && Match.OpenStar == null)) await OfferEnd(ball);
        return decision;
    }

    /// <summary>Nobody has to play balls that decide nothing.</summary>
    async Task OfferEnd(MatchEvent ball)
    {
        (isEndOffered, star) = (true, Match.OpenStar);
        var panel = new DecidedPanel(Client, ball);
        await Client.Raise(panel);
        Skips = panel.Skips;
        if (Skips) Captained.Wheel?.IsAutoModeEnabled = true;
    }

    /// <summary>The manager sees from now on what his decision brings, and can't take it back.</summary>
    public void Commit(Bundle decision) => kept.Expect(Captained.Note(decision));

    /// <summary>An event has been shown, and the manager may have decided something.</summary>
    public void Answer(MatchEvent matchEvent, Bundle? decision) => kept.Add(Captained.Answer(matchEvent, decision), matchEvent.Commentary);

    /// <summary>Between the innings: what the side that bats now has to make, and for who comes at half time, what that asks of his side.</summary>
    public virtual async Task TellTarget()
    {
        await Client.TellTarget();
        if (Match.WorldTourFirstInningsData is { HasSeenCurrentMatchVessi: false, WorldTourTeamNumber: var team })
            await Client.Explain(MatchLessons.HalfTime(team, Client.Opponent.Name, Match.FirstInnings.TotalRuns), (MatchView)Client.Page);
    }

    /// <summary>He has left before the end.</summary>
    public void GiveUp() => Client.Game.Matches.GiveUp(kept);

    /// <summary>
    /// The last event has been shown. The server answers the report with the summary. Without it, because there is no server or it can't be
    /// reached, the match tells its result itself.
    /// </summary>
    /// <param name="celebration">Of the result, which is just being shown.</param>
    public async Task End(Wait celebration)
    {
        var game = Client.Game;
        var answer = game.Server.SignedIn ? game.Matches.SendResult(game.Matches.KeepResult(Client.MatchData, kept.Answered))
            : Task.FromResult<MatchSummaryData?>(null);
        kept.Forget();
        await celebration;
        if (!answer.IsCompleted) Client.Say("Your result is on its way to the server …");
        var summary = await answer;
        if (summary != null)
        {
            if (Client.Accepts(summary)) Client.ShowSummary(summary);
            else Client.GoBackToPages();
            return;
        }
        if (game.Server.SignedIn)
            game.Dialogs.ShowToast("The server can't be reached. Your result is safe here, and will be sent as soon as it can.");
        await Client.Ask(Match.Events[^1]);
        Client.GoBackToPages();
    }
}
