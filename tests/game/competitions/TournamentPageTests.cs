using Vantrel.Core;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

public sealed class TournamentPageTests : ClubTests
{
    const int Day = 15 * 60;

    [Fact]
    public void Manager_enters_a_tournament_follows_it_and_sees_the_place_reached()
    {
        ChangeWorld(() =>
        {
            World.Pyramid.AddClub(OwnClub);
            World.Managers.Edit(Manager).Reputation = Reputations.PointsOf(6);
            Manager.Glintcoins = 3;
        });
        Go(new ToTournaments());
        Driver.See("150K for the winner");
        Assert.Equal((Look.Currency.Glintcoins, "2"), Game.FindDeep<TournamentsView>()!.Main.Button.Cost);
        Open("Rising Cup");
        Driver.Tap("Join");
        Driver.See("You need 1 more Glintcoin to enter this tournament!");
        Driver.Tap("Not now");
        Driver.Press(Key.Escape);
        Open("Rookie Cup");
        Driver.Tap("Join");
        Driver.See("There's still some time until our first match!");
        Driver.Press(Key.Escape);
        Driver.See("You're in!");
        Driver.Tap("My team");
        Driver.Press(Key.Escape);
        Driver.Tap("About");
        Driver.Tap("Invite managers");
        Driver.Tap("Invite");
        Driver.See("Invited");
        Driver.Press(Key.Escape);
        Driver.Press(Key.Escape);
        Driver.ScrollTo("T20 pool");

        var cup = World.Cups[World.EntriesOf[Manager.ClubId].Single().CupId];
        AdvanceWorld(TimeSpan.FromSeconds(Day / 2));
        Driver.See("We start the Rookie Cup against");
        Go(new ToTournaments());
        Driver.See("Quarter-final");
        Assert.Null(Game.FindDeep<TournamentsView>()!.Main.Button.Cost);
        for (int days = 0; days < 7 && !cup.IsOver; days++)
            AdvanceWorld(TimeSpan.FromSeconds(Day));
        Go(new ToTournament(cup.Id));
        Driver.See("More cups");
        int place = CupRounds.FinalRankOf(cup, World.CupRounds.EntryOf(cup, OwnClub)!);
        Driver.See(
            place switch
            {
                1 => "The cup is yours!",
                2 => "You finished second",
                3 => "You reached the semi-finals",
                _ => "You reached the quarter-finals",
            }
        );
    }

    [Fact]
    public void Refund_for_leaving_a_tournament_can_pay_for_another_one()
    {
        ChangeWorld(() =>
        {
            World.Pyramid.AddClub(OwnClub);
            World.Managers.Edit(Manager).Reputation = Reputations.PointsOf(6);
            Manager.Glintcoins = 4;
            World.CupRounds.Enter(World.CupRounds.NextCupOf(World.MatchKinds.Find<Tournaments>(), level: 1), Manager);
        });
        Go(new ToTournaments());
        Driver.See("View cup");
        Open("Rookie Cup");
        Driver.See("We'd leave the Rising Cup for it, and get 4 Glintcoins back");
        Driver.Tap("Join");
        Driver.Tap("Leave it");
        Driver.See("You're in!");

        // nobody can be invited after the draw
        Driver.Tap("Invite");
        Driver.See("Invite managers");
        AdvanceWorld(TimeSpan.FromSeconds(Day / 2));
        Driver.DontSee("Invite managers");
    }

    [Fact]
    public void Tournament_prizes_are_revealed_card_by_card_before_the_cup()
    {
        ChangeWorld(() =>
        {
            var club = OwnClub;
            World.Pyramid.AddClub(club);
            World.Managers.Edit(Manager).Reputation = Reputations.PointsOf(6);
            Manager.Glintcoins = 10;
            var cup = World.CupRounds.NextCupOf(World.MatchKinds.Find<Tournaments>());
            World.CupRounds.Enter(cup, Manager);
            World.CupNews.NotifyOfEnd(
                cup,
                World.CupRounds.EntryOf(cup, club)!,
                club,
                place: 2,
                money: 0,
                reputation: 0,
                new()
                {
                    CoachCards = [World.CoachCards.Draw(Manager, 3).Show(), World.CoachCards.Draw(Manager, 4).Show()],
                }
            );
        });
        Go(new ToHome());
        Driver.See("We came second in the Rookie");
        Driver.Tap("Collect");
        Driver.WaitUntil(() => Game.FindDeep<KitOpeningView>() != null);
        for (int presses = 0; presses < 20 && Game.FindDeep<KitOpeningView>() != null; presses++)
        {
            Driver.Press(Key.Enter);
            Driver.Wait(.5);
        }
        Driver.WaitUntil(() => Game.Page?.Route is ToTournament);
    }

