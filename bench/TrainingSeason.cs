using Vantrel.Server;
using Focus = Vantrel.Server.FocusArea;

namespace Vantrel.Bench;

/// <summary>
/// Shows how far a club climbs in its league with a season of diligent training: it should improve, but not leave the
/// others far behind. Also shows how a 16-year-old develops if he trains before every match: he shouldn't be among the
/// best in the world after two seasons.
/// </summary>
static class TrainingSeason
{
    const int SeasonsOfChild = 8;

    /// <summary>
    /// The IDs of the training focuses that the team rotates through: batting, seam bowling, bowling variation, and
    /// spin bowling.
    /// </summary>
    static readonly int[] focuses = [7, 3, 4, 2];

    public static void Run()
    {
        var folder = Directory.CreateTempSubdirectory("training");
        using (var world = World.Open(new() { Folder = folder.FullName, Seed = 1 }))
        {
            ConsoleTable.Header("division", "matches", "stars", "afterwards", "place", "afterwards");
            foreach (int division in Enumerable.Range(1, Pyramid.Divisions))
                PrintDivision(world, division);
        }
        folder.Delete(recursive: true);
        Console.WriteLine();
        RaiseChild();
    }

    /// <summary>Trains a 16-year-old in batting before every match, and prints how he develops.</summary>
    static void RaiseChild()
    {
        using var simulation = new SimulatedWorld(seed: 1);
        var world = simulation.World;
        var club = world.Clubs[world.Pyramid.LeaguesOf(Pyramid.Divisions)[0].Table[0].ClubId];
        var child = world.Squads.AddYouth(club, stars: 1.6f, days: 16 * Player.DaysAYear);
        ConsoleTable.Header("season", "trainings", "batting stars", "world best");
        int trainings = 0;
        int lastMatchId = 0;
        while (world.Calendar.Season <= SeasonsOfChild)
        {
            int season = world.Calendar.Season;
            var nextMatch = world
                .MatchesOf(club.Id)
                .Where(match => match.Status == MatchStatus.Future && match.LeagueId != 0)
                .MinBy(match => match.StartsAt);
            if (nextMatch != null && nextMatch.Id != lastMatchId)
            {
                world.Trainings.Train(club, nextMatch.Id, FocusArea.Initial, child, FocusArea.Initial.Id);
                lastMatchId = nextMatch.Id;
                trainings++;
            }
            simulation.Advance();
            if (world.Calendar.Season == season)
                continue;
            ConsoleTable.Row(
                $"{season}",
                $"{trainings}",
                $"{Ratings.Batting(child):0.0}",
                $"{world.Cricketers.Where(player => player != child).Max(Ratings.Batting):0.0}"
            );
        }
    }

    static void PrintDivision(World world, int division)
    {
        var league = world.Pyramid.LeaguesOf(division)[0];
        var clubs = league.Table.ConvertAll(standing => world.Clubs[standing.ClubId]);
        var club = clubs.OrderBy(GetStars).ElementAt(clubs.Count / 2);
        float starsBefore = GetStars(club);
        int rankBefore = GetRank();
        for (int round = 0; round < league.Rounds; round++)
            Train(world, club, round);
        ConsoleTable.Row(
            $"{division}",
            $"{league.Rounds}",
            $"{starsBefore:0}",
            $"{GetStars(club):0}",
            $"{rankBefore}",
            $"{GetRank()}"
        );

        float GetStars(Club club) => Strength.Of(club, world).Total;
        int GetRank() => 1 + clubs.Count(other => GetStars(other) > GetStars(club));
    }

    /// <summary>
    /// Trains some of the club's best players in the round's training focus. They aren't the same players each time.
    /// </summary>
    static void Train(World world, Club club, int round)
    {
        var focus = FocusArea.Find(focuses[round % focuses.Length])!;
        var bestPlayers = world.PlayersOf(club).Where(focus.Suits).OrderByDescending(focus.Skills[0].Skill.PointsOf);
        int skippedPlayers = round / focuses.Length * focus.MaxPlayers % 5;
        foreach (var player in bestPlayers.Skip(skippedPlayers).Take(focus.MaxPlayers))
        foreach (var (skill, gain) in world.Trainings.ExpectedGains(player, focus).ToList())
            skill.SetPoints(world.Cricketers.Edit(player), skill.PointsOf(player) + gain);
    }
}
