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
        Row("tactics, always neutral", _ => Aggression.Neutral);
        Row("tactics, as advised");
        Row("every ball, as suggested", isAimed: true);
        Row("every ball, reading the field", isAimed: true, thinks: true);
        foreach (int error in (int[])[20, 50, 80, 120, 200])
            Row($"wheel, timing off by {error} ms", hand: new(error / 1000f));
        Row("wheel, pressed blindly", hand: new(BlindError));
        Row("wheel, left to the batsmen", isAuto: true);
    }

    static void Row(
        string name,
        Func<Match, int>? tactics = null,
        SimulatedInput? hand = null,
        bool isAimed = false,
        bool thinks = false,
        bool isAuto = false
    )
    {
        tactics ??= match => AggressionAdvice.For(match);
        var played = starLeads
            .Select(lead =>
                Enumerable
                    .Range(1, Matches)
                    .Select(seed => Play(lead, tactics, hand, isAimed, thinks, isAuto, seed))
                    .ToList()
            )
            .ToList();
        var even = played[starLeads.Length / 2]
            .ConvertAll(match =>
                match.FirstInnings.IsHomeTeam
                    ? (Own: match.FirstInnings, Other: match.SecondInnings)
                    : (Own: match.SecondInnings, Other: match.FirstInnings)
            );
        ConsoleTable.Row(
            name,
            [
                .. played.Select(matches =>
                    $"{matches.Count(match => match.WinnerTeamId == match.HomeTeamId) / (double)Matches:P0}"
                ),
                $"{even.Average(match => match.Own.TotalRuns):0}",
                $"{even.Average(match => match.Other.TotalRuns):0}",
                $"{even.Average(match => match.Own.TotalWickets):0.0}",
            ]
        );
    }

    static Match Play(
        float lead,
        Func<Match, int> tactics,
        SimulatedInput? hand,
        bool isAimed,
        bool thinks,
        bool isAuto,
        int seed
    )
    {
        var match = SampleSides.NewMatch(lead, isAimed ? 11 : 6);
        var dice = new Dice((ulong)seed);
        if (isAimed)
        {
            match.Type = Match.Aimed;
            match.HasElixir = false;
        }
        else if (hand != null || isAuto)
        {
            match.Type = Match.Roulette;
            match.HasElixir = false;
        }
        else
        {
            match.Type = "";
            match.HasElixir = true;
        }
        var captained = new CaptainedMatch(
            new()
            {
                Match = match,
                Seed = seed,
                FiveOverMatchCount = Experienced,
                ManagerLevel = Experienced,
            }
        );
        captained.Wheel?.IsAutoModeEnabled = isAuto;
        while (captained.TakeNextEvent() is { } step)
        {
            var decision =
                step.Runs == BallOutcome.Roulette ? hand!.StopWheel(captained.Wheel!, step, dice)
                : thinks ? FieldAwareCaptain.Decide(match, step)
                : step.EventType == EventKind.ChooseAggression ? Decision(match, tactics(match))
                : null;
            captained.ResolveBall(step, decision);
            if (step.IsBall())
                captained.ApplyEvent(step);
            captained.Answer(step, decision);
        }
        return match;
    }

    static NamedValues Decision(Match match, float level) =>
        match.GetCurrentInnings().IsHomeTeam ? Tactics.BattingAnswer(level) : Tactics.BowlingAnswer(level);

    /// <summary>Clubs like those that new managers meet on the ladder, with three batsmen and three bowlers.</summary>
    static class SampleSides
    {
        static readonly (float Batting, float Bowling, string Style)[] six =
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
            var home = Players(1, lead / six.Length, size);
            var away = Players(101, 0, size);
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
                    PlannedOvers =
                    [
                        .. new[] { 3, 4, 5, 3, 4 }.Select((place, i) => PlannedOver.Create(i + 1, away[place].Id)),
                    ],
                },
            };
        }

        /// <param name="lead">The number of stars added to each player's stronger discipline.</param>
        static List<Player> Players(int firstId, float lead, int size) =>
            [
                .. Enumerable
                    .Range(0, size)
                    .Select(i =>
                    {
                        var player = six[i % six.Length];
                        float batting = Math.Max(.3f, player.Batting + (player.Batting > player.Bowling ? lead : 0));
                        return new Player
                        {
                            Id = firstId + i,
                            Name = $"Player {firstId + i}",
                            SkillIndex = 100 - i,
                            BattingStyle = "Right-hand",
                            BowlingStyle = player.Style,
                            BattingStars = batting,
                            BattingVsSeamStars = batting,
                            BattingVsSpinStars = batting,
                            BowlingStars = Math.Max(.3f, player.Bowling + (player.Bowling > player.Batting ? lead : 0)),
                        };
                    }),
            ];
    }
}
