namespace Vantrel.Core.Tests;

/// <summary>
/// Creates a match between two sides of eleven: the manager's players have the IDs 1 to 11, the opponent's 101 to 111.
/// In each side, the first player is the best batsman, and the last one the best bowler.
/// </summary>
static class TestMatch
{
    public const int ManagersTeam = 1;
    public const int Opponent = 2;

    public static readonly MatchContext Context = new() { Dice = new Dice(1) };

    static readonly string[] bowlingStyles = ["Right-arm fast", "Off break", "Left-arm medium", "Leg break googly"];

    /// <param name="opponentsBowlers">The IDs of the opponent's bowlers, one for each over.</param>
    public static Match Create(params int[] opponentsBowlers)
    {
        var match = new Match
        {
            HomeTeamId = ManagersTeam,
            HomeTeamName = "Home",
            HomeTeamPlayers = CreateSquad(1),
            AwayTeamId = Opponent,
            AwayTeamName = "Away",
            AwayTeamPlayers = CreateSquad(101),
        };
        for (int i = 0; i < 6; i++)
            match.AwayTeamMatchOrder.BattingPositions.Add(BattingPosition.Create(i + 1, 101 + i));
        for (int i = 0; i < opponentsBowlers.Length; i++)
            match.AwayTeamMatchOrder.PlannedOvers.Add(PlannedOver.Create(i + 1, opponentsBowlers[i]));
        match.IndexPlayers(Context);
        match.SelectedPlayerIds = match.ProposeTeam();
        return match;
    }

    /// <summary>A five-over match in which the opponent has planned its bowlers.</summary>
    public static Match CreateFiveOverMatch() => Create(101, 102, 101, 102, 103);

    /// <summary>The innings in which the manager's side bats.</summary>
    public static MatchInnings HomeInnings(this Match match) =>
        match.FirstInnings.IsHomeTeam ? match.FirstInnings : match.SecondInnings;

    /// <summary>The innings in which the opponent bats.</summary>
    public static MatchInnings AwayInnings(this Match match) =>
        match.FirstInnings.IsHomeTeam ? match.SecondInnings : match.FirstInnings;

    static List<Player> CreateSquad(int firstId) =>
        [
            .. Enumerable
                .Range(0, 11)
                .Select(i => new Player
                {
                    Id = firstId + i,
                    Name = $"Ann Player{firstId + i}",
                    SkillIndex = 100 - i,
                    BattingStars = 10 - i * 0.5f,
                    BattingVsSeamStars = 9 - i * 0.5f,
                    BattingVsSpinStars = 8 - i * 0.5f,
                    BowlingStars = 3 + i * 0.5f,
                    BattingStyle = i % 2 == 0 ? "Right-hand" : "Left-hand",
                    BowlingStyle = bowlingStyles[i % bowlingStyles.Length],
                }),
        ];
}
