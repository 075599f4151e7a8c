namespace Vantrel.Game;

/// <summary>A match that the server plays, while it is being played.</summary>
[Page("LiveMatchPage", "Match", Icon.Broadcast, Place = PagePlace.Whole)]
public sealed record ToLiveMatch(int Id) : Way;

/// <summary>
/// Shows what happens ball by ball, as the server tells it. Whoever comes later joins where the match stands, and who falls
/// behind catches up.
/// </summary>
public sealed class LiveMatchController : BaseController<LiveMatchView, ToLiveMatch>
{
    /// <summary>Balls that may wait: then they are played faster, and then they are only told.</summary>
    const int Hurry = 2, TooMany = 8;
    const float Fast = 2;

    /// <summary>Earlier words that somebody who joins can read.</summary>
    const int WordsBefore = 40;
    const double BetweenBalls = .4;

    readonly Queue<MatchEvent> coming = [];
    PlayAreaController ground = null!;
    Match match = new();
    bool hasEnded;

    public override bool HasOwnMusic => true;

    protected override void Start()
    {
        ground = new(View.Ground, Game);
        View.Left = View.ExitButton.Pressed = Leave;
        View.MuteButton.SwitchesSound(Game, () => Game.Events.LogNewUser("MUTE_SOUND_CLICKED"));
        View.ScoreCards.Pressed = () => Show(new MatchBook(match, match.SecondInnings.Started ? MatchBookPart.SecondInnings : MatchBookPart.FirstInnings));
        Run(Watch);
    }

    protected override void Ended()
    {
        Page.Screen?.Time.Scale = 1;
        Game.Audio.Sound.Ambience.Stop();
    }

    void Leave() => Game.Go(new ToLeague());

    async Task Watch()
    {
        if (!await Join())
        {
            Leave();
            return;
        }
        Game.Events.LogNewUser("LIVE_MATCH_VISITED");
        if (IsUserNewbie() && IsFirstTime("t20_intro_vessi_popups"))
            Tutorial.Show(
                new InPageTutorialStep("Great to see you come to the match to motivate the boys"),
                new InPageTutorialStep("Remember in League matches you cannot make changes to your lineup once the match has started"));
        Run(Ask);
        while (coming.Count > 0 || !hasEnded)
        {
            if (coming.TryDequeue(out var step)) await Play(step);
            else await NextFrame();
        }
        Game.Go(new ToPlayedMatch(Given.Id));
    }

    /// <summary>Takes the match as it stands now.</summary>
    async Task<bool> Join()
    {
        if (await Request<MatchViewPage>(ApiHelper.MatchView(Given.Id)) is not { Match.HasMatchStarted: true } page) return false;
        match = page.Match;
        hasEnded = match.Status == MatchStatus.Ended;
        View.ChatButton.Active = match.ChatBoxId > 0;
        Wire(View.ChatButton, new ToChat(match.ChatBoxId, $"{match.HomeTeamName} v {match.AwayTeamName}"));
        ground.Favourites = match.IsOf(Game.CurrentUserData?.TeamId ?? 0) ? Game.CurrentUserData!.TeamId : match.HomeTeamId;
        int position = match.LoadedTillTimestamp;
        if (!hasEnded && await Request<MatchEventsData>(ApiHelper.GetMatchEvents(Given.Id, 0, position)) is { } told)
        {
            match.Events = told.Events;
            foreach (var step in told.Events.TakeLast(WordsBefore)) Say(step);
        }
        ground.SetUpInnings(match);
        ground.FollowMatch(match);
        View.Show(match);
        return true;
    }

    /// <summary>Asks for what has happened since, again and again.</summary>
    async Task Ask()
    {
        while (!hasEnded)
        {
            await RealSeconds(1);
            if (await Request<MatchEventsData>(ApiHelper.GetMatchEvents(Given.Id, match.LoadedTillTimestamp, 0), quiet: true) is not { } told) continue;
            match.LoadedTillTimestamp = told.LoadedTillTimestamp;
            foreach (var step in told.Events) coming.Enqueue(step);
            hasEnded = told.HasMatchEnded;
        }
    }

    async Task Play(MatchEvent step)
    {
        int waiting = coming.Count(one => one.IsBall());
        Page.Screen!.Time.Scale = waiting > Hurry ? Fast : 1;
        if (step is { EventType: "pre_innings" or "PRE_INNINGS", Inning: 2 } && match.SecondInnings.BattingScoreCard.Count == 0)
        {
            // the other side comes out: its cards are the server's
            coming.Clear();
            await Join();
            return;
        }
        if (step.IsBall() && waiting <= TooMany)
        {
            await ground.Play(step, () => Enter(step));
            await Seconds(BetweenBalls);
        }
        else Enter(step);
        ground.FollowMatch(match);
    }

    void Enter(MatchEvent step)
    {
        match.Events.Add(step);
        match.Enter(step);
        View.Show(match);
        Say(step);
        if (step.EventType == "out" || step.IsBall() && step.Runs is 4 or 6) Passing.Show(View.StadiumContainer, new MomentBand(Moment.OfBall(match, step)));
        else if (step.EventType == "post_over" && match.GetCurrentInnings() is { OverData: [.., var over] } innings)
            Passing.Show(View.StadiumContainer, new MatchBanner(
                new Medal(Icon.Cricket, Palette.Blue, 64), $"End of over {over.OverNo}", Quantity.Of(over.Runs, "run"), seconds: 1.5f,
                new Label($"{innings.TotalRuns}/{innings.TotalWickets}", Letter.SmallScore)));
    }

    void Say(MatchEvent step) => View.Feed.Say(step, Commentary.Of(match, step));
}
