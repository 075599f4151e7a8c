using Vantrel.Core;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

public sealed class LeaguePageTests : ClubTests
{
    public LeaguePageTests() => JoinLeague();

    [Fact]
    public void League_page_shows_opponents_chat_and_fixtures()
    {
        string opponent;
        lock (World.Gate)
        {
            var league = World.Leagues[OwnClub.LeagueId];
            opponent = World.Clubs[league.Table.First(standing => standing.ClubId != Manager.ClubId).ClubId].Name;
            World.Chats.Write(league.ChatBox, Manager, "May the best win!");
            World.Commit();
        }
        Go(new ToLeague());
        Driver.See(opponent);
        Driver.ScrollTo("May the best win!");
        Driver.Tap("May the best win!");
        Driver.Tap("Say something");
        Driver.Type("And the rest too.");
        Driver.Press(Stage.Key.Enter);
        Driver.See("And the rest too.");
        Driver.Press(Stage.Key.Escape);
        Driver.DontSee("Say something");
        Driver.Wait(1);
        Assert.True(Driver.Shows("And the rest too."));
        Driver.Tap("Fixtures");
        Driver.See("Round 1");
    }

    [Theory, InlineData(false, "Playoffs", "The season is over"), InlineData(true, "The season is over", "Playoffs ·")]
    public void League_season_lasts_until_the_playoffs_of_other_clubs_are_over(
        bool isOver,
        string says,
        string doesntSay
    )
    {
        ChangeWorld(() =>
        {
            var league = World.Leagues.Edit(World.Pyramid.LeaguesOf(Pyramid.Divisions)[0]);
            World.LeaguePlaces.Swap(OwnClub, World.Clubs[league.Table[6].ClubId]);
            foreach (var match in World.MatchesIn[league.Id])
                World.Matches.Remove(match);
            foreach (var standing in league.Table)
                standing.Played = league.Rounds;
            league.RoundsPlayed = isOver ? league.AllRounds : league.Rounds;
        });
        Go(new ToLeague());
        Driver.See("Our matches are over.");
        Assert.Equal((says, says), (Game.FindDeep<LeagueView>()!.Subtitle, Driver.Shows(doesntSay) ? doesntSay : says));
    }

    [Fact]
    public void League_page_that_the_server_refuses_is_requested_only_once()
    {
        int requests = 0;
        var driver = new ScreenDriver(
            new GamePage(
                new ToLeague(7, IsQualifier: true),
                new CannedAnswer(ApiHelper.GetQualifierLeaguePage(7).Path, _ =>
                {
                    requests++;
                    return new QualifierLeaguePage
                    {
                        Status = ResponseStatus.LeagueNotReady,
                        Message = "This isn't a newcomers' league.",
                    };
                })
            )
        );
        driver.See("This isn't a newcomers' league.");
        driver.Wait(1);
        Assert.Equal(1, requests);
    }

    [Fact]
    public void Fixtures_still_show_the_whole_season_after_visiting_a_match()
    {
        Go(new ToLeague());
        Driver.Tap("Fixtures");
        Driver.ScrollTo("Whole season");
        Driver.Tap("Whole season");
        Driver.ScrollTo("Round 14");
        Driver.Tap(
            Driver
                .Screen.DescendantsAndSelf()
                .OfType<MatchLine>()
                .First(line => line.ScreenArea.Top > Driver.Screen.H / 2)
        );
        Driver.WaitUntil(() => Game.Page?.Route is not ToLeague);
        Driver.Press(Stage.Key.Escape);
        Driver.See("Round 14");
    }

    [Fact]
    public void Home_leads_to_the_clubs_live_match()
    {
        AdvanceTime(8 * 60);
        Driver.Tap("LIVE NOW");
        Driver.WaitUntil(() => Game.Page?.Route is ToLiveMatch);
    }

    [Fact]
    public void League_page_shows_the_start_and_score_of_the_clubs_match()
    {
        Go(new ToLeague());
        Driver.See("Set line-up");
        AdvanceTime(8 * 60);
        Driver.See("Watch");
        AdvanceWorld(TimeSpan.FromMinutes(1));
        Driver.WaitUntil(() =>
        {
            lock (World.Gate)
                return Driver.Shows(MatchCards.NextMatchOf(OwnClub, World).ScoreFor(Manager.ClubId));
        });
    }

    [Fact]
    public void Fixtures_count_down_to_the_next_match()
    {
        Go(new ToLeague());
        Driver.Tap("Fixtures");
        string before = TimeLeft();
        Driver.See(before);
        AdvanceTime(90);
        Assert.NotEqual(before, TimeLeft());
        Driver.WaitUntil(() => Driver.Shows(TimeLeft()));

        string TimeLeft()
        {
            lock (World.Gate)
            {
                long next = World
                    .MatchesIn[OwnClub.LeagueId]
                    .Where(match => match.Status == MatchStatus.Future)
                    .Min(match => match.StartsAt);
                return $"In {Quantity.OfWait(World.Clock.SecondsTo(next))}";
            }
        }
    }

