/*
 * Turns stored league matches into the cards that pages display. Next picks a club's earliest
 * unfinished match of the current season and hands it to Create, which combines the fixture with
 * both clubs' strengths and the clock. Last looks through every season instead, and returns the
 * stored match itself, not a card. Nothing is cached here, so each call searches the matches
 * again.
 */
namespace Vantrel.Server;

/// <summary>League matches as pages show them.</summary>
static class MatchCards
{
    /// <summary>What a club plays now or next. When the season is over for it, a match with the id -1 and the club alone.</summary>
    public static Match Next(Club club, World world)
    {
        var calendar = world.Calendar;
        // A match in progress counts as unfinished, so it comes before later ones: with round 3
        // ended, 4 running and 5 ahead, this gives round 4.
        var fixture = world.Matches.Where(match => match.Season == calendar.Season && match.Has(club.id) && match.Status != MatchStatus.Ended)
            .MinBy(match => match.Round);
        // This card skips Create, so it has no opponent, times or strengths.
        return fixture == null ? new() { id = -1, home_team_id = club.id, home_team_jersey_type = $"{club.JerseyType}" } : Create(fixture, world);
    }

    /// <summary>What the club has played last; null for one that hasn't played yet.</summary>
    public static LeagueMatch? Last(Club club, World world) =>
        world.Matches.Where(match => match.Status == MatchStatus.Ended && match.Has(club.id)).MaxBy(match => (match.Season, match.Round));

    public static Match Create(LeagueMatch fixture, World world)
    {
        var (home, away) = (world.Clubs[fixture.HomeId], world.Clubs[fixture.AwayId]);
        var (home_stars, away_stars) = (Strength.Of(home, world), Strength.Of(away, world));
        long start = world.Seasons.StartOf(fixture.Round);
        // Until the match has ended, scores, overs, winner and result stay empty or 0, even though
        // has_match_started is already true while it runs.
        bool has_ended = fixture.Status == MatchStatus.Ended;
        var card = new Match
        {
            id = fixture.id,
            type = "LEAGUE",
            match_type_initials = "L",
            status = fixture.Status,
            start_time = world.Clock.UnixOf(start),
            time_left = world.Clock.SecondsTo(start),
            has_match_started = fixture.Status != MatchStatus.Future,
            can_set_order = fixture.Status == MatchStatus.Future,
            home_team_batting_strength = home_stars.Batting,
            home_team_bowling_strength = home_stars.Bowling,
            away_team_batting_strength = away_stars.Batting,
            away_team_bowling_strength = away_stars.Bowling,
            home_team_performance = has_ended ? Runs(fixture.Home) : "",
            home_team_overs = has_ended ? AppHelper.oversFromBalls(fixture.Home.Balls) : "",
            away_team_performance = has_ended ? Runs(fixture.Away) : "",
            away_team_overs = has_ended ? AppHelper.oversFromBalls(fixture.Away.Balls) : "",
            winner_team_id = has_ended ? fixture.WinnerId : 0,
            result_message = has_ended ? fixture.Result : "",
            mom_name = has_ended ? fixture.ManOfTheMatch : "",
        };
        TeamCards.Enter(card, home, away, world);
        return card;
    }

    /// <summary>
    /// Runs come before wickets: 150 runs for 6 wickets gives "150/6".
    /// </summary>
    static string Runs(Score score) => $"{score.Runs}/{score.Wickets}";
}
