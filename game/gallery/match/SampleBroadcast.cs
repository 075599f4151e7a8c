namespace Vantrel.Game;

/// <summary>
/// A sample league match, sent as a server would send it: each request and each push message adds one event.
/// </summary>
sealed class SampleBroadcast
{
    readonly Match match = SampleLeagueMatch.Create();
    readonly IEnumerator<MatchEvent> events;
    readonly List<MatchEvent> sentEvents = [];

    /// <param name="ball">The number of balls that have been bowled in the second innings when the manager
    /// joins.</param>
    public SampleBroadcast(int ball, ulong seed)
    {
        events = SampleLeagueMatch.Play(match, seed).GetEnumerator();
        while (match.SecondInnings.TotalBalls < ball && PlayNextEvent()) { }
    }

    bool PlayNextEvent()
    {
        if (!events.MoveNext())
            return false;
        sentEvents.Add(events.Current);
        return true;
    }

    /// <summary>
    /// Whether the next response contains all remaining events, as it does for the replay of a finished match.
    /// </summary>
    public bool AtOnce { get; init; }

    /// <inheritdoc cref="Match.Occasion"/>
    public string Occasion
    {
        init => match.Occasion = value;
    }

    public void PushNextEvent(GameManager game)
    {
        int from = sentEvents.Count;
        bool hasMore = PlayNextEvent();
        game.Server.Receive(
            Rooms.OfMatch(match.Id),
            new()
            {
                FirstEventIndex = from,
                Events = sentEvents[from..],
                HasEnded = !hasMore,
            }
        );
    }

    public CannedAnswer[] Answers =>
        [
            new(ApiHelper.GetMatch(0).Path, _ => CreatePage()),
            new(ApiHelper.GetMatchEvents(0, 0, 0).Path, CreateEventsData),
        ];

    MatchViewPage CreatePage()
    {
        match.HasMatchStarted = true;
        match.LoadedEventCount = sentEvents.Count;
        return new()
        {
            Match = match,
            BatSecondAggressionInPhase5 = Aggression.Aggressive,
            HomeTeamPreparationBoost = 4,
        };
    }

    MatchEventsData CreateEventsData(ApiRequest request)
    {
        int from = GetNumber(request, "loaded_till_timestamp");
        int to = GetNumber(request, "current_time");
        bool hasMore = true;
        // zero asks for everything that has happened up to now
        if (to == 0)
        {
            do hasMore = PlayNextEvent();
            while (hasMore && AtOnce);
            to = sentEvents.Count;
        }
        return new()
        {
            Events = sentEvents.GetRange(from, to - from),
            LoadedEventCount = to,
            HasMatchEnded = !hasMore,
        };
    }

    static int GetNumber(ApiRequest request, string key) => int.Parse(request.GetParameter(key));
}
