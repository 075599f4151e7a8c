namespace Vantrel.Game;

/// <summary>A match that the server plays, while it is being played.</summary>
/// <param name="Again">It is over, and shown once more from its first ball.</param>
/// <param name="Talks">The manager wants to read at once what others say about it.</param>
[Page("LiveMatchPage", "Match", Icon.Broadcast, Place = PagePlace.Whole)]
public sealed record ToLiveMatch(int Id, bool Again = false, bool Talks = false) : Way;

/// <summary>
/// Shows what happens ball by ball, as the server tells it. Whoever comes later joins where the match stands, and who falls
/// behind catches up. A match that is shown once more goes as fast as the manager likes.
/// </summary>
public sealed class LiveMatchController : BaseController<LiveMatchView, ToLiveMatch>
{
    /// <summary>Balls that may wait: then they are played faster, and then they are only told.</summary>
    const int Hurry = 1, TooMany = 4;
    const float Fast = 3;

    /// <summary>What the manager can choose for a match that he watches again.</summary>
    static readonly Icon[] speeds = [Icon.Numeric1BoxOutline, Icon.Numeric2BoxOutline, Icon.Numeric3BoxOutline];

    /// <summary>Earlier words that somebody who joins can read.</summary>
    const int WordsBefore = 40;
    const double BetweenBalls = .4, BetweenLooks = .2;

    /// <summary>So often a server that has gone away in the middle of a match is asked for it.</summary>
    const int Patience = 60;

    readonly Queue<MatchEvent> coming = [];

    /// <summary>The events that have been told in all, by their numbers.</summary>
    readonly HashSet<long> known = [];

    /// <summary>How many there had been at which moment.</summary>
    readonly List<(double At, int Events)> told = [];
    PlayArea ground = null!;
    MatchViewPage page = new();
    ChatDoor chat = null!;
    MatchBook? book;
    bool hasEnded, skips;
    int speed = 1;

    /// <summary>As far as it has been seen.</summary>
    internal Match Match => page.Match;

    bool IsOwn => Match.IsOf(Game.Manager.ClubId);

    public override bool HasOwnMusic => true;

    public override int Seen => Given.Again ? 0 : Match.Events.Count;

    /// <summary>
    /// Who watches the same match can be some balls ahead. Whatever he has seen has been told here too. Of one that is shown once more, all is known.
    /// </summary>
    public override async Task UntilSeen(int seen, double ago)
    {
        double moment = Game.Screen!.Time.Real - ago;
        int known = told.FindLast(news => news.At <= moment).Events, events = seen > 0 ? Math.Min(seen, known) : known;
        if (!Given.Again) await Game.Screen.Time.Until(() => Match.Events.Count >= events, BetweenLooks);
    }

    /// <summary>The score is what he watches.</summary>
    public override void HoldBack(Match card)
    {
        if (Given.Again || card.Id != Match.Id) return;
        (card.Status, card.WinnerTeamId, card.RecentEvents) = (Match.Status, Match.WinnerTeamId, Match.LastBallsOf(Match.Events));
        foreach (var innings in Match.BothInnings)
        {
            var (score, overs) = innings.Started ? (innings.Score, Format.Overs(innings.TotalBalls)) : ("", "");
            if (innings.BattingTeamId == card.HomeTeamId) (card.HomeTeamPerformance, card.HomeTeamOvers) = (score, overs);
            else if (innings.BattingTeamId == card.AwayTeamId) (card.AwayTeamPerformance, card.AwayTeamOvers) = (score, overs);
        }
    }

    public override float Head => View.Board.H + View.Overs.H;

