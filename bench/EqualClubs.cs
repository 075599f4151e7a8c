namespace Vantrel.Bench;

/// <summary>Two clubs with identical squads, except that the home side can be a few stars better.</summary>
sealed class EqualClubs(float advantage)
{
    public const int HomeId = 1;
    public const int AwayId = 2;
    const float Stars = 12;

    // how many stars each of the eleven players is behind the best one, in batting and in bowling. These are about the
    // averages of the clubs in a new world
    static readonly float[] batting = [0, 0.8f, 1.6f, 2.2f, 2.8f, 3.2f, 4, 6.8f, 9, 9.3f, 9.5f];
    static readonly float[] bowling = [9.6f, 8, 9, 9.8f, 9, 8.4f, 2.3f, 2.6f, 0.6f, 1.4f, 2];

    readonly List<Player> home = CreateSquad(1, Stars + advantage);
    readonly List<Player> away = CreateSquad(101, Stars);

    public Match NewMatch() =>
        new()
        {
            HomeTeamId = HomeId,
            HomeTeamName = "Home",
            HomeTeamPlayers = home,
            HomeTeamMatchOrder = CreateLineup(home),
            AwayTeamId = AwayId,
            AwayTeamName = "Away",
            AwayTeamPlayers = away,
            AwayTeamMatchOrder = CreateLineup(away),
            TotalOvers = 20,
            PlayersPerSide = 11,
            MaxWickets = 10,
        };

    static List<Player> CreateSquad(int firstId, float stars) =>
        [
            .. Enumerable
                .Range(0, 11)
                .Select(i => new Player
                {
                    Id = firstId + i,
                    Name = $"Player {firstId + i}",
                    SkillIndex = 100 - i,
                    BattingStars = stars - batting[i],
                    BattingVsSeamStars = stars - batting[i],
                    BattingVsSpinStars = stars - batting[i],
                    BowlingStars = stars - bowling[i],
                    BattingStyle = i % 3 == 0 ? "Left-hand" : "Right-hand",
                    BowlingStyle = i % 2 == 0 ? "Right-arm fast" : "Off break",
                    PlayerSkills = new() { Fielding = Player.GetLevelName(5), WicketKeeping = Player.GetLevelName(9) },
                }),
        ];

    /// <summary>The last five of the eleven players bowl four overs each.</summary>
    static MatchOrder CreateLineup(List<Player> players) =>
        new()
        {
            BattingPositions = [.. players.Select((player, i) => BattingPosition.Create(i + 1, player.Id))],
            PlannedOvers = [.. Enumerable.Range(0, 20).Select(i => PlannedOver.Create(i + 1, players[10 - i % 5].Id))],
            CaptainId = players[0].Id,
            WicketKeeperId = players[4].Id,
            PowerplayOver = 1,
        };
}