    [Fact]
    public void Fixtures_update_the_live_scores_of_other_clubs()
    {
        AdvanceTime(8 * 60);
        Go(new ToLeague());
        Driver.Tap("Fixtures");
        Driver.See("Live now");
        ClubMatch other;
        lock (World.Gate)
            other = World.Matches.First(match =>
                match is { Status: MatchStatus.Live } && match.LeagueId == OwnClub.LeagueId && !match.Has(OwnClub.Id)
            );
        string before = ScoreOf();
        WaitForListening(Rooms.OfMatch(other.Id));
        AdvanceWorld(TimeSpan.FromMinutes(1));
        WaitForPush(() => ScoreOf() is var now && now != before && Driver.Shows(now));

        string ScoreOf()
        {
            lock (World.Gate)
            {
                var card = MatchCards.Create(other, World);
                return card.GetSide(home: card.HomeTeamScore != "").Score;
            }
        }
    }

    [Fact]
    public void League_page_shows_the_new_division_after_a_promotion()
    {
        Go(new ToLeague());
        Driver.See("Promotions to Division VIII");
        int former = OwnClub.LeagueId;
        ChangeWorld(() =>
        {
            var league = World.Leagues.Edit(World.Leagues[former]);
            league.RoundsPlayed = league.AllRounds;
            var club = World.Clubs.Edit(OwnClub);
            club.LeagueId = 0;
            World.Pyramid.AddClub(club);
        });
        Go(new ToTeam(Manager.ClubId));
        Driver.See("Trophies");
        Driver.Press(Stage.Key.Escape);
        Driver.See("League VII.");
        Assert.False(Game.FindDeep<LeagueView>()!.Promotions.Active);
        Go(new ToLeague(former, IsQualifier: true));
        Driver.See("The best clubs have gone up.");
    }

    [Fact]
    public void League_page_updates_when_strength_or_league_change_in_another_window()
    {
        var club = OwnClub;
        ChangeWorld(() =>
        {
            World.Clubs.Edit(club).LeagueId = 0;
            World.Pyramid.AddClub(club);
        });
        Driver.WaitUntil(() => !Game.Manager.IsNewcomer);
        Go(new ToLeague());
        Driver.See(World.Leagues[club.LeagueId].Title);
        ChangeWorld(() =>
        {
            foreach (var player in World.PlayersOf(club))
                World.Cricketers.Edit(player).BattingSeam = 15_000;
        });
        Driver.See($"{Rounding.ToWholeStars(Strength.Of(club, World, World.NextMatchOf(club)).Batting)} v ");
        var other = World.Pyramid.LeaguesOf(Pyramid.Divisions).First(league => league.Id != club.LeagueId);
        ChangeWorld(() => World.LeagueSwitches.Switch(club, other));
        Driver.See(other.Title);
    }

    [Fact]
    public void Page_of_another_league_shows_when_its_next_match_begins()
    {
        int other;
        lock (World.Gate)
            other = World.Pyramid.LeaguesOf(Pyramid.Divisions)[0].Id;
        Go(new ToLeague(other));
        Driver.See("Match 1 of 18 in");
        AdvanceTime(15 * 60);
        ClosePopups();
        Driver.See("of 18 · live now");
    }

    [Fact]
    public void Club_matches_page_leads_from_an_upcoming_match_to_the_lineup()
    {
        Go(new ToTeamMatches());
        Driver.See("Coming up");
        Driver.Tap("Set line-up");
        Driver.WaitUntil(() => Driver.Screen.FindDeep<LineupView>() is { Part.HasContents: true });
    }

    /// <summary>
    /// A page stays subscribed to its matches after the manager has left it, because they can go back to it. The server
    /// limits the number of subscriptions.
    /// </summary>
    [Fact]
    public void Club_matches_page_gets_live_scores_after_many_such_pages_were_opened()
    {
        foreach (int club in new[] { 1, 15, 25, 35, 45, 55 })
        {
            Go(new ToTeamMatches(club));
            WaitForListening(Rooms.OfMatch(World.MatchesOf(club).Min(match => match.Id)));
        }
    }

    /// <summary>
    /// Plays a whole season: the league page must show the club's record throughout, and the promotion at the end.
    /// </summary>
    [Fact]
    public void League_page_follows_the_club_through_a_season_to_its_promotion()
    {
        Go(new ToLeague());
        Driver.See("Match 1 of 14");
        // makes the club the best of its league, whatever the manager does
        ChangeWorld(() =>
        {
            foreach (int id in OwnClub.PlayerIds)
                World.Cricketers.Edit(World.Cricketers[id]).ScaleSkills(5);
        });
        int first = OwnClub.LeagueId;
        while (!World.Leagues[first].IsOver)
        {
            AdvanceTime(10 * 60, step: 5);
            Driver.WaitUntil(() =>
            {
                ClosePopups();
                Standing standing;
                lock (World.Gate)
                    standing = World.Leagues[first].StandingOf(Manager.ClubId);
                return Driver.Shows($"{standing.Won}-{standing.Lost}-{standing.Tied}");
            });
        }
        while (OwnClub.LeagueId is var now && (now == 0 || now == first))
            AdvanceTime(5, step: 5);
        // closes any other news that appears before the promotion
        Driver.WaitUntil(() =>
        {
            if (Driver.Shows("Welcome to Division VIII"))
                return true;
            if (Game.IsOccupied)
                Driver.Press(Key.Escape);
            return false;
        });
    }
}
