namespace Vantrel.Game;

/// <summary>A league match that the manager doesn't play himself, shown from somewhere in its middle.</summary>
/// <param name="home">Whether his club plays at home; null: others play.</param>
public sealed class WatchedMatchScreen(bool? home) : KeyScreen
{
    readonly GameManager game = SampleGame.New();

    /// <summary>So many balls of the second innings are bowled when he comes.</summary>
    public int Ball { get; init; } = 98;

    /// <summary>A powerplay begins as soon as he is there.</summary>
    public bool Celebrates { get; init; }

    protected override Node Build() => game;

    protected override void OnStart()
    {
        base.OnStart();
        var match = SampleLeagueMatch.New();
        (match.HasMatchStarted, match.Status) = (true, MatchStatus.Live);
        int own = game.Manager.ClubId;
        if (home == true) match.HomeTeamId = own;
        if (home == false) match.AwayTeamId = own;
        game.Go(new ToMatchScene(match.Id, MatchData: new MatchViewPage { Match = match, Seed = 5, EngineVersion = MatchCourse.Version }.EncodeToJson())
        {
            Source = client => new PlayedSource(client, Ball),
        });
        Run(async () =>
        {
            while (Celebrates && game.FindDeep<MatchView>(_ => true) == null) await Screen!.Time.NextFrame();
            if (Celebrates && game.FindDeep<MatchView>(_ => true) is { } view)
                _ = view.Celebrate(Moment.OfPowerplay(match));
            while (game.Match != null) await Screen!.Time.RealSeconds(.2);
            Back();
        });
    }

    /// <summary>Plays the match as it is watched.</summary>
    sealed class PlayedSource(MatchClient client, int ball) : MatchSource(client)
    {
        readonly IEnumerator<MatchEvent> steps = SampleLeagueMatch.Play(client.Match, (ulong)client.MatchData.Seed).GetEnumerator();

        public override bool IsUnderWay => true;

        public override bool HasEnded => Match.WinnerTeamId != 0;

        public override void Start()
        {
            while (Match.SecondInnings.TotalBalls < ball && steps.MoveNext()) { }
        }

        public override MatchEvent? TakeEvent() => steps.MoveNext() ? steps.Current : null;

        /// <summary>It is on the cards already.</summary>
        public override void Enter(MatchEvent ball) { }
    }
}
