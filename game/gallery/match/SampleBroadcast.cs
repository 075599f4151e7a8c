namespace Vantrel.Game;

/// <summary>A sample league match as the server reports it while it is played: each request and each push message adds one event.</summary>
sealed class SampleBroadcast
{
    readonly Match match = SampleLeagueMatch.New();
    readonly IEnumerator<MatchEvent> steps;
    readonly List<MatchEvent> told = [];

    /// <param name="ball">The number of balls of the second innings that have been bowled when the manager joins.</param>
    public SampleBroadcast(int ball, ulong seed)
    {
        steps = SampleLeagueMatch.Play(match, seed).GetEnumerator();
        while (match.SecondInnings.TotalBalls < ball && GoOn()) { }
    }

    bool GoOn()
    {
        if (!steps.MoveNext()) return false;
        told.Add(steps.Current);
        return true;
    }

    /// <summary>Whether the next response contains all remaining events, as it does for the replay of a finished match.</summary>
    public bool IsOver { get; init; }

    /// <inheritdoc cref="Match.Occasion"/>
    public string Occasion { init => match.Occasion = value; }

    public void TellOn(GameManager game)
    {
        int from = told.Count;
        bool goesOn = GoOn();
        game.Server.Hear(Rooms.OfMatch(match.Id), new() { From = from, Events = told[from..], HasEnded = !goesOn });
    }

    public CannedAnswer[] Answers =>
    [
        new(ApiHelper.MatchView(0).Path, _ =>
        {
            (match.HasMatchStarted, match.LoadedTillTimestamp) = (true, told.Count);
            return new MatchViewPage { Match = match, BatSecondAggressionOrderGroup5 = Aggression.Aggressive, HomeTeamMatchBoost = 4 };
        }),
        new(ApiHelper.GetMatchEvents(0, 0, 0).Path, address =>
        {
            int from = Number(address, "loaded_till_timestamp"), to = Number(address, "current_time");
            bool goesOn = to > 0 || GoOn();
            while (to == 0 && IsOver && goesOn) goesOn = GoOn();
            if (to == 0) to = told.Count;
            return new MatchEventsData { Events = told.GetRange(from, to - from), LoadedTillTimestamp = to, HasMatchEnded = !goesOn };
        }),
    ];

    static int Number(Address address, string key) => int.Parse(address.Parameters.First(parameter => parameter.Key == key).Value!);
}
