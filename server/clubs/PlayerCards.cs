/*
 * Turns a stored Cricketer into the Player card that line-ups and other code read. Create gathers
 * stars, boosts and prices from Ratings, replaces most exact points with level names, and then
 * derives the picture from the finished stars and the role. Age and Years work from the birth time
 * alone, and Careers uses Years to decide who trains, declines or retires.
 */
namespace Vantrel.Server;

/// <summary>Players as managers, opponents and matches see them.</summary>
static class PlayerCards
{
    /// <summary>
    /// Age in whole in-game days; the integer division drops a day that has only begun.
    /// </summary>
    public static int Age(Cricketer player, long now) => (int)((now - player.BornAt) / WorldClock.Day);

    public static int Years(Cricketer player, long now) => Age(player, now) / Player.days_a_year;

    /// <summary>
    /// Each call builds a new card, so later changes to the player don't reach a card made earlier.
    /// The team's name and shirt come from the club passed in, not from player.ClubId.
    /// </summary>
    public static Player Create(Cricketer player, Club club, long now)
    {
        // Each effect fills several fields of the card. LineUps.Fit divides the two boosts by 100:
        // form 5 and fitness 3 multiply a player's stars by 1.08.
        var (form, fitness) = (Ratings.FormOf(player), Ratings.FitnessOf(player));
        int form_effect = Ratings.Effect(form.FormEffect), fitness_effect = Ratings.Effect(fitness.FitnessEffect);
        var season = player.Season;
        string role = Role(player);
        var card = new Player
        {
            id = player.id,
            team_id = club.id,
            team_name = club.Name,
            name = player.Name,
            age = Age(player, now),
            country = Places.Country(player.CountryId).name,
            country_id = player.CountryId,
            region = player.Region,
            region_id = player.RegionId,
            batting_style = player.IsLeftHanded ? "Left-hand" : "Right-hand",
            bowling_style = player.BowlingStyle,
            experience = Level(player.Experience),
            form = form.Name,
            fitness = fitness.Name,
            skill_index = Ratings.SkillIndex(player),
            salary = Ratings.Salary(player),
            recommended_price = Ratings.Worth(player),
            jersey_number = player.JerseyNumber,
            jersey_type = club.JerseyType,
            form_boost = form_effect,
            fitness_boost = fitness_effect,
            form_boost_percentage = form_effect,
            fitness_bat_boost_percentage = fitness_effect,
            fitness_bowl_boost_percentage = fitness_effect,
            fitness_value = player.Fitness,
            fitness_percentage = 100f * player.Fitness / Ratings.MostCondition,
            batting_stars = Ratings.Batting(player),
            batting_vs_seam_stars = Ratings.BattingVsSeam(player),
            batting_vs_spin_stars = Ratings.BattingVsSpin(player),
            bowling_stars = Ratings.Bowling(player),
            wicket_keeping_stars = Ratings.Keeping(player),
            fielding_stars = Ratings.Fielding(player),
            current_auction_status = "NOT_ON_AUCTION",
            player_skills = new()
            {
                fielding = Level(player.Fielding),
                wicket_keeping = Level(player.Keeping),
                batting_seam = Level(player.BattingSeam),
                batting_spin = Level(player.BattingSpin),
                bowling_main = Level(player.BowlingMain),
                bowling_variation = Level(player.BowlingVariation),
            },
            season_runs = season.Runs,
            season_wickets = season.Wickets,
            season_average = season.Outs == 0 ? season.Runs : AppHelper.roundFloat((float)season.Runs / season.Outs),
            season_economy = season.BallsBowled == 0 ? "-" : AppHelper.formatEconomyString(season.BallsBowled, season.RunsConceded),
        };
        // Must be set before the picture's name, which reads it. Keeping and fielding don't count
        // here.
        card.stars = Math.Max(card.batting_stars, card.bowling_stars);
        // The cast comes before the division, so 9.7 stars become 9, then 9 / 4 = 2, and the
        // picture's number is 3. From 16 stars on it is 5.
        card.classification_image_name = $"{role}_{Math.Clamp(1 + (int)card.stars / 4, 1, 5)}.png";
        card.type = card.getClassification();
        card.getBattingStyleShortForm();
        card.getBowlingStyleShortForm();
        return card;
    }

    static string Level(int points) => Player.getSkillName(Ratings.Level(points));

    /// <summary>1 batsman, 2 bowler, 3 all-rounder, 4 wicket keeper.</summary>
    static string Role(Cricketer player)
    {
        // The order of the tests matters, as keeping is checked first. With batting 10 and bowling
        // 8, keeping of 9000 points gives 9 > 8, a keeper; with 7000 points, 8 > 7.5 makes him an
        // all-rounder.
        float batting = Ratings.Batting(player), bowling = Ratings.Bowling(player);
        // his stars for keeping don't tell: fielding brings some to everybody
        return player.Keeping / 1000f > Math.Max(batting, bowling) * 0.8f ? "4"
            : Math.Min(batting, bowling) > Math.Max(batting, bowling) * 0.75f ? "3"
            : batting > bowling ? "1"
            : "2";
    }
}
