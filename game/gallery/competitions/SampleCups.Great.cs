/*
 * Fills the pages of two knockout cups, one of which also has a group stage. Both take their round
 * names from the end of one list and their scores and waiting times from CreateTimes, so the two
 * lists run in parallel, one entry per round. Both also show the same boosts and the matches of
 * CreateGroup. CreateTimesAfterLoss replaces the waiting times with one defeat and blanks: 2 wins
 * in 5 rounds give two scores, the defeat and two blanks. It needs won to be below count, because
 * Enumerable.Repeat throws on a negative number.
 */
namespace Vantrel.Game;

/// <summary>
/// Sample data for the cups that are open to all divisions: the Challenger Cup and the Independence Cup.
/// </summary>
static partial class SampleCups
{
    /// <summary>
    /// The shift gives the number of clubs left: round runs from 13 down to 4, so the names go from
    /// Last 8192 to Last 16, and the three others make 13. Taking the last 5 gives Last 32 to
    /// Final. A count above 13 would still give 13 names, fewer than the entries of CreateTimes.
    /// </summary>
    static readonly string[] rounds =
    [
        .. Enumerable.Range(4, 10).Reverse().Select(round => $"Last {1 << round}"),
        "Quarter-final",
        "Semi-final",
        "Final",
    ];

    /// <summary>
    /// The club is unbeaten, since won sets both MatchesWon and RoundsPlayed. By default
    /// TimesOrResults holds four scores, starting with 150 v 124 and 167 v 111, then waits of 24
    /// and 54 minutes, then seven waits in hours, halved and rounded down: 1, 1, 2, 2, 3, 3, 4.
    /// </summary>
    public static ChallengerCupPage CreateChallengerCup(int won = 4, int count = 13) =>
        new()
        {
            HasEntered = true,
            RoundCount = count,
            MatchesWon = won,
            RoundsPlayed = won,
            RoundNames = [.. rounds.TakeLast(count)],
            TimesOrResults = CreateTimes(won, count),
            NextMatch = CreateNextMatch(Sample.Forge, Sample.Hawks, 1447),
            WinnerPrize = 1_200_000,
            RoundPrize = 60_000,
            LastResult = "quarter-final",
            NextCup = CreateOffer(),
            HasQuarterFinals = count < 8,
            Matches = CreateGroup().Group.Matches,
            BoostNames = [.. Boosts],
            BoostEffects = [.. helpedPlayers],
            DoubledEntries = 466,
            DoubledMaxEntries = 512,
        };

    public static readonly string[] Boosts =
    [
        "Batting +10%",
        "Seam bowling +15%",
        "Spin bowling +15%",
        "Fielding +30%",
    ];
    /// <summary>
    /// Entry by entry these belong to Boosts, so both arrays need the same length and order.
    /// </summary>
    static readonly string[] helpedPlayers = ["All eleven", "4 of our 5 bowlers", "1 of our 5 bowlers", "All eleven"];

    /// <summary>The scores of the rounds that have been won, and the start times of the rounds to come.</summary>
    static List<string> CreateTimes(int won, int count) =>
        [
            .. Enumerable
                .Range(0, count)
                .Select(i =>
                    i < won ? $"{150 + 17 * i % 40} v {124 - 13 * i % 30}"
                    : i - won < 2 ? $"in {24 + 30 * (i - won)} minutes"
                    : $"in {Quantity.Of((i - won) / 2, "hour")}"
                ),
        ];

    /// <summary>
    /// The scores of a club that has been knocked out: its wins, then the match it lost. The remaining rounds are
    /// empty.
    /// </summary>
    public static List<string> CreateTimesAfterLoss(int won, int count) =>
        [.. CreateTimes(won, count).Take(won), "118 v 131", .. Enumerable.Repeat("", count - won - 1)];

    /// <summary>
    /// The 1.2M in the text repeats WinnerPrize of CreateChallengerCup, so change them together.
    /// </summary>
    public static CupOffer CreateOffer() =>
        new()
        {
            CanRegister = true,
            GlintcoinsNeeded = 3,
            StatusText = "1.2M for the winner",
            ClosingText = "128 clubs from all divisions. The draw is in 55 minutes.",
        };

    static Match CreateNextMatch(SampleClub home, SampleClub away, int timeLeft)
    {
        var match = CreateMatch(home, away);
        match.TimeLeft = timeLeft;
        return match;
    }

    /// <summary>
    /// The group argument only switches IsGroupStageActive. The table and the knockout rounds are
    /// both filled in either case.
    /// </summary>
    public static IndependenceCupPage CreateIndependenceCup(bool group) =>
        new()
        {
            Title = "Independence Cup",
            HasRegisteredAlready = true,
            CanRegister = true,
            IsGroupStageActive = group,
            IsStillIn = true,
            BoostNames = [.. Boosts],
            BoostEffects = [.. helpedPlayers],
            BoostNumber = 2,
            CanBuyMoreTickets = true,
            TicketCount = 2,
            ShownTicketId = 1,
            RegisteredTickets =
            [
                new() { TicketId = 1, TeamName = "Harbour Hawks" },
                new() { TicketId = 2, TeamName = "Harbour Hawks II" },
            ],
            NextMatch = CreateNextMatch(Sample.Hawks, Sample.Lanterns, 15_247),
            Matches = CreateGroup().Group.Matches,
            EntryText = "Each ticket enters another team in the cup.",
            DrawTimerHeading = "Draw in",
            SecondsUntilDraw = 3100,
            WinnerPrize = 600_000,
            TicketPrice = 1,
            TicketOfferText = "Enter another team for 1 Glintcoin, in a separate draw",
            GroupTable =
            [
                CreateStanding(1, Sample.Hawks, 2, 0, 1.212f),
                CreateStanding(2, Sample.Lanterns, 1, 1, .34f),
                CreateStanding(3, Sample.Oaks, 1, 1, -.075f),
                CreateStanding(4, Sample.Larks, 0, 2, -1.5f),
            ],
            Knockouts = new()
            {
                MatchesWon = 2,
                RoundCount = 5,
                Rounds = new() { Names = [.. rounds.TakeLast(5)], TimesOrResults = CreateTimes(won: 2, count: 5) },
            },
        };

    /// <summary>
    /// Matches and points are derived, so a row can't contradict itself: 2 wins and 0 losses give 2
    /// matches and 4 points. The place is not calculated, so the caller must order the rows. Second
    /// and third both have 2 points and are separated by their rates, .34 and -.075.
    /// </summary>
    static IndependenceCupStanding CreateStanding(int place, SampleClub club, int wins, int losses, float rate) =>
        new()
        {
            Position = place,
            TeamId = GetId(club),
            TeamName = club.Name,
            ClubLogoUrl = GetLogo(club),
            Wins = wins,
            Losses = losses,
            MatchesPlayed = wins + losses,
            Points = 2 * wins,
            NetRunRate = rate,
        };
}
