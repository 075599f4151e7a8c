/*
 * Changes players' form, fitness, experience and skills over three spans of time. PlayMatch adds a
 * match to the season's figures and tires the player, PassDay gives fitness back, and PassSeason
 * clears the figures and ages the squads. A player goes through world.Cricketers.Change before his
 * values are written.
 */
namespace Vantrel.Server;

/// <summary>How players change: by every match, from day to day, and as they grow older.</summary>
sealed class Careers(World world)
{
    public const int ExperienceOfAMatch = 15;

    const int TiredByAMatch = 450, RestedByADay = 400, RestedFully = 4900;
    const int GrownUp = 24, PastTheirBest = 31, Retired = 36;
    const float SeasonsOfAYear = 3.5f;

    readonly Squads squads = new(world);

    public void PlayMatch(Cricketer player, MatchInning own, MatchInning other)
    {
        var season = world.Cricketers.Change(player).Season;
        // Season figures are running totals, so the values from before the two Add calls are kept
        // to get this match's share by subtraction.
        int runs = season.Runs, wickets = season.Wickets;
        season.Matches++;
        season.Add(own, player.id);
        season.Add(other, player.id);

        // 40 runs and 1 wicket give 400 + 250 - 250 = 400. From form 4000, the pull towards 3500
        // then takes off 50, which leaves 4350.
        int success = 10 * (season.Runs - runs) + 250 * (season.Wickets - wickets) - 250;
        player.Form = Math.Clamp(player.Form + success + (3500 - player.Form) / 10, 0, Ratings.MostCondition);
        player.Fitness = Math.Max(0, player.Fitness - TiredByAMatch);
        player.Experience = Math.Min(Ratings.MostPoints, player.Experience + ExperienceOfAMatch);
    }

    public void PassDay()
    {
        foreach (var player in world.Cricketers)
            if (player.Fitness < RestedFully)
                world.Cricketers.Change(player).Fitness = Math.Min(RestedFully, player.Fitness + RestedByADay);
    }

    /// <summary>
    /// Players past their best grow weaker. Computer managers train the young ones, and replace those who retire.
    /// </summary>
    public void PassSeason()
    {
        foreach (var club in world.Clubs)
        {
            bool is_managed = world.IsManaged(club.id);
            // ConvertAll makes a new list, so the loop doesn't depend on PlayerIds staying the
            // same while squads.Replace runs.
            foreach (var player in club.PlayerIds.ConvertAll(id => world.Cricketers[id]))
            {
                world.Cricketers.Change(player).Season = new();
                int years = PlayerCards.Years(player, world.Now);
                if (years >= PastTheirBest) player.ScaleSkills(1 - 0.04f / SeasonsOfAYear);
                else if (years < GrownUp && !is_managed) player.ScaleSkills(1 + 0.06f / SeasonsOfAYear);
                if (years >= Retired && !is_managed)
                    squads.Replace(world.Clubs.Change(club), player, Leagues.Stars(world.Leagues[club.LeagueId].Division));
            }
        }
    }
}
