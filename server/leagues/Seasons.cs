/*
 * Runs the league year as a state machine driven by time: Due names the moment of the next step,
 * and Happen carries out one step. The state is the calendar's RoundsPlayed and RoundIsOn, by
 * which rounds start and end in turn until the break. When the break is over, Happen swaps clubs
 * between divisions, lets careers pass a season and calls Start, which resets the calendar and the
 * tables. Times are derived from SeasonStart, so changing it shifts the whole schedule.
 */
namespace Vantrel.Server;

/// <summary>The year of the leagues: a round of matches every day of the world, a break, and promotions.</summary>
sealed class Seasons(World world) : IHappening
{
    const long MatchLength = 4 * WorldClock.Hour, Break = WorldClock.Day;

    /// <summary>Clubs that change places between two divisions.</summary>
    public const int Movers = 4;

    readonly Leagues leagues = new(world);
    readonly LeagueRounds rounds = new(world);
    readonly Careers careers = new(world);

    Calendar Calendar => world.Calendar;

    public bool IsBreak => Calendar.RoundsPlayed == ClubLeague.Rounds;

    /// <summary>When the next season begins and clubs change divisions.</summary>
    public long End => EndOf(ClubLeague.Rounds - 1) + Break;

    /// <summary>When the next matches of the leagues are over.</summary>
    public long NextResult => IsBreak ? End + EndOf(0) - Calendar.SeasonStart : EndOf(Calendar.RoundsPlayed);

    /// <summary>
    /// Rounds count from 0, and round 0 starts one day after SeasonStart, round 1 after two days.
    /// The cast keeps the multiplication from overflowing an int.
    /// </summary>
    public long StartOf(int round) => Calendar.SeasonStart + (round + 1) * (long)WorldClock.Day;

    public long EndOf(int round) => StartOf(round) + MatchLength;

    public long Due =>
        IsBreak ? End
        : Calendar.RoundIsOn ? EndOf(Calendar.RoundsPlayed)
        : StartOf(Calendar.RoundsPlayed);

    public void Happen()
    {
        var calendar = world.Calendars.Change(Calendar);
        if (IsBreak)
        {
            // Must come before Start, which wipes the points and run rates that decide who rises.
            ChangeDivisions();
            careers.PassSeason();
            Start();
        }
        else if (calendar.RoundIsOn)
        {
            // Passes the index of the round that ends, then counts it. After the last round, the
            // count equals Rounds, which begins the break.
            rounds.End(calendar.Season, calendar.RoundsPlayed++);
            calendar.RoundIsOn = false;
        }
        else
        {
            rounds.Start(calendar.Season, calendar.RoundsPlayed);
            calendar.RoundIsOn = true;
        }
    }

    public void Start()
    {
        var calendar = world.Calendars.Change(Calendar);
        calendar.Season++;
        calendar.SeasonStart = world.Now;
        calendar.RoundsPlayed = 0;
        rounds.ForgetBefore(calendar.Season - 1);
        foreach (var league in world.Leagues)
        {
            // Keeps the order but drops the results. Clubs that have just swapped get the
            // LastPlace of the slot they took over, not of the one they earned.
            world.Leagues.Change(league).Table =
                [.. league.Table.Select((standing, i) => new Standing { ClubId = standing.ClubId, LastPlace = i + 1 })];
            leagues.Schedule(league, calendar.Season, 0);
        }
    }

    /// <summary>The last of each division's only league change places with the best of the division below.</summary>
    void ChangeDivisions()
    {
        var moves = new List<(ClubLeague Upper, int Last, ClubLeague Lower, int First)>();
        for (int division = 1; division < Leagues.Divisions; division++)
        {
            var upper = world.Leagues.First(league => league.Division == division);
            // Place counts before points: two leagues below send up their first two clubs each,
            // while a single one sends its first four.
            var risers =
                from league in world.Leagues.Where(league => league.Division == division + 1)
                from place in Enumerable.Range(0, ClubLeague.Clubs)
                let standing = league.Table[place]
                orderby place, standing.Points descending, standing.RunRate descending
                select (league, place);
            // The best riser gets the highest of the vacated places, at index Clubs - 4.
            moves.AddRange(risers.Take(Movers).Select((riser, i) => (upper, ClubLeague.Clubs - Movers + i, riser.league, riser.place)));
        }
        foreach (var (upper, last, lower, first) in moves)
        {
            var (falls, rises) = (upper.Table[last], lower.Table[first]);
            (world.Leagues.Change(upper).Table[last], world.Leagues.Change(lower).Table[first]) = (rises, falls);
            Move(rises, upper, "Promoted! We play in Division {0} from now on.");
            Move(falls, lower, "We have been relegated to Division {0}. Let's come back stronger!");
        }
    }

    void Move(Standing standing, ClubLeague league, string news)
    {
        var club = world.Clubs.Change(world.Clubs[standing.ClubId]);
        // Must match the table that now holds the club's standing.
        club.LeagueId = league.id;
        world.Notices.Tell(club, string.Format(news, AppHelper.numberToRoman(league.Division)), "LeaguePage");
    }
}
