/*
 * Builds the match page for a game that a new manager plays without a server, from his club and a
 * fixed opposing side. Create passes the first six of his players through Ready, gets the others
 * from Opponents, and puts both into one live match together with the seed. A side's strengths are
 * the sums of its players' stars. The captain, keeper and bowlers of the away side are chosen by
 * their places in the list that Opponents returns, so the order of that list matters.
 */
namespace Vantrel.Core;

/// <summary>A new manager's five-over match while no server knows his club: the side that he meets is in every game.</summary>
public static class FirstMatch
{
    const int Own = 1, Others = 830384, PlayersASide = 6;

    /// <param name="seed">All chance of the match.</param>
    public static MatchViewPage Create(UserOfflineData club, int seed)
    {
        var others = Opponents();
        var own = club.PlayersList.Take(PlayersASide).Select(Ready).ToList();
        // Places in the list of opponents, one for each of the five overs: the sixth player bowls
        // overs 1 and 3, the fifth 2 and 4, the fourth the last. Nobody bowls two overs in a row.
        int[] bowlers = [5, 4, 5, 4, 3];
        return new()
        {
            Seed = seed,
            EngineVersion = MatchCourse.Version,
            ManagerLevel = 1,
            HasCompletedTutorial = false,
            Match = new()
            {
                Type = Match.Roulette, Status = MatchStatus.Live, HasMatchStarted = true, IsOfflineMatch = true, IsF5CaptainModeMatch = true,
                StadiumName = "Sporting Wicket", PitchDetails = new() { Seam = 100, Spin = 100, Batting = 103 },
                HomeTeamId = Own, HomeTeamName = club.UserDetails.TeamName, HomeTeamUserName = club.UserDetails.UserName,
                HomeTeamClubLogoUrl = $"logo_{club.UserDetails.LogoNumber}", HomeTeamJerseyType = club.UserDetails.SelectedJerseyNumber, HomeTeamPlayers = own,
                HomeTeamBattingStrength = own.Sum(player => player.BattingStars), HomeTeamBowlingStrength = own.Sum(player => player.BowlingStars),
                AwayTeamId = Others, AwayTeamName = "Ganges Gannets", AwayTeamUserName = "Rohan Vaidya",
                AwayTeamClubLogoUrl = club.UserDetails.LogoNumber == "44" ? "logo_42" : "logo_44", AwayTeamJerseyType = "7", AwayTeamPlayers = others,
                AwayTeamBattingStrength = others.Sum(player => player.BattingStars), AwayTeamBowlingStrength = others.Sum(player => player.BowlingStars),
                AwayTeamMatchOrder = new()
                {
                    CaptainId = others[0].Id, WicketKeeperId = others[2].Id, PowerplayOver = 1,
                    BattingPositions = [.. others.Select((player, i) => BattingPosition.Create(i + 1, player.Id))],
                    BowlingPositions = [.. bowlers.Select((place, i) => BowlingPosition.Create(i + 1, others[place].Id, null))],
                },
            },
        };
    }

    /// <summary>As the server would send him: until it knows them, his players have no numbers and bat alike against everybody.</summary>
    static Player Ready(Player player)
    {
        // Going through JSON gives a separate copy, so that the numbers and stars set below don't
        // reach the club's own record.
        var ready = Json.CreateFromJson<Player>(player.EncodeToJson());
        // Id and shirt number both come from the category, so the players taken must differ in it
        // to be told apart.
        ready.Id = ready.JerseyNumber = player.CategoryNumber;
        ready.BattingVsSeamStars = ready.BattingVsSpinStars = player.BattingStars;
        return ready;
    }

    static List<Player> Opponents() =>
    [
        Of(1, "Dev Rangan", "Slow left-arm orthodox", 9039, 1.31f, 1.11f, .85f, 1.21f, 1.41f),
        Of(2, "Bikash Saikia", "Left-arm fast", 3648, 1.16f, 1.15f, 1.14f, 1.23f, 1.08f),
        Of(3, "Joy Debbarma", "Right-arm medium", 678, 1.16f, 1.05f, .82f, 1.23f, 1.08f),
        Of(4, "Eoin Garvey", "Off break", 675, 1.16f, 1.10f, .77f, 1.23f, 1.08f),
        Of(5, "Manju Hegde", "Right-arm medium", 11291, 1.31f, 1.16f, .92f, .34f, .29f),
        Of(6, "Amit Netam", "Right-arm fast", 818, 3.71f, 1.08f, .48f, 3.51f, 3.91f),
    ];

    /// <summary>
    /// The number is added to the side's id, which makes these players 830385 to 830390.
    /// </summary>
    static Player Of(int number, string name, string bowls, int skill, float batting, float bowling, float keeping, float vsSeam, float vsSpin) => new()
    {
        Id = Others + number, TeamId = Others, Name = name, JerseyNumber = number, JerseyType = 7, SkillIndex = skill,
        BattingStyle = "Right-hand", BowlingStyle = bowls,
        BattingStars = batting, BowlingStars = bowling, WicketKeepingStars = keeping, BattingVsSeamStars = vsSeam, BattingVsSpinStars = vsSpin,
    };
}
