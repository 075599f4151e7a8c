namespace Vantrel.Game;

/// <summary>Sample data for the cups that are open to all divisions: the Challenger Cup and the Independence Cup.</summary>
static partial class SampleCups
{
    static readonly string[] rounds =
        [.. Enumerable.Range(4, 10).Reverse().Select(round => $"Last {1 << round}"), "Quarter-final", "Semi-final", "Final"];

    public static ChallengerCupOverviewData Challenger(int won = 4, int count = 13) => new()
    {
        ShowChallengerPage = true, NumberOfMatches = count, MatchesWon = won, CurrentLevel = won,
        Rounds = [.. rounds.TakeLast(count)], Timings = Times(won, count), CurrentlyPlayingMatch = Soon(Sample.Forge, Sample.Hawks, 1447),
        PrizePool = 1_200_000, PrizeOfTheRound = 60_000, LastTime = "quarter-final", NextCup = Offer(), HasLastEight = count < 8,
        MatchesData = Group().GroupData.Matches, BoostData = [.. Boosts], BoostHelps = [.. helpedPlayers], CurrentLimit = 466, MaximumLimit = 512,
    };

    public static readonly string[] Boosts = ["Batting +10%", "Seam bowling +15%", "Spin bowling +15%", "Fielding +30%"];
    static readonly string[] helpedPlayers = ["All eleven", "4 of our 5 bowlers", "1 of our 5 bowlers", "All eleven"];

    /// <summary>The scores of the rounds that have been won, and the times of the rounds to come.</summary>
    static List<string> Times(int won, int count) =>
    [
        .. Enumerable.Range(0, count).Select(i =>
            i < won ? $"{150 + 17 * i % 40} v {124 - 13 * i % 30}" : i - won < 2 ? $"in {24 + 30 * (i - won)} minutes"
                : $"in {Quantity.Of((i - won) / 2, "hour")}"),
    ];

    /// <summary>The scores of a club that has been knocked out: its wins, then the match it lost. The remaining rounds are empty.</summary>
    public static List<string> TimesAfterLoss(int won, int count) => [.. Times(won, count).Take(won), "118 v 131", .. Enumerable.Repeat("", count - won - 1)];

    public static QuestLiveOpsData Offer() => new()
    {
        CanRegister = true, GlintcoinsNeeded = 3, StatusText = "1.2M for the winner", RegClose = "128 clubs from all divisions. The draw is in 55 minutes.",
    };

    static Match Soon(SampleClub home, SampleClub away, int timeLeft)
    {
        var match = Match(home, away);
        match.TimeLeft = timeLeft;
        return match;
    }

    public static IndependenceCupDetailsData Independence(bool group) => new()
    {
        TournamentTitle = "Independence Cup", HasRegisteredAlready = true, AreRegistrationsOpen = true, IsGroupStageActive = group, IsCurrentlyActive = true,
        BoostData = [.. Boosts], BoostHelps = [.. helpedPlayers], BoostType = 2, CanBuyMoreTickets = true, TotalTicketsBought = 2, CurrentTicket = 1,
        RegisteredTickets = [new() { TicketId = 1, TeamName = "Harbour Hawks" }, new() { TicketId = 2, TeamName = "Harbour Hawks II" }],
        CurrentlyPlayingMatch = Soon(Sample.Hawks, Sample.Lanterns, 15_247), MatchesData = Group().GroupData.Matches,
        OtherTeamRegisterText = "Each ticket enters another team in the cup.", OtherTeamTimerHeading = "Draw in",
        OtherTeamRegistrationTimeLeft = 3100, Prize = 600_000, TicketPrice = 1, RegistrationText = "Another team for 1 Glintcoin, in a draw of its own",
        GroupStageData =
        [
            Row(1, Sample.Hawks, 2, 0, 1.212f), Row(2, Sample.Lanterns, 1, 1, .34f), Row(3, Sample.Oaks, 1, 1, -.075f), Row(4, Sample.Larks, 0, 2, -1.5f),
        ],
        KnockoutsData = new()
        {
            MatchesWon = 2, MaxLevel = 5,
            RoundsAndTiming = new() { Rounds = [.. rounds.TakeLast(5)], Timings = Times(won: 2, count: 5) },
        },
    };

    static GroupData Row(int place, SampleClub club, int wins, int losses, float rate) => new()
    {
        Position = place, TeamId = Id(club), TeamName = club.Name, ClubLogoUrl = Logo(club), Wins = wins, Losses = losses, MatchesPlayed = wins + losses,
        Points = 2 * wins, RunRate = rate,
    };
}
