namespace Vantrel.Bench;

/// <summary>Measures how much the players' stars and the manager's skill matter in five-over matches.</summary>
static class FiveOverBalance
{
    const int Matches = 1000;

    /// <summary>
    /// Used both as the manager's level and as the number of matches that they have played. High enough that the game
    /// no longer makes matches easier.
    /// </summary>
    const int Experienced = 20;

    /// <summary>
    /// The leads to measure: the total batting and bowling stars of the home side's six players, minus those of the
    /// opponent's.
    /// </summary>
    static readonly float[] starLeads = [-12, -6, 0, 6, 12];

    /// <summary>
    /// The timing error of a manager who stops the wheel without looking, in seconds. The wheel turns more than once in
    /// this time, so the result is random.
    /// </summary>
    const float BlindError = 5;

    public static void Run()
    {
        ConsoleTable.Header(
            "five overs: wins by star lead",
            [.. starLeads.Select(lead => $"{lead:+0;-0;0}"), "runs", "against", "wickets"]
        );
        PrintRow(new("tactics, always neutral") { ChooseAggression = _ => Aggression.Neutral });
        PrintRow(new("tactics, as advised"));
        PrintRow(new("every ball, as suggested") { MatchType = Match.Aimed });
        PrintRow(new("every ball, reading the field") { MatchType = Match.Aimed, ReadsField = true });
        foreach (int error in (int[])[20, 50, 80, 120, 200])
            PrintRow(new($"wheel, timing off by {error} ms") { MatchType = Match.Roulette, Hand = new(error / 1000f) });
        PrintRow(new("wheel, pressed blindly") { MatchType = Match.Roulette, Hand = new(BlindError) });
        PrintRow(new("wheel, left to the batsmen") { MatchType = Match.Roulette });
    }

    /// <summary>A way of playing a match.</summary>
    sealed record Captain(string Name)
    {
        /// <summary>The <see cref="Match.Type"/>; empty for a match in which the manager only chooses tactics.</summary>
        public string MatchType { get; init; } = "";

        public Func<Match, int> ChooseAggression { get; init; } = match => AggressionAdvice.For(match);

        /// <summary>Stops the wheel. If null, the batsmen do it themselves.</summary>
        public SimulatedInput? Hand { get; init; }

        public bool ReadsField { get; init; }
    }

    static void PrintRow(Captain captain)
    {
        var matchesByLead = starLeads
            .Select(lead => Enumerable.Range(1, Matches).Select(seed => Play(captain, lead, seed)).ToList())
            .ToList();
        var winRates = matchesByLead.Select(matches =>
            $"{matches.Count(match => match.WinnerTeamId == match.HomeTeamId) / (double)Matches:P0}"
        );
        var evenMatches = matchesByLead[starLeads.Length / 2];
        var ownInnings = evenMatches.ConvertAll(match => InningsOf(match, isHomeTeam: true));
        var opponentInnings = evenMatches.ConvertAll(match => InningsOf(match, isHomeTeam: false));
        ConsoleTable.Row(
            captain.Name,
            [
                .. winRates,
                $"{ownInnings.Average(innings => innings.TotalRuns):0}",
                $"{opponentInnings.Average(innings => innings.TotalRuns):0}",
                $"{ownInnings.Average(innings => innings.TotalWickets):0.0}",
            ]
        );
    }

    static MatchInnings InningsOf(Match match, bool isHomeTeam) =>
        match.FirstInnings.IsHomeTeam == isHomeTeam ? match.FirstInnings : match.SecondInnings;

    static Match Play(Captain captain, float lead, int seed)
    {
        int teamSize = captain.MatchType == Match.Aimed ? LineupRules.Eleven : LineupRules.Six;
        var match = SampleSides.NewMatch(lead, teamSize);
        match.Type = captain.MatchType;
        match.HasElixir = captain.MatchType == "";
        var dice = new Dice((ulong)seed);
        var captained = new CaptainedMatch(
            new()
            {
                Match = match,
                Seed = seed,
                FiveOverMatchCount = Experienced,
                ManagerLevel = Experienced,
            }
        );
        captained.Wheel?.IsAutoModeEnabled = captain.Hand == null;
        while (captained.TakeNextEvent() is { } matchEvent)
        {
            var decision = Decide(matchEvent);
            captained.ResolveBall(matchEvent, decision);
            if (matchEvent.IsBall())
                captained.ApplyEvent(matchEvent);
            captained.Answer(matchEvent, decision);
        }
        return match;

        NamedValues? Decide(MatchEvent matchEvent)
        {
            if (matchEvent.Runs == BallOutcome.Roulette)
                return captain.Hand!.StopWheel(captained.Wheel!, matchEvent, dice);
            if (captain.ReadsField)
                return FieldAwareCaptain.Decide(match, matchEvent);
            return matchEvent.EventType == EventKind.ChooseAggression ? ChooseTactics() : null;
        }

        NamedValues ChooseTactics()
        {
            int aggression = captain.ChooseAggression(match);
            return match.GetCurrentInnings().IsHomeTeam
                ? Tactics.CreateBattingAnswer(aggression)
                : Tactics.CreateBowlingAnswer(aggression);
        }
    }

    /// <summary>Clubs like those that new managers meet on the ladder, with three batsmen and three bowlers.</summary>
    static class SampleSides
    {
        static readonly (float Batting, float Bowling, string Style)[] samples =
        [
            (3.9f, .8f, "Right-arm medium"),
            (3.6f, .8f, "Off break"),
            (3.4f, .7f, "Right-arm medium"),
            (1, 3.8f, "Off break"),
            (.9f, 3.7f, "Right-arm medium"),
            (.8f, 3.3f, "Left-arm fast"),
        ];

        /// <param name="size">The number of players on each side. There are only six different ones, so a larger side
        /// has several copies of them.</param>
        public static Match NewMatch(float lead, int size)
        {
            var home = CreatePlayers(1, lead / samples.Length, size);
            var away = CreatePlayers(101, 0, size);
            int[] bowlers = [3, 4, 5, 3, 4];
            return new()
            {
                HomeTeamId = 1,
                HomeTeamName = "Home",
                HomeTeamPlayers = home,
                AwayTeamId = 2,
                AwayTeamName = "Away",
                AwayTeamPlayers = away,
                IsFiveOverMatch = true,
                PlayersPerSide = size,
                MaxWickets = size - 1,
                AwayTeamMatchOrder = new()
                {
                    BattingPositions = [.. away.Select((player, i) => BattingPosition.Create(i + 1, player.Id))],
                    PlannedOvers = [.. bowlers.Select((bowler, i) => PlannedOver.Create(i + 1, away[bowler].Id))],
                },
            };
        }

        /// <param name="lead">The number of stars added to each player's stronger discipline.</param>
        static List<Player> CreatePlayers(int firstId, float lead, int size)
        {
            const float MinStars = .3f;
            var players = new List<Player>();
            for (int i = 0; i < size; i++)
            {
                var (batting, bowling, style) = samples[i % samples.Length];
                if (batting > bowling)
                    batting += lead;
                else
                    bowling += lead;
                float battingStars = Math.Max(MinStars, batting);
                players.Add(
                    new()
                    {
                        Id = firstId + i,
                        Name = $"Player {firstId + i}",
                        SkillIndex = 100 - i,
                        BattingStyle = "Right-hand",
                        BowlingStyle = style,
                        BattingStars = battingStars,
                        BattingVsSeamStars = battingStars,
                        BattingVsSpinStars = battingStars,
                        BowlingStars = Math.Max(MinStars, bowling),
                    }
                );
            }
            return players;
        }
    }
}