    [Fact]
    public void Tournaments_page_shows_a_tile_again_after_its_cup_was_visited()
    {
        ChangeWorld(() =>
        {
            World.Pyramid.AddClub(OwnClub);
            World.Managers.Edit(Manager).Reputation = Reputations.PointsOf(10);
            foreach (var popup in World.PopupQueue.ToList())
                World.PopupQueue.Remove(popup);
        });
        Go(new ToTournaments());
        for (int times = 0; times < 3; times++)
        {
            TrophyTile? tile = null;
            Driver.WaitUntil(() =>
                (tile = Game.FindDeep<TrophyTile>(tile => tile is { Name: "Challenger Cup", IsVisible: true })) != null
            );
            tile!.ScrollIntoView();
            Driver.Wait(.5);
            Driver.Tap(tile);
            Driver.WaitUntil(() => !tile.IsVisible);
            Driver.Press(Key.Escape);
        }
    }

    [Fact]
    public void Next_tournament_is_offered_when_the_current_one_is_drawn()
    {
        ChangeWorld(() =>
        {
            var club = OwnClub;
            World.Pyramid.AddClub(club);
            World.Managers.Edit(Manager).Reputation = Reputations.PointsOf(6);
            // the club has won as much as a season allows, so the manager can't enter any tournament
            World.Bank.Pay(club, 500_000, MoneyKind.Tournaments, "Won before");
        });
        Go(new ToTournaments());
        Driver.ScrollTo("the limit for a season");
        int left = Rookie.TimeLeft;
        AdvanceTime(left + 3);
        Driver.WaitUntil(() => Rookie.TimeLeft > left);
    }

    TrophyTile Rookie => Game.FindDeep<TrophyTile>(tile => tile.Name == "Rookie Cup")!;

    [Fact]
    public void Manager_can_tell_who_invited_them_to_a_tournament()
    {
        var own = Manager;
        Cup cup = null!;
        ChangeWorld(() =>
        {
            World.Pyramid.AddClub(World.Clubs[own.ClubId]);
            var league = World.Leagues[World.Clubs[own.ClubId].LeagueId];
            var inviter = World.ManagerOf(league.Table.First(standing => standing.ClubId != own.ClubId).ClubId);
            foreach (var manager in new[] { own, inviter })
            {
                World.Managers.Edit(manager).Reputation = Reputations.PointsOf(6);
                manager.Glintcoins = 10;
                manager.IsComputer = false;
            }
            cup = World.CupRounds.NextCupOf(World.MatchKinds.Find<Tournaments>());
            World.CupRounds.Enter(cup, inviter);
            World.TournamentInvitations.Invite(inviter, own);
        });
        Go(new ToTournaments());
        Driver.See("has invited you to join the Rookie Cup");
        Go(new ToTournament(cup.Id));
        Driver.Tap("Join");
        Driver.WaitUntil(() => Game.FindDeep<TournamentDetailsView>() is { IsVisible: true });
        Driver.Tap(Game.FindDeep<TournamentDetailsView>()!.JoinButton);
        Driver.See("There's still some time until our first match!");
        Driver.Press(Key.Escape);
        Driver.Tap("About");
        Driver.Tap("Who invited you?");
        Driver.Tap(World.ManagerOf(World.EntriesIn[cup.Id][0].ClubId).Name);
        Driver.Tap("Confirm");
        Driver.See("Thank you! We've passed it on.");
        Driver.DontSee("Who invited you?");
        ChangeWorld(() => World.Chats.Write(cup.ChatBox, World.Managers[1], "Who is afraid of the draw?"));
        Driver.Tap("Chat · 1 new");
        Driver.See("Who is afraid of the draw?");
    }

    [Fact]
    public void Tournament_of_a_friend_is_offered_until_its_draw()
    {
        var list = new TournamentListPage
        {
            TournamentCards =
            [
                new()
                {
                    TournamentTitle = "Rising Cup",
                    TimeLeft = 9,
                    CustomMessage = "Bob is in it",
                    CanRegister = true,
                    IsOpenToUser = true,
                },
                new() { TournamentTitle = "Rookie Cup", IsUserAlreadyRegistered = true },
            ],
        };
        var page = new GamePage(
            new ToTournaments(),
            (ApiHelper.GetTournaments(), list),
            (ApiHelper.LogPurchaseEventOnServer("", "", ""), new()),
            (ApiHelper.GetSpecialTournamentLeaderboardData(""), new SpecialTournamentLeaderboardsData())
        );
        var driver = new ScreenDriver(page);
        driver.See("View cup");
        driver.Tap("Rising Cup: Bob is in it");
        driver.WaitUntil(() => page.Game.FindDeep<TournamentDetailsView>() is { IsVisible: true });
        driver.WaitUntil(() => page.Game.FindDeep<TournamentDetailsView>() == null);
    }

