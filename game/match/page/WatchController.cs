namespace Vantrel.Game;

/// <summary>To a match that the server plays, or has played, ball by ball.</summary>
public abstract record ToWatch(int Id) : Way;

/// <summary>Shows what happens in a match event by event, as the server tells it.</summary>
public abstract class WatchController<TWay> : BaseController<LiveMatchView, TWay> where TWay : ToWatch
{
    protected const double BetweenLooks = .2;
    const double BetweenBalls = .4;

    /// <summary>Earlier words that somebody who joins can read.</summary>
    const int WordsBefore = 40;

    /// <summary>So often a server that has gone away in the middle of a match is asked for it.</summary>
    const int Patience = 60;

    readonly Queue<MatchEvent> coming = [];

    /// <summary>The events that have been told in all, by their numbers.</summary>
    readonly HashSet<long> known = [];
    PlayArea ground = null!;
    MatchBook? book;

    protected MatchViewPage Told { get; private set; } = new();

    /// <summary>As far as it has been seen.</summary>
    protected Match Match => Told.Match;

    protected bool IsOwn => Match.IsOf(Game.Manager.ClubId);

    protected MatchSpeed Speed { get; private set; } = null!;

    protected int Known => known.Count;

    /// <summary>The last event has been told.</summary>
    protected bool HasEnded { get; private set; }

    /// <summary>The server tells nothing by itself. It goes by the time, where others count events.</summary>
    protected bool IsAsked => Told.BallEventTime > 0;

    /// <summary>
    /// Where he was before he came to the match. Its own pages would only lead here again, and nobody goes back through the results of earlier ones.
    /// </summary>
    protected IEnumerable<Way> Before => Game.CameThrough.SkipWhile(way => way is ToMatch or IToResult);

    public override bool HasOwnMusic => true;

    public override float Head => View.Board.H + View.Overs.H;

    /// <summary>Joins the match, and sees to it that all events come.</summary>
    /// <returns>False: there is no such match.</returns>
    protected abstract Task<bool> Arrive();

    /// <summary>Asks for what a server may keep apart.</summary>
    protected virtual Task Complete(Match told) => Task.CompletedTask;

    /// <param name="waiting">So many balls have been told since.</param>
    protected abstract Task ShowNext(MatchEvent step, int waiting);

    /// <summary>The manager has had enough of it, or it can't be shown any more.</summary>
    protected abstract void Leave();

    /// <summary>He has seen all of it.</summary>
    protected abstract Task LeadOn();

    protected override void Start()
    {
        (ground, Speed) = (new(View.Ground, Game), new(View.Screen!.Time));
        View.Left = View.ExitButton.Pressed = Leave;
        View.MuteButton.SwitchesSound(Game, () => Game.Events.LogNewUser("MUTE_SOUND_CLICKED"));
        View.ScoreCards.Pressed = () =>
        {
            MatchLog.Pressed(Game, "SCORECARD");
            book = Show(new MatchBook(Match, Match.SecondInnings.Started ? MatchBookPart.SecondInnings : MatchBookPart.FirstInnings, Told)
            {
                CommentarySeen = () => MatchLog.Pressed(Game, "COMMENTARY"),
                GraphSeen = graph => MatchLog.Pressed(Game, graph),
            });
        };
        View.ShareButton.Pressed = () =>
        {
            MatchLog.Pressed(Game, "SHARE");
            Game.Images.ShareScreenshot("Live Match", Commentary.ToShare(Match));
        };
        View.Cards.Explain(() => Told, popup => Show(popup), leads: true);
        Game.Audio.RunMatchSound();
        Run(Watch);
    }

    protected override void Ended()
    {
        Speed.ResetTimeScale();
        Game.Audio.Sound.Ambience.Stop();
    }

    protected void GoOn(Way next)
    {
        WaysBack = [.. Before];
        Game.LeadOn(next);
    }

    async Task Watch()
    {
        if (!await Arrive())
        {
            Leave();
            return;
        }
        Game.Events.LogNewUser("LIVE_MATCH_VISITED");
        while (coming.Count > 0 || !HasEnded)
            if (!coming.TryDequeue(out var step)) await RealSeconds(BetweenLooks);
            else if (step is { EventType: EventKind.InningsStart, Inning: 2 } && Match.SecondInnings.BattingScoreCard.Count == 0) await JoinAgain();
            else await ShowNext(step, waiting: coming.Count(one => one.IsDelivery()));
        Game.LeaveHints();
        // nobody is torn from the scorecards, or from what he is writing to others
        await Game.Screen!.Time.Until(() => !Game.IsOccupied, BetweenLooks);
        Match.Conclude();
        await View.Celebrate(Moment.OfResult(Match, Game.Manager.ClubId));
        await LeadOn();
    }

