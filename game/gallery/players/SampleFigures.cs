/*
 * Supplies fixed statistics, a short series of runs and a list of invented matches for a player.
 * The matches are computed from each club's position among the clubs other than the Hawks, so they
 * are the same on every call. The home side is always the Hawks under the caller's team id, and
 * the opponents have the id -1.
 */
namespace Vantrel.Game;

/// <summary>What an invented player has done on the ground.</summary>
static class SampleFigures
{
    /// <summary>
    /// The derived figures agree with the counts, so change them together: 612 runs over 15 - 3
    /// dismissals give the average of 51.0, and 301 runs conceded for 17 wickets give 17.7.
    /// </summary>
    public static readonly PlayerStatistics Figures = new()
    {
        Matches = "15", BattingInnings = "15", BowlingInnings = "11", ManOfMatch = "4", Catches = "9", Stumpings = "0", Duck = "1",
        RunsScored = "612", NotOut = "3", BallsFaced = "432", Average = "51.0", StrikeRate = "141.7", BattingBest = "139*", Hundred = "2", Fifty = "4",
        Four = "41", Six = "28", Wickets = "17", BallsBowled = "248", RunsConceded = "301", BestBowling = "5/18", BowlingAvg = "17.7",
        Economy = "7.28", BowlingSr = "14.6", FourWickets = "2", FiveWickets = "1",
    };

    /// <summary>
    /// Runs looks these up by position, so there must be at least as many labels as values,
    /// currently ten of each.
    /// </summary>
    static readonly string[] rounds = ["MF", "RR", "PT", "KP", "NC", "OO", "IF", "LL", "HL", "MF"];

    public static IEnumerable<LabelValueInt> Runs =>
        new[] { 38, 12, 71, 4, 139, 55, 0, 26, 102, 64 }.Select((value, i) => new LabelValueInt { Label = rounds[i], Value = value });

    /// <param name="ownTeamId">He plays for the home side.</param>
    public static IEnumerable<MatchPerformance> Performances(int ownTeamId) => Sample.Clubs.Where(club => club != Sample.Hawks).Select((club, i) => new MatchPerformance
    {
        Match = new()
        {
            HomeTeamId = ownTeamId, HomeTeamName = Sample.Hawks.Name, HomeTeamPerformance = $"{148 + i * 7}/{3 + i % 6}", HomeTeamOvers = "20",
            AwayTeamId = -1, AwayTeamName = club.Name, AwayTeamPerformance = $"{171 - i * 3}/{4 + i % 5}", AwayTeamOvers = "20",
            AwayTeamClubLogoUrl = $"logo_{club.Crest}", WinnerTeamId = i % 3 == 0 ? -1 : ownTeamId,
        },
        RunsScored = i * 37 % 104, BallsFaced = i == 3 ? 0 : 12 + i * 7 % 40, Wickets = i % 4, RunsConceded = 18 + i * 3,
        OversBowled = i % 3 == 2 ? "" : "4.0", BatPower = 430 + i * 8, BallPower = i % 3 == 2 ? 0 : 120,
    });
}