    [Fact]
    public void Champions_list_keeps_its_scroll_position_when_the_page_updates()
    {
        var best = Enumerable
            .Range(0, 12)
            .Select(place => new SpecialTournamentLeader
            {
                Position = place,
                Team = new() { Name = $"Club {place}" },
            });
        var page = new GamePage(
            new ToTournaments(),
            (ApiHelper.GetTournaments(), new TournamentListPage()),
            (ApiHelper.LogPurchaseEventOnServer("", "", ""), new()),
            (
                ApiHelper.GetSpecialTournamentLeaderboardData(""),
                new SpecialTournamentLeaderboardsData { Leaderboard1 = [.. best] }
            )
        );
        var driver = new ScreenDriver(page);
        driver.Tap("Champions");
        driver.See("Club 4");
        page.Game.FindDeep<RankingPanel>()!.FindDeep<ScrollView>()!.ScrollFraction = 1;
        driver.See("Club 11");
        page.Game.Server.Receive(Rooms.OfManager(page.Game.Manager.UserId), new());
        driver.Wait(1);
        driver.See("Club 11");
    }

    [Fact]
    public void Joining_a_full_tournament_fails_and_leads_to_the_next_one()
    {
        ChangeWorld(() =>
        {
            World.Pyramid.AddClub(OwnClub);
            World.Managers.Edit(Manager).Reputation = Reputations.PointsOf(6);
            Manager.Glintcoins = 10;
        });
        Go(new ToTournaments());
        Driver.See("150K for the winner");
        Open("Rookie Cup");
        ChangeWorld(() =>
            World.Cups.Edit(World.CupRounds.NextCupOf(World.MatchKinds.Find<Tournaments>())).IsFull = true
        );
        AdvanceWorld(TimeSpan.FromSeconds(1));
        Driver.Tap("Join", wanted: "All places are taken.");
        Driver.WaitUntil(() => Game.FindDeep<TournamentDetailsView>() == null);
        Open("Rookie Cup");
        Driver.Tap("Join", wanted: "There's still some time until our first match!");
    }

    [Fact]
    public void Tournament_matches_page_updates_the_score_of_a_live_match()
    {
        var match = new Match
        {
            Id = 7,
            Status = MatchStatus.Live,
            HomeTeamId = 1,
            HomeTeamName = "York",
            AwayTeamId = 2,
            AwayTeamName = "Bath",
        };
        var page = new GamePage(
            new ToTournament(),
            (ApiHelper.GetTournament(0), new TournamentOverviewData()),
            (ApiHelper.GetTournamentMatches(0), new TournamentMatchesData { KnockoutMatches = [match] }),
            (ApiHelper.LogPurchaseEventOnServer("", "", ""), new())
        );
        var driver = new ScreenDriver(page);
        driver.Tap("Matches");
        driver.See("York");
        page.Game.Server.Receive(Rooms.OfMatch(match.Id), new() { HomeTeamScore = "55/1" });
        driver.See("55/1");
    }

    [Fact]
    public void Quarter_finals_view_closes_when_the_next_cup_begins()
    {
        bool hasFinals = true;
        var page = new GamePage(
            new ToTournament(ShowLastEight: true),
            new CannedAnswer(ApiHelper.GetTournament(0).Path, _ => new TournamentOverviewData
            {
                ShowFinalsTab = hasFinals,
            }),
            (ApiHelper.GetTournamentFinals(0), SampleCups.QuarterFinals()),
            (ApiHelper.LogPurchaseEventOnServer("", "", ""), new())
        );
        var driver = new ScreenDriver(page);
        driver.See("Winner");
        hasFinals = false;
        page.Game.Server.Receive(Rooms.OfManager(page.Game.Manager.UserId), new());
        driver.See("Rules");
    }

    void Open(string tournament)
    {
        var tile = Game.FindDeep<TrophyTile>(tile => tile.Name == tournament)!;
        tile.ScrollIntoView();
        Driver.Wait(.5);
        Driver.Tap(tile);
        Driver.WaitUntil(() => Game.FindDeep<TournamentDetailsView>() is { IsVisible: true });
    }
}
