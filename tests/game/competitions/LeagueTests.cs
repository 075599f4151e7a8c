/*
 * Plays through the league, fixtures and club match pages as a manager would, while reading and
 * changing the server's world directly. Go opens a page and Play taps and reads the screen; Change
 * edits the world, and Pass and Turn move it on in time, so that a test can check whether the open
 * page follows. Expected texts are often worked out from World, in many places under World.Gate,
 * rather than written out. The test of a refused page builds its own Play with a canned answer
 * instead.
 */
using Vantrel.Core;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

public sealed class LeagueTests : ClubTests
{
    /// <summary>
    /// xUnit builds a new instance for each test and each InlineData row, so every one starts after
    /// JoinLeague and can use Own.LeagueId at once.
    /// </summary>
    public LeagueTests() => JoinLeague();

    [Fact]
    public void League_page_shows_opponents_chat_and_fixtures()
    {
        string opponent;
        lock (World.Gate)
        {
            // The opponent's name, the chat message and the commit share one hold of the gate,
            // which is released before the page is opened.
            var league = World.Leagues[Own.LeagueId];
            opponent = World.Clubs[league.Table.First(standing => standing.ClubId != Manager.ClubId).ClubId].Name;
            World.Chats.Write(league.ChatBox, Manager, "May the best win!");
            World.Commit();
        }
        Go(new ToLeague());
        Play.See(opponent);
        Play.ScrollTo("May the best win!");
        Play.Tap("May the best win!");
        Play.Tap("Say something");
        Play.Type("And the rest too.");
        Play.Press(Stage.Key.Enter);
        Play.See("And the rest too.");
        Play.Press(Stage.Key.Escape);
        Play.DontSee("Say something");
        // The message must outlast the closing of the input, so it is checked as the screen stands
        // after a pause.
        Play.Wait(1);
        Assert.True(Play.Says("And the rest too."));
        Play.Tap("Fixtures");
        Play.See("Round 1");
    }

    /// <summary>
    /// With only the regular rounds played the note must be "Playoffs"; with all rounds played it
    /// must be "The season is over", and "Playoffs ·" must be gone.
    /// </summary>
    [Theory, InlineData(false, "Playoffs", "The season is over"), InlineData(true, "The season is over", "Playoffs ·")]
    public void League_season_lasts_until_the_playoffs_of_other_clubs_are_over(bool isOver, string says, string doesntSay)
    {
        Change(() =>
        {
            var league = World.Leagues.Change(World.Pyramid.Of(Pyramid.Divisions)[0]);
            // Index 6 is the seventh row of the table, whose club trades places with the
            // manager's.
            World.LeaguePlaces.Swap(Own, World.Clubs[league.Table[6].ClubId]);
            foreach (var match in World.MatchesIn[league.Id]) World.Matches.Remove(match);
            // Each club has played its full number of rounds and no match remains, so RoundsPlayed
            // is the one difference between the two cases.
            foreach (var standing in league.Table) standing.Played = league.Rounds;
            league.RoundsPlayed = isOver ? league.AllRounds : league.Rounds;
        });
        Go(new ToLeague());
        Play.See("Our matches are played.");
        // Both halves must equal the expected note. If the unwanted text is on screen, it takes
        // the second half's place, and the failure message then names it.
        Assert.Equal((says, says), (Game.FindDeep<LeagueView>()!.Note, Play.Says(doesntSay) ? doesntSay : says));
    }

    [Fact]
    public void League_page_that_the_server_refuses_is_requested_only_once()
    {
        int asked = 0;
        var play = new Play(new RealPage(new ToLeague(7, IsQualifier: true), new CannedAnswer(ApiHelper.QualificationLeaguePageUrl(7).Path, _ =>
        {
            // The callback runs for each request to this path, so it counts them.
            asked++;
            return new QualificationLeaguePage { Status = AnswerStatus.LeagueNotReady, Message = "This is no league of newcomers." };
        })));
        play.See("This is no league of newcomers.");
        // A repeated request would come after the refusal is shown, so the count is read after a
        // pause.
        play.Wait(1);
        Assert.Equal(1, asked);
    }