    /// <summary>Takes the match as it stands now, or as it stood after so many events.</summary>
    protected async Task<bool> Join(int till = 0, bool quiet = false)
    {
        if (await Request(ApiHelper.MatchView(Given.Id, till), quiet: quiet) is not { Match.HasMatchStarted: true } told) return false;
        int position = told.Match.LoadedTillTimestamp;
        if (told.Match.Status != MatchStatus.Ended)
        {
            if (await Request(ApiHelper.GetMatchEvents(Given.Id, 0, position), quiet: quiet) is not { Events: var events }) return false;
            told.Match.Events = events;
        }
        await Complete(told.Match);
        Told = told;
        coming.Clear();
        known.Clear();
        known.UnionWith(Match.Events.Select(step => step.Id));
        HasEnded = Match.Status == MatchStatus.Ended;
        View.Board.Own = IsOwn ? Game.Manager.ClubId : 0;
        ground.Favourites = IsOwn ? Game.Manager.ClubId : Match.HomeTeamId;
        if (!HasEnded) foreach (var step in Match.Events.TakeLast(WordsBefore)) Say(step);
        ground.SetUpInnings(Match);
        ground.FollowMatch(Match);
        ShowStanding();
        return true;
    }

    /// <summary>The other side comes out, and its cards are the server's. It may be away for a moment.</summary>
    async Task JoinAgain()
    {
        int till = Match.Events.Count + 1;
        for (int tries = 0; !await Join(till, quiet: true); tries++)
        {
            if (tries == Patience)
            {
                Leave();
                return;
            }
            await RealSeconds(1);
        }
        await CatchUp();
        if (Match.SecondInnings.Started) await View.Tell(MatchBanner.OfTarget(Match));
    }

    /// <summary>Asks for what has happened since, until there is an answer: nothing else would bring the end of the match.</summary>
    protected async Task CatchUp()
    {
        while (!HasEnded)
        {
            int from = Match.LoadedTillTimestamp;
            if (await Request(ApiHelper.GetMatchEvents(Given.Id, from, 0), quiet: true) is { } told)
            {
                Take(from, told.Events, told.LoadedTillTimestamp, told.HasMatchEnded);
                return;
            }
            await RealSeconds(1);
        }
    }

    /// <summary>Each event comes once, whichever way it is told.</summary>
    /// <param name="till">From there one asks on.</param>
    protected virtual void Take(int from, List<MatchEvent> events, int till, bool ends)
    {
        // the match may have been taken anew meanwhile; whoever asks again and again gets the rest the next time
        if (HasEnded || from > Match.LoadedTillTimestamp || IsAsked && from < Match.LoadedTillTimestamp) return;
        foreach (var step in events.Where(step => known.Add(step.Id)))
        {
            // some servers don't say where a ball went
            step.FieldSegment = Math.Max(1, step.FieldSegment);
            coming.Enqueue(step);
        }
        (Match.LoadedTillTimestamp, HasEnded) = (Math.Max(Match.LoadedTillTimestamp, till), ends);
    }

    /// <param name="isPlayed">A ball is seen on the ground, and what it has brought only then. Otherwise it is only told.</param>
    protected async Task Show(MatchEvent step, bool isPlayed)
    {
        if (isPlayed && step.IsDelivery())
        {
            await ground.Play(step, Tell);
            await Seconds(BetweenBalls);
        }
        else Tell();
        ground.FollowMatch(Match);
        await View.CelebrateFeat(Match, step);

        void Tell()
        {
            Enter(step);
            if (step.IsGreat()) View.Celebrate(Moment.OfBall(Match, step));
            else if (step.EventType == EventKind.OverEnd && Match.GetCurrentInnings().OverData.Count > 0) View.Tell(MatchBanner.OfOver(Match));
        }
    }

    /// <summary>Nobody has to see it.</summary>
    protected void Pass(MatchEvent step)
    {
        Enter(step);
        ground.FollowMatch(Match);
    }

    void Enter(MatchEvent step)
    {
        Match.Events.Add(step);
        Match.Enter(step);
        ShowStanding();
        Say(step);
    }

    void ShowStanding()
    {
        View.Show(Told);
        book?.Follow(Told);
    }

    void Say(MatchEvent step) => View.Feed.Say(step, Commentary.Of(Match, step));
}