    protected override void Start()
    {
        ground = new(View.Ground, Game);
        View.Left = View.ExitButton.Pressed = Leave;
        View.MuteButton.SwitchesSound(Game, () => Game.Events.LogNewUser("MUTE_SOUND_CLICKED"));
        View.ScoreCards.Pressed = () =>
        {
            MatchLog.Pressed(Game, "SCORECARD");
            book = Show(new MatchBook(Match, Match.SecondInnings.Started ? MatchBookPart.SecondInnings : MatchBookPart.FirstInnings, page)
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
        View.Cards.Explain(() => page, popup => Show(popup), leads: true);
        WaysBack = [Given.Again ? new ToPlayedMatch(Given.Id) : new ToMatch(Given.Id), .. Before];
        View.Again.Active = Given.Again;
        if (Given.Again) View.Board.Sign = "Replay";
        View.SpeedButton.Pressed = () =>
        {
            speed = speed % speeds.Length + 1;
            View.SpeedButton.Icon = speeds[speed - 1];
        };
        View.SkipButton.Pressed = () => skips = true;
        chat = new(this, View.ChatButton);
        Game.Audio.RunMatchSound();
        Run(Watch);
    }

    protected override void Ended()
    {
        Page.Screen?.Time.Scale = 1;
        Game.Audio.Sound.Ambience.Stop();
    }

    /// <summary>
    /// Where he was before he came to the match. Its own pages would only lead here again, and nobody goes back through the results of earlier ones.
    /// </summary>
    IEnumerable<Way> Before => Game.CameThrough.SkipWhile(way => way is ToMatch or IToResult);

    void Leave()
    {
        if (Given.Again) GoOn(new ToPlayedMatch(Given.Id), Before);
        else
        {
            WaysBack = [.. Before];
            Game.GoBackToPages();
        }
    }

    /// <summary>The match has been watched, or the manager has had enough of it.</summary>
    /// <param name="back">Where he can go back to from there.</param>
    void GoOn(Way next, IEnumerable<Way> back)
    {
        WaysBack = [.. back];
        Game.LeadOn(next);
    }

    async Task Watch()
    {
        if (!await Join(till: Given.Again ? 1 : 0))
        {
            Leave();
            return;
        }
        Game.Events.LogNewUser("LIVE_MATCH_VISITED");
        if (Given.Talks) View.ChatButton.Press();
        if (Match.IsOfWorldCup && !Given.Again) Game.Events.Log("STARTED_WATCHING_WC_MATCH");
        // she doesn't stand before a match that goes on
        if (!Given.Again && IsOwn && IsLearning && Game.Told.IsNew(MatchLessons.LiveMatch.Told))
            Game.Dialogs.ShowBubbleToast(MatchLessons.LiveMatch.Message);
        // one that is shown once more can be told as a whole
        if (Given.Again) await CatchUp();
        else if (IsAsked) Run(AskOn);
        else Follow(Rooms.OfMatch(Given.Id), CatchUp, Hear);
        while (coming.Count > 0 || !hasEnded)
        {
            if (coming.TryDequeue(out var step)) await Play(step);
            else await RealSeconds(BetweenLooks);
            if (!Given.Again) View.Board.Sign = Game.Server.IsSilent ? "Waiting" : "Live";
        }
        if (!Given.Again) View.Board.Sign = "Ended";
        Game.LeaveHints();
        // nobody is torn from the scorecards, or from what he is writing to others
        await Game.Screen!.Time.Until(() => !Game.IsOccupied, BetweenLooks);
        Match.Conclude();
        await MomentBand.Show(Game, View.Ground, View.StadiumContainer, Moment.OfResult(Match, Game.Manager.ClubId));
        GoOn(!Given.Again && IsOwn && await Request(ApiHelper.MatchSummaryData(Given.Id), quiet: true) is { } summary
            ? new ToMatchSummary(Given.Id, Data: summary) : new ToPlayedMatch(Given.Id), Before);
    }

    /// <summary>Takes the match as it stands now, or as it stood after so many events.</summary>
    async Task<bool> Join(int till, bool quiet = false)
    {
        if (await Request(ApiHelper.MatchView(Given.Id, till), quiet: quiet) is not { Match.HasMatchStarted: true } told) return false;
        int position = told.Match.LoadedTillTimestamp;
        if (told.Match.Status != MatchStatus.Ended)
        {
            if (await Request(ApiHelper.GetMatchEvents(Given.Id, 0, position), quiet: quiet) is not { Events: var events }) return false;
            told.Match.Events = events;
        }
        if (!Given.Again) await this.CompleteCards(told.Match);
        page = told;
        coming.Clear();
        known.Clear();
        known.UnionWith(Match.Events.Select(step => step.Id));
        hasEnded = Match.Status == MatchStatus.Ended;
        chat.Show(Given.Again ? 0 : Match.ChatBoxId, page.UnreadMessages, () =>
        {
            MatchLog.Pressed(Game, "CHAT");
            return new ToChat(Match.ChatBoxId, Match.Pairing) { SeenAbove = View.Cards.Within(View).Top };
        });
        View.Board.Own = IsOwn ? Game.Manager.ClubId : 0;
        ground.Favourites = IsOwn ? Game.Manager.ClubId : Match.HomeTeamId;
        if (!hasEnded) foreach (var step in Match.Events.TakeLast(WordsBefore)) Say(step);
        ground.SetUpInnings(Match);
        ground.FollowMatch(Match);
        ShowStanding();
        return true;
    }

    void ShowStanding()
    {
        View.Show(page);
        book?.Follow(page);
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
    }

    /// <summary>Asks for what has happened since, until there is an answer: nothing else would bring the end of the match.</summary>
    async Task CatchUp()
    {
        while (!hasEnded)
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

    /// <summary>The server tells nothing by itself. It goes by the time, where others count events.</summary>
    bool IsAsked => page.BallEventTime > 0;

    async Task AskOn()
    {
        while (!hasEnded)
        {
            await CatchUp();
            await RealSeconds(Math.Max(1, page.BallEventTime / 100));
        }
    }

    void Hear(MatchNews news)
    {
        if (news.HasEnded || news.From > Match.LoadedTillTimestamp) Run(CatchUp);
        else Take(news.From, news.Events, news.From + news.Events.Count, ends: false);
    }

    /// <summary>Each event comes once, whichever way it is told.</summary>
    /// <param name="till">From there one asks on.</param>
    void Take(int from, List<MatchEvent> events, int till, bool ends)
    {
        // the match may have been taken anew meanwhile; whoever asks again and again gets the rest the next time
        if (hasEnded || from > Match.LoadedTillTimestamp || IsAsked && from < Match.LoadedTillTimestamp) return;
        foreach (var step in events.Where(step => known.Add(step.Id)))
        {
            // some servers don't say where a ball went
            step.FieldSegment = Math.Max(1, step.FieldSegment);
            coming.Enqueue(step);
        }
        (Match.LoadedTillTimestamp, hasEnded) = (Math.Max(Match.LoadedTillTimestamp, till), ends);
        told.Add((Game.Screen!.Time.Real, known.Count));
    }

    async Task Play(MatchEvent step)
    {
        int waiting = coming.Count(one => one.IsDelivery());
        Page.Screen!.Time.Scale = Given.Again ? speed : Math.Clamp((float)waiting / Hurry, 1, Fast);
        if (step is { EventType: EventKind.InningsStart, Inning: 2 } && Match.SecondInnings.BattingScoreCard.Count == 0)
        {
            await JoinAgain();
            if (Match.SecondInnings.Started) await Passing.Show(View.StadiumContainer, MatchBanner.OfTarget(Match)).Left();
            return;
        }
        skips &= !step.IsGreat();
        bool quietly = skips;
        if (step.IsDelivery() && !quietly && (Given.Again || waiting <= TooMany))
        {
            await ground.Play(step, () => Enter(step, quietly));
            await Seconds(BetweenBalls);
        }
        else Enter(step, quietly);
        ground.FollowMatch(Match);
        if (quietly) return;
        if (Moment.OfFeat(Match, step) is { } feat) await MomentBand.Show(Game, View.Ground, View.StadiumContainer, feat);
        else if (Match.GetPartnershipMilestone(step) is > 0 and var runs)
            await MomentBand.Show(Game, View.Ground, View.StadiumContainer, Moment.OfPartnership(Match, Match.GetCurrentInnings().Partnership[^1], runs));
    }

    /// <param name="quietly">Without a band across the ground.</param>
    void Enter(MatchEvent step, bool quietly)
    {
        Match.Events.Add(step);
        Match.Enter(step);
        ShowStanding();
        Say(step);
        if (quietly) return;
        if (step.IsGreat()) MomentBand.Show(Game, View.Ground, View.StadiumContainer, Moment.OfBall(Match, step));
        else if (step.EventType == EventKind.OverEnd && Match.GetCurrentInnings().OverData.Count > 0)
            Passing.Show(View.StadiumContainer, MatchBanner.OfOver(Match));
    }

    void Say(MatchEvent step) => View.Feed.Say(step, Commentary.Of(Match, step));
}