    [Fact]
    public void Fixtures_still_show_the_whole_season_after_visiting_a_match()
    {
        Go(new ToLeague());
        Play.Tap("Fixtures");
        Play.ScrollTo("Whole season");
        Play.Tap("Whole season");
        Play.ScrollTo("Round 14");
        Play.Tap(Play.Screen.All().OfType<MatchLine>().First(line => line.OnScreen.Top > Play.Screen.H / 2));
        // Escape must act on the match page, so the test first waits until the league page has
        // been left.
        Play.Until(() => Game.Page?.Route is not ToLeague);
        Play.Press(Stage.Key.Escape);
        // "Whole season" isn't tapped again: the page has to remember the choice itself.
        Play.See("Round 14");
    }

    [Fact]
    public void Home_leads_to_the_clubs_live_match()
    {
        Pass(8 * 60);
        Play.Tap("LIVE NOW");
        Play.Until(() => Game.Page?.Route is ToLiveMatch);
    }

    [Fact]
    public void League_page_shows_the_start_and_score_of_the_clubs_match()
    {
        Go(new ToLeague());
        Play.See("Set line-up");
        Pass(8 * 60);
        Play.See("Watch");
        Turn(TimeSpan.FromMinutes(1));
        // The score is read anew at each try, because it may change before the screen catches up.
        Play.Until(() =>
        {
            lock (World.Gate) return Play.Says(MatchCards.Next(Own, World).ScoreFor(Manager.ClubId));
        });
    }

    [Fact]
    public void Fixtures_count_down_to_the_next_match()
    {
        Go(new ToLeague());
        Play.Tap("Fixtures");
        string before = TimeLeft();
        Play.See(before);
        Pass(90);
        // If the text were still the same, the next check could pass with a countdown that had
        // stopped.
        Assert.NotEqual(before, TimeLeft());
        Play.Until(() => Play.Says(TimeLeft()));

        string TimeLeft()
        {
            lock (World.Gate)
            {
                // Takes the earliest start among the league's future matches. Min throws if there
                // are none, so this works only while the season has matches to come.
                long next = World.MatchesIn[Own.LeagueId].Where(match => match.Status == MatchStatus.Future).Min(match => match.StartsAt);
                return $"In {Quantity.OfWait(World.Clock.SecondsTo(next))}";
            }
        }
    }

    [Fact]
    public void Fixtures_update_the_live_scores_of_other_clubs()
    {
        Pass(8 * 60);
        Go(new ToLeague());
        Play.Tap("Fixtures");
        Play.See("Live now");
        LeagueMatch other;
        lock (World.Gate) other = World.Matches.First(match => match is { Status: MatchStatus.Live } && match.LeagueId == Own.LeagueId && !match.Has(Own.Id));
        string before = ScoreOf();
        // The page must be subscribed to the match before time moves on, or it could miss the new
        // score.
        AwaitListening(Rooms.OfMatch(other.Id));
        Turn(TimeSpan.FromMinutes(1));
        // The score is read once per try, so the value that differs from the old one is also the
        // value looked for on screen.
        Await(() => ScoreOf() is var now && now != before && Play.Says(now));

        string ScoreOf()
        {
            lock (World.Gate)
            {
                var card = MatchCards.Create(other, World);
                // Takes the home side's score if HomeTeamPerformance has text, otherwise the away
                // side's.
                return card.Side(home: card.HomeTeamPerformance != "").Score;
            }
        }
    }

    [Fact]
    public void League_page_shows_the_new_division_after_a_promotion()
    {
        Go(new ToLeague());
        Play.See("Promotions to Division VIII");
        // Kept because TakeIn gives the club another league, while the old one is still needed
        // below.
        int former = Own.LeagueId;
        Change(() =>
        {
            var league = World.Leagues.Change(World.Leagues[former]);
            league.RoundsPlayed = league.AllRounds;
            var club = World.Clubs.Change(Own);
            // Zero means no league; the club leaves its old one before the pyramid places it
            // again.
            club.LeagueId = 0;
            World.Pyramid.TakeIn(club);
        });
        // Visits another page and comes back, so that the league page opened before the promotion
        // is the one that must show the new division.
        Go(new ToTeam(Manager.ClubId));
        Play.See("Trophies");
        Play.Press(Stage.Key.Escape);
        Play.See("League VII.");
        Assert.False(Game.FindDeep<LeagueView>()!.Promotions.Active);
        Go(new ToLeague(former, IsQualifier: true));
        Play.See("The best clubs have gone up.");
    }

    [Fact]
    public void League_page_updates_when_strength_or_league_change_in_another_window()
    {
        var club = Own;
        Change(() =>
        {
            World.Clubs.Change(club).LeagueId = 0;
            World.Pyramid.TakeIn(club);
        });
        // The game has to learn of the promotion first, since the league page is opened for the
        // manager as the game knows him.
        Play.Until(() => !Game.Manager.IsNewcomer);
        Go(new ToLeague());
        Play.See(World.Leagues[club.LeagueId].Title);
        Change(() =>
        {
            foreach (var player in World.PlayersOf(club)) World.Cricketers.Change(player).BattingSeam = 15_000;
        });
        // The expected stars come from the server's own strength calculation, made after the
        // skills were changed.
        Play.See($"{Rounding.WholeStars(Strength.Of(club, World, World.NextOf(club)).Batting)} v ");
        var other = World.Pyramid.Of(Pyramid.Divisions).First(league => league.Id != club.LeagueId);
        Change(() => World.LeagueSwitches.Switch(club, other));
        Play.See(other.Title);
    }

    [Fact]
    public void Page_of_another_league_shows_when_its_next_match_begins()
    {
        int other;
        lock (World.Gate) other = World.Pyramid.Of(Pyramid.Divisions)[0].Id;
        Go(new ToLeague(other));
        Play.See("Match 1 of 18 in");
        Pass(15 * 60);
        LeaveNews();
        // Leaves out the match number, so any round that is being played will do.
        Play.See("of 18 · live now");
    }

    [Fact]
    public void Club_matches_page_leads_from_an_upcoming_match_to_the_lineup()
    {
        Go(new ToTeamMatches());
        Play.See("Coming up");
        Play.Tap("Set line-up");
        // Waits for the contents too, as the view can exist before they have loaded.
        Play.Until(() => Play.Screen.FindDeep<LineupView>() is { Part.HasContents: true });
    }

    /// <summary>Pages that the manager can go back to stay subscribed to their matches, and the server limits the number of subscriptions.</summary>
    [Fact]
    public void Club_matches_page_gets_live_scores_after_many_such_pages_were_opened()
    {
        foreach (int club in new[] { 1, 15, 25, 35, 45, 55 })
        {
            Go(new ToTeamMatches(club));
            // Waits for each club's match with the lowest Id before opening the next page, so the
            // subscriptions pile up one page at a time and a refused one fails here.
            AwaitListening(Rooms.OfMatch(World.MatchesOf(club).Min(match => match.Id)));
        }
    }

    /// <summary>Plays a whole season: the league page must show the club's record throughout, and the promotion at the end.</summary>
    [Fact]
    public void League_page_follows_the_club_through_a_season_to_its_promotion()
    {
        Go(new ToLeague());
        Play.See("Match 1 of 14");
        // makes the club the best of its league, whatever the manager does
        Change(() =>
        {
            foreach (int id in Own.PlayerIds) World.Cricketers.Change(World.Cricketers[id]).ScaleSkills(5);
        });
        // The loops below compare with this Id, because Own.LeagueId changes once the season is
        // over.
        int first = Own.LeagueId;
        while (!World.Leagues[first].IsOver)
        {
            Pass(10 * 60, step: 5);
            Play.Until(() =>
            {
                LeaveNews();
                Standing standing;
                lock (World.Gate) standing = World.Leagues[first].StandingOf(Manager.ClubId);
                // The record reads won-lost-tied, so three wins and one defeat give "3-1-0".
                return Play.Says($"{standing.Won}-{standing.Lost}-{standing.Tied}");
            });
        }
        while (Own.LeagueId is var now && (now == 0 || now == first)) Pass(5, step: 5);
        // other news may come first
        Play.Until(() =>
        {
            // Looks for the welcome before pressing Escape, which would otherwise close it unseen.
            if (Play.Says("Welcome to Division VIII")) return true;
            if (Game.IsOccupied) Play.Press(Key.Escape);
            return false;
        });
    }
}
